#pragma once

#include <cstdint>
#include <string_view>
#include <utility>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "core/values/Color.h"
#include "data/framework/KeyValueTable.h"
#include "data/items/GradeType.h"
#include "data/items/ItemType.h"

namespace game {

class ItemData;
class ItemSchemaBase;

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

// How many stones a restoration gives. No table holds it.
class ReturnStrengthenStoneData {
public:
    ItemType type = ItemType::None;
    int32_t count = 0;
    JSON_MEMBERS(type, count)

    void sync(ISynchronizer& s);
};

// Whether a stone can add one of its options to an item.
enum class AddOptionResult : int32_t {
    Able,
    NotAllowed,      // not to that kind of item, or the stone has no options
    NoFreeSlot,      // the item has as many options as it can have
    DuplicateOption, // it has one for the same ability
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

    // The colour of a grade's names, as the digits that the table has for it. Grades beyond the list take its
    // last colour.
    Text GetItemColorString(GradeType grade) const;
    // The same as colours; all parts are 0 for none. The list is absent when the table has no colours.
    List<Color> itemColorsConverted() const;
    Color GetItemColor(GradeType grade) const;
    // White for an index without a colour.
    Color getOptionColor(int32_t idx) const;
    // The icon frame of an item of that grade, or of one that grows in some way.
    TexturePath getEdgeSprites(std::string_view grothType, GradeType grade) const;

    // By the option-slot grade. Null, 0 options and a price of 999999 beyond the list.
    const AddOptionToItemData* getAddOptionToItemData(int32_t num) const;
    int32_t getMaxOptionNum(int32_t num) const;
    int32_t getOptionPrice(int32_t num) const;

    static bool CanAddOption(const ItemData& itemData);
    static bool CanStrengthen(const ItemData& itemData);
    static bool CanResetOption(const ItemSchemaBase& item);
    AddOptionResult CanAddOptionToItem(const ItemSchemaBase& targetItem, ItemType optionStone) const;

    // What restoring an item gives: the stone, or the second one, and how many. `itemBase` is what its type
    // gives by itself, `option` the sum of its option grades.
    std::pair<ItemType, int32_t> getRestoreStoneCount(float itemBase, int32_t strengthen, int32_t option,
                                                      bool subStone) const;
    // False for none, too.
    bool HasDurability(const ItemSchemaBase* itemSchema) const;

    // What pays for an identification.
    const std::vector<ItemType>& GetIdentifyCostType(bool highclass) const {
        return highclass ? identifyPrice_highclass : identifyPrice_normal;
    }
    bool IsIdentifyTicket(ItemType id) const;
    // Whether the item raises the chances of an inheritance.
    bool IsInheritTicket(ItemType id) const;

protected:
    void doSync(ISynchronizer& s) override;

private:
    static std::vector<ItemType> defaultSortOrder();
};

} // namespace game
