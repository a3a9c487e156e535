/*
 * Checks ItemTable from its rows to its answers: grade variants that share a representative item,
 * the random choice among them, groups filtered by race, and the check of boxes. Variants and
 * groups are worked out from the finished rows in OnPostLoadData, which tests with hand-made
 * variants or groups call themselves. Race filters and draws also consult other tables, which the
 * tests register as needed. The last test covers the chances by rank that PickSubGrade draws with.
 */
#include "data/items/ItemTable.h"

#include <gmock/gmock.h>

#include "core/random/MersenneTwister.h"
#include "data/characters/ChrTable.h"
#include "data/characters/looks/ChrModelTable.h"
#include "data/framework/Data.h"
#include "data/growth/ItemRankProbTable.h"
#include "data/loading/CsvLoader.h"
#include "data/patches/TablePatchCreator.h"
#include "data/rewards/RewardTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The numbers must match the list given to loadItemTypes in the fixture. There lost has a name,
// but it gets no row.
constexpr ItemType ringC{1}, ringB{2}, ringS{3}, ringA{4}, sword{5}, lost{6};

// A ring of grade C with variants of grade B and S, one of grade A that is switched off, and a sword.
class ItemTables : public testing::Test {
protected:
    ItemTables() {
        loadItemTypes("Ring,1\nRing_B,2\nRing_S,3\nRing_A,4\nSword,5\nLost,6");
        // Gets a loader but no file here; the test of the draws writes one before it loads this
        // table.
        registry.add<Data::CsvMultiLineLoader<ItemRankProbTable>>("ItemRankProbTable");
        registry.add<Data::CsvLoader<ItemTable>>("ItemTable");
        // The rows follow neither grade nor number, so the best-first order of the variants has to
        // come from sorting. Sword names no representative and is its own sole variant.
        registry.write("ItemTable.csv",
                       "id,disabled,grade,shortcutType,kindCategory,kindType,strengthenTypes,groups,"
                       "representativeId,rank\n"
                       "Ring_B,,B,,,,,,Ring,1\n"
                       "Ring,,C,,,,,,Ring,1\n"
                       "Ring_A,TRUE,A,,,,,,Ring,1\n"
                       "Ring_S,,S,,,,,,Ring,1\n"
                       "Sword,,A\n");
    }

    static std::vector<ItemType> variantsOf(const ItemTable& items, ItemType id) {
        std::vector<ItemType> ids;
        for (const ItemData* variant : items.Get(id)->subGrades) ids.push_back(variant->id);
        return ids;
    }

    TestRegistry registry;
};

TEST_F(ItemTables, AnItemKnowsItsGradeVariantsBestFirst) {
    Data::loadTable<ItemTable>();
    EXPECT_EQ(Data::GetItemData(ItemType::None), nullptr);
    const ItemData& ring = *Data::GetItemData(ringC);
    const ItemData& plain = *Data::GetItemData(sword);
    EXPECT_THAT(variantsOf(*Data::GetTable<ItemTable>(), ringC), ElementsAre(ringS, ringB, ringC));

    EXPECT_EQ(ring.GetSubGrade(GradeType::B)->id, ringB);
    // Ring_A has a row but is disabled, so the search for its exact grade finds nothing.
    EXPECT_EQ(ring.GetSubGrade(GradeType::A), nullptr);
    EXPECT_EQ(plain.GetSubGrade(GradeType::A), &plain);
    EXPECT_EQ(plain.GetSubGrade(GradeType::B), nullptr);

    // Looks for the best variant not above the wanted grade: S is too high and A is switched off,
    // which leaves B. If none is low enough, as for None or for the sword of grade A when C is
    // wanted, the item itself is the answer.
    EXPECT_EQ(ring.GetSubGradeFloor(GradeType::A)->id, ringB);
    EXPECT_EQ(ring.GetSubGradeFloor(GradeType::None), &ring);
    EXPECT_EQ(plain.GetSubGradeFloor(GradeType::C), &plain);

    EXPECT_TRUE(ring.IsSubgrade(ringS) && ring.IsSubgrade(ringC) && plain.IsSubgrade(sword));
    EXPECT_FALSE(ring.IsSubgrade(ringA) || plain.IsSubgrade(ringC));

    // Both rows name the same representative, so the disabled Ring_A shares the origin although
    // IsSubgrade denies it.
    EXPECT_TRUE(ItemTable::IsSameOrigin(ring, *Data::GetItemData(ringA)));
    EXPECT_FALSE(ItemTable::IsSameOrigin(ring, plain));
}

TEST_F(ItemTables, ThePackGivesTheSameVariantsAndAPatchNoneTwice) {
    const auto& loader = *Data::GetLoader<ItemTable>();
    Data::loadTable<ItemTable>();
    const auto loaded = loader.loadBinary(loader.saveBinary(*Data::GetTable(typeid(ItemTable))));
    auto& items = dynamic_cast<ItemTable&>(*loaded);
    // The second pass stands for a patch. If it appended to the lists instead of rebuilding them,
    // ringC would show six variants and not three.
    for (int time = 0; time < 2; ++time) {
        items.OnPostLoadData(false);
        EXPECT_THAT(variantsOf(items, ringC), ElementsAre(ringS, ringB, ringC));
    }
}

