/*
 * Sets up the tables, the knight and the entry helpers that the reward tests share, and turns a
 * reward into lines of text to compare. Item types are loaded before rows use them, and
 * OnPostLoadData runs on the items and the level differences once their rows are filled. A change
 * to names, groups or numbers here reaches the expected texts of those tests.
 */
#include "tests/state/rewards/RewardWorld.h"

#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "data/characters/ChrTable.h"
#include "data/characters/levels/LevelTable.h"
#include "data/characters/looks/ChrModelTable.h"
#include "data/combat/LevelDifferReduceTable.h"
#include "data/parameters/GameParameters.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

RewardWorld::RewardWorld() {
    loadItemTypes("Sword,1\nBow,2\nHerb,3\nRing,4");
    for (const ItemType type : {sword, bow, herb, ring}) {
        // The herb is the one Material and therefore stacks. Sword and bow share the group
        // "weapons", but of these two just the sword has the weapon type of the Knight's model
        // below.
        ItemData& item = addRow(items, type);
        item.kindType = type == ring ? ItemKindType::Accessory : ItemKindType::Equip;
        item.slot = type == ring ? ItemSlotType::Acc_Ring : ItemSlotType::Equip_Weapon;
        item.weaponType2 = type == sword ? WeaponType2::SwordOH : WeaponType2::BowTH;
        if (type == herb) item.kindCategory = ItemKindCategory::Material;
        if (type == sword || type == bow) item.groups = {"weapons"};
    }
    items.OnPostLoadData(false);

    const RaceType race("Knight");
    addRow(registry.addTable<ChrTable>(), race);
    addRow(registry.addTable<ChrModelTable>(), race).weaponType2 = WeaponType2::SwordOH;
    knight.team.Id = 5;
    knight.team.userNid = 6;
    knight.team.raceType = "Knight";
    knight.team.level = 3;
    knight.team.exp = 250;

    registry.addTable<GameParameters>();
    LevelData& curve = addRow(registry.addTable<LevelTable>(), "monsterV2");
    curve.expLines.assign(10, ExpLine{{100}});
    auto& differences = registry.addTable<LevelDifferReduceTable>();
    // The first pair is spelled out so that the element type can be deduced for the braces after
    // it. Party rates are half: a difference of 1 gives 0.5 alone and 0.25 in a party.
    for (const auto& [difference, rate] : {std::pair(0, 1.0f), {1, 0.5f}, {2, 0.01f}, {3, 0.0f}}) {
        auto row = std::make_unique<ReduceData>();
        row->lvDiff = difference;
        row->expRate = rate;
        row->expRateForParty = rate / 2;
        differences.Add(std::move(row));
    }
    differences.OnPostLoadData(false);
}

RewardItem RewardWorld::entry(RewardItem::Type type, Text group, int32_t min, int32_t max, float prob) {
    return {.type = type, .group = std::move(group), .min = min, .max = max, .prob = prob};
}

RewardItem RewardWorld::entry(ItemType type, int32_t min, int32_t max, float prob) {
    return {.type = RewardItem::Type::Item, .itemType = type, .min = min, .max = max, .prob = prob};
}

// A null reward gives "none", unlike an empty one, which gives no lines. The order is fixed by
// part, not by when things were added. Experience, quest scrolls, recipes, events and system
// supports are not listed, so tests must check them directly.
std::vector<std::string> RewardWorld::contentsOf(const RewardInfo* reward) {
    std::vector<std::string> lines;
    if (!reward) return {"none"};
    for (const PointElem& point : reward->points->vals)
        lines.push_back(format("{0} {1}", point.type, point.point));
    for (const CashPurchaseInfo& cash : reward->cashPurchaseds) {
        lines.push_back(format("Crystal {0} of {1} {2}", cash.crystal, cash.platform, cash.storeId));
    }
    for (const auto& item : reward->items) lines.push_back(format("{0}", ItemType{item->type}));
    for (const auto& stack : reward->materials)
        lines.push_back(format("{0} x{1}", ItemType{stack->subId}, stack->num));
    for (const auto& pet : reward->pets) lines.push_back(pet->type);
    for (const auto& vehicle : reward->vehicles) lines.push_back(vehicle->type);
    return lines;
}

} // namespace game
