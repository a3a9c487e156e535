/*
 * Tests the encyclopedia tables, which sort their rows into categories and filters and hand out
 * lists of pointers to entries. The lists are made once and then kept, so rows added later appear
 * only after OnPostLoadData; many tests depend on this order of calls. The fixture builds small
 * tables by hand in a registry, whereas the EncyclopediaSample tests query the tables of the
 * sample data.
 */
#include <gmock/gmock.h>

#include <thread>

#include "data/characters/ChrTable.h"
#include "data/encyclopedia/EncyclopediaConsumeTable.h"
#include "data/encyclopedia/EncyclopediaCostumeTable.h"
#include "data/encyclopedia/EncyclopediaEquipTable.h"
#include "data/encyclopedia/EncyclopediaPetTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "tests/support/Changeable.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<int32_t> idsOf(const std::vector<EncyclopediaItem>& items) {
    std::vector<int32_t> ids;
    for (const EncyclopediaItem& item : items) ids.push_back(static_cast<int32_t>(item.itemId));
    return ids;
}

class Encyclopedia : public testing::Test {
protected:
    // Four type names are known, but items have rows only for 1 to 3, and 3 is disabled. Old thus
    // stands for an item that is switched off and Gone for one that has a type but no row.
    Encyclopedia() {
        loadItemTypes("Red,1\nBlue,2\nOld,3\nGone,4");
        for (int32_t id = 1; id <= 3; ++id) addRow(items, ItemType{id}).disabled = id == 3;
    }

    TestRegistry registry;
    ItemTable& items = registry.addTable<ItemTable>();
};

TEST_F(Encyclopedia, ReadsTheItemsOfSeveralLines) {
    // The category is the part of the id before the dot, so the id "potion" is refused. Old and
    // Gone are left out, and the Red at the end of the first line adds no second entry. The Blue
    // of the next line is added although the first line had one, which gives 1, 2, 2.
    CSVLine first("potion.red,Red,Old,Gone,Blue,,Red"), next(",Blue,Old"), unsorted("potion,Red");
    EncyclopediaCategoryData row;
    EXPECT_TRUE(row.Set(first.reader));
    row.Add(next.reader);
    EXPECT_EQ(row.category, "potion");
    EXPECT_THAT(idsOf(*row.GetItems()), ElementsAre(1, 2, 2));
    EXPECT_EQ(row.items[1].data(), items.Get(ItemType{2}));
    const auto sent = roundTrip(row);
    EXPECT_EQ(sent->category, "potion");
    EXPECT_THAT(idsOf(sent->items), ElementsAre(1, 2, 2));
    EXPECT_FALSE(EncyclopediaCategoryData().Set(unsorted.reader));
}

TEST_F(Encyclopedia, KeepsItsListsUntilTheNextLoad) {
    EncyclopediaConsumeTable table;
    for (const char* const id : {"potion.red", "scroll.fire", "potion.blue"}) {
        addRow(table, id).category = std::string(id).substr(0, 6);
    }
    EXPECT_THAT(table.GetSubCategories(false), ElementsAre("potion", "scroll"));
    // This is a reference to the kept list itself. The checks below compare its address and size
    // to show that a new row alone does not rebuild it.
    const IEncyclopediaTable::Entries& potions = table.GetList("potion", "");
    EXPECT_THAT(potions, ElementsAre(table.Get("potion.red"), table.Get("potion.blue")));
    addRow(table, "potion.green").category = "potion"; // a patch
    EXPECT_EQ(&table.GetList("potion", ""), &potions);
    EXPECT_EQ(potions.size(), 2);
    table.OnPostLoadData(false);
    // The list is fetched anew instead of using the old reference, which need not survive the
    // reload.
    EXPECT_EQ(table.GetList("potion", "").size(), 3);
}

TEST_F(Encyclopedia, HasTheCategoriesThatAPatchBrings) {
    EncyclopediaConsumeTable potions;
    EncyclopediaCostumeTable costumes;
    // The second pass is the real check: the lists were already made for "old", so "new" can
    // appear only if OnPostLoadData discards them. Consumables take the category from their field,
    // costumes from the row's id.
    for (const char* const id : {"old", "new"}) {
        addRow(potions, id).category = id;
        addRow(costumes, id);
        potions.OnPostLoadData(false);
        costumes.OnPostLoadData(false);
        EXPECT_EQ(potions.GetSubCategories(false).back(), id);
        EXPECT_EQ(costumes.GetSubCategories(false).back(), id);
    }
}

TEST_F(Encyclopedia, ParallelReadersShareItsLists) {
    EncyclopediaConsumeTable table;
    for (int32_t i = 0; i < 100; ++i) addRow(table, std::to_string(i)).category = std::to_string(i % 10);
    // No list is requested before the threads start, so they compete to make the lists. The
    // threads are declared after the table and therefore joined before it is destroyed. With 100
    // rows and i % 10 as category, each category gets 10.
    std::vector<std::jthread> readers;
    for (int i = 0; i < 4; ++i) {
        readers.emplace_back([&] {
            for (int32_t c = 0; c < 10; ++c) EXPECT_EQ(table.GetList(std::to_string(c), "").size(), 10u);
        });
    }
}

