#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "client/ui/windows/WidgetBase.h"
#include "core/containers/Maybe.h"
#include "data/items/ItemType.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/GridLayout.h"

namespace game {

// What a rank of the last week or season brings, until the player takes it.
class RankRewardWidget : public WidgetBase {
public:
    Ref<Label> rank;
    Ref<GridLayout> grid;
    Ref<Button> Btn_Claim;

    // Shows what these rows of RewardTable bring, or just these things. It closes after the action, which
    // may be none.
    void Set(uint32_t myRank, const List<std::string>& rewardIds, std::function<void()> onClaim);
    void Set(uint32_t myRank, const std::vector<ItemType>& itemTypes, std::function<void()> onClaim);

    void onCreate() override;
    COMPONENT

private:
    void begin(uint32_t myRank, std::function<void()> onClaim);

    std::function<void()> onClaim_;
};

} // namespace game