TEST_F(ItemTables, AVariantOfAMissingItemIsReported) {
    ItemTable items;
    // The name Lost is known but has no row, so the lookup fails while the log can still print
    // both names.
    addRow(items, ringB).representativeId = lost;
    const LogCapture log;
    items.OnPostLoadData(true);
    EXPECT_THAT(log.lines(),
                ElementsAre("[ItemData] representativeData == null ItemType:Ring_B representativeId:Lost"));
}

TEST_F(ItemTables, AVariantIsDrawnBestFirstByItsChance) {
    // A line with just an id opens a set, and the lines with an empty id belong to it. At rank 1,
    // default gives S a chance of 0.5 and better gives B a chance of 1.
    registry.write("ItemRankProbTable.csv",
                   "id,rank,C,B,A,S,RS,U\n"
                   "default\n"
                   ",1,0,0,0,0.5\n"
                   "better\n"
                   ",1,0,1\n");
    Data::loadTable<ItemTable>();
    const ItemData& ring = *Data::GetItemData(ringC);
    const auto pick = [&](std::string_view probId, float multiple, int32_t expectedDraws) {
        // Both generators start from the same seed. After the pick, expected is moved on by the
        // expected number of draws; if the next values agree, PickSubGrade has used that many.
        MersenneTwister random(5), expected(5);
        const ItemType picked = ring.PickSubGrade(probId, random, multiple)->id;
        while (expectedDraws-- > 0) expected.Next();
        EXPECT_EQ(random.Next(), expected.Next()) << "draws for " << probId;
        return picked;
    };
    // S, B and C cost one draw each until one of them hits. Without chances all three draws fail,
    // and ringC is the result.
    EXPECT_EQ(pick("default", 1, 3), ringC) << "without a table";

    Data::loadTable<ItemRankProbTable>();
    // S has a chance of 0 and fails on the first draw; B has 1 and hits on the second.
    EXPECT_EQ(pick("better", 1, 2), ringB);
    // No set has this name, so default applies: 0.5 * 2 makes S certain on the first draw. The
    // multiple 0 below turns the same chance into three failures.
    EXPECT_EQ(pick("unknown", 2, 1), ringS) << "by the default chances, doubled";
    EXPECT_EQ(pick("unknown", 0, 3), ringC);
}

TEST(ItemTable, GroupsItsItemsForTheClassesThatWearThem) {
    TestRegistry registry;
    loadItemTypes("Sword,1\nSword_B,2\nBow,3\nShield,4\nHerb,5\nOld,6");
    ItemTable items;
    // The return type is spelled out as a reference; a deduced one would hand back a copy, and the
    // changes made below would miss the table.
    const auto add = [&](int32_t id, ItemSlotType slot, WeaponType2 weaponType2) -> ItemData& {
        ItemData& item = addRow(items, ItemType{id});
        item.kindType = ItemKindType::Equip;
        item.slot = slot;
        item.weaponType2 = weaponType2;
        item.groups = {"loot"};
        return item;
    };
    add(1, ItemSlotType::Equip_Weapon, WeaponType2::SwordOH).representativeId = ItemType{1};
    add(2, ItemSlotType::Equip_Weapon, WeaponType2::SwordOH).representativeId = ItemType{1};
    add(3, ItemSlotType::Equip_Weapon, WeaponType2::BowTH);
    add(4, ItemSlotType::Equip_Shield, WeaponType2::None);
    add(5, ItemSlotType::None, WeaponType2::None).kindCategory = ItemKindCategory::Material;
    ItemData& old = add(6, ItemSlotType::Equip_Body, WeaponType2::None);
    old.groups = {"loot", "museum"};
    old.disabled = true;
    items.OnPostLoadData(true);

    const RaceType knight("Knight"), archer("Archer");
    auto& races = registry.addTable<ChrTable>();
    auto& models = registry.addTable<ChrModelTable>();
    addRow(races, knight);
    addRow(races, archer);
    addRow(models, archer).weaponType2 = WeaponType2::BowTH;
    ChrModelData& model = addRow(models, knight);
    model.weaponType2 = WeaponType2::SwordOH;
    model.needShield = true;

    const auto idsOf = [](const List<const ItemData*>& group) {
        std::vector<int32_t> ids;
        for (const ItemData* item : group) ids.push_back(item->GetIdNum());
        return ids;
    };
    // Item 2 is missing as a variant of 1, and item 6 is disabled. For a race, a weapon must match
    // the weaponType2 of its model and a shield calls for needShield; the herb, which has no slot,
    // drops out.
    EXPECT_THAT(idsOf(items.getItemsByGroup("loot")), ElementsAre(1, 3, 4, 5));
    EXPECT_THAT(idsOf(items.getItemsByGroupAndRace("loot", knight)), ElementsAre(1, 4));
    EXPECT_THAT(idsOf(items.getItemsByGroupAndRace("loot", archer)), ElementsAre(3));
    EXPECT_THAT(idsOf(items.getItemsByGroupAndRace("loot", RaceType::None)), IsEmpty());
    // A group whose items are all disabled is present but empty, unlike a name that no row
    // mentions.
    EXPECT_TRUE(items.getItemsByGroup("museum").present() && items.getItemsByGroup("museum").empty());
    EXPECT_TRUE(items.getItemsByGroup("lost").absent());

    registry.add<Data::CsvLoader<ChrModelTable>>("ChrModelTable");
    ChrModelTable newModels;
    // The archer's list was already asked for above with the bow in it, so a list kept for a race
    // must not outlive a change of ChrModelTable.
    addRow(newModels, archer).weaponType2 = WeaponType2::SwordOH;
    std::vector<TablePatchCreator::Patch> patches;
    patches.push_back(TablePatchCreator::DoCreatePatch(models, newModels));
    TablePatchCreator::ApplyPatch(patches);
    EXPECT_THAT(idsOf(items.getItemsByGroupAndRace("loot", archer)), ElementsAre(1)) << "since the patch";
}

