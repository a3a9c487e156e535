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

constexpr std::size_t mostUnread = 8 << 20;           // bytes
constexpr double mostAtOnce = 100, mostInSecond = 60; // requests
constexpr double lengthOfOne = 1000;                  // bytes: long lists are as much work as many requests
constexpr double ofNewcomers = 50;                    // requests: else who comes anew each time has them all

} // namespace

Connection::Connection(LoopbackServer& server, FileDescriptor socket, uint32_t index)
    : since(FrameLoop::realTime()),
      server_(server),
      socket_(std::move(socket)),
      index_(index),
      requests_(ofNewcomers),
      countedAt_(since),
      heardAt_(since) {
    const int yes = 1; // small packets do not wait for each other
    setsockopt(socket_.get(), IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    const int unsent = 1 << 17; // bytes that the system keeps, or it would be megabytes for each
    setsockopt(socket_.get(), SOL_SOCKET, SO_SNDBUF, &unsent, sizeof unsent);
}

double Connection::load() const {
    return std::max(0.0, requests_ - (FrameLoop::realTime() - countedAt_) * mostInSecond);
}

bool Connection::hasTurn(int32_t length) {
    const double weight = 1 + length / lengthOfOne;
    requests_ = load();
    countedAt_ = FrameLoop::realTime();
    if (requests_ + weight > mostAtOnce) return false;
    requests_ += weight;
    constexpr double moment = 0.5; // seconds, within which all comes that was held up
    const double silence = countedAt_ - std::exchange(heardAt_, countedAt_);
    heldUp_ = heldUp_ * std::max(0.0, 1 - silence / moment) + silence;
    return true;
}

void Connection::countWork(double seconds) {
    constexpr double workOfOne = 0.001, most = 20; // the first one in a dungeon has to wait for nothing
    requests_ += std::min(seconds / workOfOne, most);
}

void Connection::countNews() {
    constexpr double many = 3;
    requests_ += many;
}

void Connection::Send(const NetMsgResult& result) {
    write(server_.packet(result));
}

void Connection::write(std::span<const uint8_t> bytes) {
    if (server_.lag == 0 && delayed_.empty()) { // to keep each apart is most of the work for a crowd
        leaving_.insert(leaving_.end(), bytes.begin(), bytes.end());
        return;
    }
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
    if (leaving_.empty()) leaving_.shrink_to_fit();
    if (leaving_.size() > mostUnread) closeUnread();
}

void Connection::closeUnread() {
    Logger::Error("A client takes too much memory and is left");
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
