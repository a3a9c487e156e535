/*
 * Finds the name of an item by the text of its enum value, and the pair of icon textures that
 * suits a race.
 */
#include "client/widgets/texts/ItemDescTool.h"

#include <algorithm>

#include "client/assets/text/LocalStringMgr.h"
#include "core/generic/EnumUtil.h"
#include "data/items/ItemData.h"
#include "data/items/ItemType.h"
#include "data/items/models/ItemModelTable.h"

namespace game {

std::string ItemDescTool::BuildName(ItemType item, bool) {
    if (item == ItemType::None) return "";
    return LocalStringMgr::getString("itemnames", EnumUtil<ItemType>::ToString(item));
}

const Maybe<std::pair<TexturePath, TexturePath>>& ItemDescTool::getIcon(const ItemData& item,
                                                                        const RaceType& race) {
    // Static, because a reference to it is returned and must outlast the call.
    static const Maybe<std::pair<TexturePath, TexturePath>> none;
    const auto& infos = *item.equipInfos();
    if (infos.empty()) return none;
    const auto own = std::ranges::find_if(
        infos, [&](const ItemEquipInfo& each) { return each.icon.present() && each.isWornBy(race); });
    // If no entry has an icon and fits the race, the first one stands in, and its icon may be
    // absent.
    return (own == infos.end() ? infos.front() : *own).icon;
}

} // namespace game
