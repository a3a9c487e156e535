/*
 * Fills the arena's panels: the player's week, his past duels and the top ranks. The two lists ask
 * the server whenever they are shown and build their rows from the reply. The week's panel needs
 * no request of its own: it reads the player's team record, and SetMyRanking hands it the rank. A
 * row's button opens the other character's info through MainUI, if there is one.
 */
#include "client/modes/competitions/ArenaPanels.h"

#include <algorithm>
#include <cstdlib>

#include "client/hud/MainUI.h"
#include "client/modes/RankingWidget.h"
#include "client/modes/TeamStatsWidget.h"
#include "client/modes/competitions/ArenaGradeWidget.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/MonsterClassWidget.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/math/ToInteger.h"
#include "data/characters/ChrData.h"
#include "data/modes/ArenaTable.h"
#include "messages/arena/ArenaInfo.h"

namespace game {

using namespace NetMsg;

AUTHORED(ArenaStateWidget, WidgetBase, teamStats, tmp_ranking, noRank, tmp_win, tmp_lose, tmp_winRate,
         tmp_remainTime)
AUTHORED(ArenaHistoryWindow, WidgetBase, tmp_title, rows<ArenaHistoryItem>(grid))
AUTHORED(ArenaHistoryItem, Component, win, lose, draw, opponentPortrait, opponentClass, tmp_name, tmp_level,
         tmp_rating, tmp_rankingUpLabel, tmp_rankingDownLabel, tmp_rankingStayLabel, Btn_View)
AUTHORED(ArenaRankWindow, WidgetBase, rows<ArenaOpponentWidget>(grid), Btn_RankReward)
AUTHORED(ArenaOpponentWidget, Component, bgIsMe, rank, optional(grade), avatar, tmp_rating, Btn_view)

// --- The week ---

void ArenaStateWidget::SetMyRanking(uint32_t rank) {
    // 0 stands for no rank; DoInvalidate then shows noRank in place of the number.
    myRank = rank;
    Invalidate();
}

void ArenaStateWidget::DoInvalidate() {
    int32_t rating = 0, wins = 0, losses = 0, inRow = 0;
    // Of the values that GetState fills in for this game week, only wins and losses are shown
    // here.
    mine().arena.edit().GetState(TimeUtil::getGameWeek(), rating, wins, losses, inRow);
    teamStats->Set(CurrentBattle::hero());
    GUIHelper::setInt(tmp_ranking, myRank, true);
    tmp_ranking->object()->setActive(myRank != 0);
    noRank->setActive(myRank == 0);
    GUIHelper::setInt(tmp_win, wins, true);
    GUIHelper::setInt(tmp_lose, losses, true);
    const int32_t fights = wins + losses;
    // The share is rounded down: 2 wins in 3 fights give 66%. No fights give 0%, which avoids a
    // division by zero, and the 64-bit product keeps wins * 100 from overflowing.
    tmp_winRate->setText(format("{0}%", fights == 0 ? 0 : int64_t{wins} * 100 / fights));
    UITimeUpdater::SetRemainTime(tmp_remainTime, TimeUtil::getNextGameWeekUSec(), false, false);
}

// --- Duels ---

void ArenaHistoryWindow::Show(bool show) {
    WidgetBase::Show(show);
    if (!show) return;
    tmp_title->setText(textOf("arena", "history", {FieldDescTool::buildFieldName("arena")}));
    fetch(this, ArenaInfo_History(), [this](const ArenaInfo_History::Result& reply) {
        // A copy, because the reply is const and the list is changed below.
        auto histories = reply.histories.get();
        // Null entries have to go before the sort, which reads the time of each duel.
        std::erase(histories, nullptr);
        // The newest come first, and duels with the same time keep the order of the reply.
        std::ranges::stable_sort(histories, std::greater(), [](const auto& duel) { return duel->time; });
        grid->SetData<ArenaHistoryItem>(histories,
                                        [](const auto& duel, ArenaHistoryItem& row) { row.Set(*duel); });
    });
}

void ArenaHistoryItem::Set(const ArenaHistorySchema& duel) {
    // An unchanged score counts as a draw, whatever win says.
    const int32_t change = duel.scoreAfter - duel.scoreBefore;
    const bool isDraw = change == 0;
    draw->setActive(isDraw);
    win->setActive(!isDraw && duel.win);
    lose->setActive(!isDraw && !duel.win);
    GUIHelper::setInt(tmp_rating, duel.scoreAfter, true);
    // win chooses between up and down, not the sign of the change, and the labels get only its
    // size. A lost duel from 1500 to 1485 has a change of -15 and shows "-15".
    tmp_rankingUpLabel->object()->setActive(!isDraw && duel.win);
    tmp_rankingDownLabel->object()->setActive(!isDraw && !duel.win);
    tmp_rankingStayLabel->object()->setActive(isDraw);
    tmp_rankingUpLabel->setText(toText(std::abs(change)));
    tmp_rankingDownLabel->setText(format("-{0}", std::abs(change)));
    tmp_rankingStayLabel->setText("0");

    const RaceType race(duel.oppoenetRaceType);
    tmp_name->setText(duel.oppponentName);
    GUIHelper::setLevel(tmp_level, duel.oppoenetLevel);
    // A race without a data row leaves portrait and class as they are.
    if (Data::GetChrData(race)) {
        MonsterDescTool::SetPortraitIcon(opponentPortrait, race);
        opponentClass->Set(race);
    }
    // The handler holds a copy of the name instead of duel, which need not live until the click.
    onClick(Btn_View, [name = duel.oppponentName.get()] {
        if (MainUI::instance) MainUI::instance->showOtherChrInfoByName(name);
    });
}

// --- Ranks ---

void ArenaRankWindow::onCreate() {
    leads(Btn_RankReward, {"ArenaRuleHelpWindow"});
}

void ArenaRankWindow::Show(bool show) {
    WidgetBase::Show(show);
    if (!show) return;
    fetch(this, ArenaInfo_GetTopRanks(), [this](const ArenaInfo_GetTopRanks::Result& reply) {
        // An entry may be null; its row then shows a place that nobody holds.
        grid->SetData<ArenaOpponentWidget>(
            *reply.rankInfos, [](const auto& rank, ArenaOpponentWidget& row) { row.Set(rank.get()); });
    });
}

// The grade of a rank, from 0 for the first ones on; -1 for none.
static int32_t gradeOf(uint32_t rank) {
    const auto& table = Data::LoadedTable<ArenaTable>();
    const ArenaRewardInfo* const reward = table.getRankRewardInfo("normal", rank);
    // reward points into the rankRewards of "normal", so its distance from the first entry is the
    // grade: the third entry gives 2. A reward that was found also means that the "normal" row
    // exists.
    return reward ? static_cast<int32_t>(reward - table.findArenaData("normal")->rankRewards.data()) : -1;
}

void ArenaOpponentWidget::Set(const RankSchema* info) {
    const uint64_t teamId = info ? info->teamId : 0;
    // info is tested too, since an empty place has team id 0 and would otherwise match a session
    // whose id is 0.
    bgIsMe->setActive(info && teamId == Session::teamId());
    avatar->SetFighter(teamId);
    Btn_view->object()->setActive(info);
    // An empty place has to end here, because all that follows reads info.
    if (!info) return avatar->SetTeamName(textOf("arena", "nobody"));
    rank->Set(info->ranking);
    // A rank without a reward gives -1, and then no grade is lit.
    if (grade) grade->Set(gradeOf(info->ranking));
    GUIHelper::setInt(tmp_rating, toInteger<int64_t>(info->rankPoint), true);
    onClick(Btn_view, [teamId] {
        if (MainUI::instance) MainUI::instance->showOtherChrInfo(teamId);
    });
}

} // namespace game
