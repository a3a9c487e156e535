#include "client/news/EventDataManager.h"

#include <algorithm>

#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"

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
    if (!requested_) reqEventDataList();
    requested_ = true;
}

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

void EventDataManager::reqEventDataList() {
    NetMsgExtension::Request(NetMsg::GetEventDataList(),
                             [](const NetMsg::GetEventDataList::Result& progress) {
                                 Session* session = Session::instance();
                                 if (!session) return;
                                 if (progress.eventUserInfo) session->eventUserInfo = progress.eventUserInfo;
                                 if (!progress.teamEvents.present() || !session->teamInfo) return;
                                 session->teamInfo->teamEvents = progress.teamEvents;
                                 std::erase(session->teamInfo->teamEvents, nullptr);
                             });
}

void EventDataManager::onEvents(const NetMsg::GetEventDataList::Result_EventData& part) {
    if (part.isStart()) coming_.clear();
    std::ranges::copy_if(part.eventInfolist, std::back_inserter(coming_),
                         [](const auto& event) { return event && !event->isServerOnly(); });
    if (part.isEnd()) events_ = std::move(coming_);
}

} // namespace game
