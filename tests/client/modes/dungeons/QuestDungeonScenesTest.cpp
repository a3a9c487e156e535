// The dungeons to which quests lead.
#include <gmock/gmock.h>

#include "battle/params/DungeonKinds.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/view/Combatant.h"
#include "client/hud/PopUps.h"
#include "client/hud/popups/deaths/ReviveChoicePopUp.h"
#include "client/modes/dungeons/PathPointPathData.h"
#include "client/modes/dungeons/QuestDungeonBattleSceneParam.h"
#include "client/modes/dungeons/QuestDungeonEscortBattleSceneParam.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/generic/EventLink.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "data/quests/QuestData.h"
#include "messages/dungeons/QuestDungeon.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/battle/StrikeDead.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using testing::ElementsAre;

// --- The way ---

// The third point lies beside the way back, so that a cursor that could go back would choose it.
TEST(PathPointPathData, LeadsOnlyForwards) {
    const std::vector<Vector3> points{{0, 0, 0}, {10, 0, 0}, {20, 0, 0}, {20, 0, 10}};
    // Although it is const, the path remembers how far the hero has come: {0, 0, 0} gives
    // points[1] at first, but points[2] once he has been at {8, 0, 0}. So the steps have to be
    // asked of one object and in this order.
    const PathPointPathData way(points);
    // At {8, 0, 0} he is 2 m from points[1], which counts as reached, while 4 m does not. {21, 0,
    // 1} is about 1.4 m from points[2], so the last point is next; it stays next however far away
    // he goes, since no point follows it.
    const std::pair<Vector3, int> steps[] = {{{0, 0, 0}, 1},  {{6, 0, 0}, 1}, // 4 m before it
                                             {{8, 0, 0}, 2},                  // near enough
                                             {{0, 0, 0}, 2},                  // he has gone back
                                             {{21, 0, 1}, 3}, {{20, 0, 30}, 3}, {{0, 0, 0}, 3}};
    for (const auto& [hero, next] : steps)
        EXPECT_EQ(way.GetNextPosition(hero), points[next]) << hero.ToString();
    EXPECT_EQ(PathPointPathData({{5, 0, 5}}).GetNextPosition({}), Vector3(5, 0, 5));
}

// A caller may ask from the very point it has just been given, to learn what follows, without the
// path taking this for progress. {10, 0, 0} gives points[2] here, yet the hero at {1, 0, 0} is
// still sent to points[1]; in the test above {8, 0, 0}, which had not been an answer, did move him
// on.
TEST(PathPointPathData, LooksAheadWithoutGoingOn) {
    const std::vector<Vector3> points{{0, 0, 0}, {10, 0, 0}, {20, 0, 0}};
    const PathPointPathData way(points);
    for (int frame = 0; frame < 3; ++frame) {
        const auto next = way.GetNextPosition({1, 0, 0});
        EXPECT_EQ(next, points[1]);
        EXPECT_EQ(way.GetNextPosition(*next), points[2]);
    }
}

// --- Battles ---

class QuestDungeons : public testing::Test {
private:
    QuestData quest_;

protected:
    PlayedBattle play;

    // The texts belong to the id 77 and the one task that startQuest gives its quest, so the keys
    // and that id have to change together. The defaults serve the plain tests; Protectors passes a
    // class and a level of its own.
    explicit QuestDungeons(const char* race = "Crusader", int32_t level = 1) : play(race, level) {
        play.client.texts.set("questnames", "77", "A test");
        play.client.texts.set("questnames", "77-0", "Clear the dungeon");
    }
    // A quest that sends him there.
    std::shared_ptr<QuestInfo> startQuest(const char* dungeon) {
        // Filled anew at each call, because some tests start quests in several dungeons; without
        // the clear, a second call would leave two tasks where one is meant.
        quest_.id = 77;
        quest_.tasks.clear();
        quest_.tasks.push_back({});
        quest_.tasks[0].type = QuestTaskType::ClearDungeon;
        quest_.tasks[0].dungeonId = dungeon;
        quest_.tasks[0].reqValue = 1;
        const auto quest = std::make_shared<QuestInfo>(quest_);
        // The server's team and the client's each get a QuestInfo of their own, so that progress
        // noted on one side does not show on the other by itself. Both have it before the journey
        // begins; the caller gets the server's.
        play.player.theirs().quest.setQuest(quest);
        Session::getTeamInfo()->quest.setQuest(std::make_shared<QuestInfo>(quest_));
        QuestDungeonBattleSceneParam::GoToBattle(dungeon, quest_.id);
        play.arrive(dungeon);
        return quest;
    }
    // Gives the scene a result directly, so a test can send several for one battle. A winTeamFlag
    // of 0 is the player's side, and 1 the enemy's.
    void finish(int32_t winTeamFlag) {
        NetMsg::QuestDungeon_Result::Result result;
        result.winTeamFlag = winTeamFlag;
        play.scene().onMsg(result);
    }
};

