#include "server/Connection.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

#include <algorithm>
#include <utility>

#include "core/log/Logger.h"
#include "engine/loop/FrameLoop.h"
#include "server/LoopbackServer.h"

namespace game {
namespace {

constexpr std::size_t mostUnread = 2 << 20;           // bytes
constexpr double mostAtOnce = 100, mostInSecond = 60; // requests
constexpr double lengthOfOne = 1000;                  // bytes: long lists are as much work as many requests

} // namespace

Connection::Connection(LoopbackServer& server, FileDescriptor socket, uint32_t index)
    : since(FrameLoop::realTime()), server_(server), socket_(std::move(socket)), index_(index) {
    const int yes = 1; // small packets do not wait for each other
    setsockopt(socket_.get(), IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
}

bool Connection::hasTurn(int32_t length) {
    const double weight = 1 + length / lengthOfOne;
    const double now = FrameLoop::realTime();
    requests_ = std::max(0.0, requests_ - (now - std::exchange(countedAt_, now)) * mostInSecond);
    if (requests_ + weight > mostAtOnce) return false;
    requests_ += weight;
    return true;
}

void Connection::countWork(double seconds) {
    constexpr double workOfOne = 0.001, most = 20; // the first one in a dungeon has to wait for nothing
    requests_ += std::min(seconds / workOfOne, most);
}

void Connection::Send(const NetMsgResult& result) {
    write(server_.packet(result));
}

void Connection::write(std::span<const uint8_t> bytes) {
    delayed_.push_back({FrameLoop::frame() + server_.lag, {bytes.begin(), bytes.end()}});
}

void Connection::flush() {
    for (; !delayed_.empty() && delayed_.front().frame <= FrameLoop::frame(); delayed_.pop_front()) {
        const auto& bytes = delayed_.front().bytes;
        leaving_.insert(leaving_.end(), bytes.begin(), bytes.end());
    }
    if (leaving_.empty()) return;
    const std::span<const uint8_t> rest = std::span(leaving_).subspan(gone_);
    gone_ += std::max<ssize_t>(::send(socket_.get(), rest.data(), rest.size(), MSG_NOSIGNAL), 0);
    if (gone_ * 2 >= leaving_.size()) {
        leaving_.erase(leaving_.begin(),
                       leaving_.begin() + static_cast<std::ptrdiff_t>(std::exchange(gone_, 0)));
    }
    if (leaving_.size() <= mostUnread) return;
    Logger::Error("A client reads nothing and is left");
    Close();
}

void Connection::read(std::vector<uint8_t>& arrived) {
    uint8_t bytes[65536];
    const ssize_t count = recv(socket_.get(), bytes, sizeof bytes, 0);
    if (count == 0) return Close();
    if (isSignedIn && count > 0) since = FrameLoop::realTime();
    if (count > 0) arrived.insert(arrived.end(), bytes, bytes + count);
}

} // namespace game
