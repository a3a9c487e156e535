#include "server/subjects/LongRest.h"

#include <cstdlib>
#include <utility>

#include "core/time/TimeUtil.h"
#include "server/Chore.h"
#include "server/State.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

struct DaysOn {
    int32_t last = 0;   // the game day
    uint32_t since = 0; // USec of the end of the last long time off, 0 for none
    void sync(ISynchronizer& s) {
        s.sync("last", last);
        s.sync("since", since);
    }
};
const SharedState<DaysOn> daysOn("dayson");

void followDays(GameServer& server) {
    constexpr int32_t longest = 15; // some servers are on for an evening every other week
    const int32_t today = TimeUtil::getGameDay();
    if (daysOn.seenBy(server).last == today) return;
    DaysOn& days = daysOn.of(server);
    const int32_t before = std::exchange(days.last, today);
    if (before != 0 && std::abs(today - before) > longest) days.since = TimeUtil::GetCurrentUSec();
}
const Chore follow(followDays, TimeUtil::getGameDay);

} // namespace

uint32_t endOfLongRest(GameServer& server) {
    followDays(server); // others may ask first on a new day
    return daysOn.seenBy(server).since;
}

} // namespace game
