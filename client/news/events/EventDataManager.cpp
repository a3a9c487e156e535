/*
 * Keeps the running events and the player's progress in them up to date. The first field after a
 * log-in asks for the list; onEvents gathers its parts, and onProgress puts the progress into the
 * session. Later notices change single events or rows, and some of them start a countdown to
 * another request. Each frame also drives the checks for a new day and a new hour. Listeners learn
 * of all this through the changed event, which is raised after the data are in place.
 */
#include "client/news/events/EventDataManager.h"

#include <algorithm>

#include "client/app/storage/ClientSaveData.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "core/random/MersenneTwister.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/time/TimeUtil.h"
#include "engine/loop/FrameLoop.h"
#include "messages/achievements/Achievements.h"
#include "messages/events/EventNotices.h"

namespace game {

// Initialised at compile time, so other static objects may use it whatever the order of their
// construction.
constinit Event<> EventDataManager::changed;

Routine EventDataManager::DoInit(TaskToken) {
    eventDataInfoDic_.clear();
    eventDataInfoList_.clear();
    firstLoad_ = false;
    if (GameClient* const client = GameClient::Instance) {
        client->SubscribePacket(this, &EventDataManager::onEvents, true);
        client->SubscribePacket(this, &EventDataManager::onNewData, true);
        client->SubscribePacket(this, &EventDataManager::onDeleteData, true);
        client->SubscribePacket(this, &EventDataManager::onProgressChanged, true);
    }
    co_return;
}

// Only the first field since the log-in sends a request. Each field starts the wait for the day
// check afresh.
void EventDataManager::OnBattleStageInit(const FieldData&) {
    if (!firstLoad_) reqEventDataList();
    firstLoad_ = true;
    checkDayChange_ = 5;
}

std::shared_ptr<EventDataInfo> EventDataManager::getEventData(uint64_t eventId) const {
    const auto* const found = eventDataInfoDic_.find(eventId);
    return found ? *found : nullptr;
}
std::shared_ptr<EventDataInfo> EventDataManager::getEventDataInfo(EventDataType type,
                                                                  int32_t checkValue) const {
    const auto found = std::ranges::find_if(eventDataInfoList_, [&](const auto& event) {
        return event->eventType == type && event->checkValue == checkValue;
    });
    return found == eventDataInfoList_.end() ? nullptr : *found;
}

bool EventDataManager::isHere(const EventDataInfo& event) {
    return event.serverIdx == 0 || event.serverIdx == ClientSaveData::SelectedGameServerIdx.get();
}

// --- The list ---

void EventDataManager::reqEventDataList(std::function<void()> processEnd) {
    // The manager or the session may be gone when the reply comes, and then processEnd does not
    // run. Otherwise it runs with the progress already in the session, and before the listeners of
    // changed.
    const auto answered = [self = Ref(this), processEnd](const NetMsg::GetEventDataList::Result& progress) {
        if (!self || !Session::instance()) return;
        self->onProgress(progress);
        if (processEnd) processEnd();
        changed();
    };
    NetMsgExtension::Request(NetMsg::GetEventDataList(),
                             NetMsgExtension::OnResult<NetMsg::GetEventDataList>(answered));
}

void EventDataManager::onEvents(const NetMsg::GetEventDataList::Result_EventData& part) {
    if (!Session::instance()) return;
    // The first part empties both containers. The dictionary is filled again only after the last
    // part, so lookups by id give null in between and do not see half a list.
    if (part.isStart()) {
        eventDataInfoList_.clear();
        eventDataInfoDic_.clear();
    }
    std::ranges::copy_if(part.eventInfolist, std::back_inserter(eventDataInfoList_),
                         [](const auto& event) { return event && !event->isServerOnly(); });
    isListOnItsWay_ = !part.isEnd();
    if (isListOnItsWay_) return;
    refreshAllPremiumPass();
    for (const auto& event : eventDataInfoList_) eventDataInfoDic_[event->eventId] = event;
}

// The caller has made sure of a session. Parts that the reply lacks leave those of the session as
// they are.
void EventDataManager::onProgress(const NetMsg::GetEventDataList::Result& progress) {
    Session& session = *Session::instance();
    // A refresh that was still planned is no longer needed with this reply.
    forcedRefreshTime_ = -1;
    if (progress.eventUserInfo) session.eventUserInfo = progress.eventUserInfo;
    if (progress.teamEvents.present() && session.teamInfo) {
        session.teamInfo->teamEvents = progress.teamEvents;
        std::erase(session.teamInfo->teamEvents, nullptr);
    }
    checkStarterPackAble();
    // Marks this hour as looked at, so that the hourly check does not ask for the same list again.
    cachCurHour_ = TimeUtil::getGameHour();
}

// --- What is new ---

// Asks again within a minute, at a random moment, so that not all clients ask at once.
void EventDataManager::refreshSoon() {
    // A new draw replaces a wait that is under way, so several notices in a row lead to one
    // request.
    forcedRefreshTime_ = MersenneTwister::instance.Next(3.0f, 63.0f);
}

// An event for the server alone only leads to a refresh. A known one is changed in place, so all
// who share the pointer see the new texts and end. A new one is entered at once, and the refresh
// then brings the progress.
void EventDataManager::onNewData(const NetMsg::EventData_NewData& news) {
    if (!Session::instance()) return;
    bool hasChanged = false;
    for (const auto& event : news.eventDataInfos) {
        if (!event) continue;
        if (event->isServerOnly()) {
            refreshSoon();
        } else if (const auto known = getEventData(event->eventId)) {
            known->updateMessages(event->title, event->message, event->bgurl);
            known->endTime = event->endTime;
            hasChanged = true;
        } else {
            event->OnAdded();
            eventDataInfoDic_[event->eventId] = event;
            // While a list is on its way the dictionary is empty, so an event can seem new and yet
            // be in the list already.
            std::erase_if(eventDataInfoList_,
                          [&](const auto& each) { return each->eventId == event->eventId; });
            eventDataInfoList_.push_back(event);
            refreshSoon();
        }
    }
    // Events that were just added are not announced here: the reply to the refresh raises changed.
    if (hasChanged) changed();
}

void EventDataManager::onDeleteData(const NetMsg::EventData_DeleteData& news) {
    if (!Session::instance()) return;
    for (const uint64_t eventId : news.eventIds) {
        // Ids that the dictionary does not know need neither a removal nor a refresh.
        if (!eventDataInfoDic_.remove(eventId)) continue;
        std::erase_if(eventDataInfoList_, [&](const auto& each) { return each->eventId == eventId; });
        refreshSoon();
    }
    checkStarterPackAble();
    changed();
}

void EventDataManager::onProgressChanged(const NetMsg::EventAchievementChangeNotify& news) {
    Session* const session = Session::instance();
    if (!session) return;
    // Has to come before the rows are taken over. If the server's row says day 3 and the new day
    // were counted after it, the row would go to 4.
    beginNewDay();
    for (const Row& row : news.eventList) {
        const auto event = row ? getEventData(row->eventId()) : nullptr;
        if (event) session->UpdateEventDataSchema(event->restrictType, row);
    }
    changed();
}

void EventDataManager::onFrame() {
    const float time = FrameLoop::deltaTime();
    updateSub_DayChange(time);
    updateSub_ForcedRefresh(time);
    updateSub_ConnectEventCheck(time);
}

void EventDataManager::updateSub_ForcedRefresh(float time) {
    // At or below 0 no request is planned. The wait also stands still while there is no character.
    if (forcedRefreshTime_ <= 0 || !Session::getTeamInfo()) return;
    forcedRefreshTime_ -= time;
    if (forcedRefreshTime_ < 0) reqEventDataList();
}

// --- A new day: the client goes on by itself ---

static constexpr float checkPeriod = 5; // seconds

void EventDataManager::updateSub_DayChange(float time) {
    checkDayChange_ -= time;
    if (checkDayChange_ > 0) return;
    checkDayChange_ = checkPeriod;
    beginNewDay();
}

// The noted day lets this run from the timer and from onProgressChanged and still count once per
// day. It is set before changed() is raised, so a listener that calls this again returns at once.
void EventDataManager::beginNewDay() {
    EventUserInfo* const account = Session::getUserEventInfo();
    const int32_t today = TimeUtil::getGameDay();
    if (!account || !account->info || account->info->checkedGameDay == today) return;
    account->info->checkedGameDay = today;
    beginDay(*account);
    checkStarterPackAble();
    changed();
}

// Only some editions take starter packs away before their events end.
static bool dropsStarterPacks() {
    // Relies on the order of the BuildStage values: a stage put between these two would be
    // included.
    const BuildStage stage = BuildSetting::currentSetting().buildStage;
    return stage >= BuildStage::BIRCH && stage <= BuildStage::BIRCHGALAXYSTORE;
}

// The end time holds in all editions, the two tests for starter packs only in some.
static bool isOver(EventDataInfo& event, const EventDataSchema& row) {
    return event.endTime < TimeUtil::GetCurrentUSec() ||
           (dropsStarterPacks() &&
            (event.isDeleteAble_StartPack_Reward(row) || event.isDeleteAble_StartPack_Time(row)));
}

static bool countsDays(EventDataType type) {
    using enum EventDataType;
    return type == Attendance_7 || type == Attendance_14 || type == Attendance_30 || type == StarterPack;
}

// Removes rows of events that are over and moves the others on in the same pass. Only rows of the
// account are touched, not those in the TeamInfo. A row whose event is unknown stays, as the list
// may still be on its way.
void EventDataManager::beginDay(EventUserInfo& account) {
    std::erase_if(account.eventList.edit(), [this](const Row& row) {
        const auto event = row ? getEventData(row->eventId()) : nullptr;
        if (!event) return false;
        if (isOver(*event, *row)) return true;
        // The day stops at the number of rewards: with 7 of them, day 6 becomes 7 and then stays.
        // It goes up by one, however many days have passed since the last look.
        if (countsDays(event->eventType) && row->day < event->GetMaxRewardNum()) ++row->day;
        return false;
    });
}

// --- Log-ins at certain hours ---

void EventDataManager::updateSub_ConnectEventCheck(float time) {
    checkConnectEvent_ -= time;
    if (checkConnectEvent_ > 0) return;
    checkConnectEvent_ = checkPeriod;
    const int32_t hour = TimeUtil::getGameHour();
    if (hour == cachCurHour_) return;
    cachCurHour_ = hour;
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    const auto isUnclaimed = [&](const Row& row) { return row && hasUnclaimedHours(*row, hour); };
    const EventUserInfo* const account = Session::getUserEventInfo();
    if (std::ranges::any_of(team->teamEvents, isUnclaimed) ||
        (account && std::ranges::any_of(account->eventList, isUnclaimed))) {
        reqEventDataList();
    }
}

// Whether the gift of this hour is still to be claimed. The last hour of the event counts here, too, because
// the server has entered the day by then.
bool EventDataManager::hasUnclaimedHours(const EventDataSchema& row, int32_t hour) const {
    const auto event = getEventData(row.eventId());
    if (!event || !EventDataTypeUtil::IsConnect(event->eventType) || !event->useActiveTime) return false;
    const int32_t start = event->activeTimeStartHour, end = event->activeTimeEndHour;
    if (event->endTime < TimeUtil::GetCurrentUSec() || start == end) return false;
    // The hours may pass midnight: from 22 to 2, the hours 23 and 1 are in and 12 is not.
    const bool isNow = end >= start ? start <= hour && hour <= end : hour >= start || hour <= end;
    // Days of the event count from 1. If it began on game day 100 and today is 102, this is day 3,
    // and the gift is unclaimed while rewardedDay is below 3.
    return isNow && row.rewardedDay < TimeUtil::getGameDay() - TimeUtil::getGameDay(event->startTime) + 1;
}

} // namespace game
