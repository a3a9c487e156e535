#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "core/containers/Dictionary.h"
#include "core/generic/Event.h"
#include "messages/events/EventDataList.h"

namespace game {

class StoreData;
namespace NetMsg {
class EventAchievementChangeNotify;
class EventData_DeleteData;
class EventData_NewData;
} // namespace NetMsg

// The events that run on the server, without those that are its own business, and how far the player is in
// them. The rows with his progress belong to the session: an event for accounts has its row in the
// EventUserInfo, all others have it in the TeamInfo.
//
// Whoever takes a reward sends an EventDataRewardRequest. Its reply is in the session before any callback
// runs (EventReplies.cpp).
class EventDataManager : public ModuleBase<EventDataManager> {
public:
    using Events = std::vector<std::shared_ptr<EventDataInfo>>;
    using Row = std::shared_ptr<EventDataSchema>;

    // Another list of events, or new progress, by the server or a new day. Windows that show them listen.
    static Event<> changed;

    // --- The events; null for none, also while the list is on its way ---

    std::shared_ptr<EventDataInfo> getEventData(uint64_t eventId) const;
    // The first one of that kind and number.
    std::shared_ptr<EventDataInfo> getEventDataInfo(EventDataType type, int32_t checkValue) const;
    const Events& getEventDataList() const { return eventDataInfoList_; }
    static bool isHere(const EventDataInfo& event); // it does not run on another server alone
    // A part of the list is there. What is open stays as it is until all is.
    bool isListOnItsWay() const { return isListOnItsWay_; }

    // Asks for the list, and how far the player is in each. It also does so by itself, once a character has
    // come into the game and when something is new. The action runs when all of it is there.
    void reqEventDataList(std::function<void()> processEnd = {});
    void resetFirstLoad() { firstLoad_ = false; } // the next field asks again

    // --- How far the player is. Null for events that he has not joined, unknown ones and those for nobody
    // in particular ---

    Row getEventDataSchema(uint64_t eventId) const;
    void deleteEventDataSchema(uint64_t eventId);
    // Counts a day that has begun since the last look, which it takes every 5 seconds. Before a row of the
    // server is taken over, which counts it already.
    void beginNewDay();
    bool isRewardCompleted(const EventDataSchema* row) const; // of attendance, log-ins and achievements
    // A count as players read it: money that was spent may count in hundredths.
    static std::string ConvertProgressUnitString(int32_t inputValue, AchievementTaskType taskType);

    // The steps behind the last one that was taken whose conditions are met, without a gap.
    struct EventAchievementRewardAbleUnit {
        std::map<int32_t, EventDataInfo::Units> rewards; // by steps
        bool isHaveRewards() const { return !rewards.empty(); }
        int32_t getRewardAbleLastStep() const { return rewards.empty() ? -1 : rewards.rbegin()->first; }
    };
    bool isAbleEventAchievement() const; // there are some to show
    EventAchievementRewardAbleUnit getAchievementRewardAbleUnit(const EventDataSchema* row) const;

    // --- Premium passes: on each day a free track and one that the store opens ---

    bool isAbleEventPreminumPass() const;
    EventAchievementRewardAbleUnit getPremiumPassRewardAbleUnit(const EventDataSchema* row) const;
    uint32_t getMaxPremiumPassDay() const { return maxPremiumPassDay_; } // from 1
    std::string getPremiumPassStoreId(uint32_t day) const;               // empty for none
    std::shared_ptr<EventDataInfo> getPremiumPassEventData(uint32_t day, bool normal) const;
    Row getPremiumPassEventDataSchema(uint32_t day, bool normal) const;

    // --- Starter packs of the account, and of the character ---

    void checkStarterPackAble(); // looks which run
    const std::vector<uint64_t>& getAbleStarterPackIds() const { return starterPackIds_; }
    bool isHasStarterPack() const;
    bool isAbleRewardStartPack() const; // today's reward waits

    // --- Store entries that open an event ---

    bool isAbleContentOpen(const StoreData& storeData) const; // it runs, and the player has not joined
    // These entries without those whose event does not run.
    std::vector<const StoreData*> checkUnable(const std::vector<const StoreData*>& storeList) const;

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override { firstLoad_ = false; }
    void OnLogIn(TeamInfo&) override { resetFirstLoad(); } // another character, server or day
    void OnBattleStageInit(const FieldData& fieldData) override;
    void onFrame() override;

private:
    struct PremiumDataUnit {
        uint64_t normalEventId = 0, premiumEventId = 0;
        std::string premiumStoreId;
    };
    struct Opened; // an event that a store entry names

    void onEvents(const NetMsg::GetEventDataList::Result_EventData& part);
    void onProgress(const NetMsg::GetEventDataList::Result& progress);
    void onNewData(const NetMsg::EventData_NewData& news);
    void onDeleteData(const NetMsg::EventData_DeleteData& news);
    void onProgressChanged(const NetMsg::EventAchievementChangeNotify& news);
    void refreshAllPremiumPass();
    EventAchievementRewardAbleUnit rewardAbleUnit(const EventDataSchema* row, EventDataType type) const;

    void refreshSoon();
    void updateSub_DayChange(float time);
    void updateSub_ForcedRefresh(float time);
    void updateSub_ConnectEventCheck(float time);
    void beginDay(EventUserInfo& account);
    bool hasUnclaimedHours(const EventDataSchema& row, int32_t hour) const;

    Dictionary<uint64_t, std::shared_ptr<EventDataInfo>> eventDataInfoDic_; // of a list that is complete
    Events eventDataInfoList_;                                              // in the server's order
    std::map<uint32_t, PremiumDataUnit> premiumPassDatas_;                  // by days
    uint32_t maxPremiumPassDay_ = PrePassDay::Day1;
    std::vector<uint64_t> starterPackIds_;
    float forcedRefreshTime_ = -1; // seconds until it asks for the list, below 0 for never
    float checkDayChange_ = 5, checkConnectEvent_ = 5;
    int32_t cachCurHour_ = 0; // in which it last looked for unclaimed hours
    bool firstLoad_ = false;  // the list was asked for since the log-in
    bool isListOnItsWay_ = false;
};

} // namespace game
