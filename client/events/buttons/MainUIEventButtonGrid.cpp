/*
 * Keeps one static list of the running events, which exists with or without a grid, and shows it
 * on the buttons found in the grid's tree. Add and Remove change the list and raise changed; a
 * living grid then invalidates itself, and DoInvalidate hands the whole list to each button.
 */
#include "client/events/buttons/MainUIEventButtonGrid.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(MainUIEventButtonGrid, WidgetBase)

constinit Event<> MainUIEventButtonGrid::changed;

void MainUIEventButtonGrid::Add(MainUIEventButton::IOnClick* handler) {
    // Drops entries whose handler was destroyed without a Remove.
    std::erase_if(events_, [](const auto& each) { return !each; });
    events_.emplace_back(handler);
    changed();
}

void MainUIEventButtonGrid::Remove(const MainUIEventButton::IOnClick* handler) {
    const auto found = std::ranges::find_if(events_, [=](const auto& each) { return each.get() == handler; });
    if (found != events_.end()) events_.erase(found);
    changed();
}

void MainUIEventButtonGrid::onCreate() {
    for (MainUIEventButton* const each : object()->allInTree<MainUIEventButton>(true)) {
        each->object()->setActive(false);
        btns_.emplace_back(each);
    }
    listen(changed, [this] { Invalidate(); });
    Invalidate();
}

void MainUIEventButtonGrid::DoInvalidate() {
    for (MainUIEventButton* const each : btns_) each->UpdateActivated(events_);
    for (const auto& event : events_) {
        // Asks with a list of this event alone, so a second event of one kind counts as served
        // although the button shows the first.
        const auto isIts = [&](const auto& button) { return button && button->CheckActivated({event}); };
        if (!event || std::ranges::any_of(btns_, isIts)) continue;
        // insert reports true only for a new id, so each grid logs an event once, however often it
        // is redrawn.
        if (buttonless_.insert(event->GetEventId()).second)
            Logger::Warning(format("MainUIEventButtonGrid.txt has no button for {0}, subType {1}",
                                   event->GetEventType(), event->GetSubType()));
    }
}

} // namespace game
