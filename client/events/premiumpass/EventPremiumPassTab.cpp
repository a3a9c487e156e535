/*
 * Fills the tab of one pass day from that day's free event, and ties click and badge to the day,
 * not to an event id.
 */
#include "client/events/premiumpass/EventPremiumPassTab.h"

#include "client/news/badges/EventNotifierWidgets.h"
#include "client/news/events/EventDataManager.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(EventPremiumPassTab, TabMenu)

void EventPremiumPassTab::Set(uint32_t day, bool isSelected, std::function<void(uint32_t)> onSelected) {
    targetDay = day;
    callback = [day, onSelected = std::move(onSelected)](TabMenu&) {
        if (onSelected) onSelected(day);
    };
    const auto* const events = EventDataManager::Instance.get();
    const auto event = events ? events->getPremiumPassEventData(day, true) : nullptr;
    if (!event) return;
    setText(event->GetTitle());
    setSelected(isSelected);
    // Gives null both for a tab without a badge and for a badge of another class; either is left
    // alone.
    if (auto* const badge = dynamic_cast<EventPremiumPassNotifierWidget*>(notifier.get())) {
        badge->passDay = day;
        badge->Register();
        badge->Invalidate();
    }
}

} // namespace game
