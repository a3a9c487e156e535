// How far the player is in his events, and what he can take.
#include <algorithm>
#include <optional>

#include "client/app/options/OptionManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/net/session/Session.h"
#include "client/news/events/EventDataManager.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"

namespace game {

// The event decides where its row is sought: its restrictType tells whether the character or the
// account keeps it. The result is null when there is no team, even for an event of the account,
// when getEventData does not know the event, or when the player has no row for it.
EventDataManager::Row EventDataManager::getEventDataSchema(uint64_t eventId) const {
    const TeamInfo* const team = Session::getTeamInfo();
    const auto event = team ? getEventData(eventId) : nullptr;
    if (!event) return nullptr;
    if (event->restrictType == EventRestrictType::Character) return team->findEventDataSchema(eventId);
    const EventUserInfo* const account = Session::getUserEventInfo();
    const bool isOfAccount = event->restrictType == EventRestrictType::User;
    return account && isOfAccount ? account->GetEventDataSchema(eventId) : nullptr;
}

// Erases the row from the account for a User event, and from the character for every other
// restrictType. getEventData must still know the event: otherwise no row is erased, and only the
// starter packs are gathered again.
void EventDataManager::deleteEventDataSchema(uint64_t eventId) {
    const auto event = getEventData(eventId);
    const auto isIts = [&](const Row& row) { return row && row->eventId() == eventId; };
    if (event && event->restrictType == EventRestrictType::User) {
        if (EventUserInfo* const account = Session::getUserEventInfo())
            std::erase_if(account->eventList.edit(), isIts);
    } else if (TeamInfo* const team = event ? Session::getTeamInfo() : nullptr) {
        std::erase_if(team->teamEvents, isIts);
    }
    // starterPackIds_ is gathered from the rows, so it has to follow a removal; the id of a
    // deleted pack would otherwise stay in it.
    checkStarterPackAble();
}

bool EventDataManager::isRewardCompleted(const EventDataSchema* row) const {
    const auto event = row ? getEventData(row->eventId()) : nullptr;
    if (!event) return false;
    switch (event->eventType) {
        case EventDataType::Attendance_7:
        case EventDataType::Attendance_14:
        case EventDataType::Attendance_30:
        case EventDataType::Achievement:
            // With a GetMaxRewardNum() of 7, a rewardedDay of 7 is enough here, while the kinds
            // below need 8.
            return row->rewardedDay >= event->GetMaxRewardNum();
        case EventDataType::ReturnUser: // these count their days from 0
        case EventDataType::Connect:
        case EventDataType::ConnectGlobalFieldReward:
            return row->rewardedDay > event->GetMaxRewardNum();
        // Kinds without a rule of their own, such as PremiumPass and StarterPack, are never
        // reported as completed.
        default:
            return false;
    }
}

std::string EventDataManager::ConvertProgressUnitString(int32_t inputValue, AchievementTaskType taskType) {
    // Only sums of real money are divided, and only while the server status asks for local units.
    // The division is between integers and drops the rest: 1999 becomes "19".
    const bool inHundredths = taskType == AchievementTaskType::PurchaseRealMoney &&
                              VersionCheckModule::serverstatus().uselocalunitformat;
    return toText(inHundredths ? inputValue / 100 : inputValue);
}

// --- Steps ---

EventDataManager::EventAchievementRewardAbleUnit EventDataManager::rewardAbleUnit(const EventDataSchema* row,
                                                                                  EventDataType type) const {
    EventAchievementRewardAbleUnit able;
    const auto event = row ? getEventData(row->eventId()) : nullptr;
    // The type check keeps the two public callers apart: the row of a premium pass given to
    // getAchievementRewardAbleUnit yields an empty result, as does a null row.
    if (!event || event->eventType != type || !event->isTodayProgressAble()) return able;
    // A unit's pos picks the progress value in the row that its condition is held against;
    // reaching the condition exactly is enough.
    const auto isMet = [&](const auto& unit) { return row->getProgressByPos(unit->pos) >= unit->condition; };
    for (const int32_t step : event->getRewardStepKeys()) {
        if (step <= row->rewardedDay) continue;
        auto units = event->GetRewardItems(step, EventDataInfo::IncludeRewardType::None);
        // Stops instead of skipping, so rewards are offered without gaps and the order of the step
        // keys matters. With rewardedDay 2 and steps 1 to 5, where 3 and 5 are met but 4 is not,
        // only 3 is offered. A step without units counts as met, since all_of is true for an empty
        // range.
        if (!std::ranges::all_of(units, isMet)) break;
        able.rewards[step] = std::move(units);
    }
    return able;
}
EventDataManager::EventAchievementRewardAbleUnit EventDataManager::getAchievementRewardAbleUnit(
    const EventDataSchema* row) const {
    return rewardAbleUnit(row, EventDataType::Achievement);
}
EventDataManager::EventAchievementRewardAbleUnit EventDataManager::getPremiumPassRewardAbleUnit(
    const EventDataSchema* row) const {
    return rewardAbleUnit(row, EventDataType::PremiumPass);
}

bool EventDataManager::isAbleEventAchievement() const {
    const bool hidesCompleted = OptionManager::options.hideCompleteRewards.get() == 1;
    // One such row, of the account or of the character, is enough. Completed events are left out
    // only while the player's option hides them.
    const auto isShown = [&](const Row& row) {
        const auto event = row ? getEventData(row->eventId()) : nullptr;
        return event && event->eventType == EventDataType::Achievement && !event->isSpecialType() &&
               !(hidesCompleted && isRewardCompleted(row.get()));
    };
    const EventUserInfo* const account = Session::getUserEventInfo();
    const TeamInfo* const team = Session::getTeamInfo();
    return (account && std::ranges::any_of(account->eventList, isShown)) ||
           (team && std::ranges::any_of(team->teamEvents, isShown));
}

// --- Store entries that open an event ---

// "premiumpass/3": a kind of event, and its checkValue. The number is absent when it is none.
struct EventDataManager::Opened {
    EventDataType type;
    std::optional<int32_t> checkValue;

