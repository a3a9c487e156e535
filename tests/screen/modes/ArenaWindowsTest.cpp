/*
 * Shows the arena and showdown windows with their panels, opened from the battle menu during a
 * played battle. Levels, rankings and past duels are written into the records first, and the
 * windows are opened afterwards, so that they find them there. The tests then go from panel to
 * panel, closing one before the next, with frames after each click.
 */
#include "client/hud/MainUI.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/competitions/ArenaPanels.h"
#include "client/modes/competitions/ArenaWindow.h"
#include "client/modes/competitions/ShowDownSingleWindow.h"
#include "client/ui/windows/Window.h"
#include "records/competition/ArenaHistorySchema.h"
#include "server/subjects/contests/ArenaHistory.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/client/OtherPlayer.h"

namespace game {
namespace {

// The tile is named by a pointer to a member, so one function serves any button of the battle
// menu. The tab has to be clicked first and given two frames, and then the tile is read from the
// menu and clicked. The ten frames at the end give the window time to open, as callers fetch it at
// once.
void openBy(PlayedBattle& play, Ref<Button> BattleMenu::*tile) {
    MainMenuWindow& bar = *play.ui().mainMenuWindow();
    play.client.click(bar.tabBattleMenu);
    play.client.frames(2);
    play.client.click((bar.battleMenu.get()->*tile).get());
    play.client.frames(10);
}

// Some weeks in the arena.
void fillArena(PlayedBattle& play, const std::vector<uint64_t>& others) {
    const int32_t week = TimeUtil::getGameWeek();
    const uint64_t me = play.player.team->Id();
    WeeklyRanking& ranking = arenaRanking.of(play.game.server);
    // An entry for last week is written as well as one for this week, so there is a finished week
    // behind the current one.
    ranking.set(week - 1, me, 1024);
    ranking.set(week, me, 1012);
    // The remainder spreads the others from 988 to 1027, so they can land on either side of the
    // player's 1012. A number of 9001 gives 9001 % 40 = 1, and so 989.
    for (const uint64_t other : others) ranking.set(week, other, 988 + static_cast<int32_t>(other % 40));
    const std::tuple<const char*, const char*, int32_t, int32_t> duels[] = {
        {"Mira", "DarkWizard", 1000, 1012},
        {"Roland", "Crusader", 1012, 1000},
        {"Isolde", "ShadowArrow", 1000, 1000}};
    for (const auto& [name, race, before, after] : duels) {
        auto duel = std::make_shared<ArenaHistorySchema>(1, me);
        // A duel counts as won only if the score rose. Mira's, from 1000 to 1012, is won;
        // Roland's, from 1012 to 1000, is not, and neither is Isolde's, where the score stayed at
        // 1000.
        duel->win = after > before;
        duel->scoreBefore = before;
        duel->scoreAfter = after;
        duel->oppponentName = name;
        duel->oppoenetRaceType = race;
        duel->oppoenetLevel = 12;
        // The history is kept on the server under the player's number, in the order of the list
        // above.
        arenaHistory.of(play.game.server, me).duels.edit().push_back(duel);
    }
    // The rating in the team's records is the same 1012 as in this week's ranking, so the windows
    // show one number whichever they read.
    for (TeamInfo* const each : bothSides(play.player)) each->arena.edit().SetRating(week, 1012, true);
}

TEST(ArenaWindows, TellHowThePlayerStands) {
    PlayedBattle play;
    // These two exist so that the ranking has other real teams in it. Their numbers are passed to
    // fillArena() below.
    OtherPlayer mira(play, "Mira", "DarkWizard"), roland(play, "Roland", "ShadowArrow");
    // The level is set on both sides before the menu is used, so that they agree on what the
    // player may enter.
    for (TeamInfo* const each : bothSides(play.player)) each->team.level = 10;
    fillArena(play, {mira.team->Id(), roland.team->Id()});
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    openBy(play, &BattleMenu::Btn_PVP);
    auto& arena = *WindowManager::get<ArenaWindow>(true);
    window.lookUprightToo("entry-arena");
    play.client.click(arena.Btn_Rule);
    play.client.frames(5);
    window.lookUprightToo("entry-arena-rules");
    // The arena's own buttons are clicked next, so this is meant to shut the rules and leave the
    // arena open.
    arena.Close();
    play.client.frames(2);
    // The three panels are opened, pictured and closed in the same way. The claim comes after the
    // loop, as the last step, and is left open.
    const std::pair<Button*, const char*> panels[] = {{arena.Btn_History, "entry-arena-history"},
                                                      {arena.Btn_TopRanks, "entry-arena-ranks"},
                                                      {arena.Btn_ShowReward, "entry-arena-rewards"}};
    for (const auto& [button, name] : panels) {
        play.client.click(button);
        play.client.frames(10);
        window.lookUprightToo(name);
        arena.Close();
        play.client.frames(2);
    }
    play.client.click(arena.Btn_ClaimReward);
    play.client.frames(10);
    window.lookUprightToo("entry-arena-claim");
}

TEST(ArenaWindows, TellWhichRanksShareAReward) {
    PlayedBattle play;
    for (TeamInfo* const each : bothSides(play.player)) each->team.level = 11;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    openBy(play, &BattleMenu::Btn_PVP);
    const auto& arena = *WindowManager::get<ArenaWindow>(true);
    play.client.click(arena.Btn_TopRanks);
    play.client.frames(10);
    // The button for the bands of ranks sits on the panel of top ranks, so that panel has to be
    // opened first.
    play.client.click(arena.topRanks->Btn_RankReward);
    play.client.frames(10);
    window.lookUprightToo("entry-arena-bands");
}

TEST(ArenaWindows, TellWhoWaitsForAShowdown) {
    PlayedBattle play;
    for (TeamInfo* const each : bothSides(play.player)) each->team.level = 11;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    openBy(play, &BattleMenu::Btn_ShowDownSingle);
    auto& showDown = *WindowManager::get<ShowDownSingleWindow>(true);
    window.lookUprightToo("entry-showdown");
    play.client.click(showDown.Btn_ShowReward);
    play.client.frames(10);
    window.lookUprightToo("entry-showdown-rewards");
    // The rewards are closed and two frames pass before the start button behind them is clicked.
    showDown.Close();
    play.client.frames(2);
    play.client.click(showDown.Btn_GameStart);
    play.client.frames(20);
    window.lookUprightToo("entry-showdown-room");
    // The waiting room is there only once the start has been pressed, and it is then made small.
    play.client.click(showDown.waitingRoom->Btn_Minimize);
    play.client.frames(5);
    window.lookUprightToo("entry-showdown-small");
}

} // namespace
} // namespace game
