#pragma once

#include <cstdint>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "core/values/Color.h"
#include "data/framework/KeyValueTable.h"
#include "data/items/ItemType.h"

namespace game {

// How many options an item of one option-slot grade may hold, and the price of adding one.
class AddOptionToItemData {
public:
    int32_t maxOptionNum = 0;
    int32_t coinPrice = 0;
    JSON_MEMBERS(maxOptionNum, coinPrice)

    void sync(ISynchronizer& s);
};

// The chances of an item to get one to four options.
class OptionNumProbabilityData {
public:
    float prob1 = 0;
    float prob2 = 0;
    float prob3 = 0;
    float prob4 = 0;
    JSON_MEMBERS(prob1, prob2, prob3, prob4)

    void sync(ISynchronizer& s);
};

// The settings that strengthening, options, identification, inheritance and restoration of items share.
class ItemUpgradeTable : public KeyValueTable {
public:
    List<std::string> itemColors;  // by grade
    int32_t maxDurability = 0;     // the damage at which an item breaks; 0 turns durability off
    List<TexturePath> edgeSprites; // the icon frames from grade C on
    List<AddOptionToItemData> addOptionToItemDatas; // by option-slot grade
    List<OptionNumProbabilityData> optionNumProbabilityDatas;
    List<std::string> optionColors;
    TexturePath growthItemSprite; // the icon frame of growth items

    // Restoring an item gives stones: some for its strengthen level and some for the sum of its option
    // grades. The second stone is counted in the same way.
    ItemType restoreStone = ItemType{5602}; // RestoreStone
    List<float> restoreStoneByStrengthen;
    List<float> restoreStoneByOption;
    ItemType restoreStone2 = ItemType::None;
    List<float> restoreStoneByStrengthen2;
    List<float> restoreStoneByOption2;

    std::vector<ItemType> identifyPrice_normal = {ItemType{7824}};    // Ticket_Identify_normal
    std::vector<ItemType> identifyPrice_highclass = {ItemType{7825}}; // Ticket_Identify_super
    // Percent_Up_Inherite, Percent_Up_InheriteAll. They come from the JSON text only, never from the table
    // pack.
    std::vector<ItemType> inheritTickets = {ItemType{7830}, ItemType{8254}};
    std::vector<ItemType> StrengthenStoneSortOrder = defaultSortOrder();

    JSON_MEMBERS(itemColors, maxDurability, edgeSprites, addOptionToItemDatas, optionNumProbabilityDatas,
                 optionColors, growthItemSprite, restoreStone, restoreStoneByStrengthen, restoreStoneByOption,
                 restoreStone2, restoreStoneByStrengthen2, restoreStoneByOption2, identifyPrice_normal,
                 identifyPrice_highclass, inheritTickets, StrengthenStoneSortOrder)

    // White for an index without a colour.
    Color getOptionColor(int32_t idx) const;

    // Whether the item raises the chances of an inheritance.
    bool IsInheritTicket(ItemType id) const;

protected:
    void doSync(ISynchronizer& s) override;

private:
    static std::vector<ItemType> defaultSortOrder();
};

} // namespace game
