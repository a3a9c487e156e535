#pragma once

#include <cstdint>
#include <string>

#include "client/ui/windows/Parts.h"

namespace game {

// Which ranks of the arena bring the same reward: a single one, or from the first to the last of them.
class ArenaRuleHelpRewardWidget : public Component {
public:
    Ref<Label> tmp_rank, tmp_rankRange; // one of them
    Ref<SmartGrid> rewards;

    void Set(int32_t first, int32_t last, const std::string& rewardId);
    COMPONENT
};

// The rewards of the arena's ranks.
class ArenaRuleHelpWindow : public WidgetWindow {
public:
    Ref<Label> tmp_text;
    Ref<SmartGrid> rewardGrid;

    void DoInvalidate() override;
    COMPONENT
};

} // namespace game
