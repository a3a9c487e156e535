/*
 * Puts a bag's equipment and materials in order by computing a key for each thing and sorting by
 * the keys. The priority lists in InventorySortSettings supply the first part of the key; the
 * parts after it settle ties down to the type number. Equipment keys depend on the character's
 * level and race, so without a team the equipment is left as it was, while materials are compared
 * by their data tables alone. Both sorts run through sortBy, which works in place and keeps the
 * length of the list.
 */
#include "client/inventory/bag/InventorySort.h"

#include <algorithm>
#include <compare>
#include <ranges>
#include <tuple>

#include "client/net/session/Session.h"
#include "data/framework/Data.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemTable.h"
#include "data/items/options/ItemOptionListTable.h"
#include "data/items/sets/ItemSkillTable.h"
#include "engine/templates/Authored.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED_RECORD(InventorySortSettings, priorityItemKindType, priorityItemSlotType)

InventorySortSettings::InventorySortSettings()
    : priorityItemKindType{ItemKindType::Box,     ItemKindType::HPPotion,        ItemKindType::MPPotion,
                           ItemKindType::UseItem, ItemKindType::StrengthenStone, ItemKindType::OptionStone},
      priorityItemSlotType{ItemSlotType::Equip_Weapon, ItemSlotType::Equip_Shield, ItemSlotType::Equip_Body,
                           ItemSlotType::Equip_Arm,    ItemSlotType::Equip_Boots,  ItemSlotType::Acc_Ring,
                           ItemSlotType::Acc_Necklace, ItemSlotType::Acc_Earring,  ItemSlotType::Acc_Belt} {}

// The place of a value in the list, by its last entry. Values that are not listed come behind all others.
template <class T>
static int32_t placeIn(const std::vector<T>& list, T value, T afterAll) {
    // Searched from the back, so the last of several equal entries counts. For a list of 9 with
    // the value at index 5, the reverse search stops after 3 steps, and 9 - 3 - 1 gives 5 again.
    const auto found = std::ranges::find(list.rbegin(), list.rend(), value);
    // Unlisted values keep their enum order among themselves. They land behind the listed ones as
    // long as the list is no longer than afterAll.
    if (found == list.rend()) return static_cast<int32_t>(afterAll) + static_cast<int32_t>(value);
    return static_cast<int32_t>(list.rend() - found) - 1;
}
int32_t InventorySortSettings::GetPriority(ItemSlotType slotType) const {
    return placeIn(priorityItemSlotType, slotType, ItemSlotType::MaxValue);
}
int32_t InventorySortSettings::GetPriority(ItemKindType kindType) const {
    return placeIn(priorityItemKindType, kindType, ItemKindType::MaxCount);
}

