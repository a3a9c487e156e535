// What a client cannot do in a fight, whatever it asks for.
#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "data/skills/SkillData.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/FighterModes.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/dungeons/WorldBoss.h"
#include "messages/skills/Areas.h"
#include "messages/skills/SelectSkill.h"
#include "messages/travel/Warps.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/Heard.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"

namespace game {
namespace {

using namespace NetMsg;

// The requests are made by hand and sent past the client's own rules, so that only the server
// decides. unit() is the server's fighter, not the one the client shows.
class FairFights : public testing::Test {
protected:
    static Monster& unit(const TestHero& hero) { return *hero.there().unit(); }
    // monsterUid is the one who strikes, and the victim is in target. Every request gets a new run
    // number, so that none passes for a repetition of another.
    static SelectSkill strike(const TestHero& by, const Monster& whom) {
        SelectSkill request;
        request.monsterUid = by.team->Id();
        request.pos = unit(by).getPos();
        request.target = SkillTarget(const_cast<Monster&>(whom)).toInfo();
        request.skillRunId = ++runs;
        return request;
    }
    // With the plain attack, from where he stands.
    static bool hits(TestHero& by, const Monster& whom) {
        const bool success = by.ask(strike(by, whom)).success;
        // Lets the blow land and the skill end, so that health can be read and the next strike is
        // not refused for coming too early.
        TestHero::wait(3);
        return success;
    }
    // A failed ASSERT here leaves only this function, and the test that called it goes on.
    void strikeFirst(TestHero& victim) {
        for (TestHero* const each : {&hero, &victim}) each->travel("GoblinCamp");
        SetPKState state;
        state.pkState = true;
        NetMsgExtension::Request(state, hero.client);
        TestHero::wait(0.2f);
        unit(victim).setPos(unit(hero).getPos() + Vector3(0, 0, 1));
        ASSERT_TRUE(hits(hero, unit(victim)));
    }
    inline static int32_t runs = 100;

    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Trickster", "Crusader", 30};
};

TEST_F(FairFights, OnlyEnemiesWhoAreNearAreHit) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    const struct {
        const char* field;
        bool fights;
        float away; // metres
        bool isHit;
    } cases[] = {{"Village", false, 1, false},
                 {"Village", true, 1, false},
                 {"GoblinCamp", false, 1, false},
                 {"GoblinCamp", true, 20, false},
                 {"GoblinCamp", true, 1, true}};
    for (const auto& [field, fights, away, isHit] : cases) {
        for (TestHero* const each : {&hero, &victim}) each->travel(field);
        SetPKState state;
        state.pkState = fights;
        NetMsgExtension::Request(state, hero.client);
        TestHero::wait(0.2f);
        const Vector3 place = unit(hero).getPos();
        unit(victim).setPos({place.x, place.y, place.z + away});
        EXPECT_EQ(hits(hero, unit(victim)), isHit) << field << ' ' << fights << ' ' << away;
        // The answer alone is not enough: a refused strike must not cost health either.
        EXPECT_EQ(unit(victim).getCurHpRatio() < 1, isHit) << field << ' ' << fights << ' ' << away;
    }
}

// Whoever has begun a fight with others, or is in one, does not go elsewhere to save himself.
TEST_F(FairFights, NobodyLeavesOthersInTheMiddle) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    strikeFirst(victim);
    // Both are held, the one who struck and the one who was struck. A request without a dungeon
    // fails on that first, so the refusal for the fight needs a real one.
    for (TestHero* const each : {&hero, &victim}) {
        EXPECT_EQ(each->refused(WarpToField()), "travel.struck");
        EXPECT_EQ(each->refused(ExpDungeon_StartBattle()), "field.notfound");
        ExpDungeon_StartBattle dungeon;
        dungeon.dungeonId = "TrainingGround";
        EXPECT_EQ(each->refused(dungeon), "travel.struck");
    }
    TestHero::wait(8);
    EXPECT_EQ(victim.refused(WarpToField()), "");
}

// Nor by choosing the character again: it stands there until its player is back in the field.
TEST_F(FairFights, WhoChoosesHisCharacterAgainIsStillThere) {
    TestHero victim(game, "Victim", "DarkWizard", 30);
    strikeFirst(victim);
    const uint64_t id = victim.team->Id();
    // Searches the hunter's world, since the victim's own player may have no unit there after
    // choosing again. It gives null if the character is gone.
    const auto left = [&] { return unit(hero).world.findMonster(id); };
    // The qualified name calls this very version of select(), whatever TestHero has under the same
    // name.
    victim.TestPlayer::select(id);
    EXPECT_EQ(victim.refused(WarpToField()), "travel.struck");
    ASSERT_TRUE(left());
    const float before = left()->getCurHpRatio();
    EXPECT_TRUE(hits(hero, *left()));
    const float now = left()->getCurHpRatio();
    EXPECT_LT(now, before);
    victim.ask(EnterBattleState());
    // Coming back must not heal him: he has what the second strike left, give or take 0.02.
    EXPECT_NEAR(unit(victim).getCurHpRatio(), now, 0.02f);
}

// Nobody strikes faster than his skills last, however often he asks.
TEST_F(FairFights, StrikesTakeTheirTime) {
    hero.travel("OgreDen");
    const uint64_t ogre = hero.nearest("Ogre")->getUid();
    Monster& enemy = *unit(hero).world.findMonster(ogre);
    unit(hero).setPos(enemy.getPos() + Vector3(0, 0, 2));
    hero.unit()->setPos(unit(hero).getPos());
    // The pause after a strike, shortened by the speed of the striker. A pause of 0.8 at speed 1,
    // for example, would allow 10 / 0.8 = 12 strikes in ten seconds.
    const float seconds = unit(hero).findSkill(0)->getData().postActionDelay / unit(hero).getActionSpeed();
    const int possible = static_cast<int>(10 / seconds);
    int strikes = 0;
    // Counts into a local variable by reference, so the test may not end while answers are still
    // on their way.
    const auto answered = [&](const SelectSkill::Result& reply) { strikes += reply.success ? 1 : 0; };
    const auto strikeAgain = [&] {
        // Full health each time, so that neither dies and ends the count early.
        for (Monster* const each : {&enemy, &unit(hero)}) each->setCurHp(each->getMaxHp());
        NetMsgExtension::Request(strike(hero, enemy), hero.client,
                                 NetMsgExtension::OnResult<SelectSkill>(answered));
        // play() stops when this returns true, so false keeps it asking for the whole time.
        return false;
    };
    TestHero::play(strikeAgain, 10);
    EXPECT_NEAR(strikes, possible, 3);
    hero.wait(1); // for the last answers
}

// He is for all who come together, and for each of them once a day.
TEST_F(FairFights, TheWorldsBossIsNoPurse) {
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
    // Ends the fight as won without killing the boss. The one hit before it is all that sets the
    // two players apart.
    hero.there().battle->course->end(BattleRules::characterSide);
    ASSERT_TRUE(TestHero::play([&] { return !his.all.empty() && !others.all.empty(); }, 2));
    EXPECT_TRUE(his.all[0].reward);
    EXPECT_FALSE(others.all[0].reward) << "he has only watched";
    for (TestHero* const each : {&hero, &other}) each->travel("Village");
    // Only the reward uses up the day: the one who watched got none and may enter again.
    EXPECT_EQ(hero.refused(enter), "dungeon.noticket");
    EXPECT_EQ(other.refused(enter), "");
}

} // namespace
} // namespace game
