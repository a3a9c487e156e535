/*
 * Shows the guild's PvP season: phase, ranking, own result and reward. Refresh asks the server;
 * the reply puts phase and season into DataStore, the rest into result_, and calls Invalidate, so
 * that DoInvalidate draws from both. Opening the page, a change of phase and a change of the
 * session's team info each lead to a new request. The two buttons start a battle or claim the
 * season's reward.
 */
#include "client/guild/battles/GuildPvPWidget.h"

#include <algorithm>

#include "client/guild/battles/GuildPvPWindow.h"
#include "client/guild/list/GuildSimpleInfoWidget.h"
#include "client/hud/MainUI.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/RankingWidget.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GuildFieldData.h"
#include "data/modes/GuildPvPRankRewardTable.h"
#include "data/rewards/RewardTable.h"
#include "engine/ui/layout/GridLayout.h"
#include "state/guild/GuildSimpleInfo.h"

namespace game {

using namespace NetMsg;
using Phase = GuildPvPSeasonPhase;

AUTHORED(GuildPvPWidget, GuildPage, season_battle, season_closing, season_offseason, periodEndTicks,
         rows<GuildPvPRankingItem>(rankingList), myRank, myPoint, myWinLoseStatus, myRewardGrid, noReward,
         Btn_Receive, Btn_Start)
AUTHORED(GuildPvPRankingItem, Component, bg, rank, guildInfo, point, color_myguild, color_other)

void GuildPvPWidget::onCreate() {
    onClick(Btn_Start, [this] { OnStart(); });
    onClick(Btn_Receive, [this] { OnReceive(); });
}
void GuildPvPWidget::onEnable() {
    GuildPage::onEnable();
    listen(DataStore::GuildPvPStateChanged, [this](Phase phase) { OnStateChanged(phase); });
}
void GuildPvPWidget::Show(bool show) {
    if (show) Refresh();
    GuildPage::Show(show);
}
std::string GuildPvPWidget::Build(const std::string& key) {
    const auto& fields = *Data::FieldTable()->guildPvPs;
    return fields.empty() ? "" : FieldDescTool::buildDungeonDesc(key, fields.front()->id);
}

// --- What the server says ---

void GuildPvPWidget::keep(const Ranking& result) {
    DataStore& store = DataStore::instance();
    store.guildPvPPhase = result.phase;
    store.guildPvPPhaseEndSec = result.phaseEndSec;
    store.guildPvPSeason = result.season;
}

void GuildPvPWidget::Refresh() {
    // Noted before asking. The reply calls Invalidate, and DoInvalidate asks again whenever this
    // differs from the session's team info, so without it each reply would bring another request.
    askedAs_ = Session::instance()->teamInfo;
    fetch(this, GetGuildPvPRanking(), [this](const Ranking& reply) {
        keep(reply);
        result_ = std::make_shared<Ranking>(reply);
        // setInfo reads guildInfo without a test, so rows lacking it must go before the list is
        // drawn. Only the copy in result_ is changed.
        std::erase_if(result_->rankings.edit(), [](const auto& row) { return !row || !row->guildInfo; });
        Invalidate();
    });
}

// With a new season all results begin at 0. At the end of one the last battles have changed the ranks.
void GuildPvPWidget::OnStateChanged(Phase phase) {
    if (phase == Phase::InBattle && result_) {
        result_->myGuildRank = 0;
        result_->myGuildPoint = result_->myGuildPvPWin = result_->myGuildPvPLose = result_->myGuildPvPDraw =
            0;
    }
    Refresh();
    // Shows the zeros at once instead of waiting for the reply to Refresh.
    Invalidate();
}

// --- What is shown ---

void GuildPvPWidget::DoInvalidate() {
    if (askedAs_.lock() != Session::instance()->teamInfo) Refresh();
    // Before the first reply there is nothing to draw; the reply itself calls Invalidate.
    if (!result_) return;
    showSeason();
    rankingList->SetData<GuildPvPRankingItem>(
        result_->rankings, [](const std::shared_ptr<GuildPvPRankingInfo>& each, GuildPvPRankingItem& row) {
            row.setInfo(*each);
        });
    myRank->Set(result_->myGuildRank);
    GUIHelper::setInt(myPoint, result_->myGuildPoint, true);
    EngineHelper::setActive(myWinLoseStatus, true);
    // The order is wins, draws, losses, and the text's placeholders have to match it.
    GUIHelper::setFormat(myWinLoseStatus, result_->myGuildPvPWin, result_->myGuildPvPDraw,
                         result_->myGuildPvPLose);
    showReward();
}

void GuildPvPWidget::showSeason() const {
    const DataStore& store = DataStore::instance();
    const Phase phase = store.guildPvPPhase;
    season_battle->setActive(phase == Phase::InBattle);
    season_closing->setActive(phase == Phase::Closing);
    season_offseason->setActive(phase == Phase::OffSeason);
    UITimeUpdater::SetRemainTimePlane(periodEndTicks, store.guildPvPPhaseEndSec, false, "!!!!!");
    // Both must hold: the season is in its battle phase and the hero is in the field. Each need
    // carries the text key for its own condition.
    offer(Btn_Start, true, need(phase == Phase::InBattle, "guildpvp.notinbattlephase"),
          need(CurrentBattle::isInField(), "notinfield"));
}

void GuildPvPWidget::showReward() {
    const auto* const row = Data::GetTable<GuildPvPRankRewardTable>()->getRankReward(result_->myGuildRank);
    // A rank without a row gives no reward; then noReward takes the place of the grid and
    // Btn_Receive lacks its first condition.
    const RewardData* const reward = row ? Data::GetTable<RewardTable>()->Get(*row->rewardId) : nullptr;
    noReward->setActive(!reward);
    myRewardGrid->object()->setActive(reward);
    // The grid is filled only when the reward differs from the last one shown. Without a reward
    // the exchange is skipped, so rewards A, none, A fill it once.
    if (reward && std::exchange(rewardData_, reward) != reward)
        RewardWidget::SetGrid(reward, myRewardGrid, nullptr, nullptr, RewardWidget::GridOption::All, true);
    // Claimed means that the season last rewarded is the current one: with 4 received and 5
    // running the reward is still open. GuildBattleReplies writes the received season when the
    // claim is answered.
    const bool isClaimed = mine().team.guildPvPRewardReceivedSeason == DataStore::instance().guildPvPSeason;
    offer(Btn_Receive, true, need(reward, "guildpvp.notplayed"), need(!isClaimed, "guildpvp.alreadyclaimed"));
}

void GuildPvPRankingItem::setInfo(const GuildPvPRankingInfo& info) {
    // The player's own guild stands out by its colour, found by comparing ids.
    bg->color = info.guildInfo->id == Session::instance()->guildId() ? color_myguild : color_other;
    rank->Set(info.ranking);
    guildInfo->Set(*info.guildInfo);
    GUIHelper::setInt(point, info.point, true);
}

// --- What the player does ---

void GuildPvPWidget::OnStart() {
    // Holds its own share of the result, so the steps below do not depend on result_ staying the
    // same.
    const auto known = result_;
    if (MainUI::instance) MainUI::instance->openMainMenu();
    // If the mode is locked it ends here, with the main menu already open.
    if (ContentLocks::get().isLock_Battle(ContentType::Battle_GuildPvP, true)) return;
    // The window gets the known result before it opens. Without one it opens all the same.
    if (known) GuildPvPWindow::Set(*known);
    BattleMenu::Open<GuildPvPWindow>();
}

void GuildPvPWidget::OnReceive() {
    if (ContentLocks::get().isLock_Battle(ContentType::Battle_GuildPvP, true)) return;
    ask(this, ReceiveGuildPvPRankingReward(), [this](const ReceiveGuildPvPRankingReward::Result& reply) {
        // The pop-up needs both the main UI and a reward in the reply; the page is redrawn either
        // way.
        if (MainUI::instance && reply.reward) MainUI::instance->showRewardPopUp(reply.reward);
        Invalidate();
    });
}

} // namespace game
