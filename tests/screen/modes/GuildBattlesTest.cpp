/*
 * Brings battles of guilds and the world boss to their typical moments and looks at the times,
 * scores and ranks on the screen. Dungeons, raids and fields are simply entered, while the castle
 * is first prepared on the server, with a guild, rival bids and a room to wait in. Within a battle
 * the hero acts by himself for a counted number of frames, and events that would be hard to bring
 * about are handed to the interface as messages. The ends come from ending the battle, after which
 * the result is looked at.
 */
#include "client/battle/view/entities/FlagProxy.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/guild/GuildBattleFieldResultWindow.h"
#include "client/hud/MainMenuWindow.h"
#include "client/hud/guides/GameGuidePopUp.h"
#include "client/modes/guilds/CastleBattleSceneParam.h"
#include "client/modes/guilds/CastleBattleUI.h"
#include "client/modes/guilds/GuildPvPBattleSceneParam.h"
#include "client/modes/worldboss/WorldBossResult.h"
#include "client/modes/worldboss/WorldBossWindow.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/WorldBossData.h"
#include "data/framework/Data.h"
#include "messages/castle/CastleBattle.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/guilds/Castles.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/SkipTime.h"

namespace game {
namespace {

// What each battle of guilds shows beside the usual interface, and how it ends.
TEST(GuildBattles, ShowTimesScoresAndRanks) {
    PlayedBattle play;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    for (const auto& [type, name] : {std::pair(BattleType::GuildExpDungeon, "guild-dungeon"),
                                     std::pair(BattleType::GuildBattleField, "guild-field")}) {
        play.enter(type);
        ASSERT_TRUE(play.fights());
        play.client.frames(60);
        window.lookUprightToo(name);
    }
    // These two have the hero fight by himself for 360 frames before the look, so that there are
    // deeds to count. The two above are looked at soon after their start.
    for (const auto& [type, name] : {std::pair(BattleType::GuildRaid, "guild-raid"),
                                     std::pair(BattleType::WorldBoss, "worldboss-fight")}) {
        play.enter(type);
        ASSERT_TRUE(play.fights());
        play.client.click(play.control().autoBattle);
        play.client.frames(12 * 30);
        window.lookUprightToo(name);
    }
}

// There are as many guilds as there are places.
TEST(GuildBattles, ShowACastle) {
    PlayedBattle play;
    skipToHour(18);
    play.joinGuild();
    // Three more guilds bid for the castle beside the player's own. The sums fall with the number
    // of the guild, 496 for 4, 495 for 5 and 494 for 6, so no two of them are equal and their
    // order is clear.
    for (uint64_t id = 4; id <= 6; ++id)
        Siege::need(play.game.server, "OldCastle").bids.push_back({id, static_cast<int32_t>(500 - id)});
    // The journey is made on the server, which finds the room through Siege, and the waiting
    // messages are then pushed out. The client can arrive after that. The guild and the bids must
    // stand before this step.
    play.player.there().goTo("OldCastle", {}, Siege::room);
    play.player.there().pushWaiting();
    play.arrive("OldCastle");
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.ui().popups->enterField.Close(); // it goes by itself
    play.client.frames(30);
    window.lookUprightToo("castle-wait");
    play.ui().popups->gameGuide->Show(GameGuideType::ItemCraft, false); // until he closes it
    play.client.frames(2);
    window.look("castle-hint");
    ASSERT_TRUE(play.fights());
    play.client.frames(30);
    window.lookUprightToo("castle-begins");
    // Nobody dies here. The message is built as the server would send it and given straight to the
    // interface of the castle, with the hero in both arguments, so the notice appears without a
    // real fight.
    NetMsg::CastleBattle_StateNotify kill;
    kill.evt = NetMsg::CastleBattle_StateNotify::EventType::PlayerDied;
    kill.evtArg = kill.evtArg02 = play.hero().getUid();
    Scenes::find<CastleBattleUI>()->onEvent(kill);
    play.client.frames(10);
    window.look("castle-kill");
    // The guide has been open since the hint and is closed before the list of targets is clicked.
    play.ui().popups->gameGuide->Close(0);
    play.client.click(play.ui().mainMenuWindow()->tab_targetSelect);
    play.client.frames(30);
    window.look("castle-targets");
    // The hero walks to the first figure found in the scene. The looks come after 240 frames and
    // after 420 more, so the first shows him at the tower and the second the tower when it is
    // taken.
    play.ui().moveToNpc(*Scenes::find<LobbyNpc>());
    play.client.frames(8 * 30);
    window.lookUprightToo("castle-tower");
    play.client.frames(14 * 30);
    window.look("castle-taken");
    play.end(0);
    play.client.frames(30);
    window.lookUprightToo("castle-end");
}

TEST(GuildBattles, ShowAFlag) {
    PlayedBattle play(BattleType::GuildPvP);
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    ASSERT_TRUE(play.fights());
    play.ui().popups->gameGuide->Show(GameGuideType::ItemCraft, false); // until he closes it
    // Reaching the flag and taking it both have to fit into the 180 frames below.
    play.ui().moveToNpc(*Scenes::find<FlagProxy>());
    play.client.frames(6 * 30);
    window.lookUprightToo("flag-taken");
    play.end(0);
    play.client.frames(30);
    window.lookUprightToo("flag-end");
}

TEST(WorldBoss, HasAWindowAndAResult) {
    PlayedBattle play;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.ui().openBattle(BattleType::WorldBoss, "");
    play.client.frames(2);
    auto* const boss = WindowManager::get<WorldBossWindow>(false);
    window.lookUprightToo("worldboss");
    play.client.click(boss->m_viewReward);
    play.client.frames(2);
    window.lookUprightToo("worldboss-rewards");
    // The first category stands for the rest. The rewards must be open already, since the row is
    // taken from their grid.
    play.client.click(
        boss->objRewardInfo->rewardCategoryGrid->getFirst()->get<RewardCategoryRow>()->Btn_Category);
    play.client.frames(2);
    window.lookUprightToo("worldboss-things");
    // The list of things is put away by hand before the battle is entered.
    boss->objRewardInfo->objRewardInfoItemList->setActive(false);

    play.enter(BattleType::WorldBoss);
    ASSERT_TRUE(play.fights());
    play.end(0);
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<WorldBossResult>(); }, 15));
    play.client.frames(20);
    window.lookUprightToo("worldboss-won");
    // A cast to a reference throws if the field is of another kind, so a wrong entry in the table
    // fails the test here instead of giving a null to the window.
    const auto& field = dynamic_cast<const WorldBossData&>(*Data::FieldTable()->Get("StoneCircle"));
    // Fills the open window once more, now as a defeat and without rewards, so no second battle is
    // needed. The field is the one from the table, as the window asks for its data.
    WindowManager::get<WorldBossResult>(false)->Set(false, field, true, nullptr, {});
    play.client.frames(2);
    window.lookUprightToo("worldboss-lost");

    play.enter(BattleType::GuildBattleField);
    ASSERT_TRUE(play.fights());
    play.end(0);
    EXPECT_TRUE(
        play.client.until([] { return WindowManager::isOpened<GuildBattleFieldResultWindow>(); }, 15));
    play.client.frames(20);
    window.lookUprightToo("guild-field-end");
}

} // namespace
} // namespace game
