/*
 * Fights the battle of two guilds through the client's scene and checks its interface, map marks,
 * team levels, watchers and the data that a stage hands over. Most cases either let the server's
 * battle run or push a single notification, and then read what the interface shows. Side 0 is red
 * and side 1 is blue, while -1 stands for someone on neither side. The last test needs no battle:
 * it builds a scene from a text template and saves it.
 */
#include "client/modes/competitions/GlobalMobaBattleSceneParam.h"

#include "battle/monsters/MonsterGenerator.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/Combatant.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/hud/popups/news/LevelUpPopUp.h"
#include "client/modes/competitions/KillNotices.h"
#include "client/modes/competitions/MatchResultWindows.h"
#include "client/modes/competitions/ObserverWindows.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/time/GameTime.h"
#include "data/combat/DamageInfo.h"
#include "engine/templates/Templates.h"
#include "messages/competition/GuildData.h"
#include "messages/global/GlobalMoba.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

using namespace NetMsg;

class GlobalMoba : public testing::Test {
protected:
    PlayedBattle play;

    // Scene, interface and parameters are looked up anew at each call, so a test that has
    // destroyed the interface must not call ui again.
    GlobalMobaBattleSceneParam& scene() const { return play.scene<GlobalMobaBattleSceneParam>(); }
    GlobalMobaUI& ui() const { return dynamic_cast<GlobalMobaUI&>(*scene().getUI()); }
    GlobalMobaBattleParam& param() const {
        return dynamic_cast<GlobalMobaBattleParam&>(*play.world().simul().param);
    }
    // Pushes a message as the server would and runs five frames, so the client has dealt with it
    // when the checks follow.
    void tell(const NetMsgResult& message) {
        play.player.there().push(message);
        play.client.frames(5);
    }
};

TEST_F(GlobalMoba, IsFoughtByTwoGuilds) {
    play.enter(BattleType::GlobalMoba);
    EXPECT_EQ(scene().myTeamFlag(), 0);
    EXPECT_EQ(scene().CalcTeamFlag(2), 1);
    EXPECT_EQ(scene().CalcTeamFlag(0), -1) << "without a guild";
    EXPECT_TRUE(ui().ready->activeSelf()) << "it counts down from the first moment on";
    EXPECT_EQ(ui().blue->tmpGuildName->text, "Night Watch");
    EXPECT_TRUE(play.fights());
    // The fight is already on, so a late countdown must show neither the number nor the start
    // sign.
    ui().ShowStart(10);
    ui().ShowStart(0);
    EXPECT_FALSE(ui().ready->activeSelf() || ui().start->activeSelf()) << "it has begun";
    GlobalMobaMainSyncNotify towers;
    towers.curRedMainTowerHP = 30;
    towers.maxRedMainTowerHP = 120;
    // A maximum of 0 means that no health is known. Red shows 30 / 120 = 0.25, while blue has to
    // keep its full gauge and not divide by zero.
    towers.curBlueMainTowerHP = towers.maxBlueMainTowerHP = 0;
    tell(towers);
    EXPECT_FLOAT_EQ(ui().red->gauge->value(), 0.25f);
    EXPECT_FLOAT_EQ(ui().blue->gauge->value(), 1) << "nobody has told yet";
    play.end(0);
    play.client.frames(5);
    EXPECT_TRUE(ui().end_win->activeSelf());
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<GlobalMobaResultWindow>(); }, 20));
    play.leave();
}

