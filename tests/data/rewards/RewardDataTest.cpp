/*
 * Follows reward rows from their CSV cells to the entries that a draw hands out. The fixture loads
 * a small RewardTable, and its tests read, lock, draw from and write those rows. The later tests
 * build rows by hand to see what checkError logs and when isHaveProb finds a chance. Entries can
 * refer to other rows by id, so several cases turn on references that are locked, lost or
 * circular. Draws use fixed seeds, which makes their results repeatable.
 */
#include "data/rewards/RewardData.h"

#include <gmock/gmock.h>

#include "core/random/MersenneTwister.h"
#include "data/csv/CSVWriter.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/loading/CsvLoader.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/rewards/PointReward.h"
#include "data/rewards/RewardTable.h"
#include "data/rewards/RewardTypeUtil.h"
#include "data/rewards/SystemSupport.h"
#include "tests/support/Draws.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;

const RaceType saint("Saint"), slayer("Slayer");

TEST(PointReward, KeepsOneElementForEachKind) {
    PointReward points;
    // An amount of 0 creates no element, so the list stays empty.
    points.Add(RewardType::Gold, 0);
    EXPECT_THAT(points.vals.get(), IsEmpty());
    points.Add(RewardType::Gold, 10);
    // Amounts of one type are summed in its element: 10 and -3 leave 7.
    points.Add(RewardType::Gold, -3);
    EXPECT_EQ(points.Gold(), 7);
    EXPECT_EQ(points.Get(RewardType::Topaz), 0);

    const LogCapture log;
    // Crystal is logged when it is added, but the amount still counts.
    points.Add(RewardType::Crystal, 10);
    EXPECT_THAT(log.lines(), SizeIs(1));
    EXPECT_EQ(points.Get(RewardType::Crystal), 10);
    points.Remove(RewardType::Crystal);
    EXPECT_EQ(points.Get(RewardType::Crystal), 0);
}

// A chest with points and a sword, and a box that refers to it.
class RewardRows : public testing::Test {
protected:
    // The item types are loaded before the table, because its cells name Sword and Herb and these
    // names must resolve to types while the rows are read.
    RewardRows() {
        loadItemTypes("Sword,1\nHerb,2");
        registry.add<Data::CsvMultiLineLoader<RewardTable>>("RewardTable");
        // A line with an empty id continues the row above it, so chest takes three lines and box
        // two. The two gold columns are the minimum and the maximum. A further line can hold
        // several entries side by side, as that of box does with its Reward and its
        // ItemGroupStore.
        registry.write("RewardTable.csv",
                       "id,icon,exp,topaz,gold,gold,scroll,prob,pick\n"
                       "chest,,10%,0,5,3,,,EachProb,Sword,0.5,,,7,24,,NoTrade;NoSell,0.5,1,2,Saint\n"
                       ",Pet,Fox,1,,,magic\n"
                       ",Gold,,,2,8,Item,Herb,1\n"
                       "box,,12.7,4\n"
                       ",Reward,chest,3,,,,,,,,,,,ItemGroupStore,herbs,1,2,4,300\n"
                       "bag\n"
                       ",Pet,Fox\n");
        Data::loadTable<RewardTable>();
    }

    // The result of Get is dereferenced unchecked, so the id must be one that the constructor has
    // written.
    static const RewardData& row(const char* id) { return *Data::GetTable<RewardTable>()->Get(id); }

    TestRegistry registry;
};

TEST_F(RewardRows, FirstLinesHoldPointsAndItems) {
    const RewardData& chest = row("chest");
    EXPECT_EQ(chest.pickType, RewardPickType::EachProb);
    // The three points are the experience, the gold of the first line and the gold of the third.
    // Topaz has the amount 0 and adds none.
    ASSERT_THAT(chest.points, SizeIs(3));
    EXPECT_EQ(chest.points[0].rate, 0.1f);
    // The cells say 5 and 3, and the maximum is raised to the minimum.
    EXPECT_EQ(chest.points[1].max, 5) << "not below the minimum";
    const RewardItem& sword = chest.items[0];
    EXPECT_EQ(sword.itemType, ItemType{1});
    EXPECT_EQ(sword.min, 0);
    EXPECT_EQ(sword.strengthen, 7);
    EXPECT_EQ(sword.period, 24);
    EXPECT_THAT(sword.flags.get(), ElementsAre(ItemFlag::NoTrade, ItemFlag::NoSell));
    EXPECT_EQ(sword.flagMax, 2);
    EXPECT_TRUE(sword.CheckRaceType(saint));
    EXPECT_FALSE(sword.CheckRaceType(slayer));
    // Experience without a percent sign is an amount whose fraction is cut off: 12.7 gives 12.
    EXPECT_EQ(row("box").points[0].min, 12);
    EXPECT_EQ(row("box").points[1].type, RewardType::Topaz);
}

