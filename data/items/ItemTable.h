#pragma once

#include <string_view>
#include <vector>

#include "core/containers/Dictionary.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemData.h"

namespace game {

class ItemSchemaBase;

// All item types of the game.
class ItemTable : public DataTable<ItemData, ItemType> {
public:
    // Gives every item the list of its grade variants, and fills the groups.
    void OnPostLoadData(bool loadFromTable) override;
    // Also looks at what boxes hold, so the rewards must be loaded.
    bool CheckTableError() const override;

    // The items of a group by which rewards name them, without grade variants and disabled ones; of these,
    // all that characters of a race can wear. Absent for a group that no item names.
    List<const ItemData*> getItemsByGroup(std::string_view groupName) const;
    List<const ItemData*> getItemsByGroupAndRace(std::string_view groupName, const RaceType& race) const;

    bool isEquip(ItemType type) const;
    static bool CanSell(const ItemSchemaBase& item);

    // How good an item is for a character of that level, as a whole number. The item keeps it for the next
    // time.
    static float CalcRating(ItemSchemaBase& info, int32_t chrLevel);
    // Orders items by rating, and those of equal rating by type: below 0 when l comes first, above 0 when r
    // does.
    static int32_t CompareTo(int32_t chrLevel, ItemSchemaBase& l, ItemSchemaBase& r, bool ascending);

    // Whether they are the same item but for their grade and the shop that sells them.
    static bool IsSameOrigin(const ItemData& src, const ItemData& dest);

private:
    void fillSubGrades();
    void fillGroups();

    Dictionary<std::string, std::vector<const ItemData*>> groupList_;
};

} // namespace game
