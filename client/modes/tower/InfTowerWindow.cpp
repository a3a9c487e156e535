/*
 * Shows the tower around a chosen floor, its reward, the player's records and the time left in the
 * week, and starts a climb. A tap on a floor goes from its button to the list, which redraws
 * itself and passes the floor to the reward widget. The window picks the floor after the last
 * cleared one when it opens and whenever that number changes. Its redraw also decides whether the
 * start button is offered.
 */
#include "client/modes/tower/InfTowerWindow.h"

#include <algorithm>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/modes/rooms/RoomAnswer.h"
#include "client/modes/tower/FloorRewards.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/modes/InfTowerTable.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/AchievementTable.h"
#include "data/rewards/RewardTable.h"
#include "messages/dungeons/InfTower.h"
#include "records/competition/InfTowerSchema.h"

namespace game {

AUTHORED(InfTowerStageBtn, Component, tmp_text, cleared, active, locked, selected, basementImg)
AUTHORED(InfTowerStageListWidget, WidgetBase, btns)
AUTHORED(InfTowerBattleWidget, WidgetBase, rewardIcon, tmp_rewardName, optional(tmp_rewardText))
AUTHORED(InfTowerWindow, BattleWindow, tmp_title, Btn_Rule, within(RuleObj, tmp_rule), stageList, title,
         noRecordTitle, highScore_thisweek, highScore, remainTimeToReset, battleWidget, Btn_Start,
         Btn_ShowReward, rewardWidget)

static const InfTowerData* floorOf(int32_t number) {
    return Data::InfTowerTable()->Get(number);
}

// --- The tower ---

void InfTowerStageBtn::onCreate() {
    onClick(this, [this] {
        if (callback) callback(stage_);
    });
}

// Floor 0 stands for no floor and hides the button. With 7 cleared, floors up to 7 show as
// cleared, 8 as active and 9 upwards as locked.
void InfTowerStageBtn::setFloor(int32_t floor) {
    stage_ = floor;
    object()->setActive(floor > 0);
    const int32_t done = InfTowerWindow::cleared();
    cleared->setActive(floor <= done);
    active->setActive(floor == done + 1);
    locked->setActive(floor > done + 1);
    basementImg->setActive(floor == 1);
    tmp_text->setText(textOf("formatstr", "floor", {floor}));
}

void InfTowerStageListWidget::onCreate() {
    for (InfTowerStageBtn* const each : btns) each->callback = [this](int32_t floor) { selectStage(floor); };
}
void InfTowerStageListWidget::selectStage(int32_t floor) {
    if (floor < 0) return;
    selected_ = floor;
    // The list redraws on its own; the listener is told afterwards, when selected() already gives
    // the new floor.
    Invalidate();
    if (stageSelected) stageSelected(floor);
}
int32_t InfTowerStageListWidget::MaxFloor() {
    return static_cast<int32_t>(Data::InfTowerTable()->GetAll().size());
}

void InfTowerStageListWidget::DoInvalidate() {
    // Counts down from the top so that the chosen floor lands on the last button but one. With six
    // buttons and floor 10 chosen they show 14 to 9. With floor 1 the last button gets 0 and is
    // hidden, as are places above the top.
    int32_t floor = selected_ + static_cast<int32_t>(btns.size()) - 2;
    for (InfTowerStageBtn* const each : btns) {
        each->setFloor(floor > MaxFloor() ? 0 : floor);
        each->selected->setActive(floor == selected_);
        --floor;
    }
}

void InfTowerBattleWidget::Set(int32_t floor) {
    stage_ = floor;
    Invalidate();
}
void InfTowerBattleWidget::DoInvalidate() {
    const InfTowerData* const floor = floorOf(stage_);
    // A floor without a row passes null on instead of a reward.
    RewardWidget::Set(floor ? Data::RewardTable()->Get(floor->reward.get()) : nullptr, rewardIcon,
                      tmp_rewardName, tmp_rewardText);
}

// --- The window ---

int32_t InfTowerWindow::cleared() {
    return mine().infTower.present() ? mine().infTower->GetCleared() : 0;
}

void InfTowerWindow::onCreate() {
    BattleWindow::onCreate();
    onClick(Btn_Start, [this] { OnStart(); });
    onClick(Btn_ShowReward, [this] { onShowRewarInfo(true); });
    // Must be in place before Show() selects a floor, or the reward widget would not hear of it.
    stageList->stageSelected = [this](int32_t floor) { battleWidget->Set(floor); };
    rewardWidget->object()->setActive(false);
    // Last among its siblings, so that it lies over them.
    rewardWidget->object()->toLast();
}

void InfTowerWindow::selectNext() {
    shownCleared_ = cleared();
    // Once the whole tower is cleared there is no next floor, and the top one stays chosen.
    stageList->selectStage(std::min(shownCleared_ + 1, InfTowerStageListWidget::MaxFloor()));
}

void InfTowerWindow::Show(bool show) {
    if (show) {
        onShowRewarInfo(false);
        selectNext();
        setRule("inftower1");
    }
    BattleWindow::Show(show);
}

void InfTowerWindow::onShowRewarInfo(bool show) {
    BattleWindow::onShowRewarInfo(show);
    // The cleared floor is set before the widget is shown, because its Show() looks up the next
    // reward from it.
    if (show) rewardWidget->Set(cleared());
    rewardWidget->Show(show);
}
// With the rewards open, the first call closes just them and returns false; the next one closes
// the window.
bool InfTowerWindow::Close() {
    if (!rewardWidget->isActive()) return BattleWindow::Close();
    onShowRewarInfo(false);
    return false;
}

// The highest floor ever.
static int32_t best() {
    const AchievementData* const row =
        Data::AchievementTable()->GetAchievementByType(AchievementTaskType::InfTowerMaxLevel);
    return row ? mine().achievement.getProgress(row->GetId()) : 0;
}

void InfTowerWindow::DoInvalidate() {
    // The cleared floor can change while the window is open, by a new week for instance. As long
    // as it does not, the floor the player has chosen is left alone. Open rewards are shown again
    // to follow the new number.
    if (shownCleared_ != cleared()) {
        selectNext();
        if (rewardWidget->isActive()) onShowRewarInfo(true);
    }
    stageList->InvalidateNow();
    const int32_t done = cleared(), record = best();
    const bool hasNext = floorOf(done + 1) != nullptr;
    title->object()->setActive(done > 0);
    noRecordTitle->setActive(done == 0);
    // With 7 cleared and a floor 8 in the table the title tells of 8; at the top it tells of the
    // cleared floor itself.
    title->setText(textOf("InfTowerWindow", hasNext ? "next" : "top", {hasNext ? done + 1 : done}));
    highScore_thisweek->setText(done > 0 ? toText(done) : "-");
    highScore->setText(record != 0 ? toText(record) : "-");
    showClosing();
}

void InfTowerWindow::showClosing() {
    const uint32_t reset = TimeUtil::getNextGameWeekUSec();
    // The tower shuts ahead of the weekly reset: a reset at 100000 and a duration of 3600 give
    // 96400. Until then the label counts to the closing, afterwards to the reset.
    const uint32_t closing = reset - static_cast<uint32_t>(Data::GameParameters()->infTowerForbidenDuration);
    const bool isOpen = TimeUtil::isNotReach(closing);
    if (isOpen) {
        UITimeUpdater::SetRemainTime(remainTimeToReset, closing, false, false);
    } else {
        UITimeUpdater::SetRemainTimePlane(remainTimeToReset, reset, false, "!!!!!");
    }
    // The next redraw is due at whichever moment the label counts to, so the button and the label
    // switch over by themselves.
    InvalidateAt(isOpen ? closing : reset);
    // Two conditions, each with its own message: a floor must be left to climb, and the tower must
    // be open.
    offer(Btn_Start, true, need(floorOf(cleared() + 1), "inftower.allcleared"),
          need(isOpen, "inftower.notavailable"));
}

void InfTowerWindow::OnStart() {
    if (ContentLocks::mayEnter(ContentType::Battle_InfTower)) ask(this, NetMsg::InfTower_StartBattle());
}

void InfTowerWindow::OnJoinQueue() {
    const InfTowerDungeonData* const first = Data::FieldTable()->findInfTower(0);
    if (!first) return;
    NetMsg::DungeonQueue_Enqueue request;
    request.dungeonId = first->id;
    // The request belongs to the window manager, and the lambda holds a copy of the id and nothing
    // of this window, so the answer does not depend on it.
    ask(WindowManager::instance(), request,
        [id = first->id](const NetMsg::DungeonQueue_Enqueue::Result& room) { showRoom(room, id); });
}

} // namespace game
