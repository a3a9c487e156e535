/*
 * Exercises the step that turns a store entry and an amount into a RewardInfo. The fixture
 * registers two callbacks, one for the bonuses and one that looks up events, and both read its own
 * fields. A test changes entry, bonus or event and then calls buy, or open for an entry that opens
 * an event. The callbacks are held outside the fixture, so they must be registered before a
 * purchase and cleared when the fixture ends.
 */
#include "state/rewards/StoreRewardInfoCreator.h"

#include "core/generic/Exception.h"
#include "data/events/EventDataInfo.h"
#include "data/store/StoreData.h"
#include "records/events/EventDataSchema.h"
#include "sync/SynchronizerMem.h"
#include "tests/state/rewards/RewardWorld.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// A store with live events that go by their number.
class StorePurchases : public RewardWorld {
protected:
    StorePurchases() {
        // The callbacks capture this and read the fields at each purchase, so a test may change
        // bonus between two calls of buy.
        StoreRewardInfoCreator::Init([this] { return bonus; },
                                     [this](EventDataType type, int32_t number) {
                                         // Noted even when the number is unknown, so that a test
                                         // can see which type the creator asked for.
                                         event.eventType = type;
                                         return number == 12 ? &event : nullptr;
                                     });
        event.eventId = 70;
    }
    // The registered callbacks point into this fixture, and would dangle if they stayed behind it.
    ~StorePurchases() override { StoreRewardInfoCreator::Init({}, {}); }

    std::unique_ptr<RewardInfo> buy(int32_t amount) {
        return StoreRewardInfoCreator::Create(knight, entry, amount, Platform::iOS);
    }

    // The character's progress row of the event that the text opens, or null.
    std::shared_ptr<EventDataSchema> open(std::string_view eventName) {
        entry.category = StoreCategory::ContentOpen;
        entry.rewardId1 = eventName;
        const auto reward = buy(1);
        return reward->contentOpen->hasContents() ? reward->contentOpen->eventSchemas[0] : nullptr;
    }

    RewardInfoCreator::BonusInfo bonus;
    EventDataInfo event;
    StoreData entry;
};

TEST_F(StorePurchases, GivePointsForEachUnitButCrystalsOnce) {
    entry.id = "offer";
    entry.pointCount = 300;
    // The entry has 300 points but no point type yet, and gives nothing.
    EXPECT_THAT(contentsOf(buy(2).get()), IsEmpty());
    entry.pointType = RewardType::Crystal;
    // Crystals ignore the amount: 300, not 600.
    EXPECT_THAT(contentsOf(buy(2).get()), ElementsAre("Crystal 300 of iOS offer"));
    entry.pointType = RewardType::Gold;
    EXPECT_THAT(contentsOf(buy(2).get()), ElementsAre("Gold 600"));
    bonus.goldDropBonus = 0.5f;
    // 300 * 2 = 600, and half of it on top makes 900.
    EXPECT_THAT(contentsOf(buy(2).get()), ElementsAre("Gold 900"));
    StoreRewardInfoCreator::Init({}, {});
    // bonus still says 0.5, but nothing asks for it once the callback is gone.
    EXPECT_THAT(contentsOf(buy(2).get()), ElementsAre("Gold 600"));
    entry.pointCount = 1'000'000'000;
    // Three times a billion is beyond INT32_MAX (2147483647), so gold has to be counted in a wider
    // type.
    EXPECT_THAT(contentsOf(buy(3).get()), ElementsAre("Gold 3000000000"));
    entry.pointCount = 300;
    entry.pointType = RewardType::Exp;
    EXPECT_EQ(buy(2)->exp->gainExp, 600);
}

