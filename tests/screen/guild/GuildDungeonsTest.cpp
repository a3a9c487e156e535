// The pages of a guild's raids, dungeons and flag battles, and the ways into its battles.
#include "client/guild/battles/GuildBattleFieldWindow.h"
#include "client/guild/battles/GuildPvPWindow.h"
#include "client/guild/dungeons/GuildExpDungeonWidget.h"
#include "client/guild/dungeons/GuildRaidsWidget.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/hud/MainUI.h"
#include "client/modes/BattleMenu.h"
#include "client/ui/toasts/Toast.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/guilds/FlagSeason.h"
#include "server/subjects/guilds/GuildDungeons.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/SkipTime.h"
#include "tests/support/client/Click.h"
#include "tests/support/steps/OpenRaid.h"

namespace game {
namespace {

// Visits the guild's battle pages in one long run, in which each step builds on the one before:
// the guild is joined, the server's records are changed by hand, and the pages are opened to show
// the result.
TEST(GuildDungeons, HaveTheirPages) {
    PlayedBattle play("Crusader", 20);
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.player.client.addReceiveFilter(&DataStore::init());
    play.joinGuild();
    GameServer& server = play.game.server;
    Guild& guild = *guilds.of(server).find(1);
    const uint64_t own = Session::teamId();
    // The rank is changed on the server first and told afterwards, so that the client learns of
    // the new one.
    makeElder(guild, own);
    GuildLife::tellMembership(server, own);
    guild.info.skylight = 45;
    skipDays(2); // on Saturday
    // Six battles are counted, against guilds 2 to 7. The last number but one is 1 for guilds 3
    // and 6 and 0 for the other four, so the season has both kinds of result.
    for (uint64_t other = 2; other <= 7; ++other)
        FlagSeason::count(server, guild, *guilds.of(server).find(other), other % 3 == 0 ? 1 : 0, {own});

    // From here on this name hides the server's collection of guilds used above, so guilds have to
    // be looked up before this line.
    GuildWindow& guilds = *GuildWindow::open();
    play.client.frames(10);
    Toast::SkipToast();
    click(guilds.info->Tab_Raid);
    auto& raids = *guilds.info->page<GuildRaidsWidget>();
    window.lookUprightToo("guild-raids");
    click(raids.m_viewReward);
    window.lookUprightToo("guild-raid-rewards");
    click(raids.objRewardInfo->objCloseReward);
    click(raids.Btn_Create);
    // The click on Btn_Create has to have made the raid by now; at(0) throws if there is none.
    const auto raid = guild.raids.at(0);
    raid->remainHp = 0.375f;
    int damage = 9000;
    // The damage is lowered before each hit is counted: 7766, 6532, 5298 and 4064. The player's
    // own team therefore comes second and not at the top.
    for (const uint64_t member : {uint64_t{100}, own, uint64_t{101}, uint64_t{102}})
        GuildDungeons::countHit(server, guild, raid->Id, member, static_cast<float>(damage -= 1234));
    // Leaving the page and coming back makes it show what was changed on the server in the
    // meantime.
    click(guilds.info->Tab_ExpDungeon);
    click(guilds.info->Tab_Raid);
    window.lookUprightToo("guild-raid-open");
    click(raids.Btn_ShowParticipants);
    window.lookUprightToo("guild-raid-damage");
    click(raids.participantList->Btn_Close);
    // With no health left the raid counts as won. The training page is looked at on the way, and
    // the return to the raids shows the victory.
    raid->remainHp = 0;
    play.client.frames(10);
    click(guilds.info->Tab_ExpDungeon);
    window.lookUprightToo("guild-training");
    click(guilds.info->Tab_Raid);
    window.lookUprightToo("guild-raid-won");
    click(guilds.info->Tab_GuildBattle);
    window.lookUprightToo("guild-flags");
    click(guilds.info->page<GuildPvPWidget>()->Btn_Start);
    window.lookUprightToo("flag-entrance");
    MainMenuWindow& bar = *play.ui().mainMenuWindow();
    bar.CloseBattleWindow(false);
    play.client.frames(5);
    click(bar.tabBattleMenu);
    click(bar.battleMenu->Btn_GuildBattleField);
    window.lookUprightToo("guild-field-entrance");
    auto& field = *WindowManager::get<GuildBattleFieldWindow>(false);
    click(field.Btn_Start);
    // Waits for one certain number of the countdown, so that the look below finds the same text
    // each time.
    EXPECT_TRUE(play.client.until([&] { return field.startTimeLabel->text == "4"; }, 12));
    window.lookUprightToo("guild-field-starting");
}

} // namespace
} // namespace game
