// The whole way without a window: a new character walks, fights, loots, rises, dies and lives again. After
// each fight the server's battle is the judge.
#include <set>

#include "client/app/options/OptionManager.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/Combatant.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/hud/popups/deaths/DieHelpPopUp.h"
#include "client/net/session/CurrentBattle.h"
#include "core/math/PlaneGeometry.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "engine/device/Input.h"
#include "messages/battle/Deaths.h"
#include "messages/quests/QuestLog.h"
#include "messages/skills/SelectSkill.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

// Mostly used between play.hero(), the hero in the client's world, and play.there(), the same hero
// in the server's battle.
float distance(const Monster& a, const Monster& b) {
    return MathHelper::CalcDist2D(a.getPos(), b.getPos());
}

// Pushes the stick along z, lets go, then runs back with a key, and compares position, animation
// and the server's view after each stretch.
TEST(Play, RunsByStickAndKeys) {
    PlayedField play("WolfMeadow");
    EXPECT_EQ(play.world().combatants().size(), 9u); // five wolves, three boars and the hero
    const Character& body = *play.world().getHero()->character();
    const Vector3 from = play.hero().getPos();
    play.holdStick({0, 1});
    play.client.frames(30);
    EXPECT_GT(play.hero().getPos().z, from.z + 1.5f);
    // Straight ahead on the stick must not drift sideways.
    EXPECT_NEAR(play.hero().getPos().x, from.x, 0.1f);
    EXPECT_LT(play.lag(), 0.5f);
    EXPECT_EQ(body.CurSequence(), "move");
    play.releaseStick();
    // Gives the hero time to come to rest and the server time to hear of it; the distance below is
    // measured after that.
    play.client.frames(30);
    EXPECT_FALSE(play.hero().isMoving());
    EXPECT_EQ(body.CurSequence(), "idle");
    EXPECT_LT(distance(play.hero(), play.there()), 0.2f);

    // Measured anew, because the key s leads the opposite way from the stick: z has to fall now.
    const Vector3 then = play.hero().getPos();
    Input::press(Key::s);
    play.client.frames(30);
    Input::release(Key::s);
    EXPECT_LT(play.hero().getPos().z, then.z - 1.5f);
}

TEST(Play, WalksOnAFastScreen) {
    PlayedField play("WolfMeadow");
    const Vector3 from = play.hero().getPos();
    // Rounding down and adding a half hits the middle of a cell one unit wide: from x = 10.2 the
    // goal is 13.5.
    const Vector3 to(std::floor(from.x) + 3.5f, from.y, std::floor(from.z) + 1.5f); // the middle of a cell
    play.ui().heroController()->Behave(
        std::make_shared<MoveToBehaviour>(CurrentBattle::getFieldId(), to, 0.1f, false));
    // Four seconds in 960 steps of 1/240 s. The loop is stepped directly, to run with shorter
    // steps than the other tests; movement that is lost in rounding or sent too rarely would show
    // here.
    for (int i = 0; i < 4 * 240; ++i) FrameLoop::step(1 / 240.0f);
    EXPECT_LT(MathHelper::CalcDist2D(play.hero().getPos(), to), 0.3f);
    EXPECT_LT(play.lag(), 0.01f);
}

TEST(Play, StopsOnBothSides) {
    PlayedField play("WolfMeadow");
    HeroController& controller = *play.ui().heroController();
    controller.Behave(std::make_shared<MoveToBehaviour>("WolfMeadow", play.hero().getPos() + Vector3(6, 0, 2),
                                                        0.1f, false));
    play.client.frames(45);
    // He must still be on his way, otherwise the stop below would prove nothing.
    EXPECT_TRUE(play.hero().isMoving());
    // A null behaviour ends the walk halfway. The server must then stop him at nearly the same
    // spot, not let him run on to the goal.
    controller.Behave(nullptr);
    play.client.frames(60);
    EXPECT_LT(distance(play.hero(), play.there()), 0.2f);
}

