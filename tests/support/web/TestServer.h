#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "core/tools/FileDescriptor.h"

namespace game {

// The server's end of connections on this machine, one at a time. It waits for what the client does, 5
// seconds at the most, and then throws.
class TestServer {
public:
    TestServer();

    static constexpr const char* host = "127.0.0.1";
    uint16_t port() const { return port_; }
    // "127.0.0.1:" and the port.
    std::string address() const { return host + (":" + std::to_string(port_)); }

    // Takes the next connection, in place of the last one.
    void accept();
    std::string read(std::size_t size);
    // Up to this text and with it.
    std::string readTo(std::string_view end);
    void write(std::string_view bytes);
    // Whether the client has closed the connection.
    bool hasEnded();
    void disconnect() { client_ = {}; }
    // Nobody listens at the port any longer; `accept` on another thread throws.
    void stop();

    int socket() const { return client_.get(); }
    // The connection stays open as long as the result.
    FileDescriptor takeSocket() { return std::move(client_); }

private:
    FileDescriptor listening_;
    FileDescriptor client_;
    uint16_t port_ = 0;
};

} // namespace game