TEST_F(QuestDungeons, LeadTheWinnerBack) {
    QuestDungeonBattleSceneParam::GoToBattle("Nowhere", 1);
    EXPECT_EQ(toast(), "invalid dungeonid Nowhere");
    startQuest("LostFarm");
    ASSERT_TRUE(play.fights());
    const SceneObject& exit = *play.ui().mainMenuWindow()->Btn_Exit->object();
    EXPECT_TRUE(exit.activeSelf());
    play.end(0);
    play.arrive("Village");
    EXPECT_FALSE(exit.activeSelf());
}

TEST_F(QuestDungeons, KnowForWhichQuestHeHasCome) {
    static QuestData other; // the characters keep it
    // Both quests ask for the same dungeon, so the dungeon cannot tell them apart; the id given to
    // GoToBattle has to travel with the hero into the battle's param.
    other = *startQuest("LostFarm")->data();
    other.id = 78;
    play.leave();
    play.player.theirs().quest.setQuest(std::make_shared<QuestInfo>(other));
    for (const int32_t quest : {77, 78}) {
        QuestDungeonBattleSceneParam::GoToBattle("LostFarm", quest);
        play.arrive("LostFarm");
        EXPECT_EQ(dynamic_cast<const QuestDungeonBattleParam&>(*CurrentBattle::param()).questId, quest);
        play.leave();
    }
}

TEST_F(QuestDungeons, ThePlayerMayFightHimself) {
    startQuest("LostFarm");
    ASSERT_TRUE(play.fights());
    play.keepPeace();
    const auto ogres = std::make_shared<NpcPointData>(); // whom he has hunted by auto battle before
    ogres->race = RaceType("Ogre");
    // The list still names ogres from an earlier hunt. The quest must not be bound by it: below,
    // the hero has to find a target within 2 seconds, whatever its race.
    play.ui().heroController()->ApplyAutoBattleMonsterSpawns({ogres}, false);
    const TabMenu& toggle = *play.control().autoBattle;
    QuestManager::instance().activateQuest(Session::getTeamInfo()->quest.findQuest(77), false);
    ASSERT_TRUE(play.client.until([&] { return toggle.selected(); }, 10));
    EXPECT_TRUE(play.client.until([&] { return play.hero().mainTarget(); }, 2)) << "whoever is there";
    play.client.click(play.control().autoBattle);
    EXPECT_FALSE(play.client.until([&] { return toggle.selected(); }, 3)) << "it stays off";
}

// The result has hidden the way out.
TEST_F(QuestDungeons, LetGoLaterWhomTheServerKeeps) {
    startQuest("LostFarm");
    ASSERT_TRUE(play.fights());
    auto& wire = play.game.server.wire;
    // Refuses the journey home that follows the victory. The interface first goes away with the
    // result, and has to come back after the refusal, or Btn_Exit could not be pressed.
    wire.answer<NetMsg::WarpToField>([](const auto& ask) { return refusal(&ask, "field.notfound"); });
    play.end(0);
    EXPECT_TRUE(play.client.until([&] { return !play.ui().isMainWndOpened(); }, 10));
    ASSERT_TRUE(play.client.until([&] { return play.ui().isMainWndOpened(); }, 10));
    wire.answer<NetMsg::WarpToField>({});
    play.client.click(play.ui().mainMenuWindow()->Btn_Exit);
    play.client.frames(1);
    play.client.click(Scenes::find<MessageWindow>()->Btn_Yes);
    play.arrive("Village");
}

TEST_F(QuestDungeons, TellWhoHasLost) {
    startQuest("LostFarm");
    ASSERT_TRUE(play.fights());
    std::vector<int32_t> failed;
    const EventLink hearing(QuestManager::instance().OnQuestDungeonFailed,
                            [&](int32_t id) { failed.push_back(id); });
    play.end(1);
    EXPECT_TRUE(play.client.until([&] { return !failed.empty(); }, 2));
    EXPECT_THAT(failed, ElementsAre(77));
    EXPECT_EQ(toast(), "That went wrong. Try again.");
    play.client.frames(10 * 30);
    EXPECT_EQ(play.scene().battleType(), BattleType::QuestDungeon) << "he may try again";
    play.client.click(play.ui().mainMenuWindow()->Btn_Exit); // or leave
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
}

