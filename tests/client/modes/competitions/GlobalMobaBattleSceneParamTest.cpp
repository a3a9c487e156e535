#include "client/modes/competitions/GlobalMobaBattleSceneParam.h"

#include "battle/simulation/BattleSimulation.h"
#include "client/modes/competitions/MatchResultWindows.h"
#include "core/time/GameTime.h"
#include "engine/templates/Templates.h"
#include "messages/competition/GuildData.h"
#include "messages/global/GlobalMoba.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Player.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

using namespace NetMsg;

class GlobalMoba : public testing::Test {
protected:
    PlayedBattle play;

    GlobalMobaBattleSceneParam& scene() const { return play.scene<GlobalMobaBattleSceneParam>(); }
    GlobalMobaUI& ui() const { return dynamic_cast<GlobalMobaUI&>(*scene().getUI()); }
    GlobalMobaBattleParam& param() const {
        return dynamic_cast<GlobalMobaBattleParam&>(*play.world().simul().param);
    }
    void tell(const NetMsgResult& message) {
        play.player.there().push(message);
        play.client.frames(5);
    }
};

TEST_F(GlobalMoba, IsFoughtByTwoGuilds) {
    play.enter(BattleType::GlobalMoba);
    EXPECT_EQ(scene().CalcTeamFlag(0), 0);
    EXPECT_EQ(scene().CalcTeamFlag(1), 1);
    EXPECT_EQ(scene().CalcTeamFlag(2), -1);
    EXPECT_TRUE(ui().ready->activeSelf()) << "it counts down from the first moment on";
    EXPECT_EQ(ui().blue->tmpGuildName->text, "Night Watch");
    EXPECT_TRUE(play.fights());
    GlobalMobaMainSyncNotify towers;
    towers.curRedMainTowerHP = 30;
    towers.maxRedMainTowerHP = 120;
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

// Only the first one counts.
TEST_F(GlobalMoba, KeepsItsStart) {
    play.enter(BattleType::GlobalMoba);
    const int64_t start = scene().startTick;
    GlobalMobaChangedNotify changed;
    changed.param = std::make_shared<GlobalMobaBattleParam>();
    changed.param->startTick = start + GameTime::secToTicks(60);
    tell(changed);
    EXPECT_EQ(param().startTick, changed.param->startTick);
    EXPECT_EQ(scene().startTick, start);
}

TEST_F(GlobalMoba, IsWatchedByAllOtherGuilds) {
    auto guild = std::make_shared<GuildJoinStateSchema>();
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
    EXPECT_EQ(ui().tmpEndGuild->text, "Night Watch wins");
    EXPECT_FALSE(ui().end_win->activeSelf() || ui().end_lose->activeSelf());
}

TEST_F(GlobalMoba, NeedsNeitherAnInterfaceNorParameters) {
    play.enter(BattleType::GlobalMoba);
    EXPECT_TRUE(play.fights());
    ui().object()->destroy();
    play.client.frames(2);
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
    auto point = std::make_shared<NpcPointData>();
    point->id = "Wolf";
    scene->minions[0]->npcPoint = point;
    GlobalMobaData data;
    const LogCapture log{Logger::levelWarning};
    scene->save(data);
    ASSERT_EQ(data.turretUpgradeInfo.size(), 3u);
    EXPECT_EQ(data.turretUpgradeInfo[0].towerHPBuffAmount, Amount::Point(500));
    for (const auto& level : data.turretUpgradeInfo) EXPECT_EQ(level.minionSpawnData->id, "Wolf");
    EXPECT_EQ(log.lines(),
              (std::vector<std::string>{"1 Grade Minion Info is Null", "2 Grade Minion Info is Null"}));
    EXPECT_EQ(data.mobaMonsterSpawnInfo->exp, 7);
    EXPECT_EQ(data.dropBoxRegenTimeInSec, 20);
}

} // namespace
} // namespace game