namespace {

// Each thing is looked at once, however often it is compared.
template <class Thing>
void sortBy(std::vector<std::shared_ptr<Thing>>& things, const auto& keyOf, const auto& comesFirst) {
    // Keys can need table lookups and a rating, so they are stored next to their things instead of
    // being worked out in each comparison.
    std::vector<std::pair<std::invoke_result_t<decltype(keyOf), Thing&>, std::shared_ptr<Thing>>> keyed;
    keyed.reserve(things.size());
    for (auto& each : things) {
        if (each) keyed.emplace_back(keyOf(*each), std::move(each));
    }
    // Stable, so things with equal keys keep the order they came in and do not jump about between
    // refreshes.
    std::ranges::stable_sort(keyed, comesFirst, &decltype(keyed)::value_type::first);
    // Empty entries were skipped above and gather at the end: {b, null, a} becomes {a, b, null}.
    // The size stays the same, and the moved-from pointers are overwritten.
    std::fill(things.begin(), things.end(), nullptr);
    std::ranges::move(keyed | std::views::values, things.begin());
}

// Compared from top to bottom by comesFirst. A kind fills either itemSkill or strength; the other
// keeps its default and so ties.
struct MaterialKey {
    int32_t group = 0;
    ItemKindType kind{};
    int32_t itemSkill = 0;               // of what is compared by its effect
    std::tuple<int32_t, float> strength; // of all others
    int32_t type = 0;
};

// The last option that it can give; those without any come first.
std::tuple<int32_t, float> optionOf(ItemType stone) {
    const auto options = Data::LoadedTable<ItemOptionListTable>().GetItemOptionListUnit(stone);
    // Real options are ranked by ability type and then by value; -1 puts stones without options
    // before types from 0 up.
    if (options->empty()) return {-1, 0.0f};
    return {static_cast<int32_t>(options->back()->abilType), options->back()->value.val};
}

MaterialKey keyOf(const MaterialSchema& material) {
    MaterialKey key;
    key.type = material.type();
    const ItemData* const data = material.data();
    // Without data just the type number is set, and the rest of the key keeps its defaults, group
    // 0 among them.
    if (!data) return key;
    key.kind = data->kindType;
    // A sum of the kind's own number and its priority, so the priority does not decide alone. Two
    // kinds can reach the same sum, for example 3 + 2 and 5 + 0, which is why comesFirst looks at
    // the kind next and keeps each kind together.
    key.group = static_cast<int32_t>(key.kind) + InventorySortSettings::Instance().GetPriority(key.kind);
    switch (key.kind) {
        case ItemKindType::OptionStone:
            key.strength = optionOf(data->id);
            break;
        case ItemKindType::StrengthenStone:
            key.strength = {InventorySort::GetSortIndex(data->id), 0.0f};
            break;
        case ItemKindType::HPPotion:
        case ItemKindType::MPPotion:
        case ItemKindType::UseItem:
            key.itemSkill = data->itemSkill;
            break;
        default:
            // Other kinds are ranked by the experience they hold, the smallest first.
            key.strength = {0, data->exp.val};
    }
    return key;
}

bool comesFirst(const MaterialKey& a, const MaterialKey& b) {
    const auto kind = [](const MaterialKey& key) { return std::tie(key.group, key.kind); };
    if (kind(a) != kind(b)) return kind(a) < kind(b);
    const int32_t effect = Data::LoadedTable<ItemSkillTable>().Compare(a.itemSkill, b.itemSkill);
    // Different skills can still compare as equal in effect; then strength and type decide, so the
    // order does not depend on where the things lay before.
    if (a.itemSkill != b.itemSkill && effect != 0) return effect < 0;
    return std::tie(a.strength, a.type) < std::tie(b.strength, b.type);
}

} // namespace

void InventorySort::SortEquips(Inventory::Items& items) {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    const int32_t level = team->level();
    const RaceType race = team->raceType();
    const auto& settings = InventorySortSettings::Instance();
    using Key = std::tuple<int32_t, int32_t, float, bool, int32_t>;
    const auto key = [&](ItemSchema& item) -> Key {
        const ItemData* const data = item.data();
        // Equipment without data goes behind everything that has a slot priority, ordered by type
        // number.
        if (!data) return {INT32_MAX, 0, 0.0f, false, item.type};
        const bool usable = data->canApply(race, level, item.gotcha()) == ApplyResult::Success;
        // Rank and rating are negated because the sort is ascending: rank 5 becomes -5 and comes
        // before rank 3 as -3. The rating counts only within the same slot and rank. As false
        // sorts before true, unusable pieces lead among equals.
        return {settings.GetPriority(data->slot), -data->rank, -ItemTable::CalcRating(item, level), usable,
                item.type};
    };
    sortBy(items, key, std::less<>());
}

int32_t InventorySort::GetSortIndex(ItemType stone) {
    const auto& order = Data::LoadedTable<ItemUpgradeTable>().StrengthenStoneSortOrder;
    const auto found = std::ranges::find(order, stone);
    // A stone listed third gets 2. One that the table lacks gets its own type number, so it
    // follows the listed stones if that number is higher than their places.
    return static_cast<int32_t>(found == order.end() ? static_cast<int32_t>(stone) : found - order.begin());
}

void InventorySort::SortMaterials(Inventory::Materials& materials) {
    sortBy(materials, keyOf, comesFirst);
}

} // namespace game