TEST_F(RewardRows, FurtherLinesHoldAllKindsAndAPointEndsItsLine) {
    const RewardData& chest = row("chest");
    // Sword and Fox are the two. The Herb behind the gold on the third line is not read, because a
    // point takes the rest of its line.
    ASSERT_THAT(chest.items, SizeIs(2));
    EXPECT_EQ(chest.items[1].petId, "Fox");
    // The minimum cell of Fox is empty and reads as 1 here, while the empty one of the sword on
    // the first line gave 0.
    EXPECT_EQ(chest.items[1].min, 1);
    EXPECT_EQ(chest.items[1].probId, "magic");
    EXPECT_TRUE(chest.items[1].CheckRaceType(slayer));
    EXPECT_EQ(chest.points[2].type, RewardType::Gold);
    EXPECT_EQ(chest.points[2].max, 8);
    const RewardData& box = row("box");
    ASSERT_THAT(box.items, SizeIs(2));
    EXPECT_EQ(box.items[1].group, "herbs");
    EXPECT_EQ(box.items[1].probId, "300");
    // An entry lacks its chance if its line gives none: herbs has the weight 1, whereas the Fox of
    // bag ends right after its name.
    EXPECT_FALSE(box.items[1].lacksChance);
    EXPECT_TRUE(row("bag").items[0].lacksChance);
    // Comparing the bytes covers the fields that are packed without naming each of them here.
    EXPECT_EQ(bytesOf(*roundTrip(box)), bytesOf(box));
}

TEST_F(RewardRows, AnItemThatWasSetCountsBeforeThatOfTheTable) {
    const ItemData own;
    RewardItem sword = row("chest").items[0];
    // The entry keeps the address it is given, so own has to outlive its use by sword. A null
    // pointer takes the override away, and the lookup by item type answers again.
    sword.setItemData(&own);
    EXPECT_EQ(sword.itemData(), &own);
    sword.setItemData(nullptr);
    EXPECT_EQ(sword.itemData(), Data::GetItemData(sword.itemType));
}

TEST_F(RewardRows, ALockedRewardIsNotDrawn) {
    const RewardData& box = row("box");
    const RewardData& chest = row("chest");
    MersenneTwister random(3);
    // Counting by address tells the entries apart without comparing their contents.
    std::map<const RewardItem*, int> drawn;
    for (int i = 0; i < 400; ++i) ++drawn[box.pick(random, saint)];
    // The weights 3 and 1 give the first entry three quarters of 400 draws, which is 300. The
    // spread of such a count is about 9, so a margin of 40 is wide.
    EXPECT_NEAR(drawn[&box.items[0]], 300, 40) << "of the weights 3 and 1";
    // The lock can be set through a const reference, so it changes the loaded row itself and is
    // seen by entries that refer to it.
    chest.SetContentLock(LockedValue::Lock);
    // The order of these checks matters. IsDisable is asked before rewardData() has looked up the
    // chest, and so it does not see the lock yet; the draws below come after that lookup.
    EXPECT_FALSE(box.items[0].IsDisable()) << "nobody has read its row there";
    EXPECT_EQ(box.items[0].rewardData(), &chest);
    // With the heavier entry out, the remaining one gets every draw, although its weight is only 1
    // of 4.
    for (int i = 0; i < 20; ++i) EXPECT_EQ(box.pick(random, saint), &box.items[1]);
    chest.SetContentLock(LockedValue::None);
    EXPECT_FALSE(chest.IsContentLocked());
}

TEST_F(RewardRows, EachEntryHasAChanceOfItsOwn) {
    const RewardData& chest = row("chest");
    MersenneTwister random(3);
    std::vector<const RewardItem*> picked;
    // The 2 is no number of rounds, as Fox with its chance of 1 is picked once and not twice. The
    // entries come in the order of the row.
    chest.pickEachProbability(saint, random, 2, picked);
    EXPECT_THAT(picked, ElementsAre(&chest.items[0], &chest.items[1]));
    picked.clear();
    // The sword is for Saint alone, so a Slayer is left with Fox.
    chest.pickEachProbability(slayer, random, 2, picked);
    EXPECT_THAT(picked, ElementsAre(&chest.items[1]));
    picked.clear();
    chest.pickEachProbability(saint, random, 0, picked);
    EXPECT_THAT(picked, IsEmpty());
}

