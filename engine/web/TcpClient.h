#pragma once

#include <chrono>
#include <cstdint>
#include <future>
#include <span>
#include <string>
#include <vector>

#include "core/tools/FileDescriptor.h"

namespace game {

// One connection to a server, for the main thread. Nothing here blocks: its owner asks once a frame for what
// has arrived, which also moves connecting and sending on. A lost connection is not mended: make a new
// client.
class TcpClient {
public:
    // It is closed once all that arrived before the end has been received.
    enum class State { connecting, connected, closed };
    using Bytes = std::vector<uint8_t>;

    // Begins to connect. The host is a name or an address; looking it up is a part of connecting. How long to
    // wait for a server that does not answer is the owner's choice.
    TcpClient(const std::string& host, uint16_t port);

    State state();
    // Why it is closed, as a number of errno; 0 when either side simply closed it. EHOSTUNREACH also stands
    // for a host that nobody knows, ENOBUFS for a server that took nothing for so long that too much waits.
    int error() const { return state_ == State::closed ? error_ : 0; }

    // In the order of the calls; what is sent while connecting goes out afterwards. A closed one takes
    // nothing.
    void send(std::span<const uint8_t> bytes);
    // What has arrived since the last call, at most 128 KiB. Empty when there is nothing now.
    Bytes receive();
    // What still waits to be sent is lost.
    void close() { close(0); }

private:
    struct Address {
        Bytes bytes; // a sockaddr
        int family;
    };
    static std::vector<Address> lookUp(const std::string& host, uint16_t port, int flags);

    void connectNext();
    void checkConnected();
    void sendWaiting();
    void close(int error);

    State state_ = State::connecting;
    int error_ = 0;
    std::future<std::vector<Address>> lookUp_;
    std::vector<Address> addresses_; // still to be tried, the first one last
    std::chrono::steady_clock::time_point triedSince_;
    FileDescriptor socket_;
    Bytes waiting_; // to be sent
};

} // namespace game
