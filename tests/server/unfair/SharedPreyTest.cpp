// Who is rewarded for a monster that several fight.
#include <algorithm>
#include <map>

#include "battle/world/BattleWorld.h"
#include "data/states/Dot.h"
#include "messages/battle/Areas.h"
#include "messages/dungeons/WorldBoss.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Tickets.h"
#include "state/rewards/RewardInfo.h"
#include "tests/server/unfair/FairFights.h"
#include "tests/support/Heard.h"
#include "tests/support/steps/JoinParty.h"

namespace game {
namespace {

using namespace NetMsg;

class SharedPrey : public FairFights {};

// Nobody can strike a pet, so whoever only sent his would have any boss for nothing.
TEST_F(SharedPrey, OwnersAnswerForTheirPets) {
    hero.travel("OgreDen");
    hero.bringPet("Fox");
    Monster& ogre = *unit(hero).world.findBoss();
    const Vector3 way = unit(hero).getPos() - ogre.getPos();
    unit(hero).setPos(ogre.getPos() + way.GetNormalized() * 20);
    SelectSkill bite = strike(hero, ogre);
    bite.monsterUid = unit(hero).world.findMyPet(hero.team->Id())->getUid();
    bite.pos = ogre.getPos() + Vector3(0, 0, 1);
    EXPECT_TRUE(hero.ask(bite).success);
    TestHero::wait(1);
    EXPECT_EQ(ogre.mainTarget(), &unit(hero));
    EXPECT_TRUE(hero.there().battle->isDisturbed(hero.there()))
        << "he neither rests nor slips away meanwhile";
    strikeDead(unit(hero), ogre);
    TestHero::wait(2);
    bite.pos = ogre.getPos() + Vector3(0, 0, 1);
    EXPECT_FALSE(hero.ask(bite).success) << "he lies there, and nobody strikes him any more";
}

// The last blow counts for as much health as there was left, however hard it is.
TEST_F(SharedPrey, TheLastBlowMakesNobodyTheFirst) {
    TestHero hunter(game, "Hunter", "Crusader", 9);
    for (TestHero* const each : {&hunter, &hero}) each->travel("OgreDen");
    Monster& ogre = *unit(hero).world.findBoss();
    ogre.setBrain(nullptr);
    for (TestHero* const each : {&hunter, &hero}) unit(*each).setPos(ogre.getPos() + Vector3(0, 0, 1));
    ASSERT_TRUE(hits(hunter, ogre));
    ASSERT_LT(ogre.getCurHpRatio(), 1);
    ogre.setCurHp(2);
    ASSERT_TRUE(hits(hero, ogre));
    EXPECT_GT(hunter.theirs().getPoint(RewardType::Topaz), hero.theirs().getPoint(RewardType::Topaz));
}

// It counts for the player who has poisoned the monster.
TEST_F(SharedPrey, PoisonIsHarm) {
    TestHero archer(game, "Archer", "ShadowArrow", 9);
    for (TestHero* const each : {&archer, &hero}) each->travel("OgreDen");
    Monster& ogre = *unit(hero).world.findBoss();
    ogre.setBrain(nullptr);
    unit(hero).setPos(ogre.getPos() + Vector3(0, 0, 1));
    ASSERT_TRUE(hits(hero, ogre));
    Dot poison;
    poison.attr = AttributeType::Poison;
    poison.attackerId = archer.team->Id();
    poison.dmg = ogre.getMaxHp() / 2;
    poison.interval = 1;
    poison.count = 1;
    ogre.addDot(&unit(archer), poison);
    TestHero::wait(2);
    ogre.setCurHp(2);
    ASSERT_TRUE(hits(hero, ogre));
    EXPECT_GT(archer.theirs().getPoint(RewardType::Topaz), hero.theirs().getPoint(RewardType::Topaz));
}

// Who poisons a boss and goes would leave the others without their reward.
TEST_F(SharedPrey, ThePreyBelongsToThoseWhoAreThere) {
    TestHero hunter(game, "Hunter", "Crusader", 20), archer(game, "Archer", "ShadowArrow", 9);
    for (TestHero* const each : {&hunter, &archer}) each->travel("OgreDen");
    Monster& ogre = *unit(hunter).world.findBoss();
    ogre.setBrain(nullptr);
    for (TestHero* const each : {&hunter, &archer}) unit(*each).setPos(ogre.getPos() + Vector3(0, 0, 1));
    for (int i = 0; i < 3; ++i) ASSERT_TRUE(hits(hunter, ogre)); // more than an arrow does
    SelectSkill poison = strike(archer, ogre);
    poison.skillType = 10;
    const float before = ogre.getCurHp();
    ASSERT_TRUE(archer.ask(poison).success);
    ASSERT_TRUE(TestHero::play([&] { return ogre.getCurHp() < before; }, 2));
    archer.there().goHome();
    ogre.setCurHp(1);
    const Heard<RewardNotify> rewards(hunter.client);
    TestHero::wait(5);
    EXPECT_EQ(rewards.all.size(), 2u) << "for the kill, and as the first who has fought";
}

// A program would strike all that others hunt just before it falls.
TEST_F(SharedPrey, TheLastBlowTakesNobodysPrey) {
    TestHero hunter(game, "Hunter", "Crusader", 1);
    for (TestHero* const each : {&hunter, &hero}) each->travel("WolfMeadow");
    Monster* const wolf = unit(hero).world.monsterList().getNearestEnemy(unit(hero), 1000, {});
    ASSERT_TRUE(wolf);
    wolf->setBrain(nullptr);
    for (TestHero* const each : {&hunter, &hero}) unit(*each).setPos(wolf->getPos() + Vector3(0, 0, 1));
    const uint64_t prey = wolf->getUid();
    const Heard<RewardNotify> his(hunter.client), stolen(hero.client);
    ASSERT_TRUE(hits(hunter, *wolf));
    ASSERT_FALSE(wolf->IsDead());
    wolf->setCurHp(1);
    ASSERT_TRUE(hits(hero, *wolf));
    EXPECT_EQ(std::ranges::count(his.all, prey, &RewardNotify::deadMonsterUid), 1);
    EXPECT_EQ(std::ranges::count(stolen.all, prey, &RewardNotify::deadMonsterUid), 0);
}

// His friends are quicker each time: what he strikes at has fallen when the server hears of it.
TEST_F(SharedPrey, WhoseLineIsSlowHasHisShare) {
    TestHero hunter(game, "Hunter", "Crusader", 5);
    for (TestHero* const each : {&hunter, &hero}) each->travel("WolfMeadow");
    joinParty(hero.there(), hunter.there());
    const Heard<RewardNotify> shares(hero.client);
    for (std::size_t before = 0; before < 2; ++before) {
        Monster* const wolf = unit(hunter).world.monsterList().getNearestEnemy(unit(hunter), 1000, {});
        ASSERT_TRUE(wolf);
        for (TestHero* const each : {&hunter, &hero}) unit(*each).setPos(wolf->getPos() + Vector3(0, 0, 1));
        strikeDead(*wolf, unit(hunter));
        TestHero::wait(1);
        EXPECT_EQ(shares.all.size(), before) << "who has not fought yet has none";
        EXPECT_FALSE(hero.ask(strike(hero, *wolf)).success);
    }
}

// What a party does together counts as one. Else a stranger who strikes harder than each of them would have
// it all.
TEST_F(SharedPrey, AStrangerRobsNoParty) {
    TestHero hunter(game, "Hunter", "Crusader", 30), friendly(game, "Friendly", "Crusader", 30);
    joinParty(friendly.there(), hunter.there());
    for (TestHero* const each : {&hunter, &friendly, &hero}) each->travel("WolfMeadow");
    // Whether who strikes last earns it. The others have poisoned it before, of which it feels three fifths.
    const auto earns = [&](TestHero& last, float left, const std::map<TestHero*, float>& others) {
        Monster* const wolf = unit(hero).world.monsterList().getNearestEnemy(unit(hero), 1000, {});
        wolf->setBrain(nullptr);
        const uint64_t prey = wolf->getUid();
        for (const auto& [each, share] : others) {
            Dot poison;
            poison.attr = AttributeType::Poison;
            poison.attackerId = each->team->Id();
            poison.dmg = wolf->getMaxHp() * share;
            poison.interval = 1;
            poison.count = 1;
            wolf->addDot(&unit(*each), poison);
        }
        TestHero::wait(2);
        EXPECT_LT(wolf->getCurHpRatio(), 0.5f);
        wolf->setCurHp(wolf->getMaxHp() * left);
        unit(last).setPos(wolf->getPos() + Vector3(0, 0, 1));
        const Heard<RewardNotify> rewards(last.client);
        EXPECT_TRUE(hits(last, *wolf));
        return std::ranges::count(rewards.all, prey, &RewardNotify::deadMonsterUid) > 0;
    };
    EXPECT_FALSE(earns(hero, 0.2f, {{&hunter, 0.5f}, {&friendly, 0.5f}}));
    EXPECT_TRUE(earns(friendly, 0.1f, {{&hunter, 0.5f}, {&hero, 0.6f}}));
}

// A boss of the world is for all who come together, and rewards each of them once a day.
TEST_F(SharedPrey, TheWorldsBossIsNoPurse) {
    TestHero other(game, "Other", "Crusader", 30);
    WorldBoss_Enter enter;
    enter.dungeonId = "StoneCircle";
    for (TestHero* const each : {&hero, &other}) {
        each->ask(enter);
        each->ask(EnterBattleState());
    }
    ASSERT_EQ(hero.there().battle, other.there().battle);
    const auto boss = [&] { return hero.there().battle->world().findBoss(); };
    ASSERT_TRUE(TestHero::play([&] { return boss() != nullptr; }, 60));
    EXPECT_GT(boss()->getMaxHp(), 20 * unit(hero).getMaxHp());
    const Heard<WorldBoss_Result> his(hero.client), others(other.client);
    for (TestHero* const each : {&hero, &other}) NetMsgExtension::Request(StartArea(), each->client);
    ASSERT_TRUE(TestHero::play([&] { return hero.there().battle->course->isFighting(); }, 20));
    unit(hero).setPos(boss()->getPos() + Vector3(0, 0, 2));
    EXPECT_TRUE(hits(hero, *boss()));
    hero.there().battle->course->end(BattleRules::characterSide);
    ASSERT_TRUE(TestHero::play([&] { return !his.all.empty() && !others.all.empty(); }, 2));
    EXPECT_TRUE(his.all[0].reward);
    EXPECT_FALSE(others.all[0].reward) << "he has only watched";
    for (TestHero* const each : {&hero, &other}) each->travel("Village");
    EXPECT_EQ(hero.refused(enter), "dungeon.noticket");
    EXPECT_EQ(other.refused(enter), "");
}

// He has lost his line while this one was full, has hurt another one since, and has his part of that by mail.
TEST_F(SharedPrey, TwoOfTheWorldsBossesAreNoPurseEither) {
    WorldBoss_Enter enter;
    enter.dungeonId = "StoneCircle";
    hero.ask(enter);
    hero.ask(EnterBattleState());
    const auto boss = [&] { return hero.there().battle->world().findBoss(); };
    ASSERT_TRUE(TestHero::play([&] { return boss() != nullptr; }, 60));
    const Heard<WorldBoss_Result> his(hero.client);
    NetMsgExtension::Request(StartArea(), hero.client);
    ASSERT_TRUE(TestHero::play([&] { return hero.there().battle->course->isFighting(); }, 20));
    unit(hero).setPos(boss()->getPos() + Vector3(0, 0, 2));
    EXPECT_TRUE(hits(hero, *boss()));
    Tickets::useAway(game.server, hero.team->Id(), hero.there().battle->world().fieldData);
    hero.there().battle->course->end(BattleRules::characterSide);
    ASSERT_TRUE(TestHero::play([&] { return !his.all.empty(); }, 2));
    EXPECT_FALSE(his.all[0].reward);
}

} // namespace
} // namespace game