TEST_F(Encyclopedia, KeepsCategoriesAndFiltersApart) {
    EncyclopediaConsumeTable table;
    addRow(table, "potion.red").category = "potion";
    // If the two parts were simply joined into one key, "pot" with "ion" would equal "potion" with
    // "", and the empty list found first would be returned for both.
    EXPECT_THAT(table.GetList("pot", "ion"), IsEmpty());
    EXPECT_EQ(table.GetList("potion", "").size(), 1);
}

TEST_F(Encyclopedia, EveryCostumeIsAnEntry) {
    EncyclopediaCostumeTable table;
    // The items are in place before any list is made, because the entries of a costume list point
    // into this vector and not to the row.
    addRow(table, "hats").items.resize(2);
    EXPECT_THAT(table.GetSubCategories(false), ElementsAre("hats"));
    EXPECT_THAT(table.GetList("hats", ""),
                ElementsAre(&table.Get("hats")->items[0], &table.Get("hats")->items[1]));
    EXPECT_THAT(table.GetList("wings", ""), IsEmpty());
}

// The flag counts only for the call that makes the list. Asking with false first leaves Saint,
// tagged DEV, out of the later call with true as well. After the reload true comes first, and
// Saint appears.
TEST_F(Encyclopedia, ShowsHiddenClassesToManagersOnly) {
    auto& races = registry.addTable<ChrTable>();
    addRow(races, RaceType("Crusader")).heroIdx = 1;
    ChrData& hidden = addRow(races, RaceType("Saint"));
    hidden.heroIdx = 2;
    hidden.tags = {"DEV"};
    EncyclopediaEquipTable table;
    EXPECT_THAT(table.GetSubCategories(false), ElementsAre("Crusader"));
    EXPECT_THAT(table.GetSubCategories(true), ElementsAre("Crusader")) << "as the first caller got them";
    races.OnPostLoadData(false);
    table.OnPostLoadData(false);
    EXPECT_THAT(table.GetSubCategories(true), ElementsAre("Crusader", "Saint"));
}

// A patch may take a thing away that the encyclopedia still names.
TEST_F(Encyclopedia, ListsNothingThatIsGoneForAClassOfOnesOwn) {
    addRow(registry.addTable<ChrTable>(), RaceType("Farmer")).heroIdx = 4;
    EncyclopediaEquipTable table;
    // The fixture has items 1 to 3 only, so the equipment row for 7 refers to an item without a
    // row and must be skipped rather than listed.
    addRow(table, ItemType{7});
    EXPECT_THAT(table.GetList("Farmer", ""), IsEmpty());
}

TEST(EncyclopediaSample, SortsEquipmentByClassAndSlot) {
    const SampleData data;
    const EncyclopediaEquipTable& table = *Data::EncyclopediaEquipTable();
    // Joins the names of the listed equipment, each followed by a blank, so an empty string means
    // an empty list. The cast is to a reference and would throw if an entry were of another type.
    const auto ids = [&](const std::string& hero, const std::string& slot) {
        std::string ids;
        for (const IEncyclopediaData* entry : table.GetList(hero, slot)) {
            ids += *dynamic_cast<const EncyclopediaEquipData&>(*entry).data()->strId + " ";
        }
        return ids;
    };
    EXPECT_THAT(table.GetSubCategories(false),
                testing::IsSupersetOf({"Crusader", "ShadowArrow", "DarkWizard"}));
    EXPECT_EQ(table.GetSubFilters("Crusader").size(), 14);
    // An empty slot name selects the equipment of all slots.
    EXPECT_EQ(table.GetList("Crusader", "").size(), 19);
    EXPECT_EQ(ids("Crusader", "Equip_Body"), "WornPlateCoat FinePlateCoat ");
    // Slot names match whatever their case, as "equip_weapon" does here; an unknown slot or class
    // gives an empty list instead of failing.
    EXPECT_EQ(ids("Crusader", "equip_weapon"), "WornSword_C FineSword_C ");
    EXPECT_EQ(ids("DarkWizard", "Acc_Ring"), "CopperRing ");
    EXPECT_EQ(ids("DarkWizard", "Acc_Thing"), "");
    EXPECT_EQ(ids("Wolf", ""), "");
    // Farmer's list is first requested after this change, so no reload is needed for the ring to
    // show up.
    changeable(*Data::GetChrData(RaceType("Farmer"))).heroIdx = 4;
    EXPECT_EQ(ids("Farmer", "Acc_Ring"), "CopperRing ") << "who adds a class";
}

TEST(EncyclopediaSample, SortsPetsByGrade) {
    const SampleData data;
    const EncyclopediaPetTable& table = *Data::EncyclopediaPetTable();
    EXPECT_THAT(table.GetSubCategories(false), ElementsAre("C", "B"));
    // Grades are matched without regard to case as well: "b" finds the pet listed under "B".
    EXPECT_THAT(table.GetList("b", ""), ElementsAre(table.Get("Fox")));
    EXPECT_THAT(table.GetList("S", ""), IsEmpty());
    EXPECT_EQ(table.Get("Fox")->data(), Data::GetPetData("Fox"));
    CSVLine unknown("Dragon");
    // A pet that the pet data does not know makes the row fail to load.
    EXPECT_FALSE(EncyclopediaPetData().Set(unknown.reader));
    EXPECT_EQ(csvOf(*table.Get("Fox")), "") << "it is never written, nor is equipment";
    EXPECT_EQ(csvOf(**Data::EncyclopediaEquipTable()->GetAll().begin()), "");
}

} // namespace
} // namespace game
