/*
 * Checks how the client's use of a skill or a walk fits with what the server says. The handler
 * acts on the client's hero at once and reports whether it could; the server's answer arrives in
 * later frames and may take the act back. Some tests script the answer to SelectSkill, others let
 * the real server reply and compare the two sides through play.difference(). In these, play.hero()
 * is the client's hero and play.there() the server's, so a setup meant for both has to be made
 * twice.
 */
#include "client/battle/view/SkillUseHandler.h"

#include "battle/commands/PlayerCmds.h"
#include "battle/params/FieldBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/Combatant.h"
#include "core/time/GameTime.h"
#include "data/skills/SkillData.h"
#include "messages/battle/BattleCommands.h"
#include "messages/skills/SelectSkill.h"
#include "server/GameServer.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/PlayedField.h"
#include "tests/support/battle/TestBattle.h"
#include "tests/support/client/ServedClient.h"

namespace game {
namespace {

using NetMsg::SelectSkill;

// The server knows better: it takes the client's guess back, and the hero waits as long as it says.
TEST(SkillUseHandler, TakesARefusedSkillBack) {
    PlayedField play("WolfMeadow", "Crusader", 10);
    play.keepPeace();
    Monster& hero = play.hero();
    Monster& wolf = *play.nearest("Wolf")->monster();
    std::vector<int32_t> asked;
    // Captured by reference below, so changing it between two uses changes what the server will
    // answer next.
    SelectSkill::Result reply;
    play.game.server.wire.answer<SelectSkill>([&](const SelectSkill& ask) {
        asked.push_back(ask.skillType);
        auto answer = std::make_shared<SelectSkill::Result>(&ask);
        // Skill 10 is refused each time and any other skill is granted, which is what lets the
        // fight at the end go on.
        answer->success = ask.skillType != 10;
        answer->mp = reply.mp;
        answer->cooltimeRemainTick = reply.cooltimeRemainTick;
        answer->cooltimeTotalTick = reply.cooltimeTotalTick;
        answer->activeSkillWaitSec = 60;
        return answer;
    });
    const auto use = [&](int32_t runId) {
        const bool used = play.ui().skillUseHandler()->useSkill(hero, runId, 10, SkillTarget(&wolf));
        // The answer comes in during these frames. The result of useSkill is taken before them and
        // therefore says what the client thought, not what the server decided.
        play.client.frames(5);
        return used;
    };
    reply.cooltimeRemainTick = reply.cooltimeTotalTick = GameTime::secToTicks(3);
    reply.mp = hero.getMaxMp() - 7; // with much less he would drink
    // True, although the server refuses: the client has started the skill on its own. The next
    // lines show it taken back, with the mana and cooldown from the answer.
    EXPECT_TRUE(use(1));
    EXPECT_FALSE(hero.hasSelectedSkill());
    EXPECT_EQ(hero.getCurMp(), reply.mp);
    EXPECT_TRUE(hero.getCooltime(10));
    EXPECT_FALSE(use(2)) << "it cools down, and nobody is asked";
    // Outlasts the cooldown of 3 seconds, or the third use would be stopped by the client as the
    // second was.
    play.client.frames(100);
    // The total stays at 3 seconds and only the remainder is zero. A refusal with nothing
    // remaining must leave no cooldown behind, not even the one the client began itself.
    reply.cooltimeRemainTick = 0;
    reply.mp = hero.getMaxMp();
    hero.setCurMp(reply.mp);
    EXPECT_TRUE(use(3));
    EXPECT_FALSE(hero.getCooltime(10));
    // The first and the third use were asked; the second never left the client.
    EXPECT_EQ(asked, (std::vector<int32_t>{10, 10}));

    play.fight();
    // Two requests are there already, so more than four means at least three from the fight. None
    // of them may be skill 10, whose count stays at 2.
    EXPECT_TRUE(play.client.until([&] { return asked.size() > 4; }, 30));
    EXPECT_EQ(std::ranges::count(asked, 10), 2) << "he only uses his sword";
}

// The next blow of a plain attack is another skill than the one that was chosen.
TEST(SkillUseHandler, TakesARefusedBlowBack) {
    PlayedField play("WolfMeadow");
    play.keepPeace();
    Monster& hero = play.hero();
    const SkillTarget wolf(play.nearest("Wolf")->monster());
    bool isRefused = false;
    play.game.server.wire.answer<SelectSkill>([&](const SelectSkill& ask) {
        auto answer = std::make_shared<SelectSkill::Result>(&ask);
        answer->success = !isRefused;
        return answer;
    });
    const auto strike = [&](int32_t runId) {
        // The blow before may still keep him busy, and a strike during it would not test the
        // refusal.
        EXPECT_TRUE(play.client.until([&] { return hero.isIdle(false); }, 5));
        EXPECT_TRUE(play.ui().skillUseHandler()->useSkill(hero, runId, 0, wolf));
        play.client.frames(5);
        // Read five frames after the strike, when the answer has been heard: a granted blow is
        // still selected, a refused one is gone.
        return hero.hasSelectedSkill();
    };
    EXPECT_TRUE(strike(1));
    // The first blow was granted, so the refusal falls on the one that follows it.
    isRefused = true;
    EXPECT_FALSE(strike(2));
}

// Each blow keeps him busy for its own time, not for that of the one before it.
TEST(SkillUseHandler, StrikesOnAfterALongBlow) {
    PlayedField play("WolfMeadow");
    // Client and server each have their own hero and skill, and both need the longer delay. With
    // one side changed they would disagree on when he is free again.
    for (Monster* const each : {&play.hero(), &play.there()}) {
        Skill& last = *each->findSkill(1);
        // Passing the mana it already has keeps the cost as it was; the delay is then set on the
        // data returned here and given back to the skill.
        const auto longer = last.getData().withMana(last.getData().mana);
        changeable(*longer).postActionDelay = 2;
        last.setData(longer);
    }
    // Hero and wolf must both outlive more than eight blows, and it is the server's units that are
    // made immortal.
    play.there().immortal = true;
    Monster& wolf = *play.there().world.findMonster(play.nearest("Wolf")->getUid());
    wolf.immortal = true;
    // Has to listen before the fight begins, so that the first answers are counted too.
    const Heard<SelectSkill::Result> answers(*GameClient::Instance);
    play.fight();
    EXPECT_TRUE(play.client.until([&] { return answers.all.size() > 8; }, 40));
    // A client that struck too early would get a refusal, so not one of the answers may be one.
    EXPECT_EQ(std::ranges::count(answers.all, false, &SelectSkill::Result::success), 0);
}

TEST(SkillUseHandler, GoesAsNearAsThereIsAWay) {
    PlayedField play("WolfMeadow");
    play.keepPeace();
    Monster& hero = play.hero();
    SkillUseHandler& handler = *play.ui().skillUseHandler();
    const Vector3 outside(-50, 0, hero.getPos().z);
    // With a move delay set the handler declines the walk; the same call succeeds once the delay
    // is cleared.
    hero.setMoveDelay(1);
    EXPECT_FALSE(handler.moveToTarget(hero, SkillTarget(outside), 0));
    hero.clearMoveDelay();
    const float x = hero.getPos().x;
    EXPECT_TRUE(handler.moveToTarget(hero, SkillTarget(outside), 0));
    play.client.frames(30);
    // The target at x = -50 is not reached. It is enough that he has gone more than 1 towards it.
    EXPECT_LT(hero.getPos().x, x - 1);
    EXPECT_EQ(play.difference(), "");
}

// Where a dash may end: in a pond, in the fire in the middle of the camp, and in its fence, which has a long
// way round.
TEST(SkillUseHandler, WhoIsInAWallWalksOut) {
    const std::pair<const char*, GridPos> cases[] = {
        {"WolfMeadow", {40, 18}}, {"GoblinCamp", {23, 25}}, {"GoblinCamp", {10, 35}}};
    for (const auto& [field, cell] : cases) {
        PlayedField play(field);
        play.keepPeace();
        Monster& hero = play.hero();
        // Both are read while he still stands at his starting place, which later serves as the
        // target of the walk.
        const Vector3 start = hero.getPos(), wall = hero.world.convertToScreenPos(cell);
        for (const bool byStick : {true, false}) {
            SCOPED_TRACE(format("{0} {1} {2}", field, cell, byStick));
            // Both heroes go into the wall, so the two sides agree before the way out is tested.
            for (Monster* const unit : {&hero, &play.there()}) unit->setPos(wall);
            ASSERT_FALSE(hero.world.isMovable(wall));
            if (byStick) {
                play.holdStick({0, 1});
            } else {
                EXPECT_TRUE(play.ui().skillUseHandler()->moveToTarget(hero, SkillTarget(start), 1));
            }
            play.client.frames(30);
            if (byStick) play.releaseStick();
            EXPECT_TRUE(hero.world.isMovable(hero.getPos()));
            EXPECT_EQ(play.difference(), "");
        }
        // Also who strikes there: nobody could reach him.
        for (Monster* const unit : {&hero, &play.there()}) unit->setPos(wall);
        // No frames pass between this call and the checks, so he has to be out of the wall by the
        // time useSkill returns.
        EXPECT_TRUE(play.ui().skillUseHandler()->useSkill(hero, 1, 0, SkillTarget(wall)));
        EXPECT_TRUE(hero.world.isMovable(hero.getPos()));
        EXPECT_EQ(play.difference(), "");
    }
}

// A blow may push him while his own is on its way, which tells the server his place from before.
TEST(SkillUseHandler, TellsWhereAFightHasLeftTheHero) {
    PlayedField play("WolfMeadow", "Crusader", 10);
    play.keepPeace();
    Monster& hero = play.hero();
    Monster& wolf = *play.nearest("Wolf")->monster();
    EXPECT_TRUE(play.ui().skillUseHandler()->useSkill(hero, 1, 10, SkillTarget(&wolf)));
    play.client.frames(3);
    // Moves the client's hero alone, by 2 along x, after the skill was sent with his former place.
    hero.setPos(hero.getPos() + Vector3(2, 0, 0));
    EXPECT_EQ(play.difference(), "");
}

// No server runs those of developers.
TEST(SkillUseHandler, OrdersOfTestBattlesStayHere) {
    ServedClient client;
    TestBattle units(BattleType::Test); // whose tables the battle needs
    BattleSimulation battle(std::make_shared<FieldBattleParam>(), units.field);
    SkillUseHandler handler(battle);
    // Each case gives the ticks put in and those expected with and without preExecute. A negative
    // count becomes 0 or a tenth of a second; 5 stays 5 both ways.
    const std::pair<int64_t, std::pair<int64_t, int64_t>> cases[] = {{-1, {0, GameTime::secToTicks(0.1f)}},
                                                                     {5, {5, 5}}};
    for (const auto& [given, due] : cases) {
        for (const bool preExecute : {true, false}) {
            // The handler writes into the command it is given, so each round needs a new one with
            // the count set afresh.
            const auto cmd = std::make_shared<ResetPosCmd>();
            cmd->remainTick = given;
            handler.use(cmd, preExecute);
            EXPECT_EQ(cmd->remainTick, preExecute ? due.first : due.second);
        }
    }
    // Gives a request time to reach the server, without which an empty list would prove nothing.
    client.frames(3);
    EXPECT_TRUE(client.server.all<NetMsg::NetMsg_CmdReq>().empty());
}

} // namespace
} // namespace game
