/*
 * Runs the reward helper on single entries and on whole preset rows, and compares what lands in a
 * RewardInfo with short lines of text. The fixture's add() and pick() each empty the shared
 * `reward`, let the helper fill it for the knight of RewardWorld, and leave it there for the
 * checks that follow. The generator `random` has a fixed seed for each test, so results repeat
 * from run to run but depend on the order of calls inside a test. The last two tests use no
 * fixture.
 */
#include "state/rewards/RewardInfoHelper.h"

#include <thread>

#include "core/generic/EnumUtil.h"
#include "core/random/MersenneTwister.h"
#include "data/framework/Data.h"
#include "data/growth/ItemTierProbByGotchaTable.h"
#include "data/items/options/OptionSlotNum.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/state/rewards/RewardWorld.h"
#include "tests/support/Draws.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using testing::AllOf;
using testing::AnyOf;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using Type = RewardItem::Type;

class RewardEntries : public RewardWorld {
protected:
    // The result does not say whether something was given: a sword entry with rewardCount 0
    // returns true and leaves `reward` empty.
    bool add(const RewardItem& item, int32_t rewardCount = 1, std::vector<ItemFlag> parentFlags = {}) {
        reward = {};
        return RewardInfoHelper::addRewardItem(reward, knight.raceType(), random, item, 0, 1, parentFlags,
                                               RewardPickType::EachProb, rewardCount);
    }
    // Lines come in the order of contentsOf, single items before stacks, whatever the order in the
    // preset. The preset's points do not appear, as this path draws from its items alone.
    std::vector<std::string> pick(const RewardData& preset, int32_t totalCount, float dropRate = 1) {
        reward = {};
        RewardInfoHelper::pickRewardItemsFromPreset(reward, knight.raceType(), random, preset, totalCount, 0,
                                                    RewardPickType::PickEach, dropRate, {});
        return contentsOf(reward);
    }

    MersenneTwister random{7};
    RewardInfo reward;
};

TEST_F(RewardEntries, GiveWhatTheirKindSays) {
    addRow(registry.addTable<PetTable>(), "Fox").groups = {"forest"};
    addRow(registry.addTable<VehicleTable>(), "Pony").groups = {"stable"};
    for (auto* const table : {Data::GetTable(typeid(PetTable)), Data::GetTable(typeid(VehicleTable))}) {
        table->OnPostLoadData(false);
    }
    RewardItem fox = entry(Type::Pet, {}, 2, 2), pony = entry(Type::Vehicle, {}, 1, 1);
    fox.petId = "Fox";
    pony.vehicleId = "Pony";
    // The entry's amount is multiplied by rewardCount: swords 2 x 2 make four single items, herbs
    // 2 x 3 one stack of 6. Pets differ in that a rewardCount of 0 still gives one Fox, while -1
    // gives none. Pet and vehicle groups give one creature although 5 are asked for. Store and
    // quest groups give the knight swords, though the bow is in the same group.
    const struct {
        RewardItem item;
        int32_t rewardCount;
        std::vector<std::string> contents;
    } cases[] = {
        {entry(sword, 2, 2), 2, {"Sword", "Sword", "Sword", "Sword"}},
        {entry(sword, 2, 2), 0, {}},
        {entry(herb, 2, 2), 3, {"Herb x6"}},
        {fox, 2, {"Fox", "Fox", "Fox", "Fox"}},
        {fox, 0, {"Fox"}},
        {fox, -1, {}},
        {pony, 1, {"Pony"}},
        {entry(Type::PetGroup, "forest", 5, 5), 1, {"Fox"}},
        {entry(Type::VehicleGroup, "stable", 5, 5), 2, {"Pony"}},
        {entry(Type::ItemGroupStore, "weapons", 2, 2), 1, {"Sword", "Sword"}},
        {entry(Type::ItemGroupQuest, "weapons", 2, 2), 1, {"Sword", "Sword"}},
        {entry(Type::Gold, {}, 5, 5), 2, {"Gold 10"}},
        {entry(Type::SkyLight, {}, 5, 5), 1, {"SkyLight 5"}},
        {entry(Type::Crystal, {}, 5, 5), 2, {"Crystal 10 of Character CreatePointReward"}},
    };
    for (const auto& [item, rewardCount, contents] : cases) {
        EXPECT_TRUE(add(item, rewardCount)) << item.ToString();
        EXPECT_EQ(contentsOf(reward), contents) << item.ToString();
    }

    EXPECT_TRUE(add(entry(Type::ItemGroup, "weapons", 30, 30)));
    EXPECT_THAT(contentsOf(reward), AllOf(SizeIs(30), Contains("Bow"), Contains("Sword")));
    // The support is found in spite of its lower-case name, and the value 5 is the entry's max,
    // not its min.
    EXPECT_TRUE(add(entry(Type::SystemSupport, "expandinventory", 1, 5)));
    ASSERT_THAT(reward.systemSupports.get(), SizeIs(1));
    EXPECT_EQ(reward.systemSupports[0].curType, SystemSupport::SupportType::ExpandInventory);
    EXPECT_EQ(reward.systemSupports[0].supportValueInt, 5);
    EXPECT_EQ(reward.systemSupports[0].srcTargetType, SystemSupport::SrcType::Reward);
}