TEST(Play, UsesASkillByItsButton) {
    PlayedField play("WolfMeadow", "Crusader", 10);
    play.walkTo(play.nearest("Wolf")->getPos() + Vector3(-4, 0, 0));
    play.client.click(play.control().heroSkillBtns[1]);
    // A cooltime on both sides shows that the client used the skill and the server accepted it.
    const auto isUsed = [&] { return play.hero().getCooltime(10) && play.there().getCooltime(10); };
    EXPECT_TRUE(play.client.until(isUsed, 10)); // he walks up to the wolf first
    EXPECT_EQ(play.difference(), "");
}

// Waits until the hero falls, by the next blow that hits him.
bool falls(PlayedField& play) {
    return play.client.until(
        [&] {
            // Set again at each poll and on both copies, so that healing between two blows cannot
            // save him and the server agrees that the next one kills. A copy that has died already
            // is left alone, since one copy may fall before the other and must not get life back.
            for (Monster* const each : {&play.hero(), &play.there()})
                if (!each->IsDead()) each->setCurHp(1);
            return play.hero().IsDead();
        },
        300);
}

// Follows one life from the first fight to the revival. The steps build on each other: loot, then
// death, then the popup, then the button in it.
TEST(Play, FightsLootsDiesAndLivesAgain) {
    PlayedField play("WolfMeadow");
    const TeamInfo& mine = *play.player.team;
    const int64_t gold = mine.getPoint(RewardType::Gold);
    play.fight();
    float most = 0;
    const auto hasLoot = [&] {
        // Taken at each poll, so that the worst moment of the fight counts and not just its end.
        most = std::max(most, play.lag());
        return mine.getPoint(RewardType::Gold) > gold;
    };
    EXPECT_TRUE(play.client.until(hasLoot, 100));
    EXPECT_LT(most, 1.5f);
    // The client's gold must be what the server has given, not a guess of its own.
    EXPECT_EQ(mine.getPoint(RewardType::Gold), play.player.theirs().getPoint(RewardType::Gold));

    EXPECT_TRUE(falls(play));
    const Combatant& view = *play.world().getHero();
    EXPECT_TRUE(view.isDead());
    EXPECT_EQ(view.character()->CurSequence(), "die1");
    // The fall comes first: the death screen must not be there at once, but has to be open 70
    // frames later.
    EXPECT_FALSE(play.ui().isDeathShown());
    play.client.frames(70);
    ASSERT_TRUE(play.ui().popups->dieHelp.isActive());
    // Remembered before the click, because the revival moves him.
    const Vector3 grave = play.hero().getPos();
    play.client.click(play.ui().popups->dieHelp->btnStartRevive);
    EXPECT_TRUE(play.client.until([&] { return !play.hero().IsDead(); }, 4));
    EXPECT_GT(Vector3::Distance(play.hero().getPos(), grave), 5) << "away from the wolves";
    EXPECT_FALSE(view.isDead());
    EXPECT_NE(view.character()->CurSequence(), "die1");
    EXPECT_EQ(play.difference(), "");
}

TEST(Play, GetsUpElsewhereWhenOthersHaveKilledHimOften) {
    PlayedField play("GoblinCamp");
    // Both copies get the same record of deaths, stamped with the present time, so that the
    // client's popup and the server's answer follow from the same facts.
    for (TeamInfo* const each : {play.player.team.get(), &play.player.theirs()}) {
        each->team.pkDeathCount = 2;
        each->team.pkDeathTime = TimeUtil::GetCurrentUSec();
    }
    play.fight();
    ASSERT_TRUE(falls(play));
    play.client.frames(70);
    ASSERT_TRUE(play.ui().popups->dieHelp.isActive());
    // activeSelf asks for the button's own switch: the popup is open, and the button itself must
    // be off.
    EXPECT_FALSE(play.ui().popups->dieHelp->btnImmediateRevive->object()->activeSelf());
    play.client.click(play.ui().popups->dieHelp->btnStartRevive);
    // Here the revival leads to another field, so the test waits for the arrival. The popup has to
    // be gone and the controls back by then.
    play.arrive("Village");
    EXPECT_FALSE(play.ui().popups->dieHelp.isActive());
    EXPECT_TRUE(play.control().isActive());
    EXPECT_FALSE(play.hero().IsDead());
    EXPECT_EQ(play.difference(), "");
}

