#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"
#include "core/time/TimeUtil.h"
#include "data/events/EventDataType.h"
#include "data/events/EventRewardItemUnit.h"

namespace game {

class AttendanceRewardStep;
class EventDataSchema;

// A live event as the server announces it. Times are in USec. How far a player has come in it is an
// EventDataSchema row.
//
// What looks up rewards by their steps sorts them on its first call, and never again: rewards that come later
// are not found. Not const for that reason; once the event was added to a list, all threads may ask.
class EventDataInfo {
public:
    using Units = std::vector<std::shared_ptr<EventRewardItemUnit>>;

    // Which units GetRewardItems gives: those of the step, with those that belong to every day, or all.
    GAME_NESTED_ENUM(IncludeRewardType, None, IncludeAllDays, AllRewards)

    static constexpr int32_t StartPackMaxPeriod = 7; // days that a starter pack stays after its last reward

    // Picks the player's language out of a text. None until the client sets it, once at its start; an absent
    // result leaves the text as it is.
    static inline std::function<Text(const Text&)> LocalizedStringParser;

    uint64_t eventId = 0;
    int32_t serverIdx = 0;
    EventRestrictType restrictType = EventRestrictType::None;
    EventDataType eventType = EventDataType::None;
    uint32_t startTime = 0;
    uint32_t endTime = 0; // inclusive
    // The hours of each day in which it is active, if it uses them. They may pass midnight.
    int32_t activeTimeStartHour = 0;
    int32_t activeTimeEndHour = 0; // exclusive
    bool useActiveTime = false;
    uint32_t destroyTime = 0;
    int32_t checkValue = 0; // which calendar, pass or game, as the kind has it
    uint32_t subType = 0;   // as the kind has it; the PrePassDay of a premium pass
    Text title;
    Text message;
    Text bgurl; // the background picture's address, empty for none
    List<std::shared_ptr<EventRewardItemUnit>> rewards = Units();

    // --- Time ---

    DateTimeOffset StartDateTime() const { return TimeUtil::FromUSec(startTime); }
    DateTimeOffset EndDateTime() const { return TimeUtil::FromUSec(endTime); }
    void SetStartDateTime(const DateTimeOffset& time) { startTime = TimeUtil::ToUSec(time); }
    void SetEndDateTime(const DateTimeOffset& time) { endTime = TimeUtil::ToUSec(time); }

    bool VaildEventTime(uint32_t curSec) const { return startTime <= curSec && curSec <= endTime; }
    // The hours of the day are those of the game's clock, whatever curSec says.
    bool isActivated(uint32_t curSec) const;
    bool isTodayProgressAble() const; // a premium pass makes progress on its own day only

    // --- Rewards ---

    void OnAdded() { refreshRewardStepKeys(); }      // to a list of events
    const std::vector<int32_t>& getRewardStepKeys(); // ascending
    int32_t GetMaxRewardNum();                       // the days, or the last step; -1 for none
    // Of a day, from 1, where the event counts days, else of a step.
    Units GetRewardItems(int32_t num, IncludeRewardType includeType);

    // Replaces the rewards by those of a calendar.
    void SetReward(std::span<const AttendanceRewardStep> steps);
    void insertReward(int32_t pos, std::string_view rewardStr);
    // EventRewardText.h has the texts. Null or absent for what cannot be read or written, which is logged.
    static std::shared_ptr<EventRewardItemUnit> DeserializeRewardInfo(EventDataType eventType, int32_t pos,
                                                                      std::string_view rewardStr);
    static Text SerializeRewardInfo(EventDataType eventType, const EventRewardItemUnit* unit);

    // Whether a player's starter pack is over: by its time, or since all was taken.
    bool isDeleteAble_StartPack_Time(const EventDataSchema& row);
    bool isDeleteAble_StartPack_Reward(const EventDataSchema& row);

    // --- Kinds ---

    static bool isEventAbleType(EventDataType type);   // a player joins these and gets their rewards
    AchievementTaskType getFirstAchievementTaskType(); // of missions and premium passes
    bool isServerOnly() { return getFirstAchievementTaskType() == AchievementTaskType::LevelMailReward; }
    bool isConnectVisble() const { return EventDataTypeUtil::IsConnect(eventType) && subType == 0; }
    // Those that a store entry opens.
    bool isStoreCtrlAchievement() const { return eventType == EventDataType::Achievement && checkValue != 0; }
    bool isStoreCtrlPremiumPass() const { return eventType == EventDataType::PremiumPass && checkValue != 0; }

    // Missions with a task of that special type, None for any of the four.
    bool isSpecialType(AchievementTaskType checkType = AchievementTaskType::None) const;
    bool isSpecialQuest() const { return isSpecialType(AchievementTaskType::SpecialQuest); }
    bool isSpecialCraft() const { return isSpecialType(AchievementTaskType::SpecialCraft); }
    bool isSpecialNewCharGift() const { return isSpecialType(AchievementTaskType::SpecialNewCharGift); }
    bool isSpecialNewAccountGift() const { return isSpecialType(AchievementTaskType::SpecialNewAccountGift); }

    // --- Texts and changes ---

    std::string GetTitle() const { return localized(title); }
    std::string GetMessage() const { return localized(message); }
    std::string GetBgUrl() const { return localized(bgurl); }

    // Both tell whether anything changed. An event keeps its identity, start and rewards.
    bool Update(const EventDataInfo& newer);
    bool updateMessages(const Text& newTitle, const Text& bodyMsg, const Text& bgUrl);

    int32_t getSize() const; // about the bytes that it takes in a message

    void sync(ISynchronizer& s);

private:
    void refreshRewardStepKeys();
    static std::string localized(const Text& text);

    bool rewardsSorted_ = false;
    int32_t maxRewardNum_ = -1;
    Dictionary<int32_t, Units> rewardsByStep_;
    Units rewardsForAllDay_;
    std::vector<int32_t> rewardStepKeys_;
};

} // namespace game