TEST_F(RewardEntries, WithoutACountOrAThingGiveNothing) {
    const LogCapture log;
    // A zero amount is refused before the group matters: "weapons" is no pet group, yet nothing is
    // logged.
    for (const Type type : EnumUtil<Type>::GetValues()) EXPECT_FALSE(add(entry(type, "weapons", 0, 0)));
    EXPECT_FALSE(add(entry(Type::None, {}, 1, 1)) || add(entry(Type::Exp, {}, 1, 1)));
    EXPECT_FALSE(add(entry(ItemType{99}, 1, 1)));
    addRow(items, ItemType{98}).disabled = true;
    EXPECT_FALSE(add(entry(ItemType{98}, 1, 1)));
    EXPECT_THAT(log.lines(), IsEmpty());

    for (const Type type : {Type::ItemGroup, Type::ItemGroupStore, Type::PetGroup, Type::VehicleGroup,
                            Type::Reward, Type::SystemSupport}) {
        EXPECT_FALSE(add(entry(type, "lost", 1, 1)));
        EXPECT_TRUE(contentsOf(reward).empty());
    }
    EXPECT_FALSE(add(entry(Type::SystemSupport, "OpenBattlePass", 1, 0))) << "which pass?";
    EXPECT_THAT(
        log.lines(),
        ElementsAre("ItemGroup(lost + Knight) is empty ", "ItemGroup(lost + Knight) is empty ",
                    "PetGroup(lost) is empty ", "VehicleGroup(lost) is empty ", "Reward(lost) is empty ",
                    "SystemSupport(lost) is Notable ", "SystemSupport(OpenBattlePass) is Notable "));
}

TEST_F(RewardEntries, LastAsLongAsTheySayButNotBeyondTheClock) {
    const TestClock clock(TestClock::utc(2024, 3, 15));
    RewardItem item = entry(sword, 1, 1);
    // The period counts hours, so 48 from 15 March ends on 17 March.
    item.period = 48;
    add(item);
    EXPECT_EQ(reward.items[0]->periodEndTime, TimeUtil::ToUSec(TestClock::utc(2024, 3, 17)));
    // Some 114 years do not fit the 32-bit end time, which stops at its largest value instead of
    // wrapping round to an early date.
    item.period = 999'999;
    add(item);
    EXPECT_EQ(reward.items[0]->periodEndTime, 0xFFFFFFFF);
    RewardInfoHelper::doAddPet(reward, "Fox", 24);
    EXPECT_EQ(reward.pets[0]->periodEndTime, TimeUtil::ToUSec(TestClock::utc(2024, 3, 16)));
    RewardInfoHelper::doAddVehicle(reward, "Pony", 0);
    EXPECT_EQ(reward.vehicles[0]->periodEndTime, 0u);
}

TEST_F(RewardEntries, PassTheirFlagsOn) {
    const auto flagsOf = [](ItemFlag a, ItemFlag b) {
        return static_cast<int32_t>(a) | static_cast<int32_t>(b);
    };
    RewardItem item = entry(sword, 1, 1);
    // Gotcha passes on by itself, as does the parent's NoSell; NoTrade depends on flagProb, still
    // at its default here.
    item.flags = {ItemFlag::Gotcha, ItemFlag::NoTrade};
    add(item, 1, {ItemFlag::NoSell});
    EXPECT_EQ(reward.items[0]->flag, flagsOf(ItemFlag::Gotcha, ItemFlag::NoSell)) << "the others need luck";

    // From a chest's entry to what comes out of the bag in it.
    addRow(presets, "bag").items = {item};
    // The bag's Belong, certain with a flagProb of 2, reaches the sword inside. NoSell is gone
    // because this call passes no parent flags.
    RewardItem bag = entry(Type::Reward, "bag", 1, 1);
    bag.flags = {ItemFlag::Belong};
    bag.flagProb = 2;
    add(bag);
    EXPECT_EQ(reward.items[0]->flag, flagsOf(ItemFlag::Gotcha, ItemFlag::Belong));

    RewardInfoHelper::randomStatic.Initialize(topDrawSeed);
    item.flagProb = 1;
    add(item);
    EXPECT_EQ(reward.items[0]->flag, flagsOf(ItemFlag::Gotcha, ItemFlag::NoTrade)) << "no luck needed";

    int32_t lucky = 0;
    item.flags = {ItemFlag::NoTrade};
    item.flagProb = 0.25f;
    // Swords do not stack, so these are 1000 separate draws. The mean is 250 with a standard
    // deviation of about 14; one draw shared by all would give 0 or 1000.
    add(item, 1000);
    for (const auto& unit : reward.items) lucky += unit->flag != 0;
    EXPECT_NEAR(lucky, 250, 70) << "each has its own chance";
}

