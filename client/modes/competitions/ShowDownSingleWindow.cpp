/*
 * Shows the week of the single showdown and leads the player into its queue. Show subscribes to
 * changes of the phase and asks the server for the season, rank and phase; SetInfo stores the
 * reply, passes it to the widgets and calls for a redraw by DoInvalidate. EnterQueue asks for a
 * place and opens the waiting room, which can be minimized to a small sign while the rest of the
 * window is hidden. After the season the reward is offered through the dialog of SeasonWindow.
 */
#include "client/modes/competitions/ShowDownSingleWindow.h"

#include <algorithm>

#include "client/modes/WaitAgain.h"
#include "client/net/LostLine.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/time/LocalDay.h"
#include "core/time/TimeStringUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/ShowDownSingleData.h"
#include "engine/templates/Templates.h"
#include "messages/rooms/DungeonQueue.h"

namespace game {

using namespace NetMsg;

AUTHORED(ShowDownSingleStateWidget, WidgetBase, tierIcon, tmp_tier, tmp_rating, tmp_ranking, isBattleObj)
AUTHORED(ShowDownSingleRoundInfo, Component, textRound, textTime)
AUTHORED(ShowDownSingleWindow, SeasonWindow, tmp_title, Btn_Rule, within(RuleObj, tmp_rule), stateWidget,
         round, remainTime, roundLoading, rows<ShowDownSingleRoundInfo>(roundInfos), Btn_GameStart,
         waitingRoom, rewardWidget)

// --- The week ---

void ShowDownSingleStateWidget::SetMyRanking(int32_t itsSeason, uint32_t ranking, bool isInBattle) {
    season = itsSeason;
    myRank = ranking;
    inBattle = isInBattle;
    Invalidate();
}

void ShowDownSingleStateWidget::DoInvalidate() {
    // The rating comes from the player's own record of this season; the rank and the battle state
    // are what SetMyRanking was last given.
    const int32_t rating = mine().showDownSingle.GetRating(season);
    const auto [tier, data] = Data::LoadedTable<ShowDownSingleTable>().GetTier(rating, true);
    tmp_tier->setText(MonsterDescTool::BuildShowDownTier(static_cast<int32_t>(tier)));
    tierIcon->object()->setActive(data);
    if (data) GUIHelper::setSprite(tierIcon, data->icon);
    // A rating of 0 shows "-" for both numbers. The sign for a battle then stays hidden too, and
    // the "-" remains visible even during one.
    tmp_rating->setText(rating == 0 ? "-" : GUIHelper::buildInt(rating, true));
    tmp_ranking->setText(rating == 0 ? "-" : GUIHelper::buildInt(myRank, true));
    tmp_ranking->object()->setActive(rating == 0 || !inBattle);
    isBattleObj->setActive(rating != 0 && inBattle);
}

// --- The rounds ---

void ShowDownSingleRoundInfo::SetRoundInfo(DayOfWeek day, int32_t startRound, int32_t endRound,
                                           const std::string& startTime, const std::string& endTime) {
    textRound->setText(textOf("showdown", "rounds", {startRound, endRound}));
    // Equal times alone do not make a whole day: 00:00 to 00:00 is "allday", but 09:00 to 09:00 is
    // still given as hours.
    const char* const hours = startTime == endTime && startTime == "00:00" ? "allday" : "hours";
    textTime->setText(textOf("showdown", hours, {textOf("dayofweek", day), startTime, endTime}));
}

// Gives the day's periods in the order of the table. The pointers lead into `info` and last no
// longer than it does.
static std::vector<const PeriodOfDay*> periodsOf(const FieldInfoData& info, DayOfWeek day) {
    std::vector<const PeriodOfDay*> found;
    for (const auto& period : info.periods) {
        if (period->dayOfWeek == day) found.push_back(period.get());
    }
    return found;
}
// Rounds are counted from 0 here, and showRounds adds 1: periods with rounds 5, 6 and 7 give {5,
// 7}, shown as 6 to 8. The start is that of the first period in the table, so the table has to
// list the earliest first. A day without periods gives {0, 0}.
std::pair<int32_t, int32_t> ShowDownSingleWindow::GetStartEndRound(const FieldInfoData& info, DayOfWeek day) {
    const auto periods = periodsOf(info, day);
    if (periods.empty()) return {0, 0};
    return {periods.front()->round, (*std::ranges::max_element(periods, {}, &PeriodOfDay::round))->round};
}
std::pair<std::string, std::string> ShowDownSingleWindow::GetStartEndTime(const FieldInfoData& info,
                                                                          DayOfWeek day) {
    const auto periods = periodsOf(info, day);
    if (periods.empty()) return {};
    const auto text = [](int32_t seconds) {
        // The table's seconds are shifted to the player's local time before they become text.
        return TimeStringUtil::SecToHouAndMinString(TimeUtil::ApplyLocalDiff(seconds));
    };
    return {text(periods.front()->startSec),
            text((*std::ranges::max_element(periods, {}, &PeriodOfDay::endSec))->endSec)};
}

void ShowDownSingleWindow::showRounds(const std::string& fieldId) {
    const FieldInfoData* const info = Data::FieldInfoTable()->Get(fieldId);
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    const PeriodOfDay* const nearest = Data::FieldInfoTable()->GetNearestPeriod(fieldId, seconds, day);
    round->setText(nearest ? toText(nearest->round + 1) : "-");
    const auto days = FieldInfoDataExtension::GetPeriodDays(info);
    roundInfos->SetData<ShowDownSingleRoundInfo>(days, [=](DayOfWeek each, ShowDownSingleRoundInfo& row) {
        const auto [first, last] = GetStartEndRound(*info, each);
        const auto [start, end] = GetStartEndTime(*info, each);
        // The local shift can move a period into another day: one that starts on Monday at 22:00
        // begins on Tuesday for a clock three hours ahead. front() needs the day to have at least
        // one period.
        const DayOfWeek here = localDay(each, periodsOf(*info, each).front()->startSec);
        row.SetRoundInfo(here, first + 1, last + 1, start, end);
    });
}

// --- Shown and hidden ---

void ShowDownSingleWindow::onCreate() {
    SeasonWindow::onCreate();
    onClick(Btn_GameStart, [this] { EnterQueue(); });
    // The sign is a child of this window, so SetMinimized meets it among the children it hides.
    minimized = Templates::make("Ui/SmallWindowSign", object());
    minimized->setActive(false);
    onClick(minimized, [this] { SetMinimized(false); });
    onClick(waitingRoom->Btn_Minimize, [this] { SetMinimized(true); });
    setPanels({waitingRoom, rewardWidget});
    listen(GameClient::connectionLost, [this] {
        // Who was waiting, or had asked for a place without an answer yet, is to be queued again.
        // Others have nothing to resume.
        if (isActive() && (joins_ || waitingRoom->isActive() || minimized->activeSelf()))
            waitAgain<ShowDownSingleWindow>([](auto& window) { window.EnterQueue(); });
    });
}

void ShowDownSingleWindow::Show(bool show) {
    if (GameClient* const client = GameClient::Instance)
        client->SubscribePacket(this, &ShowDownSingleWindow::onPhase, show);
    // Restores the hidden parts before the base closes the panels; a waiting room that is still
    // hidden would not be found active and closed.
    SetMinimized(false);
    joins_ = false;
    SeasonWindow::Show(show);
    if (!show) return;
    setTitle("showdownsingle");
    setRule("showdownsingle1");
    RefreshInfo();
}

void ShowDownSingleWindow::SetMinimized(bool val) {
    // onFrame calls this often, so an unchanged state has to end here.
    if (minimized->activeSelf() == val) return;
    for (SceneObject* const each : object()->children()) {
        // Only the parts that are active now are remembered, so whatever was hidden before stays
        // hidden on return. The sign is still inactive at this point and does not hide itself.
        if (!val || !each->activeSelf()) continue;
        hidden_.emplace_back(each);
        each->setActive(false);
    }
    minimized->setActive(val);
    // The window's object stays active, so only its own image is switched off.
    if (auto* const ground = object()->get<Image>()) ground->setEnabled(!val);
    if (val) return;
    // The list is emptied as it is read, ready for the next time. A part may have been destroyed
    // meanwhile, hence the check.
    for (const auto& each : std::exchange(hidden_, {})) {
        if (each) each->setActive(true);
    }
    if (waitingRoom->roomId() == 0) waitingRoom->object()->setActive(false); // it has gone meanwhile
    // Catches up on redraws, which DoInvalidate skips while the window is minimized.
    Invalidate();
}

void ShowDownSingleWindow::onShowRewarInfo(bool show) {
    SeasonWindow::onShowRewarInfo(show);
    show ? openPanel(*rewardWidget) : rewardWidget->Show(false);
}

// --- What the server tells ---

void ShowDownSingleWindow::RefreshInfo() {
    // Clears what was shown of an earlier visit until the reply arrives.
    stateWidget->SetMyRanking(0, 0, false);
    fetch(this, ShowDownSingle_GetInfo(), [this](const auto& reply) { SetInfo(reply); });
}
void ShowDownSingleWindow::SetInfo(const ShowDownSingle_GetInfo::Result& info) {
    isInited = true;
    inBattle = info.inBattle;
    myRanking = info.myRanking;
    season = info.season;
    phase = info.phase;
    phaseEndSec = info.phaseEndSec;
    stateWidget->SetMyRanking(season, myRanking, inBattle);
    rewardWidget->Set(mine().showDownSingle.GetRating(season), myRanking, inBattle);
    Invalidate();
}
void ShowDownSingleWindow::onPhase(const ShowDownSingleSeasonStateNotify& notify) {
    // The season and phase apply at once. The rank is not part of the notice and stays the old one
    // until the reply.
    season = notify.season;
    phase = notify.phase;
    phaseEndSec = notify.phaseEndSec;
    Invalidate();
    fetch(this, ShowDownSingle_GetInfo(), [this](const auto& reply) { SetInfo(reply); }); // his last rank
}

std::vector<ItemType> ShowDownSingleWindow::rewards() const {
    const int32_t rating = mine().showDownSingle.GetRating(season);
    // Without a rating there is no reward, whatever the rank.
    if (rating <= 0) return {};
    return Data::LoadedTable<ShowDownSingleTable>().GetRankingRewards(static_cast<int32_t>(myRanking),
                                                                      rating);
}

void ShowDownSingleWindow::DoInvalidate() {
    // The steps below activate parts of the window, which would bring them back while only the
    // sign should be visible.
    if (minimized->activeSelf()) return;
    roundLoading->setActive(!isInited);
    roundInfos->object()->setActive(isInited);
    // Until a season is known there is nothing to judge the rest by.
    if (season == 0) return;
    stateWidget->InvalidateNow();
    const auto& fields = *Data::FieldTable()->showDownSingleFields;
    Btn_GameStart->object()->setActive(!fields.empty());
    if (!fields.empty()) {
        const std::string& id = fields.front()->id;
        InvalidateContentStatus(ContentType::Battle_ShowDownSingle, id, remainTime, nullptr, {Btn_GameStart});
        showRounds(id);
    }
    // All three conditions have to hold: the season is over, the reward is not yet claimed, and
    // the rank or rating brings one. The text beside each names what is missing.
    offer(Btn_ClaimReward, true,
          need(phase == ShowDownSingleSeasonPhase::OffSeason, "arena.claimreward.inbattlephase"),
          need(!mine().showDownSingle.IsClaimed(season), "arena.claimreward.alreadyclaimed"),
          need(!rewards().empty(), "arena.claimreward.noreward"));
}

// --- The room ---

void ShowDownSingleWindow::EnterQueue() {
    const auto& fields = *Data::FieldTable()->showDownSingleFields;
    if (fields.empty() || !ContentLocks::mayEnter(ContentType::Battle_ShowDownSingle)) return;
    DungeonQueue_Enqueue request;
    request.dungeonId = fields.front()->id;
    const auto leave = [] { NetMsgExtension::Request(DungeonQueue_Dequeue()); };
    // Stays set until the answer, so that the listener for a lost connection knows of a request
    // under way.
    joins_ = true;
    const auto answered = [=, this, id = fields.front()->id](const DungeonQueue_Enqueue::Result& room) {
        joins_ = false;
        if (room.result != DungeonQueue_Enqueue::ResultCode::Success)
            return Toast::ShowMsg(Toast::Key("dungeonqueue", toText(room.result)));
        // The server has given him a place by now, so it has to be told that he no longer wants
        // it.
        if (!isActive()) return leave(); // he has gone away meanwhile
        stayFor(BattleType::ShowDown_Single);
        waitingRoom->Set(room.roomId, id);
        openPanel(*waitingRoom);
    };
    ask(this, request, answered, [=, this](const ReqError& error) {
        // When the line is lost the wish to join is kept, for the listener in onCreate to queue
        // again. Any other error ends it.
        joins_ = isLineLost();
        // After a timeout the server may still have queued him, so he is taken out.
        if (error.errType == ReqError::Type::TimeOut) leave();
    });
}

void ShowDownSingleWindow::onFrame() {
    // Room id 0 means that the room is gone, so the whole window returns. The sound lasts while he
    // waits, be it in the open room or behind the sign.
    if (waitingRoom->roomId() == 0) SetMinimized(false);
    setFinding(waitingRoom->isActive() || minimized->activeSelf());
    SeasonWindow::onFrame();
}

// --- The rewards ---

void ShowDownSingleWindow::OnClaimReward() {
    offerReward([this](RankRewardWidget& dialog, std::function<void()> claim) {
        // The rank and rewards are those known when the dialog opens; the claim is sent only once
        // he takes them, through DoClaimReward.
        dialog.Set(myRanking, rewards(), std::move(claim));
    });
}
void ShowDownSingleWindow::DoClaimReward() {
    // The lock is asked again, as the dialog may have been open for a while.
    if (ContentLocks::mayEnter(ContentType::Battle_ShowDownSingle)) ask(this, ShowDownSingle_ClaimReward());
}

} // namespace game