TEST(ItemTable, EveryBoxMustBeSureToGiveSomething) {
    TestRegistry registry;
    loadItemTypes("Box,1");
    RewardItem sure, unsure;
    sure.prob = 1;
    unsure.prob = 0.9f;
    struct Case {
        RewardPickType pickType;
        std::vector<RewardItem> items;
        std::vector<RewardPoint> points;
        bool good;
    };
    // Under EachProb, one item of chance 1 or a point reward makes the box sure. Two chances of
    // 0.9 do not: both fail in 0.1 * 0.1 = 1 % of cases. EachProbMin1 passes without a sure item.
    for (const Case& c : std::initializer_list<Case>{{RewardPickType::EachProb, {unsure, sure}, {}, true},
                                                     {RewardPickType::EachProb, {unsure}, {{}}, true},
                                                     {RewardPickType::EachProb, {unsure, unsure}, {}, false},
                                                     {RewardPickType::EachProbMin1, {unsure}, {}, true}}) {
        // Drops the tables of the case before, as RewardTable is added anew for each case.
        Data::Clear();
        RewardData& reward = addRow(registry.addTable<RewardTable>(), "gift");
        reward.pickType = c.pickType;
        reward.items = c.items;
        reward.points = c.points;

        ItemTable items;
        ItemData& box = addRow(items, ItemType{1});
        box.kindType = ItemKindType::Box;
        box.rewardId = "gift";
        const LogCapture log;
        EXPECT_EQ(items.CheckTableError(), c.good);
        if (!c.good) {
            EXPECT_THAT(log.lines(), ElementsAre("Box Box has reward (gift), which is not guaranteed. (Use "
                                                 "EachProbMin1 or change prob to 1)"));
        }
        box.rewardId = "gone";
        EXPECT_FALSE(items.CheckTableError());
        // Takes the last line because in the bad case the first check has already logged one.
        EXPECT_EQ(log.lines().back(), "Box Box has invalid rewardId (gone)");
    }
}

TEST(ItemRankProbData, RanksWithoutALineHaveNoChance) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvMultiLineLoader<ItemRankProbTable>>("ItemRankProbTable");
    // Ranks 1 and 3 have chances and rank 2 has no line. The line with an empty rank is passed
    // over without a message, while -1 and 2000000000 are logged.
    registry.write("ItemRankProbTable.csv",
                   "id,rank,C,B,A,S,RS,U\n"
                   "event\n,1,0.1,0.2\n,3,0.3,0.4,0.5,0.6,0.7,0.8\n,,1,1\n,-1,1\n,2000000000,1\n");
    const LogCapture log;
    const auto source = loader.loadFromRawFiles();
    EXPECT_THAT(log.lines(), ElementsAre("[ItemRankProbTable] event has no place for rank -1",
                                         "[ItemRankProbTable] event has no place for rank 2000000000"));
    const auto packed = loader.loadBinary(loader.saveBinary(*source));
    const auto& table = dynamic_cast<const ItemRankProbTable&>(*packed);
    const ItemRankProbData& event = *table.Get("event");
    EXPECT_FLOAT_EQ(event.CalcProb(1, GradeType::B, 2), 0.4f);
    EXPECT_EQ(event.CalcProb(0, GradeType::C, 1), 0);
    EXPECT_EQ(event.CalcProb(2, GradeType::C, 1), 0);
    // Rank 7 lies past the last line and uses that of rank 3; URS lies past the last column and
    // uses that of U, hence 0.8.
    EXPECT_FLOAT_EQ(event.CalcProb(7, GradeType::URS, 1), 0.8f);
    // There is no set called default here to fall back on.
    EXPECT_EQ(table.GetOrDefault("other"), nullptr);
}

} // namespace
} // namespace game
