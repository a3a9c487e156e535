/*
 * Runs the common frame of windows from which battles are entered: two tabs that exclude each
 * other, closing in two steps, and buttons that depend on opening hours and tickets. Tab clicks go
 * through onTabChange, which sets both tabs first and then shows or hides what belongs to them.
 * Once InvalidateContentStatus has met a field with opening hours, onFrame marks the window for
 * redrawing whenever the second changes.
 */
#include "client/modes/BattleWindow.h"

#include <utility>

#include "client/hud/MainMenuWindow.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/time/TimeStringUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/quests/ContentsUnlockTable.h"
#include "engine/look/AutoLayout.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(BattleWindow, WidgetWindow, optional(tmp_title), optional(Btn_Rule), optional(Btn_RewardInfo),
         optional(RuleObj), optional(tmp_rule))

// --- The frame ---

// Without a template it still has a sign to close it.
void BattleWindow::onCreate() {
    SceneObject* const sign =
        object()->get<AutoLayout>() ? Templates::make("Ui/CloseWindowSign", object()) : nullptr;
    if (sign) sign->name = "Btn_Close";
    for (TabMenu* const each : {Btn_Rule.get(), Btn_RewardInfo.get()}) {
        if (each) each->callback = [this](TabMenu& tab) { onTabChange(&tab); };
    }
}

void BattleWindow::Show(bool show) {
    if (show) {
        // onTabChange gives up without Btn_Rule, so the rules are hidden here first for windows
        // that have no such tab.
        onShowRule(false);
        onTabChange(nullptr);
    }
    WidgetWindow::Show(show);
}

void BattleWindow::onTabChange(const TabMenu* tab) {
    if (!Btn_Rule) return;
    for (TabMenu* const each : {Btn_Rule.get(), Btn_RewardInfo.get()}) {
        // At most one tab ends up selected. A click on an open tab finds it already selected, so
        // it gets false and closes; the other gets false because it was not clicked.
        if (each) each->setSelected(tab == each && !each->selected());
    }
    if (Btn_RewardInfo) onShowRewarInfo(Btn_RewardInfo->selected());
    onShowRule(Btn_Rule->selected());
}

void BattleWindow::onShowRewarInfo(bool show) {
    if (show) EngineHelper::setActive(RuleObj, false);
}
void BattleWindow::onShowRule(bool show) {
    if (show) onShowRewarInfo(false);
    EngineHelper::setActive(RuleObj, show);
}

void BattleWindow::nameWaysToRooms(Button& create, Button& join) {
    GUIHelper::setText(create.object()->getInTree<Label>(true), textOf("rooms", "create"));
    GUIHelper::setText(join.object()->getInTree<Label>(true), textOf("rooms", "join"));
}

void BattleWindow::setTitle(const std::string& fieldId) {
    GUIHelper::setText(tmp_title, FieldDescTool::buildFieldName(fieldId));
}
void BattleWindow::setRule(const std::string& dungeonId) {
    GUIHelper::setText(tmp_rule, FieldDescTool::buildDungeonDesc(dungeonId));
}

bool BattleWindow::Close() {
    // With the rules open, this call only folds them up and closeCallback is not asked; the next
    // call reaches the callback and then the window itself.
    if (RuleObj && RuleObj->active()) {
        if (Btn_Rule) Btn_Rule->setSelected(false);
        onShowRule(false);
        return false;
    }
    if (closeCallback && closeCallback()) return false;
    if (Btn_Rule) Btn_Rule->setSelected(false);
    return WidgetWindow::Close();
}
// Has the main menu close the window if it is shown there, so that the menu shows again what it had hidden.
void BattleWindow::OnCloseClicked() {
    MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false);
    if (menu && menu->GetBattleWindow() == this) {
        menu->CloseBattleWindow(false);
    } else {
        Close();
    }
}

// --- What the player can do there now ---

void BattleWindow::SelectField(const std::string& fieldId) {
    if (const FieldData* const field = Data::FieldTable()->Get(fieldId)) SelectField(*field);
}

void BattleWindow::onFrame() {
    // Until a field with opening hours has been shown, now is simply the last value and nothing is
    // invalidated. Afterwards all frames within second 3600 cause one redraw, and 3601 the next;
    // testing for a difference also covers the jump back when a new day starts.
    const int32_t now = needsUpdateRemainSec ? TimeUtil::getSecsOfDay().first : lastSecsUpdated;
    if (std::exchange(lastSecsUpdated, now) != now) invalidated = true;
    WidgetWindow::onFrame();
}

static void showTickets(Label* label, const ContentsUnlockData& row, int32_t remain) {
    // A mode without a ticket allowance leaves the label as it is, which matters when the same
    // label also shows the time.
    if (row.defaultTickets <= 0) return;
    if (row.ticketType == TicketType::Time)
        GUIHelper::setText(label, TimeStringUtil::GetTimeString(remain, TimeStringUtil::fmtStr.plain));
    if (row.ticketType == TicketType::Entrance)
        GUIHelper::setText(label, format("{0}/{1}", remain, row.defaultTickets));
}

void BattleWindow::InvalidateContentStatus(ContentType contentType, const std::string& fieldId,
                                           Label* remainTime, Label* remainTickets,
                                           std::initializer_list<Button*> btns) {
    // Holds one reason at most, and a later one replaces an earlier: outside the opening hours and
    // with 0 of 3 entrance tickets left, the toast is about the tickets. Empty means that he may
    // enter.
    std::string lacks; // a key of "toasts"
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    if (const FieldInfoData* const info = Data::FieldInfoTable()->Get(fieldId)) {
        const auto times = FieldInfoDataExtension::GetRemainSecsToStart(info, seconds, day);
        if (times) {
            UITimeUpdater::SetContentTime(remainTime, times->inPeriod, times->secsToStart, times->secsToEnd,
                                          false);
            needsUpdateRemainSec = true;
        } else {
            UITimeUpdater::Stop(remainTime); // that of the field before
            GUIHelper::setText(remainTime, "-");
        }
        if (!FieldInfoDataExtension::IsAvailableTime2(info, seconds, day)) lacks = "notavailable_period";
    }
    if (const ContentsUnlockData* const row = Data::GetTable<ContentsUnlockTable>()->Get(contentType)) {
        const int32_t remain = mine().GetTicketRemain(contentType, TimeUtil::getGameDay());
        showTickets(remainTickets, *row, remain);
        // Has to stand before the ticket checks, as it drops only the reason of the opening hours;
        // without tickets the buttons stay disabled.
        if (contentType == ContentType::Battle_BossDungeon) lacks.clear(); // parties gather at any time
        if (remain == 0 && row->ticketType == TicketType::Entrance) lacks = "insufficient_ticket";
        if (remain == 0 && row->ticketType == TicketType::Time) lacks = "insufficient_ticket_time";
    }
    for (Button* const each : btns) {
        GUIHelper::SetInteractable(each, lacks.empty(), lacks.empty() ? ToastKey() : Toast::Key(lacks));
    }
}

} // namespace game
