/*
 * Converts the reward units of an event to objects made of texts and back. createFrom writes a
 * unit as texts, and getEventRewardItemUnit builds a fresh unit from them. The itemTexts table
 * pairs the item members that are texts on both sides and serves both directions, so one row there
 * covers reading and writing. Numbers, flags and the task type are converted one by one.
 */
#include "data/events/EventRewardText.h"

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "data/events/EventRewardItemUnit.h"
#include "records/mail/MailRewardItem.h"

namespace game {

namespace {

// What the texts of a unit's item are called on both sides.
constexpr std::pair<Text TempEventMailRewardItem::*, Text MailRewardItem::*> itemTexts[] = {
    {&TempEventMailRewardItem::type, &MailRewardItem::type},
    {&TempEventMailRewardItem::id, &MailRewardItem::id},
    {&TempEventMailRewardItem::level, &MailRewardItem::level},
    {&TempEventMailRewardItem::strengthen, &MailRewardItem::strengthen},
    {&TempEventMailRewardItem::option0, &MailRewardItem::option0},
    {&TempEventMailRewardItem::option1, &MailRewardItem::option1},
    {&TempEventMailRewardItem::option2, &MailRewardItem::option2},
    {&TempEventMailRewardItem::option3, &MailRewardItem::option3},
    {&TempEventMailRewardItem::optionSlotNum, &MailRewardItem::optionSlotNum},
    {&TempEventMailRewardItem::count, &MailRewardItem::count},
};

// Reads a task that is given by name or number.
AchievementTaskType parseTask(std::string_view text) {
    using Tasks = EnumUtil<AchievementTaskType>;
    auto task = AchievementTaskType::None;
    // An empty text means no task and is not an error.
    if (text.empty()) return task;
    int32_t number = 0;
    if (tryParse(text, number)) {
        // A number that is no valid task falls through to the throw and is not tried as a name.
        if (Tasks::IsValid(number)) return Tasks::Convert(number);
    } else if (Tasks::TryParse(text, false, task)) {
        return task;
    }
    throw FormatException(format("Unknown task type: {0}", text));
}

} // namespace

HottimeEventRewardItem HottimeEventRewardItem::createFrom(const EventRewardItemUnit& unit) {
    HottimeEventRewardItem text;
    text.increase_rate = toText(unit.rate);
    return text;
}

std::shared_ptr<EventRewardItemUnit> HottimeEventRewardItem::getEventRewardItemUnit() const {
    const float rate = parse<float>(increase_rate);
    // The negated test refuses NaN as well as 0 and negative rates, since NaN > 0 is false.
    if (!(rate > 0)) return nullptr;
    auto unit = std::make_shared<EventRewardItemUnit>();
    unit->rate = rate;
    return unit;
}

TempEventMailRewardItem TempEventMailRewardItem::createFrom(const EventRewardItemUnit& unit) {
    TempEventMailRewardItem text;
    text.a_day = toText(unit.dayOrStep);
    text.a_type = EnumUtil<AchievementTaskType>::ToString(unit.achievementTaskType);
    text.a_target = unit.achievementTarget;
    text.a_condition = toText(unit.condition);
    text.a_accumulate = toText(unit.accumulate);
    text.a_allday = toText(unit.allDay);
    text.rate = toText(unit.rate);
    // Without an item these texts stay unset, and type is what getEventRewardItemUnit later tests
    // to leave the item null again.
    if (unit.rewardItem) {
        for (const auto& [ours, items] : itemTexts) text.*ours = (*unit.rewardItem).*items;
        text.period = toText(unit.rewardItem->period);
        text.isevent = toText(unit.rewardItem->isevent);
    }
    return text;
}

std::shared_ptr<EventRewardItemUnit> TempEventMailRewardItem::getEventRewardItemUnit() const {
    auto unit = std::make_shared<EventRewardItemUnit>();
    unit->dayOrStep = parse<int32_t>(a_day);
    unit->achievementTaskType = parseTask(a_type);
    unit->achievementTarget = a_target;
    unit->condition = parse<int32_t>(a_condition);
    unit->accumulate = parse<bool>(a_accumulate);
    // The result of tryParse is not checked, so a bad text here does not reject the unit, while
    // parse throws for a_accumulate.
    tryParse(a_allday, unit->allDay);
    unit->rate = parse<float>(rate);
    // Without a type the remaining item texts are ignored, whatever they hold.
    if (type.present()) {
        unit->rewardItem = std::make_shared<MailRewardItem>();
        // Copied as they are, since the item keeps them as texts too: a count that is no number is
        // not noticed here.
        for (const auto& [ours, items] : itemTexts) (*unit->rewardItem).*items = this->*ours;
        tryParse(period, unit->rewardItem->period);
        tryParse(isevent, unit->rewardItem->isevent);
    }
    return unit;
}

} // namespace game