// Alone against all wolves near him, as often as they come. He is helped, so that he lives.
TEST(Play, HuntsAndRises) {
    PlayedField play("WolfMeadow");
    play.fight();
    // Holds ids rather than a count, because a body lies there for many polls and must count once.
    std::set<uint64_t> dead;
    float walkedPast = 0, worst = 0; // metres with an enemy chosen, but on the way to somewhere else
    Vector3 last = play.hero().getPos();
    const auto hunt = [&] {
        Monster& hero = play.hero();
        // Both copies are healed; helping one alone would let the two sides disagree.
        for (Monster* each : {&hero, &play.there()}) each->setCurHp(each->getMaxHp());
        for (const auto& [uid, view] : play.world().combatants()) {
            if (view && view->isDead()) dead.insert(uid);
        }
        // He has an enemy and is moving, but has no skill selected that the walk could be for.
        const bool isPast =
            hero.mainTarget() && hero.isMoving() && !play.ui().heroController()->hasSelectedSkill(hero);
        // Back to zero as soon as he is not walking past, so worst is the longest single stretch
        // and not the sum of them.
        walkedPast = isPast ? walkedPast + MathHelper::CalcDist2D(last, hero.getPos()) : 0;
        worst = std::max(worst, walkedPast);
        // Updated at each poll, also when he is not walking past; a new stretch would otherwise
        // begin with the distance covered before it.
        last = hero.getPos();
        // Three kills alone do not end the hunt: the client's own team must also have heard of the
        // new level.
        return dead.size() >= 3 && play.player.team->level() > 1;
    };
    EXPECT_TRUE(play.client.until(hunt, 600)) << dead.size();
    EXPECT_LT(worst, 1);
    EXPECT_EQ(play.hero().Level(), play.there().Level());
    EXPECT_EQ(play.difference(), "");
}

// A single touch leads the hero from the village to the wolves and back.
TEST(Play, FollowsTheStoryByHimself) {
    PlayedField play("Village", "Crusader", 10);
    OptionManager::options.autoQuestProgress.set(1);
    const TeamInfo& mine = *play.player.team;
    const int64_t gold = mine.getPoint(RewardType::Gold);
    ASSERT_EQ(mine.quest.mainQuestId(), 1);
    // The single touch. What follows, travel included, has to come from the quest control.
    play.world().npcs().findNpc("Village.Blacksmith")->onClick();
    std::vector<std::string> fields{"Village"};
    const auto isOver = [&] {
        const std::string now = CurrentBattle::getFieldId();
        // The id may be empty between two fields, and most polls see the same field again; neither
        // is a new stop.
        if (!now.empty() && now != fields.back()) fields.push_back(now);
        // Reaching quest 3 means that quests 1 and 2 are done.
        return mine.quest.mainQuestId() == 3;
    };
    EXPECT_TRUE(play.client.until(isOver, 600)) << mine.quest.mainQuestId();
    EXPECT_EQ(fields, (std::vector<std::string>{"Village", "WolfMeadow", "Village"}));
    EXPECT_GT(mine.getPoint(RewardType::Gold), gold);
    EXPECT_EQ(mine.getPoint(RewardType::Gold), play.player.theirs().getPoint(RewardType::Gold));
    EXPECT_EQ(play.difference(), "");
}

// Wolves live beside the road. Only who stands still turns on them.
TEST(Play, IsLedPastWhoeverAttacksHim) {
    PlayedField play("WolfMeadow", "Crusader", 10);
    play.player.team->quest.quests.clear(); // the story would lead him back
    // The order to travel has to outlast the blows he takes on the road, or he does not reach the
    // camp in the time below.
    play.ui().heroController()->Behave(std::make_shared<MoveToFieldBehaviour>("GoblinCamp", "", false));
    EXPECT_TRUE(play.client.until([] { return CurrentBattle::getFieldId() == "GoblinCamp"; }, 60));
}

