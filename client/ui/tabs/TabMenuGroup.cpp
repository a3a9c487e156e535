/*
 * Makes the listed tabs exclusive by taking over their click callbacks: a click is put to
 * OnTabCheck, then moves the selection, then is told to OnTabChanged, while setSelected called
 * from elsewhere does neither asking nor telling.
 */
#include "client/ui/tabs/TabMenuGroup.h"

namespace game {

void TabMenuGroup::init(std::vector<Ref<TabMenu>> newTabs) {
    tabs = std::move(newTabs);
    for (TabMenu* each : tabs) {
        if (!each) continue;
        each->callback = [self = Ref(this)](TabMenu& tab) {
            if (self) self->OnTabClicked(tab);
        };
    }
}

TabMenu* TabMenuGroup::selected() const {
    for (TabMenu* each : tabs) {
        if (each && each->selected()) return each;
    }
    return nullptr;
}

void TabMenuGroup::setSelected(const TabMenu* tab) {
    for (TabMenu* each : tabs) {
        // The address decides, so null or a tab that is not in the list unselects the whole group.
        if (each) each->setSelected(each == tab);
    }
}

void TabMenuGroup::setActive(bool val) {
    for (TabMenu* each : tabs) {
        if (each) each->object()->setActive(val);
    }
}

// Either action may replace itself, and the first one put the group away.
void TabMenuGroup::OnTabClicked(TabMenu& tab) {
    const Ref self(this);
    const auto check = OnTabCheck;
    if (check && !check(tab)) return;
    if (!self) return;
    setSelected(&tab);
    const auto changed = OnTabChanged;
    if (changed) changed(tab);
}

} // namespace game
