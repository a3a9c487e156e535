#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/framework/DataTable.h"
#include "data/items/ItemData.h"

namespace game {

class Inventory;
class ItemFlagTable;
class ItemSchema;
class ItemSchemaBase;
class TeamTable;

// Items that go together, such as those that rewards name by a group.
class ItemGroup {
public:
    void Add(const ItemData& data);
    // In the order in which they were added, without disabled ones; and of these what a class can wear.
    std::vector<const ItemData*> GetAllList() const;
    std::vector<const ItemData*> GetListByRace(const RaceType& race) const;

private:
    std::vector<const ItemData*> allList_;

    // Filled by questions, from any thread, for the tables of that load.
    mutable std::mutex raceMutex_;
    mutable uint64_t loadStamp_ = 0;
    mutable std::unordered_map<RaceType, std::vector<const ItemData*>> listByRace_;
};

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

    // The stones that strengthen equipment of these families, each once, and the items that protect it.
    std::vector<const ItemData*> getStrengthenStonesByStrengthenType(
        std::span<const StrengthenType> types) const;
    const std::vector<ItemType>& getGuardStones() const { return guardStoneList_; }

    // Also disabled ones.
    const std::vector<const ItemData*>& getItemsByKindType(ItemKindType type) const;
    // The grade variants of an item. The kind of the first question for an item holds for all later ones.
    std::vector<const ItemData*> getItemsSameRepresentativeId(ItemType representativeId,
                                                              ItemKindType kindType) const;

    // The item of the highest grade that a character of that class and level can wear there, or null.
    const ItemData* GetBestItemForLevel(ItemSlotType slot, const RaceType& raceType, int32_t level) const;
    // What another class wears in place of an item: the item itself, or one of the same rank, slot, grade and
    // shop. Null for none.
    const ItemData* FindEquivalentItem(const ItemData* src, const RaceType& targetRaceType) const;

    bool isEquip(ItemType type) const;
    static bool CanSell(const ItemSchemaBase& item);

    // How good an item is for a character of that level, as a whole number. The item keeps it for the next
    // time.
    static float CalcRating(ItemSchemaBase& info, int32_t chrLevel);
    // Orders items by rating, and those of equal rating by type: below 0 when l comes first, above 0 when r
    // does.
    static int32_t CompareTo(int32_t chrLevel, ItemSchemaBase& l, ItemSchemaBase& r, bool ascending);

    // The ids of the items that a character should put on to wear its best in each of the slots, which are
    // all different. What it wears already stays out, also when another one is as good.
    static std::vector<uint64_t> foreachMaxItem(const TeamTable& team, const Inventory& inventory,
                                                const std::vector<std::shared_ptr<ItemSchema>>& items,
                                                const std::vector<ItemSlotType>& slots);

    // Adds flags to the items that the table names.
    void addFlags(const ItemFlagTable& flags);

    // Whether they are the same item but for their grade and the shop that sells them.
    static bool IsSameOrigin(const ItemData& src, const ItemData& dest);

private:
    void fillSubGrades();
    void fillGroups();
    void fillKinds();

    std::map<std::string, ItemGroup, std::less<>> groupList_;
    std::map<int32_t, ItemGroup> itemGroupsByRank_;
    std::map<StrengthenType, std::vector<const ItemData*>> strengthenStoneList_;
    std::vector<ItemType> guardStoneList_;
    std::map<ItemKindType, std::vector<const ItemData*>> itemListByKindType_;

    // Filled by questions, from any thread.
    mutable std::mutex representativeMutex_;
    mutable std::map<ItemType, std::vector<const ItemData*>> itemListByRepresentativeId_;
};

} // namespace game