// The hero takes the errand on, listens, gathers and brings what he has found, all without the player.
TEST(Play, RunsAnErrandByHimself) {
    PlayedField play("Village", "Crusader", 10);
    OptionManager::options.autoQuestProgress.set(1);
    TeamInfo& mine = *play.player.team;
    mine.quest.quests.clear(); // the story would begin by itself on the way
    const int64_t gold = mine.getPoint(RewardType::Gold);
    NetMsg::AcceptQuest request;
    request.questId = 131;
    // The server's answer holds the accepted quest. It is entered in the client's log by hand, and
    // that same quest is then activated.
    const auto errand = play.player.ask(request).info;
    mine.quest.setQuest(errand);
    QuestManager::instance().activateQuest(errand, false);
    // A finished errand leaves the log, so its absence is the sign of success; the server's log is
    // checked for the same below.
    EXPECT_TRUE(play.client.until([&] { return !mine.quest.findQuest(131); }, 600));
    EXPECT_EQ(CurrentBattle::getFieldId(), "Village");
    // Exactly 200 more: gold from another source on the way would fail this too.
    EXPECT_EQ(mine.getPoint(RewardType::Gold), gold + 200);
    EXPECT_FALSE(play.player.theirs().quest.findQuest(131));
    EXPECT_FALSE(QuestManager::instance().activeQuest());
}

TEST(Play, FightsBesideHisPet) {
    PlayedField play("WolfMeadow", "Crusader", 5);
    play.keepPeace();
    play.player.bringPet("Fox");
    play.walkTo(play.nearest("Wolf")->getPos() + Vector3(-5, 0, 0));
    play.ui().heroController()->setAutoAction(HeroController::AutoActionType::Battle);
    Monster* const pet = play.ui().heroController()->GetPet();
    ASSERT_TRUE(pet);
    // The server's copy of the pet, found by the id that both sides share. The pointer from the
    // client is asserted first, since it is used here.
    const Monster& there = *play.there().world.findMonster(pet->getUid());
    EXPECT_TRUE(play.client.until([&] { return there.isInBattle(); }, 20));
    // Once the automatic battle ends, the pet has to let go of its target as well, not fight on
    // alone.
    play.ui().heroController()->ResetAutoAction();
    play.client.frames(30);
    EXPECT_FALSE(pet->mainTarget());
    EXPECT_EQ(play.difference(), "");
}

TEST(Play, BeginnersUseTheirSkillByThemselves) {
    PlayedField play("WolfMeadow", "DarkWizard", 1);
    play.walkTo(play.nearest("Wolf")->getPos() + Vector3(-5, 0, 0));
    play.ui().heroController()->setAutoAction(HeroController::AutoActionType::Battle);
    // A constant, so that the inner lambda can read it without a capture.
    constexpr int32_t first = 10; // by its place in the class
    EXPECT_TRUE(play.client.until(
        [&] {
            // Searches the messages that reached the wire, so a skill that was chosen but not sent
            // does not count.
            return std::ranges::any_of(play.game.server.wire.all<NetMsg::SelectSkill>(),
                                       [](const auto* each) { return each->skillType == first; });
        },
        20));
}

// The client may not know who struck it.
TEST(Play, SomeDieWithoutAHit) {
    PlayedField play("WolfMeadow");
    Combatant* const wolf = play.nearest("Wolf");
    // Just the id of the dead is filled in; no killer and no hit go with it. The message is sent
    // without killing the server's wolf, which is why this test does not compare the two sides at
    // the end.
    NetMsg::MonsterDieNotify message;
    message.deadMonsterUid = wolf->getUid();
    play.game.server.battle("WolfMeadow").tell(message);
    EXPECT_TRUE(play.client.until([&] { return wolf->monster()->IsDead(); }, 3));
    // One more frame lets the view follow the state that the message has changed.
    play.client.frames(1);
    EXPECT_TRUE(wolf->isDead());
    EXPECT_EQ(wolf->character()->CurSequence(), "die1");
}

