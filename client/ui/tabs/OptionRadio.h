#pragma once

#include <functional>
#include <vector>

#include "client/ui/tabs/TabMenuGroup.h"

namespace game {

class SystemOption;

// Tabs for the values of a saved option: the first one stands for 0.
class OptionRadio : public Component {
public:
    std::vector<Ref<TabMenu>> btns;

    // A value beyond the last tab is saved as that one. The action hears of what the player chooses; it may
    // be absent.
    void init(SystemOption& option, std::function<void()> onChanged);
    // The option was changed elsewhere.
    void updateSelected();
    TabMenuGroup& group();

    void bare() override;
    COMPONENT

private:
    void onTabChanged(const TabMenu& tab);

    TabMenuGroup group_;
    SystemOption* option_ = nullptr;
    std::function<void()> onChanged_;
};

} // namespace game
