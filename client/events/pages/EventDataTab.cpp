/*
 * Fills an event's tab: looks the event up in one of two managers, chosen by its type, then sets
 * title, selection and badge.
 */
#include "client/events/pages/EventDataTab.h"

#include "client/news/badges/EventNotifierWidgets.h"
#include "client/news/events/EventDataManager.h"
#include "client/news/events/EventGameManager.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(EventDataTab, TabMenu)

static std::shared_ptr<EventDataInfo> find(uint64_t eventId, EventDataType type) {
    if (type != EventDataType::None) {
        const auto* const games = EventGameManager::Instance.get();
        return games ? games->FindEventDataInfo(eventId, type) : nullptr;
    }
    const auto* const events = EventDataManager::Instance.get();
    return events ? events->getEventData(eventId) : nullptr;
}

// Gives the badge its event, if it is of that class. Both classes of badges have an event.
template <class Badge>
static void show(INotifierWidget* notifier, uint64_t eventId) {
    // The cast gives null for a badge of another class, so Set can try both classes one after the
    // other. The id is stored first, so that it is in place when the badge registers and redraws.
    auto* const badge = dynamic_cast<Badge*>(notifier);
    if (!badge) return;
    badge->eventId = eventId;
    badge->Register();
    badge->Invalidate();
}

void EventDataTab::Set(uint64_t newEventId, bool isSelected, std::function<void(uint64_t)> onSelected,
                       EventDataType eventDataType) {
    eventId = newEventId;
    // The id is captured by value: a later Set for another event replaces the whole callback along
    // with it.
    callback = [id = newEventId, onSelected = std::move(onSelected)](TabMenu&) {
        if (onSelected) onSelected(id);
    };
    const auto event = find(eventId, eventDataType);
    if (!event) return;
    setText(event->GetTitle());
    setSelected(isSelected);
    show<EventDataNotifierWidget>(notifier, eventId);
    show<EventAchievementNotifierWidget>(notifier, eventId);
}

} // namespace game
