#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "client/ui/tabs/TabMenu.h"

namespace game {

// Tabs of which one is selected. A member of the window that has them:
//
//     tabs_.init({Tab_Members, Tab_Raid}); // in onCreate
//     tabs_.OnTabChanged = [this](TabMenu& tab) { showPage(tab); };
//     tabs_.setSelected(Tab_Members);
class TabMenuGroup : public Object {
public:
    std::vector<Ref<TabMenu>> tabs;             // in order; some may be absent
    std::function<void(TabMenu&)> OnTabChanged; // after each click, also on the selected one; may be absent
    std::function<bool(TabMenu&)> OnTabCheck;   // false refuses the click; may be absent

    TabMenuGroup() = default;
    explicit TabMenuGroup(std::vector<Ref<TabMenu>> tabs) { init(std::move(tabs)); }
    // From now on their clicks select one of them.
    void init(std::vector<Ref<TabMenu>> newTabs);
    template <class T>
    void init(const std::vector<Ref<T>>& newTabs) {
        init(std::vector<Ref<TabMenu>>(newTabs.begin(), newTabs.end()));
    }

    TabMenu* selected() const; // the first one, or none
    // Without OnTabChanged. None unselects all.
    void setSelected(const TabMenu* tab);
    // Shows or hides all of them.
    void setActive(bool val);
    // What a click on one of them does.
    void OnTabClicked(TabMenu& tab);
};

} // namespace game
