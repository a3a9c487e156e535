#pragma once

#include <memory>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"

namespace game {

class EventRewardItemUnit;

// The units of an event's rewards as the operators' tools write them: JSON objects whose members are all
// texts. A unit's pos is no part of them. What cannot be read as the number or truth value that it should be
// throws FormatException or OverflowException.

// The reward of a hot time.
class HottimeEventRewardItem {
public:
    Text increase_rate;
    JSON_MEMBERS(increase_rate)

    static HottimeEventRewardItem createFrom(const EventRewardItemUnit& unit);
    std::shared_ptr<EventRewardItemUnit> getEventRewardItemUnit() const; // null unless it increases something
};

// The reward of all other events. Without a type the unit gives nothing.
class TempEventMailRewardItem {
public:
    Text a_day;
    Text a_type; // the name of an AchievementTaskType
    Text a_target;
    Text a_condition;
    Text a_accumulate;
    Text a_allday;
    Text rate;
    // Of the MailRewardItem.
    Text type;
    Text id;
    Text level;
    Text strengthen;
    Text option0;
    Text option1;
    Text option2;
    Text option3;
    Text optionSlotNum;
    Text count;
    Text period;
    Text isevent;
    JSON_MEMBERS(a_day, a_type, a_target, a_condition, a_accumulate, a_allday, rate, type, id, level,
                 strengthen, option0, option1, option2, option3, optionSlotNum, count, period, isevent)

    static TempEventMailRewardItem createFrom(const EventRewardItemUnit& unit);
    std::shared_ptr<EventRewardItemUnit> getEventRewardItemUnit() const;
};

} // namespace game
