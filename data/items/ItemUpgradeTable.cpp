/*
 * Answers questions about the settings for upgrading items and passes these settings to a
 * synchronizer. The same sync calls serve for reading and writing, so both directions keep one
 * order of fields. Lookups tolerate bad data: an unknown colour becomes white, and an item that is
 * not listed is simply no ticket.
 */
#include "data/items/ItemUpgradeTable.h"

#include <algorithm>

#include "core/values/ColorText.h"
#include "sync/ISynchronizer.h"

namespace game {

void AddOptionToItemData::sync(ISynchronizer& s) {
    s.sync("maxOptionNum", maxOptionNum);
    s.sync("coinPrice", coinPrice);
}

void OptionNumProbabilityData::sync(ISynchronizer& s) {
    s.sync("prob1", prob1);
    s.sync("prob2", prob2);
    s.sync("prob3", prob3);
    s.sync("prob4", prob4);
}

// The position in this list is what counts: it is the initial value of StrengthenStoneSortOrder,
// which synchronized data can replace. Weapon, Cloth and Acc stones come first, then those of
// Vexar, then the event stones, again by family and with the th_ stone last in each. Numbers are
// cast because the enum itself declares only None and the points.
std::vector<ItemType> ItemUpgradeTable::defaultSortOrder() {
    return {
        ItemType{6973}, // StrengthenStone_Weapon_01
        ItemType{6974}, // StrengthenStone_Weapon_02
        ItemType{6975}, // StrengthenStone_Cloth_01
        ItemType{6976}, // StrengthenStone_Cloth_02
        ItemType{6977}, // StrengthenStone_Acc_01
        ItemType{6978}, // StrengthenStone_Acc_02
        ItemType{5682}, // StrengthenStone_Vexar_01
        ItemType{5683}, // StrengthenStone_Vexar_02
        ItemType{5684}, // StrengthenStone_Vexar_03
        ItemType{6283}, // event_StrengthenStone_Weapon_01
        ItemType{6286}, // event_StrengthenStone_Weapon_02
        ItemType{5640}, // th_event_StrengthenStone_Weapon_02
        ItemType{6284}, // event_StrengthenStone_Cloth_01
        ItemType{6287}, // event_StrengthenStone_Cloth_02
        ItemType{5642}, // th_event_StrengthenStone_Cloth_02
        ItemType{6285}, // event_StrengthenStone_Acc_01
        ItemType{6288}, // event_StrengthenStone_Acc_02
        ItemType{5641}, // th_event_StrengthenStone_Acc_02
    };
}

Color ItemUpgradeTable::getOptionColor(int32_t idx) const {
    constexpr Color white{1, 1, 1, 1};
    // With three colours, 0 to 2 go on to the list, while -1 and 3 give white. std::ssize is
    // signed, so the comparison does not turn a negative index into a huge one.
    if (idx < 0 || idx >= std::ssize(optionColors.get())) return white;
    const Maybe<Color> color = parseColor(optionColors[idx]);
    // A text that does not parse as a colour ends in white too, so callers need no error path.
    return color.present() ? *color : white;
}

bool ItemUpgradeTable::IsInheritTicket(ItemType id) const {
    return std::ranges::find(inheritTickets, id) != inheritTickets.end();
}

void ItemUpgradeTable::doSync(ISynchronizer& s) {
    s.checkVersion(5);
    s.sync("maxDurability", maxDurability);
    s.sync("itemColors", itemColors);
    s.sync("edgeSprites", edgeSprites);
    s.sync("addOptionToItemDatas", addOptionToItemDatas);
    s.sync("optionNumProbabilityDatas", optionNumProbabilityDatas);
    s.sync("optionColors", optionColors);
    s.sync("growthItemSprite", growthItemSprite);
    // The names passed for the two stones are repairStone and repairStone2, unlike their members.
    // Renaming them to match would change what the synchronizer is given.
    s.syncenum("repairStone", restoreStone);
    s.sync("restoreStoneByStrengthen", restoreStoneByStrengthen);
    s.sync("restoreStoneByOption", restoreStoneByOption);
    s.syncenum("repairStone2", restoreStone2);
    s.sync("restoreStoneByStrengthen2", restoreStoneByStrengthen2);
    s.sync("restoreStoneByOption2", restoreStoneByOption2);
    s.syncenum("identifyPrice_normal", identifyPrice_normal);
    s.syncenum("identifyPrice_highclass", identifyPrice_highclass);
    s.syncenum("StrengthenStoneSortOrder", StrengthenStoneSortOrder);
}

} // namespace game
