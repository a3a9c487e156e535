// Where and when somebody gets up who has fallen, and what keeps him from falling again at once.
#include "battle/world/BattleWorld.h"
#include "core/time/TimeUtil.h"
#include "messages/pets/Pets.h"
#include "messages/system/SystemMsgNotify.h"
#include "messages/travel/FieldChannels.h"
#include "messages/travel/Warps.h"
#include "server/battle/ways/LeftBehind.h"
#include "tests/server/unfair/FairFights.h"
#include "tests/support/Heard.h"

namespace game {
namespace {

using namespace NetMsg;

class FallenHeroes : public FairFights {
protected:
    // Other players have killed him so often, the last time just now.
    static void markAsKilled(TestHero& victim, int32_t times) {
        TeamTable& team = victim.theirs().team;
        team.pkDeathCount = times;
        team.pkDeathTime = TimeUtil::GetCurrentUSec();
    }
};

// Each field says where its fallen get up, when, and whether crystals help.
TEST_F(FallenHeroes, TheFallenWait) {
    const struct {
        const char* field;
        float seconds;
        bool forCrystals;
        const char* refusal;
    } cases[] = {{"GoblinCamp", 0, true, ""},
                 {"TrainingGround", 10, false, "revive.nothere"},
                 {"Rift", 2, false, "revive.nothere"},
                 {"Rift", 10, true, "revive.nothere"},
                 {"Rift", 10, false, ""}};
    hero.theirs().cash.cash_exe = 1000;
    TestHero other(game, "Other", "Crusader", 30); // who fights on
    uint64_t room = 0;
    for (const auto& [field, seconds, forCrystals, refusal] : cases) {
        ++room;
        for (TestHero* const each : {&hero, &other}) {
            each->there().goTo(field, {}, std::string_view(field) == "GoblinCamp" ? 0 : room);
            each->there().pushWaiting();
        }
        for (TestHero* const each : {&hero, &other}) each->ask(EnterBattleState());
        TestHero::wait(1);
        strikeDead(unit(hero));
        TestHero::wait(seconds);
        Revive request;
        request.crystalRevive = forCrystals;
        EXPECT_EQ(hero.refused(request), refusal) << field << ' ' << seconds;
        TestHero::wait(3);
    }
}

TEST_F(FallenHeroes, FallenPetsRest) {
    hero.bringPet("Wolf");
    for (int i = 0; i < 2; ++i) hero.there().goTo("WolfMeadow"); // so he may enter twice
    hero.there().pushWaiting();
    hero.ask(EnterBattleState());
    const auto pet = [&] { return unit(hero).world.findMyPet(hero.team->Id()); };
    ASSERT_TRUE(pet());
    strikeDead(*pet());
    TestHero::wait(0.2f);
    hero.ask(RecallPet());
    EXPECT_TRUE(!pet() || pet()->IsDead());
    EXPECT_EQ(hero.refused(EnterBattleState()), "");
    EXPECT_TRUE(!pet() || pet()->IsDead());
    TestHero::wait(4);
    hero.ask(RecallPet());
    EXPECT_TRUE(pet());
}

// All who play read of a hero who falls, so it is told once.
TEST_F(FallenHeroes, WhoFallsAgainIsNoNews) {
    TestHero victim(game, "Victim", "Crusader", 30);
    prepareFight(victim);
    const Heard<SystemMsgNotify> news(victim.client);
    fallAndRise(victim);
    EXPECT_EQ(news.all.size(), 1u);
    strikeDead(unit(victim), unit(hero));
    TestHero::wait(0.2f);
    EXPECT_EQ(news.all.size(), 1u);
}

// His enemies would wait for him and kill him all evening. So they cannot hurt him until he strikes again.
TEST_F(FallenHeroes, WhoHasFallenGetsAway) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    strikeFirst(victim);
    fallAndRise(victim);
    const float before = unit(victim).getCurHp();
    EXPECT_TRUE(hits(hero, unit(victim)));
    EXPECT_GE(unit(victim).getCurHp(), before);
    EXPECT_TRUE(hits(victim, unit(hero)));
    EXPECT_TRUE(hits(hero, unit(victim)));
    EXPECT_LT(unit(victim).getCurHp(), before) << "he has begun anew";
    victim.theirs().team.pkDeathCount = 0; // else he gets up elsewhere
    fallAndRise(victim);
    EXPECT_EQ(victim.refused(WarpToField()), "");
}

// His killer would strike him where he gets up, and kill him there as soon as he is safe no more.
TEST_F(FallenHeroes, WhoHasFallenMayTakeAnotherChannel) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    strikeFirst(victim);
    ChangeFieldChannel change;
    change.newChannelNumber = 1;
    EXPECT_EQ(victim.refused(change), "travel.fighting");
    fallAndRise(victim);
    EXPECT_TRUE(hits(hero, unit(victim)));
    EXPECT_EQ(victim.refused(change), "");
}