TEST_F(RewardRows, ADrawOfExactlyOneLosesNothing) {
    // This seed makes the first draw the highest there is. A comparison that leaves out the upper
    // end would run past the last entry and give nothing.
    MersenneTwister random(topDrawSeed);
    EXPECT_EQ(row("box").pick(random, saint), &row("box").items[1]);
    // Starting again with the same seed puts the highest draw first once more, as pick has used up
    // the earlier one. For a Slayer the sword is passed over, so that draw meets the chance of 1
    // that Fox has.
    random.Initialize(topDrawSeed);
    std::vector<const RewardItem*> picked;
    row("chest").pickEachProbability(slayer, random, 1, picked);
    EXPECT_THAT(picked, ElementsAre(&row("chest").items[1]));
}

TEST_F(RewardRows, WriteTheirPointsAsTheyWereRead) {
    const auto cellsOf = [&](const char* id, RewardType type, bool range) {
        CSVWriter writer;
        row(id).writePoint(writer, type, range);
        // The closing word makes empty cells visible: a range that is not there gives ",,next",
        // two empty cells, so the columns behind it stay in place.
        writer.ParseString("next");
        return writer.Build();
    };
    EXPECT_EQ(cellsOf("chest", RewardType::Exp, false), "10%,next");
    EXPECT_EQ(cellsOf("chest", RewardType::Gold, true), "5,5,next") << "the first of two";
    EXPECT_EQ(cellsOf("box", RewardType::Exp, false), "12,next");
    EXPECT_EQ(cellsOf("box", RewardType::Gold, true), ",,next");
}

TEST(RewardData, WarnsOfWhatIsNotThere) {
    using Type = RewardItem::Type;
    loadItemTypes("Sword,1\nLost,2");
    TestRegistry registry;
    auto& items = registry.addTable<ItemTable>();
    // Rows get their groups before OnPostLoadData runs. The type Lost is known by name but has no
    // row, which is what the bad item needs.
    addRow(items, ItemType{1}).groups = {"weapons"};
    items.OnPostLoadData(true);
    auto& pets = registry.addTable<PetTable>();
    addRow(pets, "Fox").groups = {"foxes"};
    pets.OnPostLoadData(true);
    auto& vehicles = registry.addTable<VehicleTable>();
    addRow(vehicles, "Pony").groups = {"ponies"};
    vehicles.OnPostLoadData(true);
    auto& presets = registry.addTable<RewardTable>();
    // Adds a row with these entries and returns whether it is valid, together with the lines
    // logged. The capture starts after the row is filled, so it holds just what checkError has to
    // say.
    const auto warningsOf = [&](const char* id, std::vector<RewardItem> entries) {
        RewardData& row = addRow(presets, id);
        row.items = std::move(entries);
        const LogCapture log;
        const bool valid = row.checkError();
        EXPECT_EQ(row.DisplayName(), "[RewardData:" + row.id + "]");
        return std::pair(valid, log.lines());
    };

    // The row may name itself as a Reward, since it is already in the table when it is checked.
    EXPECT_THAT(warningsOf("good", {{.type = Type::Item, .itemType = ItemType{1}},
                                    {.type = Type::ItemGroupStore, .group = "weapons"},
                                    {.type = Type::Pet, .petId = "Fox"},
                                    {.type = Type::PetGroup, .group = "foxes"},
                                    {.type = Type::Vehicle, .vehicleId = "Pony"},
                                    {.type = Type::VehicleGroup, .group = "ponies"},
                                    {.type = Type::Reward, .group = "good"},
                                    {.type = Type::SystemSupport, .group = "expandinventory"},
                                    {.type = Type::Gold}}),
                Pair(true, IsEmpty()));
    // Each bad entry gives one line, in the order of the entries, and the valid Fox at the end
    // gives none. Names are looked up by kind: foxes is a group of pets, so an ItemGroup does not
    // find it, and Pony is a vehicle and no Pet.
    EXPECT_THAT(warningsOf("bad", {{.type = Type::Item, .itemType = ItemType{2}},
                                   {.type = Type::ItemGroup, .group = "foxes"},
                                   {.type = Type::Pet, .petId = "Pony"},
                                   {.type = Type::VehicleGroup, .group = "lost"},
                                   {.type = Type::Reward, .group = "lost"},
                                   {.type = Type::SystemSupport, .group = "lost"},
                                   {.type = Type::Pet, .petId = "Fox"}}),
                Pair(false, ElementsAre("bad Item Lost is not found in ItemTable",
                                        "bad ItemGroup foxes is not found in ItemTable",
                                        "bad Pet Pony is not found in PetTable",
                                        "bad VehicleGroup lost is not found in VehicleTable",
                                        "bad Reward lost is not found in RewardTable",
                                        "bad SystemSupport lost is not found in SystemSupport")));
    // A Gold entry alone leaves the row counted as empty. That is logged with the entries as JSON,
    // but it does not make the row invalid.
    EXPECT_THAT(warningsOf("empty", {{.type = Type::Gold, .min = 3}}),
                Pair(true, ElementsAre(R"(empty is EMPTY! [{"type":"Gold","min":3}])")));
    // With this id a pet that is lost leads to one logged line, and yet the row passes, unlike the
    // one named bad.
    EXPECT_THAT(warningsOf("Weapon_101_up", {{.type = Type::Pet, .petId = "lost"}}),
                Pair(true, testing::SizeIs(1)));
}