// A tower is known by its id, a box by its side, even before what they are.
TEST_F(GlobalMoba, TellsTheSidesApartOnItsMap) {
    play.enter(BattleType::GlobalMoba);
    EXPECT_FALSE(play.ui().mainMenuWindow()->minimap->root->activeSelf());
    Monster& player = *play.nearest("DarkWizard")->monster();
    // The wolf is put into the client's world by hand, as the counterpart of a player: the marks
    // have to differ for the two on the same side.
    const auto created = play.world().world().createMonster(
        MonsterGenerator::generateAI(0, RaceType("Wolf"), 1, false), 0, {}, 0, nullptr);
    Monster& wolf = *created;
    // A second set of parameters in which the same two monsters are the towers, the player the
    // main one and the wolf the lesser one. Their ids alone must then decide the mark, whatever
    // they are otherwise.
    GlobalMobaBattleParam towers;
    for (const bool isMain : {true, false}) {
        auto& tower = *towers.turrets.edit().emplace_back(std::make_shared<GlobalMobaTurretState>());
        tower.npcPointData = std::make_shared<NpcPointData>();
        tower.npcPointData->npcType = NpcType::MobaTurretPoint;
        tower.isMainTurret = isMain;
        tower.turretMonsterId = (isMain ? player : wolf).getUid();
    }
    using enum MinimapMark::MarkType;
    // Side, mark of the player, mark of the wolf. On side 2 a player gets no mark and the wolf
    // counts as a neutral monster. On 999 both are boxes, since the side is looked at before the
    // kind.
    const std::tuple<int32_t, MinimapMark::MarkType, MinimapMark::MarkType> cases[] = {
        {0, GlobalMoba_Player_Red, GlobalMoba_Minion_Red},
        {1, GlobalMoba_Player_Blue, GlobalMoba_Minion_Blue},
        {2, None, GlobalMoba_Monster},
        {999, GlobalMoba_Box, GlobalMoba_Box}};
    for (const auto& [side, ofPlayer, ofWolf] : cases) {
        SCOPED_TRACE(side);
        player.teamFlag = wolf.teamFlag = side;
        for (const auto& tower : towers.turrets) tower->teamFlag = side;
        EXPECT_EQ(GlobalMobaUI::CalcMarkType(player, param()), ofPlayer);
        EXPECT_EQ(GlobalMobaUI::CalcMarkType(wolf, param()), ofWolf);
        // As towers they are red on side 0 and blue on the three others, even on 999, so the
        // tower's id goes before the box's side.
        EXPECT_EQ(GlobalMobaUI::CalcMarkType(player, towers),
                  side == 0 ? GlobalMoba_MainTower_Red : GlobalMoba_MainTower_Blue);
        EXPECT_EQ(GlobalMobaUI::CalcMarkType(wolf, towers),
                  side == 0 ? GlobalMoba_SubTower_Red : GlobalMoba_SubTower_Blue);
    }
}

// Each guild has a gate, and has lost without it.
TEST_F(GlobalMoba, IsWonAtTheirGate) {
    play.enter(BattleType::GlobalMoba);
    ASSERT_TRUE(play.fights());
    play.keepPeace();
    EXPECT_FLOAT_EQ(ui().blue->gauge->value(), 1);
    // Index 1 is the blue gate, taken from the server's world, since the damage has to be dealt
    // there.
    Monster& gate = *play.there().world.findMonster(param().turrets[1]->turretMonsterId);
    gate.setCurHp(gate.getMaxHp() / 4);
    // Setting the health alone is no blow. This small hit makes the change known to the client,
    // and the tolerance below allows for what it takes off.
    play.course().hit(play.there(), gate, 1);
    play.client.frames(5);
    EXPECT_NEAR(ui().blue->gauge->value(), 0.25f, 0.01f);
    // Worth the gate's full health while about a quarter is left, so it surely falls.
    DamageInfo last(AttributeType::System, gate.getMaxHp(), false, false);
    gate.takeDamage(&play.there(), last, false, true);
    play.client.frames(10);
    const auto* const notice = ui().killPopUp->object()->getInTree<ShowDownSingleKillPopUp>();
    ASSERT_TRUE(notice);
    EXPECT_EQ(notice->killer->tmp_name->text + " " + notice->target->tmp_name->text,
              "Hunter Gate of the guild");
    EXPECT_TRUE(ui().end_win->activeSelf());
}

// Whoever comes late hears of it once for each side that has grown.
TEST_F(GlobalMoba, TeamsGrow) {
    play.enter(BattleType::GlobalMoba);
    EXPECT_TRUE(play.fights());
    EXPECT_EQ(ui().red->tmpTeamLevel->text, "Lv.1");
    GlobalMobaChangedNotify changed;
    changed.param = std::make_shared<GlobalMobaBattleParam>();
    // The list holds red's experience alone. Blue has no entry and must stay at level 1, not fail
    // on the missing one.
    changed.param->teamExps = {30};
    tell(changed);
    EXPECT_EQ(ui().red->tmpTeamLevel->text, "Lv.2");
    EXPECT_FLOAT_EQ(ui().red->exp->value(), 0.5f);
    EXPECT_EQ(ui().blue->tmpTeamLevel->text, "Lv.1") << "the server has told nothing of it";
    EXPECT_TRUE(ui().teamLevelUpPopup->object()->activeSelf());
}

// Only the first start counts.
TEST_F(GlobalMoba, KeepsItsStart) {
    play.enter(BattleType::GlobalMoba);
    const int64_t start = scene().startTick;
    GlobalMobaChangedNotify changed;
    changed.param = std::make_shared<GlobalMobaBattleParam>();
    // A minute later than the first start. The parameters take the new value, but the scene keeps
    // the old one.
    changed.param->startTick = start + GameTime::secToTicks(60);
    tell(changed);
    EXPECT_EQ(param().startTick, changed.param->startTick);
    EXPECT_EQ(scene().startTick, start);
}

