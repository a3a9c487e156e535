/*
 * Keeps the list of events that have handlers of their own and brings those handlers into step
 * with it. Source files register a way to make a handler for each kind, and the handler list calls
 * CreateHandler when it needs one. The list changes through messages from the server and, while
 * the player is in a field, through a check that repeats every second. Progress goes to the
 * session, which stores it by the event's restrictType.
 */
#include "client/news/events/EventGameManager.h"

#include <map>

#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/news/events/EventDataManager.h"
#include "client/ui/windows/WindowManager.h"
#include "messages/achievements/Achievements.h"
#include "messages/events/EventNotices.h"
#include "records/events/EventDataSchema.h"

namespace game {

// --- Kinds ---

static auto& kinds() {
    // Lives inside the function so that it is built at the first call: Handles objects register
    // while static objects of other source files are initialised, in an order that is not fixed
    // between files.
    static std::map<EventDataType, std::shared_ptr<EventDataHandlerBase> (*)()> kinds;
    return kinds;
}
void EventGameManager::add(EventDataType type, Create create) {
    // A second registration of the same kind replaces the first.
    kinds()[type] = create;
}
std::shared_ptr<EventDataHandlerBase> EventGameManager::CreateHandler(EventDataType type) {
    const auto found = kinds().find(type);
    return found == kinds().end() ? nullptr : found->second();
}

// --- The events ---

Routine EventGameManager::DoInit(TaskToken) {
    handlers_ = Handlers(CreateHandler);
    if (GameClient* const client = GameClient::Instance) {
        client->SubscribePacket(this, &EventGameManager::onList, true);
        client->SubscribePacket(this, &EventGameManager::onProgress, true);
    }
    co_return;
}

void EventGameManager::onList(const NetMsg::EventGameList& news) {
    // UpdateList is tried only when Renew returns false; if both do, handlers and listeners are
    // left alone.
    if (!events_.Renew(*news.list) && !events_.UpdateList(*news.list)) return;
    updateHandlers();
    EventDataManager::changed();
}

// Makes the handlers of running events. Before a character is chosen there are none.
void EventGameManager::updateHandlers() {
    if (Session::getTeamInfo()) handlers_.Update(events_.GetAllList(), TimeUtil::GetCurrentUSec());
}

void EventGameManager::OnBattleStageInit(const FieldData&) {
    // Ends a loop that may still be running, so that two never refresh side by side.
    refresh_.stop();
    refresh_ = startForLife(Refresh());
}
void EventGameManager::OnBattleStageRelease(SceneType, const FieldData*) {
    refresh_.stop();
}
Routine EventGameManager::Refresh() {
    for (;;) {
        const bool hasChanged = events_.UpdateActivatedList();
        // Runs at each pass, even without a change in the list, because the handlers are also
        // given the current time.
        updateHandlers();
        if (hasChanged) EventDataManager::changed();
        co_await seconds(1);
    }
}

List<std::shared_ptr<EventDataInfo>> EventGameManager::FindActivatedEventInfoList(
    EventDataType eventDataType) const {
    Events active = events_.GetActivatedList();
    std::erase_if(active, [=](const auto& event) { return event->eventType != eventDataType; });
    if (active.empty()) return {};
    return active;
}

std::shared_ptr<EventDataInfo> EventGameManager::FindEventDataInfo(uint64_t eventId,
                                                                   EventDataType eventDataType) const {
    if (eventDataType != EventDataType::EventGame_ZozeZizara) return nullptr;
    const auto handler = handlers_.Get<EventDataHandlerBase>(eventId);
    // The event must have a handler of this kind: one that is listed but has no handler yet gives
    // null.
    return handler && handler->GetInfo().eventType == eventDataType ? events_.Find(eventId) : nullptr;
}

void EventGameManager::UpdateEventDataSchema(const std::shared_ptr<EventDataSchema>& dataSchema) {
    const auto event = dataSchema ? events_.Find(dataSchema->eventId()) : nullptr;
    // Rows of events outside this list are ignored, which SpecialInfoManager relies on when it
    // passes on each row it receives.
    if (!event || !Session::instance()) return;
    Session::instance()->UpdateEventDataSchema(event->restrictType, dataSchema);
    WindowManager::Invalidate();
}

// Takes over the progress of events that are games. EventDataManager does it for all others.
void EventGameManager::onProgress(const NetMsg::EventAchievementChangeNotify& news) {
    bool isOurs = false;
    for (const auto& row : *news.eventList) {
        const auto event = row ? events_.Find(row->eventId()) : nullptr;
        if (!event || !Session::instance()) continue;
        Session::instance()->UpdateEventDataSchema(event->restrictType, row);
        isOurs = true;
    }
    // Told once after the loop, however many rows were taken over.
    if (isOurs) EventDataManager::changed();
}

} // namespace game