// Some characters strike back by themselves: only a blow that the player wants ends his safety.
TEST_F(FallenHeroes, EnemiesDoNotEndTheSafetyOfTheFallen) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    fallAndRise(victim);
    const float before = unit(victim).getCurHp();
    for (int i = 0; i < 6; ++i) {
        EXPECT_TRUE(hero.ask(strike(hero, unit(victim))).success);
        TestHero::wait(0.7f);
    }
    EXPECT_GE(unit(victim).getCurHp(), before);
}

// For crystals a player gets up in the middle of his enemies, and fights on.
TEST_F(FallenHeroes, CrystalsMakeNobodySafe) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    strikeFirst(victim);
    for (TestHero* const each : {&victim, &hero}) unit(*each).setPos(unit(*each).getPos() + Vector3(0, 0, 4));
    strikeDead(unit(victim), unit(hero));
    victim.theirs().cashInfo.Add(Platform::Free, 1000);
    Revive here;
    here.crystalRevive = true;
    EXPECT_EQ(victim.refused(here), "");
    TestHero::wait(4);
    const float before = unit(victim).getCurHp();
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(hits(hero, unit(victim))); // a ward takes the first
    EXPECT_LT(unit(victim).getCurHp(), before);
}

// His enemies would kill him again at once. Nor may he pay to stay where he may not come back to.
TEST_F(FallenHeroes, WhomOthersKilledOftenGetsUpElsewhere) {
    TestHero victim(game, "Victim", "ShadowArrow", 30);
    strikeFirst(victim);
    markAsKilled(victim, 1);
    victim.theirs().addPoint({RewardType::Crystal, 1000});
    unit(victim).setPos(unit(hero).getPos() + Vector3(0, 0, 8));
    int32_t combo = 0;
    ASSERT_TRUE(unit(victim).selectSkill(0, SkillTarget(unit(hero)), ++runs, combo));
    TestHero::wait(0.3f); // his arrow hits when he has fallen
    DamageInfo blow(AttributeType::System, 1e9f, false, false);
    unit(victim).takeDamage(&unit(hero), blow, false, true);
    TestHero::wait(1);
    Revive here;
    here.crystalRevive = true;
    EXPECT_EQ(victim.refused(here), "revive.nothere");
    const Heard<Revive::PkPenaltyNotify> penalties(victim.client);
    EXPECT_EQ(victim.refused(Revive()), "");
    TestHero::wait(0.2f);
    EXPECT_EQ(penalties.all.size(), 1U);
    EXPECT_EQ(victim.there().fieldId, "Village");
    victim.ask(EnterBattleState());
    EXPECT_FALSE(unit(victim).IsDead());
}

// The last blow of an enemy keeps a player in the field only while he lives.
TEST_F(FallenHeroes, WhomAWolfKillsInAFightGetsUpElsewhereToo) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    markAsKilled(victim, 2);
    DamageInfo bite(AttributeType::System, 1e9f, false, false);
    unit(victim).takeDamage(nullptr, bite, false, true);
    TestHero::wait(0.2f);
    EXPECT_EQ(victim.refused(Revive()), "");
    EXPECT_EQ(victim.there().fieldId, "Village");
}

// A player may choose his character again instead of getting up.
TEST_F(FallenHeroes, WhoHasFallenDoesNotComeBackToWhomHasKilledHimOften) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    markAsKilled(victim, 1);
    strikeDead(unit(victim), unit(hero));
    TestHero::wait(0.2f);
    victim.TestPlayer::select(victim.team->Id());
    EXPECT_EQ(victim.there().fieldId, "Village");
}

// While a player chooses again, his character stands in the field for some more seconds, and may fall there.
TEST_F(FallenHeroes, WhoFallsWhileHisPlayerComesBackGetsUpElsewhereToo) {
    TestHero victim(game, "Victim", "Crusader", 30);
    strikeFirst(victim);
    markAsKilled(victim, 1);
    victim.TestPlayer::select(victim.team->Id());
    ASSERT_TRUE(LeftBehind::has(victim.there()));
    strikeDead(*unit(hero).world.findMonster(victim.team->Id()), unit(hero));
    TestHero::wait(0.2f);
    victim.ask(EnterBattleState());
    EXPECT_EQ(victim.there().fieldId, "Village");
    EXPECT_FALSE(unit(victim).IsDead());
    EXPECT_EQ(victim.refused(EnterBattleState()), "") << "his client follows";
}

// Others have killed him often, but not in the dungeon.
TEST_F(FallenHeroes, WhoHasFallenInADungeonComesBackToTheFieldBeforeIt) {
    hero.travel("GoblinCamp");
    markAsKilled(hero, 2);
    hero.there().goTo("TrainingGround");
    hero.there().pushWaiting();
    hero.ask(EnterBattleState());
    strikeDead(unit(hero));
    TestHero::wait(0.2f);
    hero.TestPlayer::select(hero.team->Id());
    EXPECT_EQ(hero.there().fieldId, "GoblinCamp");
}

} // namespace
} // namespace game
