/*
 * Picks an item's picture from its equip infos, by the race that wears it.
 */
#include "client/widgets/ItemDescTool.h"

#include <algorithm>

#include "data/items/ItemData.h"
#include "data/items/models/ItemModelTable.h"

namespace game {

const Maybe<std::pair<TexturePath, TexturePath>>& ItemDescTool::getIcon(const ItemData& item,
                                                                        const RaceType& race) {
    // Static, since a reference to it is returned.
    static const Maybe<std::pair<TexturePath, TexturePath>> none;
    const auto& infos = *item.equipInfos();
    if (infos.empty()) return none;
    const auto own = std::ranges::find_if(
        infos, [&](const ItemEquipInfo& each) { return each.icon.present() && each.isWornBy(race); });
    // The first info may have no picture either, so callers must ask present().
    return (own == infos.end() ? infos.front() : *own).icon;
}

} // namespace game
