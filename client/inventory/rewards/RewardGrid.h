#pragma once

#include <string>
#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "data/items/RewardTypeCategory.h"
#include "data/rewards/RewardItem.h"
#include "engine/ui/Label.h"

namespace game {

// What a dungeon can give, one category at a time.
namespace RewardGrid {

struct EtcReward {
    std::string id;
    RewardItem::Type type = RewardItem::Type::None; // Pet or Vehicle; others are not shown
};

// The items of that category, the best equipment first; among the others also pets and vehicles. The title
// and the list's object may be absent.
void Set(Label* title, SmartGrid* rewardItemListGrid, SceneObject* objRewardInfoItemList,
         RewardTypeCategory category, const std::vector<const ItemData*>& itemlist,
         const std::vector<EtcReward>& etclist);

} // namespace RewardGrid
} // namespace game
