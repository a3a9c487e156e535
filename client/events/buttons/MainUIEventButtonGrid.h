#pragma once

#include <cstdint>
#include <set>
#include <vector>

#include "client/events/buttons/MainUIEventButton.h"
#include "client/ui/windows/WidgetBase.h"
#include "core/generic/Event.h"

namespace game {

// The buttons of the events that run, beside the battle. Its template says which there may be, and their
// order.
class MainUIEventButtonGrid : public WidgetBase {
public:
    // An event begins and ends. Both also count while there is no grid. Whoever is destroyed has ended, too.
    static void Add(MainUIEventButton::IOnClick* handler);
    static void Remove(const MainUIEventButton::IOnClick* handler); // one entry of it
    static void Renew() { changed(); }                              // a title or picture is another one

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    static Event<> changed;
    inline static MainUIEventButton::Events events_; // in the order in which they began

    std::vector<Ref<MainUIEventButton>> btns_;
    std::set<uint64_t> buttonless_; // events of which the log has told that nothing opens them
};

} // namespace game
