#pragma once

#include <algorithm>
#include <cstdint>
#include <utility>

#include "core/containers/Maybe.h"
#include "core/time/TimeUtil.h"
#include "data/events/EventDataInfo.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/subjects/events/Deeds.h"
#include "sync/ISynchronizer.h"

namespace game {

// The events that have counted somebody as present today.
struct Attendance {
    int32_t day = 0;
    List<uint64_t> events;
    void sync(ISynchronizer& s) {
        s.sync("day", day);
        s.sync("events", events);
    }
};
inline const AccountState<Attendance> attendanceOfAccounts("accountattendance");
inline const CharacterState<Attendance> attendanceOfCharacters("attendance");

// Call it before an event counts a deed. False for an attendance that it has counted today: of the character
// or, if the event is for the whole account, of any of its characters, since players could make new ones for
// it. Otherwise it notes the attendance. All other deeds count.
inline bool noteAttendance(const Player& player, const EventDataInfo& event, const Deed& deed) {
    if (deed.task != AchievementTaskType::Attendance) return true;
    const bool isOfAccount = event.restrictType == EventRestrictType::User;
    Attendance& attendance =
        isOfAccount ? attendanceOfAccounts.of(player) : attendanceOfCharacters.of(player);
    const int32_t today = TimeUtil::getGameDay();
    if (std::exchange(attendance.day, today) != today) attendance.events = {};
    if (std::ranges::count(attendance.events, event.eventId) > 0) return false;
    attendance.events.edit().push_back(event.eventId);
    return true;
}

} // namespace game
