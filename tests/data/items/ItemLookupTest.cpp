/*
 * Checks the searches over the whole item table and over a character's bag. Some tests build small
 * tables by hand and call OnPostLoadData, with true for a first load and false for a patch, after
 * which the lookups must show the new rows. Others use the sample data and find items by name.
 * Results are mostly compared as ids in order, since the order of a list is part of the answer.
 */
#include <gmock/gmock.h>

#include <thread>

#include "core/generic/EnumUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "records/team/TeamTable.h"
#include "records/team/items/ItemSchema.h"
#include "state/bag/Inventory.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<int32_t> idsOf(const std::vector<const ItemData*>& items) {
    std::vector<int32_t> ids;
    for (const ItemData* item : items) ids.push_back(item->GetIdNum());
    return ids;
}

// The returned reference points at the row inside the table, so a caller can go on changing it
// before OnPostLoadData is called.
ItemData& addStone(ItemTable& items, int32_t id, std::vector<StrengthenType> types) {
    ItemData& stone = addRow(items, ItemType{id});
    stone.kindType = ItemKindType::StrengthenStone;
    stone.strengthenTypes = std::move(types);
    return stone;
}

TEST(ItemLookup, FindsStonesOnceAndAlsoThoseOfAPatch) {
    using enum StrengthenType;
    ItemTable items;
    addStone(items, 1, {Cloth});
    addStone(items, 2, {Cloth, Weapon});
    addStone(items, 3, {Weapon}).disabled = true;
    addRow(items, ItemType{4}).kindType = ItemKindType::GaurdDurable;
    items.OnPostLoadData(true);
    const StrengthenType types[] = {Weapon, Cloth};
    // The stones come in the order of the asked families. Weapon gives 2, as 3 is disabled, and
    // Cloth then adds 1 but not 2 a second time. The search by kind below still lists the disabled
    // 3.
    EXPECT_THAT(idsOf(items.getStrengthenStonesByStrengthenType(types)), ElementsAre(2, 1));
    EXPECT_THAT(items.getGuardStones(), ElementsAre(ItemType{4}));
    EXPECT_THAT(idsOf(items.getItemsByKindType(ItemKindType::StrengthenStone)), ElementsAre(1, 2, 3));
    EXPECT_THAT(items.getItemsSameRepresentativeId(ItemType{1}, ItemKindType::StrengthenStone), IsEmpty());

    // The lists have been asked for by now, so the patch must reach lists that already exist.
    // Stone 5 joins the weapon stones, which puts it before 1.
    ItemData& added = addStone(items, 5, {Weapon});
    added.representativeId = ItemType{1};
    added.rank = 7;
    added.groups = {"new"};
    items.OnPostLoadData(false);
    EXPECT_THAT(idsOf(items.getStrengthenStonesByStrengthenType(types)), ElementsAre(2, 5, 1));
    EXPECT_THAT(idsOf(items.getItemsByKindType(ItemKindType::StrengthenStone)), ElementsAre(1, 2, 3, 5));
    // Item 5 is found under either kind, so the kind does not filter the variants. Item 1 is not
    // in the list, because it names no representative.
    for (const ItemKindType kind : {ItemKindType::StrengthenStone, ItemKindType::Box}) {
        EXPECT_THAT(idsOf(items.getItemsSameRepresentativeId(ItemType{1}, kind)), ElementsAre(5));
    }
    EXPECT_TRUE(items.getItemsByGroup("new").absent()) << "a variant is in no group";
}

TEST(ItemLookup, ParallelQuestionsShareTheLists) {
    ItemTable items;
    for (int32_t id = 1; id <= 100; ++id) {
        // Each representative from 1 to 10 gets ten variants: 10, 20 and so on up to 100 belong to
        // 1.
        addRow(items, ItemType{id}).representativeId = ItemType{id % 10 + 1};
    }
    addRow(items, ItemType{101}).groups = {"loot"};
    items.OnPostLoadData(true);
    // Declared after the table, the threads are joined before it is destroyed.
    std::vector<std::jthread> threads;
    for (int i = 0; i < 4; ++i) {
        threads.emplace_back([&] {
            for (int32_t id = 1; id <= 10; ++id) {
                EXPECT_EQ(items.getItemsSameRepresentativeId(ItemType{id}, ItemKindType::Equip).size(), 10u);
                // The group exists, so an unknown race gets an empty list and not an absent one.
                EXPECT_THAT(items.getItemsByGroupAndRace("loot", RaceType("nobody")).get(), IsEmpty());
            }
        });
    }
}