TEST_F(RewardEntries, LotteryItemsComeIdentified) {
    items.OnPostLoadData(false);
    auto& tiers = registry.addTable<ItemTierProbByGotchaTable>();
    auto row = std::make_unique<ItemTierProbByGotchaData>();
    // All the weight lies on index 4, which makes the tier certain. Gotcha also drops the
    // Unidentified flag that the parent hands down.
    row->probDatas = {{GradeType::None, {0, 0, 0, 0, 1}}};
    tiers.Add(std::move(row));
    RewardItem item = entry(sword, 1, 1);
    item.flags = {ItemFlag::Gotcha};
    add(item, 1, {ItemFlag::Unidentified});
    EXPECT_EQ(reward.items[0]->flag, static_cast<int32_t>(ItemFlag::Gotcha));
    EXPECT_EQ(reward.items[0]->tier, 4);
}

TEST_F(RewardEntries, OfAReferredRowBringItsPointsButNoExperience) {
    const LogCapture log;
    RewardData& bag = addRow(presets, "bag");
    // Points are given once for the entry but items for each count, so an amount of 2 yields Gold
    // 7 and Herb x2. Exp is refused with a log line and does not stop the rest.
    bag.points = {{RewardType::Exp, 5, 5}, {RewardType::Gold, 7, 7}, {RewardType::Crystal, 3, 3}};
    bag.items = {entry(herb, 1, 1)};
    EXPECT_TRUE(add(entry(Type::Reward, "bag", 2, 2)));
    EXPECT_THAT(contentsOf(reward), ElementsAre("Gold 7", "Crystal 3 of Character bag", "Herb x2"));
    EXPECT_THAT(log.lines(), ElementsAre("Exp reward should be used by AddExpReward()"));

    bag.SetContentLock(LockedValue::Lock);
    EXPECT_FALSE(add(entry(Type::Reward, "bag", 2, 2)));
    EXPECT_TRUE(contentsOf(reward).empty());
}

TEST_F(RewardEntries, ThatLeadBackToTheirRowEndThere) {
    // The chain chest, bag, chest is cut where it would enter the chest again. The path decides,
    // not whether a row was seen before: both bag entries are followed, and each gives one herb
    // and logs one refusal.
    addRow(presets, "bag").items = {entry(herb, 1, 1), entry(Type::Reward, "chest", 1, 1)};
    RewardData& chest = addRow(presets, "chest");
    chest.points = {{RewardType::Gold, 7, 7}};
    chest.items = {entry(Type::Reward, "bag", 1, 1), entry(Type::Reward, "bag", 1, 1)};
    chest.pickType = RewardPickType::EachProb;

    const LogCapture log;
    EXPECT_THAT(pick(chest, 1), ElementsAre("Herb x2")) << "each of the two may come to the bag";
    EXPECT_THAT(log.lines(), ElementsAre("Reward(chest) refers to itself", "Reward(chest) refers to itself"));
    // Reached through an entry, the row brings its points too, and only once.
    EXPECT_TRUE(add(entry(Type::Reward, "chest", 1, 1)));
    EXPECT_THAT(contentsOf(reward), ElementsAre("Gold 7", "Herb x2"));
}

