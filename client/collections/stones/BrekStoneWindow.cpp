/*
 * Ties the tabs, the list, the detail and the panels over them together. Show fills the tabs, and
 * a tab change or a click in the list leads to a redraw. DoInvalidate first removes the stones
 * whose time is over, then sets the list, and then passes the list's selection to the detail; the
 * order matters, since each step reads what the one before has settled. It also asks for the next
 * redraw, so that periods end on screen without any input.
 */
#include "client/collections/stones/BrekStoneWindow.h"

#include "client/collections/BrekStoneDescTool.h"
#include "client/collections/stones/BrekStoneBuffListWidget.h"
#include "client/collections/stones/BrekStoneCompletedCountWidget.h"
#include "client/collections/stones/BrekStoneDetailWidget.h"
#include "client/collections/stones/BrekStoneListFilterWidget.h"
#include "client/collections/stones/BrekStoneListWidget.h"
#include "client/news/NotifierManager.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "state/collections/Collecting.h"

namespace game {

AUTHORED(BrekStoneWindow, WidgetWindow, list, detail, buffDetailList, completedCount, optional(filterWidget),
         Btn_ShowBuffList, Btn_ShowCompletedCount, optional(Btn_Filter), tabs, completedNums)

std::string BrekStoneWindow::TabData::getText() const {
    return BrekStoneDescTool::BuildTypeName(type);
}

void BrekStoneWindow::onCreate() {
    onClick(Btn_ShowBuffList, [this] { OnShowBuffList(); });
    onClick(Btn_ShowCompletedCount, [this] { OnShowCompletedCount(); });
    onClick(Btn_Filter, [this] {
        if (filterWidget) filterWidget->Show(true);
    });
    for (WidgetBase* const each :
         {static_cast<WidgetBase*>(filterWidget), static_cast<WidgetBase*>(completedCount)}) {
        // The pointer is captured by value, since the handler outlives the loop. The filter may be
        // absent, hence the test.
        if (each) InnerPanel::on(each, [each] { each->Close(); });
    }
}

void BrekStoneWindow::Show(bool show) {
    if (show) {
        // The panels are hidden each time the window opens, whatever state it was left in.
        buffDetailList->Show(false);
        completedCount->Show(false);
        if (filterWidget) filterWidget->Show(false);
        std::vector<std::shared_ptr<TabData>> all;
        for (const BrekStoneTabType type : EnumUtil<BrekStoneTabType>::GetValues())
            all.push_back(std::make_shared<TabData>(type));
        // preSelType is not reset on closing, so the window opens again at the tab that was used
        // last.
        tabs->init<TabData>([this](const auto& tab) { OnTabChanged(tab->type); },
                            static_cast<int32_t>(preSelType), all);
    }
    WidgetWindow::Show(show);
}

void BrekStoneWindow::OnTabChanged(BrekStoneTabType type) {
    preSelType = type;
    // Another tab lists other stones, so the old scroll position would mean nothing there.
    list->grid->setPos(0);
    Invalidate();
}

// --- What it shows ---

void BrekStoneWindow::DoInvalidate() {
    if (!Session::getTeamInfo()) return;
    InvalidatePeriodicBrekStone();
    list->Set(preSelType, [this](const BrekStoneData& data) { OnListClicked(data); });
    detail->Set(list->selected());
    buffDetailList->DoInvalidate();
    GUIHelper::setFormat(completedNums, mine().getPerfectBrekStoneCount(),
                         Data::LoadedTable<BrekStoneTable>().Count());
    if (completedCount->isActive()) completedCount->DoInvalidate();
    NotifierManager::Notify(NotifyType::BrekStone);
    WidgetWindow::DoInvalidate();
}

void BrekStoneWindow::InvalidatePeriodicBrekStone() {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const uint32_t next = Collecting::removeEnded(mine().collection, now);
    // 0 means that no remaining stone has an end to wait for.
    if (next != 0) InvalidateAt(next);
    // This is the next multiple of 60 after now: at 130 it is 130 - 10 + 60 = 180. At 120 it is
    // also 180, so the time asked for is never now itself, which would redraw without pause.
    InvalidateAt(now - now % 60 + 60); // events begin and end, too
}

void BrekStoneWindow::OnListClicked(const BrekStoneData& data) {
    detail->Set(&data);
    buffDetailList->Close();
    completedCount->Close();
    // The list has selected the stone before it calls here, so the redraw finds it through
    // selected() and keeps it in the detail.
    DoInvalidate();
}

// --- What lies over it ---

void BrekStoneWindow::OnShowBuffList() {
    // The other panel is hidden first, so that the two buttons do not leave both open. A second
    // press on the same button closes its panel.
    completedCount->Show(false);
    buffDetailList->Show(!buffDetailList->isActive());
}
void BrekStoneWindow::OnShowCompletedCount() {
    buffDetailList->Show(false);
    completedCount->Show(!completedCount->isActive());
}

bool BrekStoneWindow::Close() {
    if (!buffDetailList->isActive()) return WidgetWindow::Close();
    buffDetailList->Close();
    // Only the buff list was closed and the window stays, which false tells the caller. The next
    // call then reaches WidgetWindow::Close.
    return false;
}

} // namespace game
