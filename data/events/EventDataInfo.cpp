#include "data/events/EventDataInfo.h"

#include <algorithm>

#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/text/Utf16.h"
#include "data/events/EventRewardText.h"
#include "records/base/SyncRows.h"
#include "records/events/EventDataSchema.h"

namespace game {

namespace {

// How a kind of event numbers its rewards.
struct RewardSteps {
    int32_t EventRewardItemUnit::*key = nullptr; // none: all are of step 0
    bool byDay = false;                          // asked for by days from 1
    bool countsUnits = false;                    // there are as many days as units
};

RewardSteps rewardStepsOf(EventDataType type) {
    switch (type) {
        case EventDataType::Attendance_7:
        case EventDataType::Attendance_14:
        case EventDataType::Attendance_30:
        case EventDataType::StarterPack:
            return {&EventRewardItemUnit::pos, true, true};
        case EventDataType::ReturnUser:
        case EventDataType::Connect:
        case EventDataType::ConnectGlobalFieldReward:
            return {&EventRewardItemUnit::dayOrStep, true};
        case EventDataType::Achievement:
        case EventDataType::PremiumPass:
            return {&EventRewardItemUnit::dayOrStep};
        case EventDataType::GlobalDrop:
            return {&EventRewardItemUnit::pos};
        default:
            return {};
    }
}

void append(EventDataInfo::Units& target, const EventDataInfo::Units& units) {
    target.insert(target.end(), units.begin(), units.end());
}

// What came of a text; null for what cannot be read, which is logged.
template <class RewardText>
std::shared_ptr<EventRewardItemUnit> readUnit(std::string_view rewardStr) {
    const auto text = JsonSerialize::deserializeFromJson<RewardText>(rewardStr);
    return text ? text->getEventRewardItemUnit() : nullptr;
}

template <class T>
bool take(T& value, const T& newer) {
    if (value == newer) return false;
    value = newer;
    return true;
}

} // namespace

bool EventDataInfo::isActivated(uint32_t curSec) const {
    if (!VaildEventTime(curSec)) return false;
    if (!useActiveTime) return true;

    int32_t hour = 0;
    int32_t min = 0;
    int32_t sec = 0;
    TimeUtil::SecsOfDayToHourMin(TimeUtil::getSecsOfDay().first, hour, min, sec);
    const bool started = activeTimeStartHour <= hour;
    const bool ended = activeTimeEndHour <= hour;
    return activeTimeEndHour < activeTimeStartHour ? started || !ended : started && !ended;
}

bool EventDataInfo::isTodayProgressAble() const {
    if (eventType != EventDataType::PremiumPass) return true;
    const int64_t first = TimeUtil::getGameDay(startTime + 1);
    return TimeUtil::getGameDay() == first + (subType - PrePassDay::Day1);
}

void EventDataInfo::refreshRewardStepKeys() {
    if (rewardsSorted_) return;
    rewardsSorted_ = true;

    const RewardSteps steps = rewardStepsOf(eventType);
    for (const auto& unit : rewards) {
        const int32_t key = steps.key ? (*unit).*steps.key : 0;
        maxRewardNum_ = std::max(maxRewardNum_, key);
        if (unit->allDay) {
            rewardsForAllDay_.push_back(unit);
            continue;
        }
        if (!rewardsByStep_.contains(key)) rewardStepKeys_.push_back(key);
        rewardsByStep_[key].push_back(unit);
    }
    if (steps.countsUnits) maxRewardNum_ = static_cast<int32_t>(rewards.size());
    std::ranges::sort(rewardStepKeys_);
}

const std::vector<int32_t>& EventDataInfo::getRewardStepKeys() {
    refreshRewardStepKeys();
    return rewardStepKeys_;
}

int32_t EventDataInfo::GetMaxRewardNum() {
    refreshRewardStepKeys();
    return maxRewardNum_;
}

EventDataInfo::Units EventDataInfo::GetRewardItems(int32_t num, IncludeRewardType includeType) {
    refreshRewardStepKeys();
    Units units;
    if (includeType != IncludeRewardType::None) units = rewardsForAllDay_;
    if (includeType == IncludeRewardType::AllRewards) {
        for (const auto& [key, ofStep] : rewardsByStep_) append(units, ofStep);
        return units;
    }
    const int32_t step = rewardStepsOf(eventType).byDay ? std::max(num, 1) - 1 : num;
    if (const Units* ofStep = rewardsByStep_.find(step)) append(units, *ofStep);
    return units;
}

void EventDataInfo::insertReward(int32_t pos, std::string_view rewardStr) {
    if (auto unit = DeserializeRewardInfo(eventType, pos, rewardStr)) {
        rewards.edit().push_back(std::move(unit));
    }
}

std::shared_ptr<EventRewardItemUnit> EventDataInfo::DeserializeRewardInfo(EventDataType eventType,
                                                                          int32_t pos,
                                                                          std::string_view rewardStr) {
    if (rewardStr.empty()) return nullptr;
    try {
        auto unit = eventType == EventDataType::Hottime ? readUnit<HottimeEventRewardItem>(rewardStr)
                                                        : readUnit<TempEventMailRewardItem>(rewardStr);
        if (unit) unit->pos = pos;
        return unit;
    } catch (const Exception& e) {
        Logger::Exception(e, rewardStr);
        return nullptr;
    }
}

Text EventDataInfo::SerializeRewardInfo(EventDataType eventType, const EventRewardItemUnit* unit) {
    if (!unit) return {};
    try {
        return eventType == EventDataType::Hottime
                   ? JsonSerialize::serializeToJson(HottimeEventRewardItem::createFrom(*unit))
                   : JsonSerialize::serializeToJson(TempEventMailRewardItem::createFrom(*unit));
    } catch (const Exception& e) {
        Logger::Exception(e);
        return {};
    }
}

bool EventDataInfo::isDeleteAble_StartPack_Time(const EventDataSchema& row) {
    if (row.startTime == 0 || eventType != EventDataType::StarterPack) return false;
    const int64_t days = int64_t{GetMaxRewardNum()} + StartPackMaxPeriod;
    return row.startTime + days * TimeUtil::Const_SecPerDay < TimeUtil::GetCurrentUSec();
}

bool EventDataInfo::isDeleteAble_StartPack_Reward(const EventDataSchema& row) {
    if (eventType != EventDataType::StarterPack) return false;
    for (int32_t day = 1; day <= GetMaxRewardNum(); ++day) {
        if (!row.checkRewardInfoBit(day)) return false;
    }
    return true;
}

bool EventDataInfo::isEventAbleType(EventDataType type) {
    switch (type) {
        case EventDataType::Attendance_7:
        case EventDataType::Attendance_14:
        case EventDataType::Attendance_30:
        case EventDataType::ReturnUser:
        case EventDataType::StarterPack:
        case EventDataType::Achievement:
        case EventDataType::PremiumPass:
        case EventDataType::Connect:
        case EventDataType::ConnectGlobalFieldReward:
            return true;
        default:
            return false;
    }
}

AchievementTaskType EventDataInfo::getFirstAchievementTaskType() {
    if (eventType != EventDataType::Achievement && eventType != EventDataType::PremiumPass) {
        return AchievementTaskType::None;
    }
    const std::vector<int32_t>& keys = getRewardStepKeys();
    return keys.empty() ? AchievementTaskType::None
                        : rewardsByStep_.find(keys.front())->front()->achievementTaskType;
}

bool EventDataInfo::isSpecialType(AchievementTaskType checkType) const {
    if (eventType != EventDataType::Achievement) return false;
    return std::ranges::any_of(rewards.get(), [&](const auto& unit) {
        if (checkType != AchievementTaskType::None) return unit->achievementTaskType == checkType;
        return AchievementTaskType::SpecialQuest <= unit->achievementTaskType &&
               unit->achievementTaskType <= AchievementTaskType::SpecialNewAccountGift;
    });
}

std::string EventDataInfo::localized(const Text& text) {
    const Text parsed = LocalizedStringParser ? LocalizedStringParser(text) : Text();
    return parsed.present() ? parsed : text;
}

bool EventDataInfo::Update(const EventDataInfo& newer) {
    bool changed = take(endTime, newer.endTime);
    changed |= take(activeTimeStartHour, newer.activeTimeStartHour);
    changed |= take(activeTimeEndHour, newer.activeTimeEndHour);
    changed |= take(useActiveTime, newer.useActiveTime);
    changed |= take(destroyTime, newer.destroyTime);
    changed |= updateMessages(newer.title, newer.message, newer.bgurl);
    changed |= take(checkValue, newer.checkValue);
    changed |= take(subType, newer.subType);
    return changed;
}

bool EventDataInfo::updateMessages(const Text& newTitle, const Text& bodyMsg, const Text& bgUrl) {
    bool changed = take(title, newTitle);
    changed |= take(message, bodyMsg);
    changed |= take(bgurl, bgUrl);
    return changed;
}

int32_t EventDataInfo::getSize() const {
    int32_t size = utf16Length(title) + utf16Length(message) + utf16Length(bgurl) + 32;
    for (const auto& unit : rewards) size += unit->getSize();
    return size;
}

void EventDataInfo::sync(ISynchronizer& s) {
    s.sync("eventId", eventId);
    s.sync("serverIdx", serverIdx);
    s.syncenum("restrictType", restrictType);
    s.syncenum("eventType", eventType);
    s.sync("startTime", startTime);
    s.sync("endTime", endTime);
    s.sync("activeTimeStartHour", activeTimeStartHour);
    s.sync("activeTimeEndHour", activeTimeEndHour);
    s.sync("useActiveTime", useActiveTime);
    s.sync("destroyTime", destroyTime);
    s.sync("checkValue", checkValue);
    s.sync("subType", subType);
    s.sync("title", title);
    s.sync("message", message);
    s.sync("bgurl", bgurl);
    syncRows(s, "rewards", rewards);
}

} // namespace game
