/*
 * Runs the window around the board games: it lists the active events, shows one of them in a
 * widget and puts the reward of a lap over it. Showing the window rebuilds the list, picks the
 * first event and then selects it, which fetches the widget and hooks up its callbacks. The widget
 * reports back through these with a reward, a null reward or a fault. While it is in a move,
 * neither closing nor changing the tab is allowed.
 */
#include "client/events/boardgame/ZozeZizaraEventWindow.h"

#include <algorithm>

#include "client/events/boardgame/ZozeZizaraEventData.h"
#include "client/events/pages/EventDataTab.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/news/events/EventGameManager.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {

AUTHORED(ZozeZizaraEventWindow, WidgetWindow, rows<EventDataTab>(tabGrid), gameTitle, noEventMsg,
         widgetParent, within(rewardResultObj, rewardGrid, nothingFound, rewardReceiveButton))

using EngineHelper::setActive;

static constexpr auto kind = EventDataType::EventGame_ZozeZizara;

void ZozeZizaraEventWindow::onCreate() {
    onClick(rewardReceiveButton, [this] {
        if (widget_) widget_->OnClickRewardReceiveButton();
    });
}

void ZozeZizaraEventWindow::Show(bool show) {
    // Done on showing and on hiding alike, so a reward panel from an earlier visit never greets
    // the player.
    setActive(rewardResultObj, false);
    if (show) {
        RefreshList();
    } else if (widget_) {
        widget_->Show(false);
    }
    WidgetWindow::Show(show);
    // Selecting comes last because it can fail, and a failure closes the window: the base Show
    // must not run after that Close.
    if (show) SelectEventData(selectedEventId_);
}

bool ZozeZizaraEventWindow::Close() {
    if (!widget_ || !widget_->IsMoveProcess()) return WidgetWindow::Close();
    // The close is refused in both cases, but with the reward panel up there is no message about a
    // running move.
    if (!rewardResultObj->activeSelf()) Toast::ShowMsg(Toast::Key("zozezizara.is_move_progress"));
    return false;
}

void ZozeZizaraEventWindow::DoInvalidate() {
    tabGrid->Refresh(true);
    if (widget_) widget_->Invalidate();
}

// --- The games ---

void ZozeZizaraEventWindow::RefreshList() {
    const auto* const games = EventGameManager::Instance.get();
    events_ = games ? games->FindActivatedEventInfoList(kind).get() : EventGameManager::Events();
    // The manager is only touched for an entry of the list, and without a manager the list is
    // empty.
    std::erase_if(events_, [=](const auto& event) {
        const auto game = games->FindEventGame<EventGameHandlerZozeZizara>(event->eventId);
        return !game || !game->IsActive();
    });
    // The highest id comes first and is the one selected: ids 7, 12 and 9 become 12, 9, 7, and 12
    // opens.
    std::ranges::sort(events_, std::greater(), &EventDataInfo::eventId);
    selectedEventId_ = events_.empty() ? 0 : events_.front()->eventId;
    setActive(noEventMsg, events_.empty());
    setActive(tabGrid, events_.size() > 1);
    setActive(gameTitle, events_.size() == 1);
    if (!events_.empty()) gameTitle->setText(events_.front()->GetTitle());
    tabGrid->SetData(this, true);
}

void ZozeZizaraEventWindow::Set(int32_t idx, SceneObject& tab, bool) {
    const uint64_t eventId = events_[static_cast<std::size_t>(idx)]->eventId;
    // The tab keeps this callback, so it holds a checked reference instead of a bare pointer to
    // the window.
    const auto select = [self = Ref(this)](uint64_t id) {
        if (self) self->SelectEventData(id);
    };
    tab.need<EventDataTab>().Set(eventId, eventId == selectedEventId_, select, kind);
}

void ZozeZizaraEventWindow::SelectEventData(uint64_t eventId) {
    if (widget_ && widget_->IsMoveProcess()) return Toast::ShowMsg(Toast::Key("zozezizara.is_move_progress"));
    // RefreshList leaves 0 when no game runs. Then noEventMsg is all there is to show, and that is
    // no fault.
    if (eventId == 0) return;
    const auto game = EventGameManager::Instance->FindEventGame<EventGameHandlerZozeZizara>(eventId);
    const auto fail = [this](const char* error) {
        Logger::Error(error);
        reportFault(error);
    };
    if (!game) return fail("ZozeZizaraEventWindow - Wrong eventId");
    widget_ = ZozeZizaraEventData::Instance().GetZozeZizaraData(game->GetInfo().checkValue, widgetParent);
    if (!widget_) return fail("ZozeZizaraEventWindow - Can't find widget");
    selectedEventId_ = eventId;
    widget_->selectedEventId = eventId;
    widget_->onReward = [self = Ref(this)](const std::shared_ptr<RewardInfo>& reward) {
        if (self) self->showReward(reward.get());
    };
    widget_->onFault = [self = Ref(this)](const std::string& error) {
        if (self) self->reportFault(error);
    };
    // Tabs compare their event with selectedEventId_ when they are set, so they are redrawn after
    // it has changed.
    tabGrid->Refresh(true);
    widget_->Show(true);
}

// An empty text means that this game is over: the window goes on with the other ones.
void ZozeZizaraEventWindow::reportFault(const std::string& error) {
    if (!error.empty()) {
        Toast::ShowMsg(error);
        Close();
        return;
    }
    if (widget_) widget_->Show(false);
    // Dropped before the next selection, as SelectEventData refuses to change while the current
    // widget is still in a move.
    widget_ = nullptr;
    RefreshList();
    SelectEventData(selectedEventId_);
}

// --- The end of a lap ---

void ZozeZizaraEventWindow::showReward(const RewardInfo* reward) {
    setActive(rewardResultObj, reward != nullptr);
    if (!reward) return;
    const bool isEmpty = RewardInfoUtil::IsEmpty(reward, RewardFlag::All);
    setActive(nothingFound, isEmpty);
    setActive(rewardGrid, !isEmpty);
    RewardWidget::Set(reward, rewardGrid, RewardWidget::GridOption::All, true);
}

} // namespace game
