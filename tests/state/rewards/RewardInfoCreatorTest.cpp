/*
 * Turns reward rows into the points and things a team receives, for kills, purchases, fishing and
 * direct gifts. The tests fill rows of the RewardWorld, let a creator function draw from them and
 * compare the result as lines of text from contentsOf; experience is not among those lines and is
 * checked by itself. Functions that draw take the generator as an argument, so a seed settles what
 * comes out. Calls with a single row and calls with a list of rows differ in how they treat locks,
 * missing rows and levels.
 */
#include "state/rewards/RewardInfoCreator.h"

#include "core/random/MersenneTwister.h"
#include "data/craft/FishingJobTable.h"
#include "data/items/options/OptionSlotNum.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/state/rewards/RewardWorld.h"

namespace game {
namespace {

using namespace RewardInfoCreator;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;
using testing::SizeIs;
using Type = RewardItem::Type;

class RewardDraws : public RewardWorld {
protected:
    // A fixed seed gives the same numbers in every run, so the checks with a margin cannot fail by
    // chance from one run to the next.
    MersenneTwister random{7};
};

// The expected draws were worked out apart from this code, from the generator's published numbers.
TEST_F(RewardDraws, AreTheSameOnClientAndServers) {
    RewardData& chest = addRow(presets, "chest");
    chest.points = {{RewardType::Gold, 10, 20}};
    chest.items = {entry(herb, 2, 5, 0.5f), entry(Type::ItemGroup, "weapons", 1, 3, 0.7f),
                   entry(Type::Reward, "bag", 1, 2)};
    RewardData& bag = addRow(presets, "bag");
    // Each time the bag is given, one of its two entries is picked by weight, ring three times as
    // often as herb. The chest tries its entries one by one, each with its own chance.
    bag.pickType = RewardPickType::PickEach;
    bag.points = {{RewardType::Topaz, 1, 9}};
    bag.items = {entry(herb, 1, 1, 1), entry(ring, 1, 4, 3)};

    // With seed 18 the chest gives 5 herbs and two bags one each, joined to x7. With seed 26 one
    // bag gives four rings and the other the herb. Weapons are drawn anew for each piece, so bows
    // and a sword can come from one entry.
    const struct {
        int32_t seed;
        std::vector<std::string> contents;
    } cases[] = {
        {4, {"Gold 20", "Topaz 6", "Bow", "Bow", "Bow", "Ring", "Herb x1"}},
        {18, {"Gold 17", "Topaz 8", "Sword", "Herb x7"}},
        {26, {"Gold 13", "Topaz 1", "Bow", "Bow", "Sword", "Ring", "Ring", "Ring", "Ring", "Herb x1"}}};
    for (const auto& [seed, contents] : cases) {
        // Seeding again for each case keeps it independent of how many numbers the case before has
        // used.
        random.Initialize(seed);
        EXPECT_THAT(contentsOf(createRewardInfoNoTeam(random, -1, BonusInfo::Null, &chest, 0).get()),
                    ElementsAreArray(contents));
    }
}

TEST_F(RewardDraws, OfAKillAreWorthLessFarBelowTheOwnLevel) {
    RewardData& wolf = addRow(presets, "wolf");
    wolf.points = {{RewardType::Exp, 40, 40}, {RewardType::Exp, 0, 0, 0.5f}, {RewardType::Gold, 10, 10}};
    wolf.items = {entry(sword, 1, 1)};
    const BonusInfo bonus{.goldDropBonus = 0.2f};
    const std::vector<const RewardData*> rows = {&wolf, nullptr};
    const struct {
        int32_t monsterLevel;
        float expRate;
        int64_t gainExp, gold;
    } cases[] = {{3, 1, 100, 12}, {4, 0.5f, 50, 12}, {5, 0.01f, 1, 12}, {6, 0, 0, 6}, {-1, 1, 100, 12}};
    // Experience follows expRate: 100, 50, 1 and 0 for monsters 0, 1, 2 and 3 levels above the
    // knight's level 3. Gold is 10 * 1.2 = 12 until the rate reaches 0, where it is halved to 6. A
    // monster level of -1 brings no loss.
    for (const auto& [monsterLevel, expRate, gainExp, gold] : cases) {
        int32_t swords = 0;
        for (int i = 0; i < 100; ++i) {
            // The null row in the list is passed over.
            const auto reward = createRewardInfo(random, knight, monsterLevel, bonus, rows, 10);
            swords += static_cast<int32_t>(reward->items.size());
            EXPECT_EQ(reward->exp->gainExp, gainExp);
            EXPECT_EQ(reward->exp->expRate, expRate);
            EXPECT_EQ(reward->exp->prevLevel, 3);
            EXPECT_EQ(reward->exp->newLevel, gainExp >= 50 ? 4 : 3);
            EXPECT_EQ(reward->points->Gold(), gold);
        }
        // At a rate of 0 the sword comes about every second time, and 25 is five standard
        // deviations for 100 draws. Otherwise it must come each time, so no margin is left.
        EXPECT_NEAR(swords, expRate == 0 ? 50 : 100, expRate == 0 ? 25 : 0);
        // A single row is never worth less.
        EXPECT_THAT(contentsOf(createRewardInfo(random, knight, monsterLevel, bonus, &wolf, 10).get()),
                    ElementsAre("Gold 12", "Sword"));
    }

    const std::span<const RewardData* const> none;
    // Even without a row the 10 passed in are given, at the rate for level 4: 10 * 0.5 = 5.
    EXPECT_EQ(createRewardInfo(random, knight, 4, bonus, none, 10)->exp->gainExp, 5);
    wolf.SetContentLock(LockedValue::Lock);
    // A locked row in a list is left out and the reward still exists, while a locked row alone
    // gives no reward object. Callers must be ready for both.
    EXPECT_THAT(contentsOf(createRewardInfo(random, knight, 3, bonus, rows, 0).get()), IsEmpty());
    EXPECT_EQ(createRewardInfo(random, knight, 3, bonus, &wolf, 10), nullptr);
}

TEST_F(RewardDraws, ForNobodyGiveNothingThatIsForOneRace) {
    RewardData& chest = addRow(presets, "chest");
    chest.points = {{RewardType::Exp, 40, 40}, {RewardType::Crystal, 4, 4}};
    chest.items = {entry(sword, 1, 1), entry(herb, 1, 1)};
    // There is no team whose race could match, so the sword is left out in the draws below, and
    // experience has no one to go to.
    chest.items[0].raceTypes = {knight.raceType()};
    const std::vector<const RewardData*> rows = {&chest, &chest};
    const auto reward = createRewardInfoNoTeam(random, 3, BonusInfo::Null, rows, 10);
    // Herbs of both rows are joined into one stack, but the crystals stay two entries, each with
    // its platform and the row it came from.
    EXPECT_THAT(contentsOf(reward.get()),
                ElementsAre("Crystal 4 of Character chest", "Crystal 4 of Character chest", "Herb x2"));
    EXPECT_EQ(reward->exp->gainExp, 0);
    chest.SetContentLock(LockedValue::Lock);
    // The lock stops only the single row here; the list still gives its three entries.
    EXPECT_THAT(contentsOf(createRewardInfoNoTeam(random, 3, BonusInfo::Null, rows, 10).get()), SizeIs(3));
    EXPECT_EQ(createRewardInfoNoTeam(random, 3, BonusInfo::Null, &chest, 10), nullptr);
    EXPECT_EQ(createRewardInfoNoTeam(random, 3, BonusInfo::Null, nullptr, 10), nullptr);
    // An empty list gives null, unlike the call for a team, which still returns a reward with the
    // experience passed in.
    EXPECT_EQ(createRewardInfoNoTeam(random, 3, BonusInfo::Null, std::span<const RewardData* const>(), 10),
              nullptr);
}

TEST_F(RewardDraws, ThatWereBoughtGiveTheRowsPointsOnce) {
    RewardData& box = addRow(presets, "box");
    box.points = {{RewardType::Gold, 10, 10},
                  {RewardType::Crystal, 4, 4},
                  {RewardType::Exp, 20, 20},
                  {RewardType::Exp, 5, 5}};
    box.items = {entry(herb, 1, 1), entry(herb, 1, 1)};
    // Each of the 3 draws picks one of the two herb entries, which makes x3 and not x6. The points
    // are given once however many draws there are, with experience 20 + 5 = 25, and the crystals
    // are booked under the platform of the purchase.
    const auto reward = gotchaItemInStore(random, knight, &box, 3, Platform::iOS);
    EXPECT_THAT(contentsOf(reward.get()), ElementsAre("Gold 10", "Crystal 4 of iOS box", "Herb x3"));
    EXPECT_EQ(reward->exp->gainExp, 25);

    box.points.clear();
    // With no points and no draws there is nothing to give, and the result is null and not an
    // empty reward.
    EXPECT_EQ(gotchaItemInStore(random, knight, &box, 0, Platform::iOS), nullptr);
    box.SetContentLock(LockedValue::Lock);
    EXPECT_EQ(gotchaItemInStore(random, knight, &box, 3, Platform::iOS), nullptr);
    EXPECT_EQ(gotchaItemInStore(random, knight, nullptr, 3, Platform::iOS), nullptr);
}

TEST_F(RewardDraws, CatchFishOfHighLevelsRarely) {
    const auto fishOf = [&](int32_t id, int32_t level) {
        ItemData& fish = addRow(items, ItemType{id});
        fish.kindCategory = ItemKindCategory::Material;
        fish.level = level;
        return entry(fish.id, 0, 0);
    };
    // Gives the ids 10, 11 and 12 the names that the expected lines use.
    loadItemTypes("Carp,10\nPike,11\nEel,12");
    RewardData pond;
    // The gold entry is no fish and is not caught. The amounts of 0 and 0 do not matter either,
    // since a catch is always one piece.
    pond.items = {entry(Type::Gold, {}, 1, 1), fishOf(10, 10), fishOf(11, 40), fishOf(12, 1000)};
    FishingJobData job;
    job.fishSelect = 0.5f;
    job.constVal = 0.2f;
    std::map<std::string, int> caught;
    for (int i = 0; i < 2000; ++i) {
        ++caught[contentsOf(createFishRewardInfo(random, knight, job, &pond).get()).at(0)];
    }
    // Carp weighs 1 and pike 0.398, so about 1431 and 569 of the 2000 catches are expected. That
    // already makes up all of them: the eel at level 1000 has next to no weight.
    EXPECT_NEAR(caught["Carp x1"], 2000 * 1 / 1.398, 100);
    EXPECT_NEAR(caught["Pike x1"], 2000 * 0.398 / 1.398, 100);

    // The braces copy the eel before the old list is replaced. Weights count only against each
    // other, so a fish that is alone is caught however high its level.
    pond.items = {pond.items[3]};
    EXPECT_THAT(contentsOf(createFishRewardInfo(random, knight, job, &pond).get()), ElementsAre("Eel x1"));
    pond.items.clear();
    // A pond without fish gives an empty reward, but no pond gives null.
    EXPECT_THAT(contentsOf(createFishRewardInfo(random, knight, job, &pond).get()), IsEmpty());
    EXPECT_EQ(createFishRewardInfo(random, knight, job, nullptr), nullptr);
}

class GivenRewards : public RewardWorld {};

TEST_F(GivenRewards, OfPoints) {
    const BonusInfo bonus{.goldDropBonus = 0.5f};
    const struct {
        RewardType type;
        int32_t amount;
        std::vector<std::string> contents;
    } cases[] = {{RewardType::Gold, 10, {"Gold 15"}},
                 {RewardType::Crystal, 10, {"Crystal 10 of Character CreatePointReward"}},
                 {RewardType::Crystal, 0, {}},
                 {RewardType::None, 10, {}},
                 {RewardType::Exp, 10, {}}};
    // Gold gets the bonus, 10 * 1.5 = 15, and crystals do not. Experience shows only in gainExp,
    // halved to 5 for level 4. An amount of 0 or the kind None still returns a reward, just an
    // empty one.
    for (const auto& [type, amount, contents] : cases) {
        const auto reward = createPointReward(knight, 4, bonus, type, amount);
        EXPECT_EQ(contentsOf(reward.get()), contents);
        EXPECT_EQ(reward->exp->gainExp, type == RewardType::Exp ? 5 : 0);
    }
    // For a party, 100 experience come down to 25, half of what the rate for level 4 alone would
    // leave. Gold is passed on without the bonus.
    EXPECT_EQ(createPartyPointReward(knight, 4, RewardType::Exp, 100, bonus)->exp->gainExp, 25);
    EXPECT_EQ(createPartyPointReward(knight, 4, RewardType::Gold, 100, bonus)->points->Gold(), 100);
}

TEST_F(GivenRewards, OfThingsByName) {
    // No item has the type 99; it is skipped and the others are still given.
    const std::vector<ItemType> types = {sword, ItemType{99}, herb};
    EXPECT_THAT(contentsOf(createRewardInfo(knight, types).get()), ElementsAre("Sword", "Herb x1"));
    const std::vector<PointDefInfo> points = {{RewardType::Crystal, 5}, {RewardType::Topaz, 6}};
    const std::vector<ItemDefInfo> things = {{sword, 2}, {herb, 3}};
    EXPECT_THAT(contentsOf(createRewardInfo(knight, points, things, "gift").get()),
                ElementsAre("Topaz 6", "Crystal 5 of Character gift", "Sword", "Sword", "Herb x3"));

    // Alone, an unknown type gives null, where the list above merely skips it.
    EXPECT_EQ(createRewardItem(ItemType{99}, 1, 0, 0, OptionSlotNum::Num1), nullptr);
    // The numbers are told apart on purpose: 7 goes to strengthen, 3 to tier, and Num3 becomes an
    // optionSlotGrade of 2.
    const auto made = createRewardItem(sword, 1, 7, 3, OptionSlotNum::Num3);
    const ItemSchema& item = *made->items[0];
    EXPECT_EQ(item.strengthen, 7);
    EXPECT_EQ(item.tier, 3);
    EXPECT_EQ(item.optionSlotGrade, 2);
    EXPECT_NE(item.Id, 0u);

    // The second argument decides the rebought mark and nothing about what is given.
    EXPECT_TRUE(createPet("Fox", true)->pets[0]->IsRebought());
    EXPECT_FALSE(createVehicle("Pony", false)->vehicles[0]->IsRebought());
    EXPECT_THAT(contentsOf(createVehicle("Pony", true).get()), ElementsAre("Pony"));
}

} // namespace
} // namespace game