// New equipment or a level makes the unit's skills anew under everybody who holds one.
TEST(Play, RunsOnWhileTheServerDescribesHimAnew) {
    PlayedField play("WolfMeadow");
    play.holdStick({0, 1});
    play.client.frames(10);
    const Combatant* const view = play.world().getHero();
    for (int i = 0; i < 3; ++i) {
        // Makes the server describe him while he is running. He must keep his pace, 0.7 in 15
        // frames, about the 1.5 in 30 that the first test asks for.
        play.player.there().changed();
        const float z = play.hero().getPos().z;
        play.client.frames(15);
        EXPECT_GT(play.hero().getPos().z, z + 0.7f) << i;
        // The same object as before: a description updates the view and does not replace it, so
        // pointers to it stay good.
        EXPECT_EQ(play.world().getHero(), view);
        EXPECT_EQ(view->character()->CurSequence(), "move");
    }
    play.releaseStick();
    EXPECT_EQ(play.difference(), "");
}

TEST(Play, LateNewsOfHimPutHimNowhereElse) {
    PlayedField play("WolfMeadow");
    play.keepPeace();
    // Messages are held back by 30 frames, about a second, so a description shows him where he was
    // long ago.
    play.game.server.wire.lag = 30;
    play.holdStick({0, 1});
    for (int i = 0; i < 60; ++i) {
        // Descriptions are asked for in frames 10, 30 and 50, in the middle of the run.
        if (i % 20 == 10) play.player.there().changed();
        const float z = play.hero().getPos().z;
        play.client.frames(1);
        // Compared frame by frame, because a jump back that is made up for a moment later would
        // not show at the end.
        EXPECT_GE(play.hero().getPos().z, z) << i;
    }
    play.releaseStick();
    EXPECT_EQ(play.difference(), "");
}

TEST(Play, FightsWithLateMessages) {
    PlayedField play("WolfMeadow");
    play.game.server.wire.lag = 6;
    play.fight();
    float most = 0, behind = 0;
    // 900 frames are about 30 seconds; the loop ends early if he dies, as nobody heals him here.
    for (int i = 0; i < 900 && !play.hero().IsDead(); ++i) {
        play.client.frames(1);
        most = std::max(most, play.lag());
        behind = std::max(behind, distance(play.hero(), play.there()));
    }
    EXPECT_LT(most, 1.5f);
    // 3 m in 0.3 s are 10 m/s, so 0.2 s of delay make 2 m; the rest is leeway.
    EXPECT_LT(behind, 2.1f) << "a boar throws him 3 m in 0.3 s, of which he hears 0.2 s late";
    // Messages still under way must arrive before the two sides are compared, or the delay itself
    // would look like a difference.
    play.game.server.wire.lag = 0;
    play.client.frames(60);
    EXPECT_EQ(play.difference(), "");
}

TEST(Play, GoesToAnotherFieldAndBack) {
    PlayedField play("WolfMeadow");
    // The way back matters too: WolfMeadow is entered a second time, and must have a hero in view
    // again.
    for (const char* const field : {"GoblinCamp", "WolfMeadow"}) {
        play.travel(field);
        EXPECT_TRUE(play.world().getHero());
        EXPECT_LT(play.lag(), 1);
    }
}

// Whoever goes first, nobody touches what is gone.
TEST(Play, TheSceneMayGoUnasked) {
    PlayedField play("WolfMeadow");
    play.holdStick({0, 1});
    play.client.frames(3);
    // Loads the scene directly, without asking the server, while the stick is still held and the
    // battle runs.
    Scenes::load("Village");
    play.client.frames(5);
    // Both instances must be empty afterwards, so that later code finds nothing rather than a
    // destroyed object.
    EXPECT_FALSE(WorldProxy::instance());
    EXPECT_FALSE(BattleController::instance());
    // The stick went with its scene, so the pointer is released directly. Input outlives the scene
    // and would otherwise stay pressed.
    Input::release(Key::pointer);
}

} // namespace
} // namespace game
