#include "client/net/login/ClockSync.h"

#include <algorithm>
#include <iterator>

#include "client/net/SyncedClock.h"
#include "client/net/session/Session.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "engine/loop/FrameLoop.h"

namespace game {

constexpr std::size_t exchanges = 3, mostExchanges = 6;
constexpr int32_t maxLost = 5;
constexpr double patience = 2; // seconds for each

Task<bool> ClockSync::run(Ref<GameClient> client) {
    ClockSync sync;
    client->SubscribePacket(&sync, &ClockSync::onTimeSync, true);
    for (int32_t lost = 0; !sync.isOver();) {
        const std::size_t count = sync.took_.size();
        const double end = FrameLoop::realTime() + patience;
        sync.ask(*client);
        co_await until([&] { return sync.took_.size() > count || FrameLoop::realTime() > end; });
        if (sync.took_.size() == count && ++lost == maxLost) co_return false;
    }
    Session* const session = Session::instance();
    if (session && session->PlayTimeCheck == 0) session->PlayTimeCheck = TimeUtil::GetCurrentUSec();
    co_return true;
}

void ClockSync::ask(GameClient& client) {
    askedAt_[GameTime::GetLocalTick()] = FrameLoop::realTime();
    GameClient::DoTimeSync(client, static_cast<int32_t>(took_.size()));
}
void ClockSync::onTimeSync(const NetMsg::TimeSync::Result& answer) {
    const auto next = askedAt_.upper_bound(answer.clienttick);
    const double asked = next == askedAt_.begin() ? FrameLoop::realTime() : std::prev(next)->second;
    took_.push_back(FrameLoop::realTime() - asked);
    follow(answer);
}

// The clock is made of the last two. While a field is loaded, a frame may take seconds.
bool ClockSync::isOver() const {
    constexpr double usual = 0.2; // seconds by which they differ
    if (took_.size() < exchanges) return false;
    const double longest = std::ranges::min(took_) + usual;
    return took_.size() >= mostExchanges || std::max(took_.back(), took_[took_.size() - 2]) <= longest;
}

void ClockSync::follow(const NetMsg::TimeSync::Result& answer) {
    GameTime::SetServerTick(answer.servertick + answer.testTick, answer.clienttick);
    SyncedClock::instance()->Init(answer.servertick, answer.testTick);
    TimeUtil::Init(SyncedClock::instance(), DateTimeKind::Utc, answer.timebasis);
}

} // namespace game