TEST_F(RewardEntries, ArePickedAsTheRowSays) {
    RewardData preset;
    preset.items = {entry(herb, 1, 1), entry(sword, 1, 1, 0)};
    EXPECT_THAT(pick(preset, 3), ElementsAre("Herb x3")) << "by weight";
    EXPECT_THAT(pick(preset, 0), IsEmpty());

    // A dropRate of 3 turns each prob into 0.5 x 3 = 1.5, which is certain; a rate of 0 lets
    // nothing through.
    preset.items = {entry(herb, 1, 1, 0.5f), entry(sword, 1, 1, 0.5f)};
    preset.pickType = RewardPickType::EachProb;
    EXPECT_THAT(pick(preset, 2, 3), ElementsAre("Sword", "Sword", "Herb x2"));
    EXPECT_THAT(pick(preset, 2, 0), IsEmpty());

    // One pick serves the whole count, so a sword together with a herb would be wrong.
    preset.pickType = RewardPickType::PickOneForAll;
    for (int i = 0; i < 20; ++i)
        EXPECT_THAT(pick(preset, 2), AnyOf(ElementsAre("Sword", "Sword"), ElementsAre("Herb x2")));

    // At rate 3 two swords and one herb stack make three lines. At rate 0 no draw succeeds, yet
    // one entry is given, and once only despite the count of 2.
    preset.pickType = RewardPickType::EachProbMin1;
    EXPECT_THAT(pick(preset, 2, 3), SizeIs(3));
    std::map<std::string, int> given;
    for (int i = 0; i < 100; ++i) ++given[pick(preset, 2, 0).at(0)];
    EXPECT_NEAR(given["Sword"], 50, 25) << "equal chances take turns";
    EXPECT_EQ(given["Sword"] + given["Herb x1"], 100);
    // When the first two probs differ, the fallback is the first entry, even if the other is
    // likelier.
    preset.items[1].prob = 0.9f;
    for (int i = 0; i < 20; ++i) EXPECT_THAT(pick(preset, 2, 0), ElementsAre("Herb x1")) << "the first one";
    preset.items[0].raceTypes = {RaceType("Archer")};
    EXPECT_THAT(pick(preset, 2, 0), ElementsAre("Herb x1")) << "whoever it is for";
    // With the first two equal, the choice goes by weight among entries open to the knight: herb
    // 0.5 and sword 0.9, so swords are expected in 0.9 / 1.4, about 64 of 100.
    preset.items = {entry(herb, 1, 1, 0.5f), entry(herb, 1, 1, 0.5f), entry(sword, 1, 1, 0.9f)};
    preset.items[1].raceTypes = {RaceType("Archer")};
    given.clear();
    for (int i = 0; i < 100; ++i) ++given[pick(preset, 2, 0).at(0)];
    EXPECT_NEAR(given["Sword"], 64, 25) << "all take turns when the first two have equal chances";
}

TEST_F(RewardEntries, StackTogetherWhenDrawnAndApartWhenNamed) {
    const ItemData& herbs = *items.Get(herb);
    for (int i = 0; i < 2; ++i) {
        // Given the ItemData, the helper adds to the stack that is there, 5 + 5 = 10. Given only a
        // type, as below, it starts a new stack, or returns false if the type has no row.
        RewardInfoHelper::doAddItem(reward, herbs, 5, 0, 0, 0, OptionSlotNum::Num1, {}, {}, 0);
    }
    EXPECT_THAT(contentsOf(reward), ElementsAre("Herb x10"));
    EXPECT_TRUE(RewardInfoHelper::doAddItem(reward, herb, 5));
    EXPECT_FALSE(RewardInfoHelper::doAddItem(reward, ItemType{99}, 5));
    EXPECT_THAT(contentsOf(reward), ElementsAre("Herb x10", "Herb x5"));
}

TEST_F(RewardEntries, MayBeMoreGoldThanTwoBillion) {
    RewardData hoard;
    // One such amount already exceeds int32_t. The calls add up: 3,000,000,000 x 1 plus
    // 3,000,000,000 x 0.5.
    hoard.points = {{RewardType::Gold, 3'000'000'000, 3'000'000'000}};
    int64_t exp = 0;
    float expRate = 0;
    for (const float goldRate : {1.0f, 0.5f}) {
        RewardInfoHelper::addRewardPoints(reward, random, {}, hoard, goldRate, exp, expRate);
    }
    EXPECT_THAT(contentsOf(reward), ElementsAre("Gold 4500000000"));
}

TEST(RewardInfoHelper, NobodyCanForetellWhatAThreadDraws) {
    // A fresh thread is used because PassTheirFlagsOn reseeds randomStatic on the thread that runs
    // the tests.
    std::thread([] {
        EXPECT_GE(RewardInfoHelper::randomStatic.Seed(), 1000u) << "one of the clock's";
    }).join();
}

TEST(RewardInfoHelper, RaisesGoldAndRefusesExperience) {
    const LogCapture log;
    RewardInfo reward;
    // Gold becomes 10 x 1.25 = 12.5, cut to 12, while Topaz gets no bonus. A negative amount is
    // dropped silently.
    const RewardInfoCreator::BonusInfo bonus{.goldDropBonus = 0.25f};
    RewardInfoHelper::addRewardPoint(reward, bonus, RewardType::Gold, 10);
    RewardInfoHelper::addRewardPoint(reward, bonus, RewardType::Topaz, 10);
    RewardInfoHelper::addRewardPoint(reward, bonus, RewardType::Mileage, -1);
    EXPECT_THAT(log.lines(), IsEmpty());
    RewardInfoHelper::addRewardPoint(reward, bonus, RewardType::Exp, 10);
    EXPECT_THAT(log.lines(), ElementsAre("Exp reward should be used by AddExpReward()"));
    EXPECT_THAT(reward.points->vals.get(),
                ElementsAre(PointElem(RewardType::Gold, 12), PointElem(RewardType::Topaz, 10)));
}

} // namespace
} // namespace game
