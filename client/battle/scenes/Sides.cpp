/*
 * Gives the units of a side common clothes and decides how their names are drawn for the player.
 * Set turns item types into item records and keeps them by side; MakeItemList later puts these
 * same shared records behind a unit's own weapons.
 */
#include "client/battle/scenes/Sides.h"

#include "battle/monsters/Monster.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"

namespace game {

static std::shared_ptr<ItemSchema> ToItemSchema(ItemType type) {
    const ItemData* const data = Data::GetItemData(type);
    if (!data) return nullptr;
    auto item = std::make_shared<ItemSchema>();
    item->type = static_cast<int32_t>(type);
    item->equipedSlot = static_cast<int32_t>(data->slot);
    return item;
}

void CostumeOverriderByTeamFlag::Set(int32_t teamFlag, const std::vector<ItemType>& itemTypes) {
    Items& costume = costumes_[teamFlag];
    costume.clear();
    for (const ItemType type : itemTypes) {
        // Types without item data are left out. If none remains, the side counts as one without a
        // costume.
        if (auto item = ToItemSchema(type)) costume.push_back(std::move(item));
    }
}

CostumeOverriderByTeamFlag::Items CostumeOverriderByTeamFlag::MakeItemList(int32_t teamFlag,
                                                                           const Items& items) const {
    const auto costume = costumes_.find(teamFlag);
    if (costume == costumes_.end() || costume->second.empty()) return items;
    Items worn;
    for (const auto& item : items) {
        const ItemData* const data = item->data();
        if (data && data->isWeapon()) worn.push_back(item);
    }
    worn.insert(worn.end(), costume->second.begin(), costume->second.end());
    return worn;
}

HudTypeSub hudTypeOfSide(const Monster& monster, int32_t myTeamFlag) {
    // Tested first, so that a watcher sees other watchers as Observer and not as Party.
    if (monster.teamFlag == -1) return HudTypeSub::Observer;
    if (monster.teamFlag == myTeamFlag) return HudTypeSub::Party;
    // For a player of side 0, a unit of side 1 ends here, while one of side 2 goes on to the test
    // for a boss.
    if (monster.teamFlag == 0 || monster.teamFlag == 1) return HudTypeSub::StrongerMob;
    return monster.boss() ? HudTypeSub::NormalMob : HudTypeSub::WeakenMob;
}

} // namespace game
