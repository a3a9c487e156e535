/*
 * Listens on a loopback port that the system picks, then talks with one accepted client by
 * blocking calls. accept has to come before reading, writing or hasEnded, which all use the
 * client's socket. A failed system call becomes an exception with its errno, except in hasEnded,
 * where it is part of the answer, and in stop.
 */
#include "tests/support/web/TestServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <sys/time.h>

#include <cerrno>
#include <system_error>

namespace game {

namespace {

template <class Number>
Number checked(Number result) {
    if (result < 0) throw std::system_error(errno, std::generic_category(), "The test's server");
    return result;
}

void beBriefOn(int socket) {
    const timeval limit{.tv_sec = 5};
    checked(setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &limit, sizeof limit));
    checked(setsockopt(socket, SOL_SOCKET, SO_SNDTIMEO, &limit, sizeof limit));
}

} // namespace

TestServer::TestServer() : listening_(checked(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))) {
    // The port stays 0, so bind takes a free one, and getsockname below reads back which it was.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    checked(bind(listening_.get(), reinterpret_cast<sockaddr*>(&address), size));
    checked(listen(listening_.get(), 5));
    checked(getsockname(listening_.get(), reinterpret_cast<sockaddr*>(&address), &size));
    port_ = ntohs(address.sin_port);
    // A receive timeout on a listening socket also limits how long accept4 waits.
    beBriefOn(listening_.get());
}

void TestServer::accept() {
    client_ = FileDescriptor(checked(accept4(listening_.get(), nullptr, nullptr, SOCK_CLOEXEC)));
    beBriefOn(client_.get());
}

std::string TestServer::read(std::size_t size) {
    std::string bytes(size, 0);
    // MSG_WAITALL waits for the full size, so a smaller count means that the stream ended or the
    // time ran out midway.
    if (checked(recv(client_.get(), bytes.data(), size, MSG_WAITALL)) != static_cast<ssize_t>(size)) {
        throw std::runtime_error("The client closed the connection");
    }
    return bytes;
}

std::string TestServer::readTo(std::string_view end) {
    // Single bytes, so that nothing after the end text is taken from the next read.
    std::string bytes;
    while (!bytes.ends_with(end)) bytes += read(1);
    return bytes;
}

void TestServer::write(std::string_view bytes) {
    while (!bytes.empty()) {
        // MSG_NOSIGNAL turns a closed connection into an error instead of SIGPIPE. send may take
        // only a part, hence the loop.
        const ssize_t count = checked(send(client_.get(), bytes.data(), bytes.size(), MSG_NOSIGNAL));
        bytes.remove_prefix(static_cast<std::size_t>(count));
    }
}

bool TestServer::hasEnded() {
    char byte = 0;
    // MSG_PEEK leaves the byte for a later read. When the client is merely silent, the timeout
    // gives -1 with another errno, so the result is false.
    const ssize_t count = recv(client_.get(), &byte, 1, MSG_PEEK);
    return count == 0 || (count < 0 && errno == ECONNRESET);
}

void TestServer::stop() {
    // shutdown wakes a thread that is blocked in accept, and the descriptor stays valid for it,
    // which closing would not ensure.
    shutdown(listening_.get(), SHUT_RDWR);
}

} // namespace game