TEST_F(StorePurchases, GiveWhatTheCategorySays) {
    entry.itemType = herb;
    entry.count1 = 3;
    entry.category = StoreCategory::Item;
    EXPECT_THAT(contentsOf(buy(2).get()), ElementsAre("Herb x6"));
    EXPECT_THAT(contentsOf(buy(0).get()), IsEmpty());
    // Here 3 * 1'000'000'000 does not fit the count of an item, and is refused instead of wrapping
    // round.
    EXPECT_THROW(buy(1'000'000'000), OverflowException);

    for (const StoreCategory category : {StoreCategory::CraftRecipe, StoreCategory::ChangeTeamName}) {
        entry.category = category;
        // One recipe, although two were bought; both categories take it from itemType.
        EXPECT_THAT(buy(2)->craftRecipes.get(), ElementsAre(herb));
    }

    entry.category = StoreCategory::SystemSupport;
    entry.rewardId1 = "ExpandWarehouse";
    const auto support = buy(2)->systemSupports;
    ASSERT_THAT(support.get(), SizeIs(1));
    // The value is count1 as it stands, not multiplied by the amount of 2.
    EXPECT_EQ(support[0].supportValueInt, 3);
    EXPECT_EQ(support[0].srcTargetType, SystemSupport::SrcType::ItemBuy);
}

TEST_F(StorePurchases, DrawFromBothRewardRows) {
    addRow(presets, "pets").items = {RewardWorld::entry(sword, 1, 1, 0.5f)};
    addRow(presets, "food").items = {RewardWorld::entry(herb, 1, 1)};
    entry.category = StoreCategory::Pet;
    entry.rewardId1 = "pets";
    entry.count1 = 1;
    entry.rewardId2 = "food";
    entry.count2 = 2;
    const auto both = buy(2);
    // Each row's count is multiplied by the amount: 1 * 2 swords and 2 * 2 herbs.
    EXPECT_THAT(contentsOf(both.get()), ElementsAre("Sword", "Sword", "Herb x4"));
    EXPECT_FALSE(both->checkProbMaterials) << "the last row has no chances";
    entry.rewardId2 = "lost";
    // The lost row is not in the table, and leaves the flag as the pets row, with its chance of
    // 0.5, has set it.
    EXPECT_TRUE(buy(1)->checkProbMaterials);
}

TEST_F(StorePurchases, GiveTheExperienceOfAllTheirParts) {
    addRow(presets, "book").points = {{RewardType::Exp, 30, 30}};
    addRow(presets, "scroll").points = {{RewardType::Exp, 20, 20}};
    entry.category = StoreCategory::Reward;
    entry.rewardId1 = "book";
    entry.rewardId2 = "scroll";
    const auto both = buy(1);
    // 30 + 20: the second row adds to the gain of the first instead of replacing it, and newExp
    // must follow the sum.
    EXPECT_EQ(both->exp->gainExp, 50);
    EXPECT_EQ(both->exp->newExp, knight.team.exp + 50);
}

TEST_F(StorePurchases, OpenEventsForWhomTheyAreMeant) {
    // The part before the slash picks the event type, whatever its case, and starter wins over
    // levelcheck where both occur. The restriction then picks the owner: 5 for a character, 6 for
    // a user. A starter pack without restriction and a premium pass for a character open nothing.
    const struct {
        const char* name;
        EventDataType type;
        EventRestrictType restrictType;
        uint64_t owner; // 0 when nothing opens
    } cases[] = {{"Starter_levelcheck/12", EventDataType::StarterPack, EventRestrictType::Character, 5},
                 {"starter/12", EventDataType::StarterPack, EventRestrictType::User, 6},
                 {"starter/12", EventDataType::StarterPack, EventRestrictType::None, 0},
                 {"LevelCheck/12", EventDataType::Achievement, EventRestrictType::User, 6},
                 {"premiumpass/12", EventDataType::PremiumPass, EventRestrictType::User, 6},
                 {"premiumpass/12", EventDataType::PremiumPass, EventRestrictType::Character, 0}};
    for (const auto& [name, type, restrictType, owner] : cases) {
        event.restrictType = restrictType;
        const auto row = open(name);
        // The lookup callback wrote this type while open ran.
        EXPECT_EQ(event.eventType, type) << name;
        EXPECT_EQ(row ? row->teamId : 0, owner) << name;
        EXPECT_TRUE(!row || row->eventId() == 70) << name;
    }
}

TEST_F(StorePurchases, OpenNoEventThatIsNotThere) {
    const LogCapture log;
    // The first two have too few or too many parts, bonus is no known kind, and the lookup knows
    // no event 13.
    for (const char* const name :
         {"starter", "starter/12/1", "bonus/12", "starter/13", "levelcheck/13", "premiumpass/13"}) {
        EXPECT_EQ(open(name), nullptr) << name;
    }
    EXPECT_THROW(open("starter/twelve"), FormatException);
    StoreRewardInfoCreator::Init({}, {});
    EXPECT_EQ(open("starter/12"), nullptr);
    // The missing premium pass leaves no line; the last line comes from the purchase without a
    // lookup callback.
    EXPECT_THAT(log.lines(),
                ElementsAre("doBuyContentOpenSub_StarterPack : null == eventDataInfo / 13",
                            "doBuyContentOpenSub_LevelCheckAchievement : null == eventDataInfo / 13",
                            "doBuyContentOpenSub_StarterPack : null == eventDataInfo / 12"));
}

TEST_F(StorePurchases, CountTheLevelThatTheCharacterHasAlready) {
    event.restrictType = EventRestrictType::Character;
    for (const auto task : {AchievementTaskType::MonsterLevel, AchievementTaskType::KillMonster,
                            AchievementTaskType::LevelMailReward}) {
        auto unit = std::make_shared<EventRewardItemUnit>();
        unit->pos = static_cast<int32_t>(event.rewards.size());
        unit->achievementTaskType = task;
        event.rewards.edit().push_back(unit);
    }
    event.rewards.edit().push_back(nullptr); // as a damaged message may have it
    // The copy goes through the synchronizer, so the null entry arrives as it would in a message.
    // Assigning to event keeps its address, which the lookup callback hands out.
    event = *SynchronizerMem::Clone(event);
    const auto row = open("levelcheck/12");
    ASSERT_TRUE(row);
    // The two tasks about levels start at 3, the knight's level, while the killing of monsters
    // starts at 0.
    EXPECT_EQ(row->getProgressByPos(0), 3);
    EXPECT_EQ(row->getProgressByPos(1), 0);
    EXPECT_EQ(row->getProgressByPos(2), 3);
}

} // namespace
} // namespace game
