/*
 * Builds the small world that the bag tests share: an item table, limits for the number of places,
 * a fixed clock and one character. The constructor fills the table rows and gives the team and its
 * three stores the same owner id. The static helpers make items and stacks, and turn lists of them
 * into plain numbers that matchers can compare in order.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/items/ItemTable.h"
#include "data/parameters/GameParameters.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/TeamInfo.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"

namespace game {

// A character with the id 5 whose bag has 2 places. Swords and rings are worn, hats are costumes, potions
// stack, herbs are craft materials. Nobody knows what a relic is.
class BagWorld : public testing::Test {
protected:
    static constexpr int32_t sword = 1, ring = 2, hat = 3, potion = 4, herb = 5, relic = 9;
    static constexpr auto hand = ItemSlotType::Equip_Weapon;

    BagWorld() {
        const auto add = [&](int32_t type, ItemKindCategory category, ItemKindType kind, ItemSlotType slot) {
            ItemData& row = addRow(itemTable, ItemType{type});
            row.kindCategory = category;
            row.kindType = kind;
            row.slot = slot;
        };
        add(sword, ItemKindCategory::Equippment, ItemKindType::Equip, hand);
        add(ring, ItemKindCategory::Equippment, ItemKindType::Accessory, ItemSlotType::Acc_Ring);
        add(hat, ItemKindCategory::Costume, ItemKindType::Costume, ItemSlotType::Costume_Hat);
        // Potions and herbs carry the kind type Equip as well, so the category and the missing
        // slot are what tell them from a sword.
        add(potion, ItemKindCategory::Consumption, ItemKindType::Equip, ItemSlotType::None);
        add(herb, ItemKindCategory::Material, ItemKindType::Equip, ItemSlotType::None);
        limits.expandInventoryParameters.baseInventorySize = 2;
        limits.expandWarehouseParameters.baseWarehouseSize = 2;
        hero.team.Id = hero.inventory.teamId = hero.tempInventory.teamId = hero.warehouse.teamId = 5;
    }

    // A new item starts with teamId 0, so a test can see whether a store has made it the
    // character's.
    static std::shared_ptr<ItemSchema> item(uint64_t id, int32_t type, uint32_t expiredTick = 0) {
        auto item = std::make_shared<ItemSchema>(id, 0);
        item->type = type;
        item->expiredTick = expiredTick;
        return item;
    }
    static std::shared_ptr<MaterialSchema> stack(int32_t type, int32_t num, uint32_t expiredTick = 0) {
        auto stack = std::make_shared<MaterialSchema>(5, type, num);
        stack->expiredTick = expiredTick;
        return stack;
    }

    // The ids of items, and "type x number" of stacks.
    static std::vector<uint64_t> ids(const Inventory::Items& items) {
        std::vector<uint64_t> ids;
        for (const auto& item : items) ids.push_back(item->Id);
        return ids;
    }
    static std::vector<std::pair<int32_t, int32_t>> counts(const Inventory::Materials& stacks) {
        std::vector<std::pair<int32_t, int32_t>> counts;
        for (const auto& stack : stacks) counts.emplace_back(stack->subId, stack->num);
        return counts;
    }

    // Counted in seconds: the tests write six hours as 6 * 3600, and now plus that is
    // 1'000'021'600, which still fits into 32 bits.
    static constexpr uint32_t now = 1'000'000'000;

    // Members are built in the order of their declaration. The registry has to come before the
    // tables it hands out by reference, and before the character.
    TestRegistry registry;
    ItemTable& itemTable = registry.addTable<ItemTable>();
    GameParameters& limits = registry.addTable<GameParameters>();
    TestClock clock{TimeUtil::FromUSec(now)};
    TeamInfo hero;
};

} // namespace game