// Whom he protects has a panel; when she falls, the player is asked what now.
TEST_F(QuestDungeons, ProtectSomebody) {
    for (const char* const dungeon : {"MillGate", "ForestRoad"}) {
        SCOPED_TRACE(dungeon);
        startQuest(dungeon);
        ASSERT_TRUE(play.fights());
        Combatant* const farmer = play.nearest("Farmer");
        ASSERT_TRUE(farmer);
        EXPECT_EQ(farmer->monster()->teamFlag, 0);
        const auto* const panel = play.ui().mainMenuWindow()->underQuestList->getInTree<BossTargetHud>();
        ASSERT_TRUE(panel);
        EXPECT_EQ(panel->target(), farmer->monster());

        const auto asked = [&] { return play.ui().isDeathShown(); };
        // The wolf dies first as the counterexample: some 2.7 seconds later no question may have
        // come. Both deaths are set at the client and told to the scene directly, health first.
        Monster& wolf = *play.nearest("Wolf")->monster();
        wolf.setCurHp(0);
        play.scene().onMonsterDie(wolf, 0);
        play.client.frames(80);
        EXPECT_FALSE(asked());
        farmer->monster()->setCurHp(0);
        play.scene().onMonsterDie(*farmer->monster(), 0);
        EXPECT_TRUE(play.client.until(asked, 3));
        play.leave();
    }
}

// In what newcomers wear, and without any other skill than their first.
class Protectors : public QuestDungeons, public testing::WithParamInterface<const char*> {
protected:
    Protectors() : QuestDungeons(GetParam(), 16) {}
};
// From activateQuest on nobody touches the controls: the hero has 90 seconds in each dungeon to
// win by auto battle and be back. Three classes and two dungeons make six fights.
TEST_P(Protectors, BringTheFarmerThrough) {
    for (const char* const dungeon : {"ForestRoad", "MillGate"}) {
        SCOPED_TRACE(dungeon);
        startQuest(dungeon);
        ASSERT_TRUE(play.fights());
        QuestManager::instance().activateQuest(Session::getTeamInfo()->quest.findQuest(77), false);
        const auto isBack = [] { return CurrentBattle::hero() && CurrentBattle::getFieldId() == "Village"; };
        ASSERT_TRUE(play.client.until(isBack, 90)); // who loses stays there
        play.client.wait(30);                       // he catches his breath
    }
}
INSTANTIATE_TEST_SUITE_P(Classes, Protectors, testing::Values("Crusader", "ShadowArrow", "DarkWizard"));

// Whoever falls, it is over, and he may try again at once.
TEST_F(QuestDungeons, ShowTheWayOutWhenSomebodyFalls) {
    for (const char* const dungeon : {"ForestRoad", "LostFarm"}) {
        SCOPED_TRACE(dungeon);
        startQuest(dungeon);
        ASSERT_TRUE(play.fights());
        const Combatant* const farmer = play.nearest("Farmer"); // who is only on the road
        const uint64_t whoFalls = farmer ? farmer->monster()->getUid() : Session::teamId();
        // Struck in the server's world, not at the client, so the end of the battle has to arrive
        // there before the window can show.
        strikeDead(*play.player.there().battle->world().findMonster(whoFalls));
        ASSERT_TRUE(play.client.until([&] { return play.world().simul().isGameOver; }, 20));
        play.client.wait(5);
        ASSERT_TRUE(play.ui().popups->questDungeonDie.isActive());
        play.client.click(play.ui().popups->questDungeonDie.made()->btnReviveInField);
        play.arrive("Village");
        EXPECT_FALSE(play.hero().IsDead());
    }
}