TEST(ItemLookup, FindsWhatAClassWearsInPlaceOfAnItem) {
    const SampleData data;
    const ItemTable& items = *Data::ItemTable();
    const auto item = [&](std::string_view name) {
        return items.Get(EnumUtil<ItemType>::Parse(name, false));
    };
    const RaceType crusader("Crusader"), archer("ShadowArrow");
    EXPECT_EQ(items.GetBestItemForLevel(ItemSlotType::Equip_Weapon, archer, 14), item("WornBow_A"));
    EXPECT_EQ(items.GetBestItemForLevel(ItemSlotType::Equip_Body, crusader, 15), item("WornPlateCoat_A"))
        << "the first of equal grade";
    EXPECT_EQ(items.GetBestItemForLevel(ItemSlotType::Equip_Shield, archer, 15), nullptr);

    // The counterpart keeps the quality and the grade and changes the weapon to that of the class.
    // A class that can wear the item gets the item itself, while a shield has no counterpart for
    // the archer and ore is not worn at all.
    EXPECT_EQ(items.FindEquivalentItem(item("FineSword_B"), archer), item("FineBow_B"));
    EXPECT_EQ(items.FindEquivalentItem(item("FineSword_B"), crusader), item("FineSword_B"));
    EXPECT_EQ(items.FindEquivalentItem(item("WornShield_B"), archer), nullptr);
    EXPECT_EQ(items.FindEquivalentItem(item("IronOre"), archer), nullptr);
    EXPECT_EQ(items.FindEquivalentItem(nullptr, archer), nullptr);
}

TEST(ItemLookup, AGroupGrowsForThoseWhoHaveAskedToo) {
    const SampleData data;
    const auto item = [](std::string_view name) {
        return Data::ItemTable()->Get(EnumUtil<ItemType>::Parse(name, false));
    };
    ItemGroup group;
    group.Add(*item("WornSword_A"));
    // This question comes between the additions on purpose: a list already made for a race must
    // take in later items that fit, and leave out the bow.
    EXPECT_THAT(group.GetListByRace(RaceType("Crusader")), ElementsAre(item("WornSword_A")));
    group.Add(*item("WornBow_A"));
    group.Add(*item("FineSword_A"));
    EXPECT_THAT(group.GetListByRace(RaceType("Crusader")),
                ElementsAre(item("WornSword_A"), item("FineSword_A")));
}

TEST(ItemLookup, PutsOnTheBestThatACharacterCanWear) {
    const SampleData data;
    std::vector<std::shared_ptr<ItemSchema>> items;
    for (const char* const name : {"WornSword_C", "WornSword_B", "WornSword_A", "FineSword_A", "WornBow_A",
                                   "WornPlateCoat", "WornPlateCoat", "WornPlateBoots"}) {
        items.push_back(ItemSchema::createTmp(static_cast<int32_t>(EnumUtil<ItemType>::Parse(name, false))));
        // The ids count from 1 in the order of the names, so the result below can be read off the
        // list.
        items.back()->Id = items.size();
    }
    items[2]->SetFlag(ItemFlag::Unidentified);
    Inventory bag;
    bag.equip(items[0], ItemSlotType::Equip_Weapon);
    bag.equip(items[5], ItemSlotType::Equip_Body);
    TeamTable team;
    team.raceType = "Crusader";
    team.level = 10;
    const std::vector slots = {ItemSlotType::Equip_Boots, ItemSlotType::Equip_Body,
                               ItemSlotType::Equip_Weapon, ItemSlotType::Equip_Shield};
    // The answer follows the order of the slots. Boots gives 8; the second coat, 7, is no better
    // than the one worn; the weapon is 2, as 3 is unidentified and 5 is a bow. No shield is in the
    // list, and a slot without an improvement adds nothing.
    EXPECT_THAT(ItemTable::foreachMaxItem(team, bag, items, slots), ElementsAre(8, 2));
}

TEST(ItemLookup, ATicketMustOpenADungeon) {
    TestRegistry registry;
    loadItemTypes("Ticket,1");
    ItemTable items;
    addRow(items, ItemType{1}).kindType = ItemKindType::TicketChaosDungeon;
    const LogCapture log;
    // The kind alone makes the item a dungeon ticket. As no dungeon is set for it, the check fails
    // and logs the item by its name.
    EXPECT_FALSE(items.CheckTableError());
    EXPECT_THAT(log.lines(), ElementsAre("Ticket NoChaosDungeon"));
}

} // namespace
} // namespace game
