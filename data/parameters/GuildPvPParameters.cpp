/*
 * Passes the schedule, rewards and points of guild battles through a synchronizer, field by field;
 * the same method fills the object or writes it out, depending on the synchronizer.
 */
#include "data/parameters/GuildPvPParameters.h"

#include "sync/ISynchronizer.h"

namespace game {

void GuildPvPParameters::sync(ISynchronizer& s) {
    s.sync("captureFlagDuration", captureFlagDuration);
    s.sync("prepareDuration", prepareDuration);
    s.sync("gameDuration", gameDuration);
    s.sync("extentDuration", extentDuration);
    s.sync("winner_reward", winner_reward);
    s.sync("draw_reward", draw_reward);
    s.sync("loser_reward", loser_reward);
    s.sync("winner_point", winner_point);
    s.sync("draw_point", draw_point);
    s.sync("loser_point", loser_point);
    s.sync("dispRankingCount", dispRankingCount);
    // An enum goes through syncenum, and its name here is capitalised, unlike the field's.
    s.syncenum("DayOfWeek", dayOfWeek);
    s.sync("startHour", startHour);
    s.sync("endHour", endHour);
}

} // namespace game