TEST_F(GlobalMoba, IsWatchedByAllOtherGuilds) {
    auto guild = std::make_shared<GuildJoinStateSchema>();
    // Guild 7 fights on neither side, which gives the player the flag -1. It has to be set before
    // he enters.
    guild->guildId = 7;
    guild->memberType = static_cast<int32_t>(GuildSchema::MemberType::Member);
    Session::instance()->guildJoinState = guild;
    play.enter(BattleType::GlobalMoba, true);
    EXPECT_TRUE(scene().IsObserver());
    EXPECT_EQ(play.world().myTeamFlag, -1);
    EXPECT_TRUE(ui().object()->activeSelf());
    EXPECT_TRUE(play.fights());
    play.end(1);
    play.client.frames(5);
    // A watcher reads the winner's name, since neither victory nor defeat is his own.
    EXPECT_EQ(ui().tmpEndGuild->text, "Night Watch wins");
    EXPECT_FALSE(ui().end_win->activeSelf() || ui().end_lose->activeSelf());
}

// Their side may have no place left.
TEST_F(GlobalMoba, IsWatchedByMembersOfBothGuilds) {
    play.joinGuild();
    play.enter(BattleType::GlobalMoba, true);
    EXPECT_EQ(scene().CalcTeamFlag(Session::instance()->guildId()), 0) << "his guild fights";
    EXPECT_TRUE(scene().IsObserver());
    EXPECT_TRUE(play.fights());
    EXPECT_TRUE(WindowManager::isOpened<ObserverWindow_GlobalMoba>());
    // His guild has side 0, yet he watches: he must not turn up among red's fighters.
    EXPECT_EQ(std::ranges::count(ObserverManager::Instance->redTeam, Session::teamId()), 0);
}

TEST_F(GlobalMoba, NeedsNeitherAnInterfaceNorParameters) {
    play.enter(BattleType::GlobalMoba);
    EXPECT_TRUE(play.fights());
    ui().object()->destroy();
    play.client.frames(2);
    // Empty messages, sent while the interface is gone. None may fail or wipe the users known
    // before, and the last one still has to bring up the result window.
    tell(GlobalMobaChangedNotify());
    tell(GlobalMobaKillNotify());
    tell(GlobalMobaTowerDestroyNotify());
    tell(GlobalMobaMainSyncNotify());
    tell(GlobalMobaResultNotify());
    EXPECT_EQ(param().users.size(), 2u);
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<GlobalMobaResultWindow>(); }, 20));
}

// Levels without minions of their own have the last ones.
TEST(GlobalMobaField, GetsWhatTheStagesAuthorHasSet) {
    TestEngine engine;
    Templates::addFile("Stage", R"(
Stage: GlobalMobaBattleSceneParam
  dropBoxRegenTimeInSec 20
  lvUpgradeInfo exp 10, towerHPBuffType POINT, towerHPBuffAmount 500
  lvUpgradeInfo exp 20
  lvUpgradeInfo exp 30
  monsterSpawnInfo exp 7
  minions Wolf
  Wolf: FieldSettingNpc
)");
    auto* const scene = Templates::make("Stage", engine.canvas())->get<GlobalMobaBattleSceneParam>();
    // The template names the wolf but gives it no point. Without this, no level would have a spawn
    // to hand on.
    auto point = std::make_shared<NpcPointData>();
    point->id = "Wolf";
    scene->minions[0]->npcPoint = point;
    GlobalMobaData data;
    // Listens before the save, which is where the warnings arise.
    const LogCapture log{Logger::levelWarning};
    scene->save(data);
    ASSERT_EQ(data.turretUpgradeInfo.size(), 3u);
    EXPECT_EQ(data.turretUpgradeInfo[0].towerHPBuffAmount, Amount::Point(500));
    // Three levels share one minion entry: the second and third take over the wolf of the first.
    // The warnings count from 0 and so name 1 and 2.
    for (const auto& level : data.turretUpgradeInfo) EXPECT_EQ(level.minionSpawnData->id, "Wolf");
    EXPECT_EQ(log.lines(),
              (std::vector<std::string>{"1 Grade Minion Info is Null", "2 Grade Minion Info is Null"}));
    EXPECT_EQ(data.mobaMonsterSpawnInfo->exp, 7);
    EXPECT_EQ(data.dropBoxRegenTimeInSec, 20);
}

} // namespace
} // namespace game
