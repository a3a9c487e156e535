/*
 * Checks what heroes get from gathering, and for how long they may stay in the herb garden.
 * Abilities change the chance and the time, a day has a limit of finds, and herbs that one hero
 * has taken are still there for another. The tests raise the end of a harvest on the world's
 * events themselves, then run two frames and count the messages that the client has heard. Where
 * time matters they set the clock to a moment counted from one o'clock in the morning, and do not
 * wait for it.
 */
#include "server/battle/Gathering.h"

#include <gtest/gtest.h>

#include "core/definitions/ResourceDungeonDefinition.h"
#include "data/field/FieldData.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/battle/EnterBattle.h"
#include "messages/character/Gathering.h"
#include "messages/dungeons/ResourceDungeon.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Stays.h"
#include "server/subjects/Earnings.h"
#include "tests/support/Heard.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"

namespace game {
namespace {

using namespace NetMsg;

class GatheringTest : public testing::Test {
protected:
    void enterHerbGarden() {
        // The client's field is emptied first, so that the wait below ends with the news of this
        // journey and not with the field where he was before.
        hero.fieldId.clear();
        hero.there().goTo("HerbGarden", {}, 77);
        hero.there().pushWaiting();
        ASSERT_TRUE(TestPlayer::soon([&] { return !hero.fieldId.empty(); }));
        hero.ask(EnterBattleState());
    }

    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Hunter", "Crusader", 9};
};

TEST_F(GatheringTest, IsEasierForWhoIsGoodAtIt) {
    using Ability = MonsterAbilityType;
    const auto strengthen = [this](Ability ability) {
        // 0.4 points count from 1 on: the chance becomes 1 + 0.4 = 1.4 and the time 1 - 0.4 = 0.6.
        hero.there().unit()->abilities.addStaticBuffDebuff(ability, 0.4f, Amount::Type::POINT);
    };
    for (const Ability each : {Ability::HarvestRateUp, Ability::HarvestTimeReduce}) strengthen(each);
    Earnings::Gathering herbs = Earnings::ofGathering(hero.there(), false),
                        fish = Earnings::ofGathering(hero.there(), true);
    EXPECT_FLOAT_EQ(herbs.chance, 1.4f);
    EXPECT_FLOAT_EQ(herbs.time, 0.6f);
    // What helps with herbs does nothing for fish.
    EXPECT_EQ(fish.chance, 1);
    for (const Ability each : {Ability::FishingRateUp, Ability::FishingTimeReduce}) strengthen(each);
    // Asked again, because the values above were worked out before he had the abilities for
    // fishing.
    fish = Earnings::ofGathering(hero.there(), true);
    EXPECT_FLOAT_EQ(fish.chance, 1.4f);
    EXPECT_FLOAT_EQ(fish.time, 0.6f);
}

// From midnight on there is more to gather.
TEST_F(GatheringTest, HasALimitForEachDayInItsDungeon) {
    const DateTimeOffset morning = TestClock::utc(2030, 5, 6, 1);
    TestClock clock(morning);
    enterHerbGarden();

    const Heard<HarvestResult> results(hero.client);
    const Heard<ResourceDungeon_AcquireDenialNotify> denials(hero.client);
    const Heard<ResourceDungeon_AcquisitionNotify> finds(hero.client);
    int64_t seconds = 0;
    const auto gather = [&] {
        // Ten minutes go by before each harvest, as the same herbs give nothing twice in a row.
        // The count goes on over both loops, so the clock does not run back.
        clock.set(morning + TimeUtil::SecondsToTicks(static_cast<float>(seconds += 600)));
        // Three rounds are 1800 seconds, about the time after which he would have to leave, so his
        // stay begins anew in each.
        Stays::begin(hero.there()); // he has time
        BattleWorld& world = hero.there().battle->world();
        Entity* const herbs = world.findEntity(world.fieldData.findNpcs(NpcType::Resource)[0]->uid());
        hero.there().unit()->setPos(herbs->getPos());
        world.events.onOperateEnded(OperateType::Harvest, *hero.there().unit(), herbs, true);
        TestEngine::frames(2);
    };
    // 120 rounds are 20 hours, from 1:00 to 21:00, so the limit has to show before the day is
    // over.
    for (int i = 0; i < 120 && denials.all.empty(); ++i) gather();
    ASSERT_EQ(denials.all.size(), 1u);
    EXPECT_EQ(std::ssize(finds.all), ResourceDungeonDefinition::HARVEST_MAX_COUNT);
    // The harvest that is denied is answered too, but without a reward.
    EXPECT_FALSE(results.all.back().reward);
    // The same hour of the next day. The loop then ends with the first find, and the count in its
    // message has begun again at 1.
    seconds += 86400;
    for (int i = 0; i < 20 && std::ssize(finds.all) == ResourceDungeonDefinition::HARVEST_MAX_COUNT; ++i)
        gather();
    EXPECT_EQ(finds.all.back().acquisitionCurrentCount, 1);
}

// What one has taken is still there for the others.
TEST_F(GatheringTest, TakesNothingFromOthers) {
    TestHero other(game, "Gatherer", "DarkWizard", 9);
    const auto gather = [](TestHero& who) {
        // Listens anew in each call, so the number returned is of this harvest alone.
        const Heard<HarvestResult> results(who.client);
        BattleWorld& world = who.there().battle->world();
        Entity* const herbs = world.findEntity(world.fieldData.findNpcs(NpcType::Resource)[0]->uid());
        who.there().unit()->setPos(herbs->getPos());
        world.events.onOperateEnded(OperateType::Harvest, *who.there().unit(), herbs, true);
        TestEngine::frames(2);
        return results.all.size();
    };
    for (TestHero* const each : {&hero, &other}) each->travel("WolfMeadow");
    // Both have to be in one battle, else the herbs of the second hero would be others anyway.
    ASSERT_EQ(hero.there().battle, other.there().battle);
    EXPECT_EQ(gather(hero), 1u);
    EXPECT_EQ(gather(hero), 0u) << "it has to grow";
    EXPECT_EQ(gather(other), 1u);
}

// Whoever buys more time then is warned again.
TEST_F(GatheringTest, WarnsBeforeTheTimeIsOver) {
    const DateTimeOffset morning = TestClock::utc(2030, 5, 6, 1);
    TestClock clock(morning);
    enterHerbGarden();
    const Heard<ResourceDungeon_Alarm_TimeLeft> warnings(hero.client);
    const Heard<ResourceDungeon_Alarm_KickOut> ends(hero.client);
    // The seconds count from the morning and not from the last call. What it returns are the sums
    // of warnings and of ends since the test began.
    const auto heardAfter = [&](float seconds) {
        clock.set(morning + TimeUtil::SecondsToTicks(seconds));
        TestHero::wait(0.3f);
        return std::pair(warnings.all.size(), ends.all.size());
    };
    using Told = std::pair<size_t, size_t>;
    EXPECT_EQ(heardAfter(1765), Told(0, 0));
    // The time is over at 1800, and the warning comes between 35 and 25 seconds before.
    EXPECT_EQ(heardAfter(1775), Told(1, 0));
    // Bought after the first warning, this moves the end from 1800 to 3600: at 1805 he is still
    // there, at 3575 he is warned again, and at 3605 he has to go.
    hero.there().team->AddTicketPaid(ContentType::Battle_ResourceDungeon, TimeUtil::getGameDay(), 1800);
    EXPECT_EQ(heardAfter(1805), Told(1, 0));
    EXPECT_EQ(heardAfter(3575), Told(2, 0));
    EXPECT_EQ(heardAfter(3605), Told(2, 1));
}

} // namespace
} // namespace game