// The hero goes where she goes, and fights whoever he sees.
TEST_F(QuestDungeons, LeadAlongTheWayOfAnEscort) {
    startQuest("ForestRoad");
    ASSERT_TRUE(play.fights());
    auto& scene = play.scene<QuestDungeonEscortBattleSceneParam>();
    ASSERT_TRUE(scene.pathData);
    const Vector3 from = play.hero().getPos();
    const auto goal = scene.pathData->GetNextPosition(from);
    Monster& wolf = *play.nearest("Wolf")->monster();
    SkillUseHandler& handler = *play.ui().skillUseHandler();
    // Stands for one turn of the quest's own steering. A hero who is not idle is left alone; an
    // idle one picks an enemy in sight first, and walks on along the path when there is none.
    const auto step = [&](bool isIdle) { scene.onQuestActionUpdate(play.hero(), handler, isIdle); };
    step(false);
    EXPECT_FALSE(play.hero().isMoving());
    step(true);
    EXPECT_EQ(play.hero().mainTarget(), &wolf);
    play.hero().SetMainTarget(nullptr);
    // Ends because nearest no longer returns those whose health is 0. Both races have to go, or
    // the next step could choose a target instead of walking.
    for (const char* const race : {"Wolf", "GoblinArcher"}) {
        while (Combatant* const each = play.nearest(race)) each->monster()->setCurHp(0);
    }
    step(true);
    play.client.frames(20);
    EXPECT_LT(Vector3::Distance(play.hero().getPos(), *goal), Vector3::Distance(from, *goal));
}

TEST_F(QuestDungeons, TheEscortedWalksOnceHisWayIsFree) {
    startQuest("ForestRoad");
    ASSERT_TRUE(play.fights());
    play.keepPeace();
    BattleWorld& world = play.there().world;
    Monster& farmer =
        *world.findMonster(dynamic_cast<const QuestDungeonBase&>(world.fieldData).vipIds->at(0));
    const Vector3 start = farmer.getPos();
    play.client.frames(60);
    EXPECT_EQ(farmer.getPos(), start);
    // nearest looks at the client's world while strikeDead works on the server's, so the 5 frames
    // give the death time to arrive; otherwise the same wolf would be struck again.
    while (const Combatant* const wolf = play.nearest("Wolf")) {
        strikeDead(*world.findMonster(wolf->getUid()));
        play.client.frames(5);
    }
    play.client.frames(60);
    EXPECT_GT(Vector3::Distance(farmer.getPos(), start), 1);
}

// The boss falls when the dungeon is won, unless it only asked for a part of his health.
TEST_F(QuestDungeons, EndWithTheirBoss) {
    startQuest("ChiefsHut");
    ASSERT_TRUE(play.fights());
    auto& scene = play.scene<QuestDungeonSingleBossBattleSceneParam>();
    Monster& ogre = *play.nearest("Ogre@Leader")->monster();
    EXPECT_EQ(play.ui().bossTargetHud()->target(), &ogre);
    // With 0.3 the dungeon asks only that the boss be brought down to 30 percent of his health, so
    // a victory leaves him alive. With 0 a defeat still spares him and a victory kills him; that
    // comes last, as the checks before it need him living.
    scene.clearBossHpRate = 0.3f;
    finish(0);
    EXPECT_FALSE(ogre.IsDead());
    scene.clearBossHpRate = 0;
    finish(1);
    EXPECT_FALSE(ogre.IsDead());
    finish(0);
    EXPECT_TRUE(ogre.IsDead());
}

// Each of them gets a number of his own, from then on.
TEST(QuestDungeonSettings, NameWhomPlayersProtect) {
    const SampleData data;
    TestEngine engine;
    auto* const spawn = FieldSettingSpawn::create(nullptr, "Farmer", {}, 0);
    auto* const any = SceneObject::create("any")->add<QuestDungeonBattleSceneParam>();
    QuestDungeonData field;
    // A number that is already there shows the difference between the two kinds: the plain param
    // keeps 5 and appends the spawn's number, while the defense below replaces the list.
    field.vipIds.edit().push_back(5);
    any->save(field);
    EXPECT_THAT(field.vipIds.get(), ElementsAre(5));
    any->vips = {spawn};
    any->save(field);
    EXPECT_THAT(field.vipIds.get(), ElementsAre(5, spawn->spawnPoint.uid));
    EXPECT_EQ(spawn->spawnPoint.monsterUid, "AIvip");

    auto* const defense = SceneObject::create("defense")->add<QuestDungeonDefenseBattleSceneParam>();
    defense->vip3 = spawn;
    // Cleared, so that the name from the first save cannot pass for one given here. vip3 is the
    // third place, counted from 0, hence AIvip2, even though the test fills no other place.
    spawn->spawnPoint.monsterUid.clear();
    QuestDungeonDefenseData held;
    held.vipIds.edit().push_back(5);
    defense->save(held);
    EXPECT_THAT(held.vipIds.get(), ElementsAre(spawn->spawnPoint.uid));
    EXPECT_EQ(spawn->spawnPoint.monsterUid, "AIvip2");
    EXPECT_EQ(held.totalTime, 30);
}

} // namespace
} // namespace game
