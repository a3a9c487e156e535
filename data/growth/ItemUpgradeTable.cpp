/*
 * Answers questions about item growth from shared settings: colours and frames by grade, option
 * limits and prices, what may be done to an item, and what restoring it gives. The settings come
 * from JSON text through JSON_MEMBERS or from the table pack through doSync, and the other methods
 * only read them. Lookups differ for an index outside a list: some take the entry at the end,
 * others a fixed fallback on which further checks build. Adding options also needs the item's data
 * and the loaded option list table.
 */
#include "data/growth/ItemUpgradeTable.h"

#include <algorithm>
#include <cmath>

#include "core/containers/ContainerExtention.h"
#include "core/log/Logger.h"
#include "core/math/ToInteger.h"
#include "core/text/Format.h"
#include "core/values/ColorText.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/options/ItemOptionListTable.h"
#include "records/team/items/ItemSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

bool contains(const std::vector<ItemType>& items, ItemType id) {
    return std::ranges::find(items, id) != items.end();
}

// Grades have their colours without the "#".
Color ConvertColor(std::string_view text) {
    // Accepts a text with or without the sign, so a colour written as "#ff8800" doesn't get a
    // second one.
    const Maybe<Color> color = parseColor(text.starts_with('#') ? std::string(text) : format("#{0}", text));
    return color.present() ? *color : Color{0, 0, 0, 0};
}

} // namespace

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

void ReturnStrengthenStoneData::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("count", count);
}

