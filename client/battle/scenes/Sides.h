#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "client/battle/huds/IVisibleHUD.h"
#include "data/items/ItemType.h"

namespace game {

class ItemSchema;
class Monster;

// Dresses the members of a side alike, but for their weapons:
//
//     sides_.Set(0, teamItem0); // once
//     return sides_.MakeItemList(param->getPlayerTeamFlag(monster.getUid()), *monster.getInfo()->items);
class CostumeOverriderByTeamFlag {
public:
    using Items = std::vector<std::shared_ptr<ItemSchema>>;

    void Set(int32_t teamFlag, const std::vector<ItemType>& itemTypes);
    bool empty() const { return costumes_.empty(); }
    Items MakeItemList(int32_t teamFlag, const Items& items) const; // unchanged for a side without costumes

private:
    std::map<int32_t, Items> costumes_;
};

// How a unit's name is drawn where two sides fight each other: the answer of GetHudTypeSub. Side -1 watches.
HudTypeSub hudTypeOfSide(const Monster& monster, int32_t myTeamFlag);

} // namespace game
