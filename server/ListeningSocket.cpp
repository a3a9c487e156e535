/*
 * Opens a TCP socket on the loopback address that never blocks, and tells which port it got.
 */
#include "server/ListeningSocket.h"

#include <arpa/inet.h>
#include <sys/socket.h>

#include <cerrno>
#include <system_error>

#include "core/text/Format.h"

namespace game {

FileDescriptor listenOnThisMachine(uint16_t port) {
    FileDescriptor listening(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
    const int yes = 1;
    setsockopt(listening.get(), SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    const sockaddr_in address{
        .sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    if (bind(listening.get(), reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0 ||
        listen(listening.get(), SOMAXCONN) != 0) {
        throw std::system_error(errno, std::generic_category(), format("Port {0}", port));
    }
    return listening;
}

// Asks the socket itself, so the answer is right also after a bind to port 0, where the system
// chooses the number. The port is kept in network byte order, hence ntohs.
uint16_t portOf(const FileDescriptor& listening) {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(listening.get(), reinterpret_cast<sockaddr*>(&address), &size);
    return ntohs(address.sin_port);
}

} // namespace game