std::vector<ItemType> ItemUpgradeTable::defaultSortOrder() {
    // The order of the entries is what matters here, not their ids: 5640 stands behind 6286 with
    // the other weapon stones for events. A new stone belongs next to its kind. This is the
    // starting value of StrengthenStoneSortOrder, which loaded data can replace.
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

Text ItemUpgradeTable::GetItemColorString(GradeType grade) const {
    // An empty list has no last colour to clamp to, so it is answered first.
    if (itemColors.empty()) return {};
    // The number of the grade is the index as it stands, unlike in getEdgeSprites, which subtracts
    // one.
    return ContainerExtention::GetClamp(itemColors, static_cast<int32_t>(grade));
}

List<Color> ItemUpgradeTable::itemColorsConverted() const {
    // Keeps an absent list apart from an empty one, which gives a list that is present but has no
    // colours.
    if (itemColors.absent()) return {};
    std::vector<Color> colors;
    for (const std::string& color : itemColors) colors.push_back(ConvertColor(color));
    return colors;
}

Color ItemUpgradeTable::GetItemColor(GradeType grade) const {
    return ConvertColor(GetItemColorString(grade));
}

TexturePath ItemUpgradeTable::getEdgeSprites(std::string_view grothType, GradeType grade) const {
    // Growth comes before grade: with any text here the grade is neither used nor checked.
    if (!grothType.empty()) return growthItemSprite;
    // The frames have no entry for grade number 0, so grade number 1 takes entry 0 and number 3
    // takes entry 2.
    const int32_t idx = static_cast<int32_t>(grade) - 1;
    // Both checks only write to the log; the lookup still runs after them.
    if (grade < GradeType::None) Logger::Error("grade is negative");
    if (idx >= std::ssize(edgeSprites.get())) Logger::Error("grade >= edgeSprites.Count");
    return ContainerExtention::Get(edgeSprites, idx);
}

const AddOptionToItemData* ItemUpgradeTable::getAddOptionToItemData(int32_t num) const {
    // The number is checked and not clamped, so a slot grade beyond the list doesn't inherit the
    // limit and price of the last one. The pointer leads into the list itself and must not be kept
    // across a reload.
    const bool present = num >= 0 && num < std::ssize(addOptionToItemDatas.get());
    return present ? &addOptionToItemDatas[num] : nullptr;
}

int32_t ItemUpgradeTable::getMaxOptionNum(int32_t num) const {
    const AddOptionToItemData* const data = getAddOptionToItemData(num);
    // A limit of 0 makes CanAddOptionToItem answer NoFreeSlot for a slot grade without an entry,
    // since even an item without options has reached it.
    return data ? data->maxOptionNum : 0;
}

int32_t ItemUpgradeTable::getOptionPrice(int32_t num) const {
    const AddOptionToItemData* const data = getAddOptionToItemData(num);
    return data ? data->coinPrice : 999999;
}

bool ItemUpgradeTable::CanAddOption(const ItemData& itemData) {
    return itemData.kindType == ItemKindType::Equip || itemData.kindType == ItemKindType::Accessory;
}

bool ItemUpgradeTable::CanStrengthen(const ItemData& itemData) {
    // Strengthening follows the rule for options, so a kind that is added there can be
    // strengthened as well.
    return CanAddOption(itemData);
}

bool ItemUpgradeTable::CanResetOption(const ItemSchemaBase& item) {
    return item.hasOption();
}

AddOptionResult ItemUpgradeTable::CanAddOptionToItem(const ItemSchemaBase& targetItem,
                                                     ItemType optionStone) const {
    const ItemData* const row = targetItem.data();
    const auto& options = Data::LoadedTable<ItemOptionListTable>();
    const List<const ItemOptionListData*> ofStone = options.GetItemOptionListUnit(optionStone);
    // The checks run from the general to the particular, and the first that fails is the answer.
    // This one must stay ahead of the others: the loop below reads the first option of the stone
    // and needs the list to have one.
    if (!row || !CanAddOption(*row) || ofStone.empty()) return AddOptionResult::NotAllowed;
    if (targetItem.getCurOptionCount() >= getMaxOptionNum(targetItem.optionSlotGrade)) {
        return AddOptionResult::NoFreeSlot;
    }
    // Goes through all slots and not just as many as there are options, so the position of a
    // filled slot doesn't matter. A slot whose option has no row is passed over.
    for (int32_t slot = 0; slot < ItemSchemaBase::MaxTotalSlotCount; ++slot) {
        const ItemOptionListData* const option = options.Get(targetItem.GetOption(slot));
        // Only the first option of the stone is compared, which relies on the options of one stone
        // being for the same ability.
        if (option && option->abilType == ofStone[0]->abilType) return AddOptionResult::DuplicateOption;
    }
    return AddOptionResult::Able;
}

std::pair<ItemType, int32_t> ItemUpgradeTable::getRestoreStoneCount(float itemBase, int32_t strengthen,
                                                                    int32_t option, bool subStone) const {
    // Both lists have to belong to the stone that is returned, so `subStone` switches all three
    // together. `itemBase` counts for either stone.
    const auto& byStrengthen = subStone ? restoreStoneByStrengthen2 : restoreStoneByStrengthen;
    const auto& byOption = subStone ? restoreStoneByOption2 : restoreStoneByOption;
    // The parts are summed before the one rounding, so fractions add up: 0.4 + 0.4 + 0.4 = 1.2
    // gives 1 stone, where rounding each part would give 0. Levels and option sums outside the
    // lists take the value at that end.
    const float count = ContainerExtention::GetClamp(byStrengthen, strengthen) + itemBase +
                        ContainerExtention::GetClamp(byOption, option);
    // Halves go to the even neighbour.
    return {subStone ? restoreStone2 : restoreStone, toInteger<int32_t>(std::nearbyint(count))};
}

bool ItemUpgradeTable::HasDurability(const ItemSchemaBase* itemSchema) const {
    const ItemData* const row = itemSchema ? itemSchema->data() : nullptr;
    // A maximum of 0 switches durability off for all items. Costumes and cash accessories have
    // none whatever the setting is.
    return row && row->kindType != ItemKindType::Costume && maxDurability != 0 && !row->isCashAccessory();
}

bool ItemUpgradeTable::IsIdentifyTicket(ItemType id) const {
    return contains(identifyPrice_normal, id) || contains(identifyPrice_highclass, id);
}

Color ItemUpgradeTable::getOptionColor(int32_t idx) const {
    constexpr Color white{1, 1, 1, 1};
    if (idx < 0 || idx >= std::ssize(optionColors.get())) return white;
    const Maybe<Color> color = parseColor(optionColors[idx]);
    // A colour that can't be parsed becomes white as well, while ConvertColor gives a fully
    // transparent one.
    return color.present() ? *color : white;
}

bool ItemUpgradeTable::IsInheritTicket(ItemType id) const {
    return contains(inheritTickets, id);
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
    // The pack calls both stones "repairStone" while the members and their JSON names say
    // `restoreStone`. Renaming a member must leave these keys as they are, or they no longer match
    // the data.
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
