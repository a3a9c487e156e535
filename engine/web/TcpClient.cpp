/*
 * Keeps one non-blocking TCP connection going by small steps, taken whenever its owner calls
 * state(), send() or receive(). A name is looked up in the background, then the addresses are
 * tried one after the other until a socket connects. Bytes to send gather in waiting_ and leave as
 * fast as the socket takes them. Each failure that ends the connection goes through close(int),
 * which keeps the reason and drops everything else.
 */
#include "engine/web/TcpClient.h"

#include <netdb.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <memory>
#include <utility>

#include "core/log/Logger.h"
#include "engine/loop/Background.h"

namespace game {

namespace {

constexpr std::size_t maxReceived = 128 * 1024;
constexpr std::size_t maxWaiting = 4 * 1024 * 1024;
constexpr std::chrono::seconds patience{3}; // with an address that does not answer, when there is another one

} // namespace

TcpClient::TcpClient(const std::string& host, uint16_t port) {
    // A numeric address needs no name server, so this does not wait for the network and connecting
    // can begin at once.
    addresses_ = lookUp(host, port, AI_NUMERICHOST);
    if (!addresses_.empty()) {
        connectNext();
        return;
    }
    // The task holds copies of the host, port and promise and nothing of the client, which may
    // thus be gone before the look-up ends. Dropping a promise's future does not wait either,
    // unlike one from std::async.
    auto found = std::make_shared<std::promise<std::vector<Address>>>();
    lookUp_ = found->get_future();
    internal::runInBackground([=] { found->set_value(lookUp(host, port, AI_ADDRCONFIG)); });
}

std::vector<TcpClient::Address> TcpClient::lookUp(const std::string& host, uint16_t port, int flags) {
    const addrinfo wanted{.ai_flags = flags | AI_NUMERICSERV, .ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    const int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found);
    const std::unique_ptr<addrinfo, void (*)(addrinfo*)> list(found, [](addrinfo* each) {
        if (each) freeaddrinfo(each);
    });
    // Failing as a numeric address only means that the host is a name, so that is not worth a
    // warning.
    if (error && !(flags & AI_NUMERICHOST))
        Logger::Warning("No address of " + host + ": " + gai_strerror(error));
    std::vector<Address> addresses;
    for (const addrinfo* each = error ? nullptr : found; each; each = each->ai_next) {
        const auto* bytes = reinterpret_cast<const uint8_t*>(each->ai_addr);
        addresses.push_back({{bytes, bytes + each->ai_addrlen}, each->ai_family});
    }
    // connectNext() takes addresses from the back, so the system's first choice has to be last.
    std::ranges::reverse(addresses);
    return addresses;
}

// --- Connecting ---

TcpClient::State TcpClient::state() {
    if (state_ != State::connecting) return state_;
    if (lookUp_.valid()) {
        if (lookUp_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return state_;
        addresses_ = lookUp_.get();
        // What connectNext() closes with if the list is empty; a failed attempt puts its own error
        // in its place.
        error_ = EHOSTUNREACH;
        connectNext();
    }
    if (state_ == State::connecting) checkConnected();
    return state_;
}

void TcpClient::connectNext() {
    while (!addresses_.empty()) {
        const Address address = std::move(addresses_.back());
        addresses_.pop_back();
        triedSince_ = std::chrono::steady_clock::now();
        socket_ = FileDescriptor(socket(address.family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
        const auto* to = reinterpret_cast<const sockaddr*>(address.bytes.data());
        const auto size = static_cast<socklen_t>(address.bytes.size());
        // EINPROGRESS is the usual result of a non-blocking connect. Even one that succeeds at
        // once stays in the connecting state until checkConnected() has seen it.
        if (socket_.get() >= 0 && (connect(socket_.get(), to, size) == 0 || errno == EINPROGRESS)) return;
        error_ = errno;
    }
    close(error_);
}

void TcpClient::checkConnected() {
    pollfd ready{.fd = socket_.get(), .events = POLLOUT};
    if (poll(&ready, 1, 0) <= 0) {
        // With two addresses a silent first one is given up after 3 seconds. The last has no
        // successor and goes on until the system reports an error or the owner closes.
        if (!addresses_.empty() && std::chrono::steady_clock::now() - triedSince_ > patience) connectNext();
        return;
    }
    socklen_t size = sizeof error_;
    // A socket also becomes writable when connecting has failed; only SO_ERROR tells the two
    // apart. Success writes 0 here, which also wipes the errors of earlier addresses.
    getsockopt(socket_.get(), SOL_SOCKET, SO_ERROR, &error_, &size);
    if (error_) return connectNext();
    state_ = State::connected;
    const int yes = 1;
    // Small messages go out at once instead of waiting to be joined with later ones.
    setsockopt(socket_.get(), IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    sendWaiting();
}

// --- Connected ---

void TcpClient::send(std::span<const uint8_t> bytes) {
    if (state() == State::closed) return;
    // Leaving out some bytes would tear a hole into the stream, so too many end the connection
    // instead.
    if (waiting_.size() + bytes.size() > maxWaiting) return close(ENOBUFS);
    waiting_.insert(waiting_.end(), bytes.begin(), bytes.end());
    if (state_ == State::connected) sendWaiting();
}

void TcpClient::sendWaiting() {
    std::size_t sent = 0;
    while (sent < waiting_.size()) {
        // The socket may take only a part: of 1000 bytes it takes 600, and if the next try gives
        // EAGAIN, 400 stay for a later call. MSG_NOSIGNAL turns the signal for a broken
        // connection, which would end the process, into an error.
        const ssize_t count = ::send(socket_.get(), &waiting_[sent], waiting_.size() - sent, MSG_NOSIGNAL);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0 && errno != EAGAIN) {
            // The server is gone. What it said before is still to be received, and then the end.
            error_ = errno;
            sent = waiting_.size();
        }
        if (count < 0) break;
        sent += static_cast<std::size_t>(count);
    }
    waiting_.erase(waiting_.begin(), waiting_.begin() + static_cast<std::ptrdiff_t>(sent));
}

TcpClient::Bytes TcpClient::receive() {
    if (state() != State::connected) return {};
    sendWaiting();
    std::array<uint8_t, maxReceived> arrived;
    const ssize_t count = recv(socket_.get(), arrived.data(), arrived.size(), 0);
    if (count > 0) return {arrived.begin(), arrived.begin() + count};
    // The other side has ended. error_ is 0 unless sending failed before, and then that is the
    // reason.
    if (count == 0) close(error_);
    if (count < 0 && errno != EAGAIN && errno != EINTR) close(errno);
    return {};
}

void TcpClient::close(int error) {
    // The first reason counts; closing again does not change it.
    if (state_ == State::closed) return;
    state_ = State::closed;
    error_ = error;
    socket_ = {};
    lookUp_ = {};
    addresses_.clear();
    waiting_ = {};
}

} // namespace game