    // None for an entry that opens something else.
    static std::optional<Opened> by(const StoreData& entry) {
        static constexpr std::pair<std::string_view, EventDataType> words[] = {
            {EventDataTypeString::StarterPack, EventDataType::StarterPack},
            {EventDataTypeString::LevelCheckAchievement, EventDataType::Achievement},
            {EventDataTypeString::PremiumPass, EventDataType::PremiumPass}};
        // Lowered first, so that the spelling in the store table may vary in case; the words are
        // compared as they stand and must be in lower case themselves.
        const std::string name = toLower(entry.rewardId1);
        const auto parts = split(name, '/');
        // The word may stand anywhere in the name, and the first match in the table above decides
        // the kind.
        const auto word = std::ranges::find_if(
            words, [&](const auto& each) { return name.find(each.first) != std::string::npos; });
        // Exactly one slash is required: "premiumpass" and "premiumpass/3/1" both give none.
        if (word == std::end(words) || parts.size() != 2) return {};
        int32_t number = 0;
        // A known word with an unreadable number still gives a result, without checkValue. That
        // lets checkUnable drop such an entry while it keeps those that open something else.
        const bool isNumber = tryParse(parts[1], number);
        return Opened{word->second, isNumber ? std::optional(number) : std::nullopt};
    }
};

bool EventDataManager::isAbleContentOpen(const StoreData& storeData) const {
    const auto opened = Opened::by(storeData);
    const auto event =
        opened && opened->checkValue ? getEventDataInfo(opened->type, *opened->checkValue) : nullptr;
    return event && !getEventDataSchema(event->eventId);
}

std::vector<const StoreData*> EventDataManager::checkUnable(
    const std::vector<const StoreData*>& storeList) const {
    // Filters a copy of the pointers, so the caller's list is untouched and the remaining entries
    // keep their order.
    std::vector<const StoreData*> able = storeList;
    std::erase_if(able, [this](const StoreData* entry) {
        if (entry->category != StoreCategory::ContentOpen) return false;
        if (entry->rewardId1.empty()) return true;
        const auto opened = Opened::by(*entry);
        // "premiumpass/3" stays while an event of that kind and checkValue is found, and goes
        // otherwise; "premiumpass/x" goes too. An entry that names none of these kinds has no
        // result here and stays.
        return opened && !(opened->checkValue && getEventDataInfo(opened->type, *opened->checkValue));
    });
    return able;
}

// --- Premium passes ---

// The entry that sells the track which is paid for; empty for none.
static std::string storeIdOf(const EventDataInfo& pass) {
    const auto* const store = Data::StoreTable();
    if (!store) return "";
    const auto goods =
        store->findByMenuCategory(StoreMenuCategory::None, toText(BuildSetting::currentSetting().buildStage));
    const auto sells = [&](const StoreData* entry) {
        const std::string name = entry->rewardId1;
        const auto parts = split(name, '/');
        int32_t number = 0;
        // For a pass with checkValue 3 this is an entry whose name contains the word and has 3
        // after its only slash. If several match, find_if takes the first.
        return name.find(EventDataTypeString::PremiumPass) != std::string::npos && parts.size() == 2 &&
               tryParse(parts[1], number) && number == pass.checkValue;
    };
    const auto found = std::ranges::find_if(goods, sells);
    return found == goods.end() ? "" : (*found)->id;
}

void EventDataManager::refreshAllPremiumPass() {
    // Built anew from the event list, so passes that have left it vanish here as well. The getters
    // below see a change of the list only after this has run.
    premiumPassDatas_.clear();
    maxPremiumPassDay_ = PrePassDay::Day1;
    for (const auto& event : eventDataInfoList_) {
        if (event->eventType != EventDataType::PremiumPass) continue;
        maxPremiumPassDay_ = std::max(maxPremiumPassDay_, event->subType);
        // The two tracks of one day are separate events that share a subType, and each fills its
        // own half of the unit. If two events claim the same half, the later one in the list wins.
        PremiumDataUnit& unit = premiumPassDatas_[event->subType];
        if (event->isStoreCtrlPremiumPass()) {
            unit.premiumEventId = event->eventId;
            unit.premiumStoreId = storeIdOf(*event);
        } else {
            unit.normalEventId = event->eventId;
        }
    }
}

std::string EventDataManager::getPremiumPassStoreId(uint32_t day) const {
    const auto unit = premiumPassDatas_.find(day);
    return unit == premiumPassDatas_.end() ? "" : unit->second.premiumStoreId;
}
std::shared_ptr<EventDataInfo> EventDataManager::getPremiumPassEventData(uint32_t day, bool normal) const {
    const auto unit = premiumPassDatas_.find(day);
    if (unit == premiumPassDatas_.end()) return nullptr;
    // The unit holds ids, not events, so the event is looked up at each call and is null when the
    // list does not have it.
    return getEventData(normal ? unit->second.normalEventId : unit->second.premiumEventId);
}
EventDataManager::Row EventDataManager::getPremiumPassEventDataSchema(uint32_t day, bool normal) const {
    const auto event = getPremiumPassEventData(day, normal);
    return event ? getEventDataSchema(event->eventId) : nullptr;
}

bool EventDataManager::isAbleEventPreminumPass() const {
    const EventUserInfo* const account = Session::getUserEventInfo();
    // Only rows of the account are searched; a premium pass among the character's rows would not
    // count.
    return account && std::ranges::any_of(account->eventList, [this](const Row& row) {
               const auto event = row ? getEventData(row->eventId()) : nullptr;
               return event && event->eventType == EventDataType::PremiumPass;
           });
}

// --- Starter packs ---

void EventDataManager::checkStarterPackAble() {
    starterPackIds_.clear();
    const auto look = [this](const auto& rows) {
        for (const Row& row : rows) {
            const auto event = row ? getEventData(row->eventId()) : nullptr;
            // A pack still counts at the very moment of its endTime. Only ids are kept, so whoever
            // reads them looks up event and row again.
            if (event && event->eventType == EventDataType::StarterPack &&
                event->endTime >= TimeUtil::GetCurrentUSec()) {
                starterPackIds_.push_back(event->eventId);
            }
        }
    };
    if (const EventUserInfo* const account = Session::getUserEventInfo()) look(account->eventList);
    if (const TeamInfo* const team = Session::getTeamInfo()) look(team->teamEvents); // some are for one
}

bool EventDataManager::isHasStarterPack() const {
    // The ids were gathered earlier: since then a pack may have run out or lost its row, so both
    // are checked again at each call.
    return std::ranges::any_of(starterPackIds_, [this](uint64_t id) {
        const auto event = getEventData(id);
        return event && getEventDataSchema(id) && event->endTime >= TimeUtil::GetCurrentUSec();
    });
}

bool EventDataManager::isAbleRewardStartPack() const {
    return isHasStarterPack() && std::ranges::any_of(starterPackIds_, [this](uint64_t id) {
               const auto event = getEventData(id);
               const Row row = getEventDataSchema(id);
               // The row's current day must be unclaimed and must also have something to give: a
               // day without reward items does not count, though its bit is unset.
               return event && row && !row->checkRewardInfoBit(row->day) &&
                      !event->GetRewardItems(row->day, EventDataInfo::IncludeRewardType::None).empty();
           });
}

} // namespace game