TEST(RewardData, KnowsWhetherItsItemsComeByChance) {
    using Type = RewardItem::Type;
    TestRegistry registry;
    constexpr ItemType sword{1}, old{2};
    auto& items = registry.addTable<ItemTable>();
    addRow(items, sword).groups = {"weapons"};
    addRow(items, old).disabled = true;
    items.OnPostLoadData(true);
    auto& presets = registry.addTable<RewardTable>();
    RewardData& bag = addRow(presets, "bag");
    RewardData& chest = addRow(presets, "chest");

    // Its own chance of 0.5 must not count. What decides is the content of chest, so bag is
    // expected to answer just as chest does.
    const RewardItem inChest{.type = Type::Reward, .group = "chest", .prob = 0.5f};
    const struct {
        RewardItem item;
        // A chance counts if it is below 1 and the entry can really give an item: a disabled item,
        // a group without items and a pet all answer false at 0.5.
        bool haveProb;
    } cases[] = {{{.type = Type::Item, .itemType = sword, .prob = 1}, false},
                 {{.type = Type::Item, .itemType = sword, .prob = 0.5f}, true},
                 {{.type = Type::Item, .itemType = old, .prob = 0.5f}, false},
                 {{.type = Type::ItemGroupStore, .group = "weapons", .prob = 0.5f}, true},
                 {{.type = Type::ItemGroup, .group = "lost", .prob = 0.5f}, false},
                 {{.type = Type::Pet, .petId = "Fox", .prob = 0.5f}, false}};
    for (const auto& [item, haveProb] : cases) {
        // The reference to itself comes first, so the search has to get past it without running in
        // circles and still reach the item behind it.
        chest.items = {inChest, item}; // a row may even refer to itself
        bag.items = {inChest};
        EXPECT_EQ(chest.isHaveProb(), haveProb) << item.ToString();
        EXPECT_EQ(bag.isHaveProb(), haveProb) << item.ToString();
    }
    const LogCapture log;
    // A reference to a row that does not exist is logged and counts as no chance.
    bag.items = {{.type = Type::Reward, .group = "lost", .prob = 0.5f}};
    EXPECT_FALSE(bag.isHaveProb());
    EXPECT_THAT(log.lines(), ElementsAre("refReward is null rewardId:bag  ref:lost"));
}

TEST(RewardTypeUtil, ConvertsPointsBothWaysAndNothingElse) {
    for (const RewardType type : EnumUtil<RewardType>::GetValues()) {
        const RewardItem::Type entry = RewardTypeUtil::Convert(type);
        // Types that have no matching kind of entry are skipped. The others must keep their name
        // and convert back to the same type.
        if (entry == RewardItem::Type::None) continue;
        EXPECT_EQ(EnumUtil<RewardItem::Type>::ToString(entry), EnumUtil<RewardType>::ToString(type));
        EXPECT_EQ(RewardTypeUtil::Convert(entry), type);
    }
    // The loop would also pass if everything became None, so these lines pin one type that
    // converts and two values that do not.
    EXPECT_EQ(RewardTypeUtil::Convert(RewardType::SkyLight), RewardItem::Type::SkyLight);
    EXPECT_EQ(RewardTypeUtil::Convert(RewardType::Cash), RewardItem::Type::None);
    EXPECT_EQ(RewardTypeUtil::Convert(RewardItem::Type::SystemSupport), RewardType::None);
}

TEST(SystemSupport, IsKnownByOneNameOnly) {
    using Type = SystemSupport::SupportType;
    // Upper and lower case do not matter, but a number, a list of names or an empty text gives
    // None, even where an enum parser might accept it.
    const std::pair<const char*, Type> cases[] = {
        {"expandwarehouse", Type::ExpandWarehouse},      {"Subscribe", Type::Subscribe}, {"2", Type::None},
        {"ExpandInventory,ExpandWarehouse", Type::None}, {"lost", Type::None},           {"", Type::None}};
    for (const auto& [text, type] : cases) EXPECT_EQ(SystemSupport::getSupportType(text), type) << text;
}

} // namespace
} // namespace game
