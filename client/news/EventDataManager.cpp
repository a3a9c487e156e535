/*
 * Collects the server's events, which arrive in parts, and answers lookups from the last complete
 * list. The reply to the request carries the player's own progress instead, and that is stored in
 * the session. isAbleContentOpen needs both: the event must be in the list, and neither the
 * account's nor the team's progress may know it.
 */
#include "client/news/EventDataManager.h"

#include <algorithm>

#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "data/store/StoreData.h"

namespace game {

Routine EventDataManager::DoInit(TaskToken) {
    events_.clear();
    requested_ = false;
    if (GameClient* client = GameClient::Instance) {
        client->SubscribePacket(this, &EventDataManager::onEvents, true);
    }
    co_return;
}

void EventDataManager::OnBattleStageInit(const FieldData&) {
    // The flag is set on sending, not on the answer, so later stages do not ask again until DoInit
    // or resetFirstLoad clears it.
    if (!requested_) reqEventDataList();
    requested_ = true;
}

// The list owns the event, so use the pointer at once and do not keep it: the next complete list
// may free it.
const EventDataInfo* EventDataManager::getEventData(uint64_t eventId) const {
    const auto found = std::ranges::find(events_, eventId, &EventDataInfo::eventId);
    return found == events_.end() ? nullptr : found->get();
}

const EventDataInfo* EventDataManager::getEventDataInfo(EventDataType type, int32_t checkValue) const {
    const auto found = std::ranges::find_if(events_, [&](const auto& event) {
        return event->eventType == type && event->checkValue == checkValue;
    });
    return found == events_.end() ? nullptr : found->get();
}

// The entry names it by a word and its number: "LevelCheck/2".
bool EventDataManager::isAbleContentOpen(const StoreData& storeData) const {
    static constexpr std::pair<std::string_view, EventDataType> kinds[] = {
        {EventDataTypeString::StarterPack, EventDataType::StarterPack},
        {EventDataTypeString::LevelCheckAchievement, EventDataType::Achievement},
        {EventDataTypeString::PremiumPass, EventDataType::PremiumPass}};
    const auto words = split(storeData.rewardId1.get(), '/');
    const Session* const session = Session::instance();
    int32_t number = 0;
    // An entry that is not exactly two parts with a number as the second opens no event.
    if (!session || words.size() != 2 || !tryParse(words[1], number)) return false;
    for (const auto& [word, type] : kinds) {
        if (!containsIgnoreCase(storeData.rewardId1, word)) continue;
        const EventDataInfo* const event = getEventDataInfo(type, number);
        // Missing progress counts as not joined. This reads the event's id, so the null check of
        // event has to come first below.
        const auto joined = [&](const auto& who, auto find) { return who && ((*who).*find)(event->eventId); };
        return event && !joined(session->eventUserInfo, &EventUserInfo::GetEventDataSchema) &&
               !joined(session->teamInfo, &TeamInfo::findEventDataSchema);
    }
    return false;
}

void EventDataManager::reqEventDataList() {
    NetMsgExtension::Request(NetMsg::GetEventDataList(),
                             [](const NetMsg::GetEventDataList::Result& progress) {
                                 Session* session = Session::instance();
                                 if (!session) return;
                                 // Progress that the reply leaves out keeps its old value in the
                                 // session.
                                 if (progress.eventUserInfo) session->eventUserInfo = progress.eventUserInfo;
                                 if (!progress.teamEvents.present() || !session->teamInfo) return;
                                 session->teamInfo->teamEvents = progress.teamEvents;
                                 std::erase(session->teamInfo->teamEvents, nullptr);
                             });
}

void EventDataManager::onEvents(const NetMsg::GetEventDataList::Result_EventData& part) {
    // Parts gather in coming_, and events_ changes only with the last one, so lookups never see
    // half a list. A new start drops what an unfinished list left behind.
    if (part.isStart()) coming_.clear();
    std::ranges::copy_if(part.eventInfolist, std::back_inserter(coming_),
                         [](const auto& event) { return event && !event->isServerOnly(); });
    if (part.isEnd()) events_ = std::move(coming_);
}

} // namespace game
