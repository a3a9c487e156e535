/*
 * Measures the server's clock by repeated exchanges. Each answer sets the clocks at once through
 * follow, and the quickest one is kept; settle then sets them again from that one, as it leaves
 * the least doubt about the time on the way.
 */
#include "client/net/login/ClockSync.h"

#include <cmath>

#include "client/net/SyncedClock.h"
#include "client/net/session/Session.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "engine/loop/FrameLoop.h"

namespace game {

constexpr int32_t exchanges = 3;
constexpr int32_t maxLost = 5;
constexpr double patience = 2; // seconds for each

Task<bool> ClockSync::run(Ref<GameClient> client) {
    ClockSync sync;
    client->SubscribePacket(&sync, &ClockSync::onTimeSync, true);
    // Lost exchanges add up over the whole run, not in a row: the fifth ends it, even after two
    // answers.
    for (int32_t lost = 0; sync.done_ < exchanges;) {
        const int32_t count = sync.done_;
        const double end = FrameLoop::realTime() + patience;
        // Noted before the request goes out, as the answer is matched to it by the client's tick.
        sync.askedAt_[GameTime::GetLocalTick()] = FrameLoop::realTime();
        GameClient::DoTimeSync(*client, count);
        co_await until([&] { return sync.done_ > count || FrameLoop::realTime() > end; });
        if (sync.done_ == count && ++lost == maxLost) co_return false;
    }
    sync.settle();
    Session* const session = Session::instance();
    // Zero means not yet started; LogInProcess_SelectTeam sets it back for a new character.
    if (session && session->PlayTimeCheck == 0) session->PlayTimeCheck = TimeUtil::GetCurrentUSec();
    co_return true;
}

void ClockSync::onTimeSync(const NetMsg::TimeSync::Result& answer) {
    follow(answer);
    ++done_;
    const auto asked = askedAt_.find(answer.clienttick);
    // An answer that this run has not asked for counts as done but cannot be timed, so it never
    // becomes the best.
    if (asked == askedAt_.end()) return;
    const double now = FrameLoop::realTime(), took = now - asked->second;
    if (best_ && best_->took <= took) return;
    // Takes both ways to be equally long: asked at 10.0 and answered at 10.4, the server's tick
    // belongs to 10.2.
    best_ = {took, now - took / 2, answer.servertick, answer.testTick};
}

void ClockSync::settle() const {
    if (!best_) return;
    const double since = FrameLoop::realTime() - best_->realTime;
    // Carries the tick on to the present: settled at 11.2, a tick that belongs to 10.2 grows by
    // one second.
    const int64_t now = best_->serverTick + std::llround(since * GameTime::TicksPerSec);
    SyncedClock::instance()->Init(now, best_->testTick);
    // SyncedClock adds the test shift on each reading, while GameTime has to be given the sum.
    GameTime::SetServerTick(now + best_->testTick, GameTime::GetLocalTick());
}

void ClockSync::follow(const NetMsg::TimeSync::Result& answer) {
    GameTime::SetServerTick(answer.servertick + answer.testTick, answer.clienttick);
    SyncedClock::instance()->Init(answer.servertick, answer.testTick);
    TimeUtil::Init(SyncedClock::instance(), DateTimeKind::Utc, answer.timebasis);
}

} // namespace game
