#pragma once

#include <cstdint>

#include "core/time/TimeUtil.h"
#include "data/events/EventDataInfo.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/subjects/events/Deeds.h"
#include "sync/ISynchronizer.h"

namespace game {

// The character with which an account has come first on a day.
struct FirstOfDay {
    int32_t day = 0;
    uint64_t teamId = 0;
    void sync(ISynchronizer& s) {
        s.sync("day", day);
        s.sync("teamId", teamId);
    }
};
inline const AccountState<FirstOfDay> firstOfDay("firstofday");

// Whether the event is for the whole account, and another of its characters has been counted as present
// today. Otherwise players could make new ones to be there several times a day.
inline bool hasAttended(const Player& player, const EventDataInfo& event, const Deed& deed) {
    if (deed.task != AchievementTaskType::Attendance || event.restrictType != EventRestrictType::User)
        return false;
    FirstOfDay& first = firstOfDay.of(player);
    const int32_t today = TimeUtil::getGameDay();
    if (first.day != today) first = {today, player.team->Id()};
    return first.teamId != player.team->Id();
}

} // namespace game
