/*
 * Drives the arena's window: it asks the server for the player's ranks, keeps him in or out of the
 * queue, and shows and claims what the last week's rank has brought. A reply passes through
 * SetInfo, which stores the rank and the week and invalidates; DoInvalidate then derives the
 * buttons and the reward from that state. The queue hangs on inQueue_, which changes through
 * setInQueue alone, so that the display follows it at once. Hiding or closing the window while
 * waiting first takes the player out of the queue.
 */
#include "client/modes/competitions/ArenaWindow.h"

#include "client/modes/WaitAgain.h"
#include "client/modes/competitions/ArenaPanels.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/ArenaFieldData.h"
#include "data/modes/ArenaTable.h"
#include "data/rewards/RewardTable.h"
#include "messages/arena/ArenaInfo.h"

namespace game {

using namespace NetMsg;

AUTHORED(ArenaWindow, SeasonWindow, tmp_title, Btn_Rule, within(RuleObj, tmp_rule), arenaState, remainTime,
         finding, myRewardEmpty, myReward, Btn_History, Btn_TopRanks, Btn_CancelBattle, Btn_GameStart,
         history, topRanks, rewardWidget)

void ArenaWindow::onCreate() {
    SeasonWindow::onCreate();
    onClick(Btn_GameStart, [this] { EnterArenaQueue(); });
    onClick(Btn_CancelBattle, [this] { LeaveArenaQueue(); });
    listen(GameClient::connectionLost, [this] {
        if (inQueue_) waitAgain<ArenaWindow>([](auto& window) { window.EnterArenaQueue(); });
    });
    onClick(Btn_History, [this] { openPanel(*history); });
    onClick(Btn_TopRanks, [this] { openPanel(*topRanks); });
    setPanels({history, topRanks, rewardWidget});
}

// --- Shown and hidden ---

void ArenaWindow::Show(bool show) {
    // Hiding ends the wait, since a match found for a hidden window would take the player by
    // surprise. LeaveArenaQueue clears inQueue_, so this runs once for a wait.
    if (!show && inQueue_) {
        LeaveArenaQueue();
        tellOutOfLine();
    }
    SeasonWindow::Show(show);
    if (!show) return;
    setTitle("arena");
    setRule("arena");
    RefreshArenaInfo();
}

void ArenaWindow::onShowRewarInfo(bool show) {
    SeasonWindow::onShowRewarInfo(show);
    show ? openPanel(*rewardWidget) : rewardWidget->Show(false);
}

bool ArenaWindow::Close() {
    // One call undoes one layer: while waiting it just leaves the queue and the window stays, next
    // it closes an open panel, and with none open it goes on to the base. False tells that the
    // window is still there.
    if (!inQueue_) return !closePanel() && SeasonWindow::Close(); // they lie over the rules
    LeaveArenaQueue();
    return false;
}

// --- How the player stands ---

void ArenaWindow::RefreshArenaInfo() {
    // Shows no rank until the answer is in, so that an old one does not pass for the present.
    arenaState->SetMyRanking(0);
    fetch(this, Arena_GetInfo(), [this](const Arena_GetInfo::Result& reply) { SetInfo(reply); });
}
void ArenaWindow::SetInfo(const Arena_GetInfo::Result& info) {
    arenaState->SetMyRanking(info.myRanking);
    lastRank = info.lastRank;
    // Stays 0 until the first answer, which keeps DoInvalidate from asking a second time while
    // that one is under way.
    week_ = TimeUtil::getGameWeek();
    Invalidate();
}

void ArenaWindow::DoInvalidate() {
    ArenaTeamSchema& record = mine().arena.edit();
    const int32_t week = TimeUtil::getGameWeek();
    // The exchange stores the new week before the answer comes, so later refreshes do not ask
    // again. With 12 stored and week 13 begun, this call stores 13 and fetches, and the next finds
    // 13 equal to 13.
    if (week_ != 0 && std::exchange(week_, week) != week) // it has begun while he looks
        fetch(this, Arena_GetInfo(), [this](const Arena_GetInfo::Result& reply) { SetInfo(reply); });
    arenaState->InvalidateNow();
    finding->setActive(inQueue_);
    Btn_CancelBattle->object()->setActive(inQueue_);
    const auto& fields = *Data::FieldTable()->arenaFields;
    const FieldData* const field = fields.empty() ? nullptr : fields.front().get();
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    offer(Btn_GameStart, !inQueue_,
          ButtonHandler::Checker(field && Data::FieldInfoTable()->IsAvailableTime2(field->id, seconds, day),
                                 Toast::Key("errormsgs", "notavailable_period")));
    if (field) InvalidateContentStatus(ContentType::Battle_Arena, field->id, remainTime, nullptr, {});
    // Both conditions must hold for a claim: this week's claim is still open, and the last rank
    // falls into a band with a reward.
    offer(Btn_ClaimReward, true, need(!record.IsClaimed(week), "arena.claimreward.alreadyclaimed"),
          need(lastReward(), "arena.claimreward.noreward"));
    GUIHelper::SetInteractable(Btn_History, record.win + record.lose > 0);
    SetMyReward();
}

// --- The queue ---

void ArenaWindow::setInQueue(bool inQueue) {
    inQueue_ = inQueue;
    setFinding(inQueue);
    InvalidateNow();
}

// Sends each tap, as the last one counts: `ask` would keep it back while another answer is under way.
void ArenaWindow::EnterArenaQueue() {
    // The flag is set below before the request goes out, so a second tap while waiting ends here.
    if (inQueue_ || !ContentLocks::mayEnter(ContentType::Battle_Arena)) return;
    stayFor(BattleType::Arena);
    setInQueue(true);
    NetMsgExtension::RequestWithLock(
        ArenaQueue_Enqueue(), [](const ArenaQueue_Enqueue::Result&) {},
        [self = Ref(this)](const ReqError&) {
            // A refused request takes back the waiting state set in advance. The window may be
            // gone by then, hence the check of self.
            if (self) self->setInQueue(false);
        });
}

// Leaves the queue. On the way to a battle the server has taken the player out already.
void ArenaWindow::LeaveArenaQueue() {
    if (!inQueue_) return;
    // Comes before the check for a change of scene, so the waiting display ends even where no
    // request to leave is sent.
    setInQueue(false);
    if (IMainUI::instance && IMainUI::instance->isClearing()) return;
    NetMsgExtension::RequestWithLock(ArenaQueue_Dequeue(), [](const ArenaQueue_Dequeue::Result&) {});
}

// --- What the last week has brought ---

const ArenaRewardInfo* ArenaWindow::lastReward() const {
    return lastRank ? Data::ArenaTable()->getRankRewardInfo("normal", lastRank->ranking) : nullptr;
}

void ArenaWindow::SetMyReward() {
    const ArenaRewardInfo* const band = lastReward();
    const auto items = band ? ClearRewardWidget::itemsOf(band->reward) : ClearRewardWidget::Items();
    myReward->object()->setActive(!items.empty());
    myRewardEmpty->setActive(items.empty());
    // Past this point there is a band, and lastReward gives one just for a known lastRank, so
    // lastRank may be read below without a check.
    if (items.empty()) return;
    const std::string rank = format("<color=yellow><size=18>{0}</size></color>", lastRank->ranking);
    // The wording follows the band, but the number put into it is the player's own rank: rank 7 in
    // a band that ends at 10 shows 7.
    const std::string title = format(ClearRewardWidget_Arena::GetStringFmt(band->rank), rank);
    myReward->Set(band->rank + 1, items, title, -1);
}

void ArenaWindow::OnClaimReward() {
    const ArenaRewardInfo* const band = lastReward();
    // A band may name a reward that the reward table does not have; then there is nothing to
    // offer, and the dialog stays closed.
    if (!band || !Data::RewardTable()->Get(band->reward.get()))
        return Toast::ShowMsg(Toast::Key("arenaresult.noreward"));
    offerReward([this, band](RankRewardWidget& dialog, std::function<void()> claim) {
        dialog.Set(lastRank->ranking, List<std::string>{band->reward.get()}, std::move(claim));
    });
}
void ArenaWindow::DoClaimReward() {
    if (!ContentLocks::mayEnter(ContentType::Battle_Arena)) return;
    // Just tells of the success here. The reward and the mark that it is claimed are applied by
    // arenaClaimed in the replies about competitions.
    ask(this, ArenaInfo_ClaimReward(),
        [](const ArenaInfo_ClaimReward::Result&) { Toast::ShowMsg(Toast::Key("arena.claimreward")); });
}

} // namespace game
