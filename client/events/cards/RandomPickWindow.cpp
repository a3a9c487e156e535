/*
 * Switches between the start page and the table of one event, and sees to it that the player does
 * not leave the table unasked. The pages know nothing of each other: they call back into select,
 * which alone sets the current page and shows or hides both. Closing from the table goes through a
 * question, and hiding the window from there tells the server.
 */
#include "client/events/cards/RandomPickWindow.h"

#include "client/battle/control/quests/QuestManager.h"
#include "client/news/events/EventGameManager.h"
#include "client/ui/windows/Window.h"
#include "messages/eventgames/RandomPick.h"

namespace game {

AUTHORED(RandomPickWindow, WidgetWindow, startWidget, playWidget)

void RandomPickWindow::onCreate() {
    startWidget->openPlayWidget = [this] { select(SelectedWidget::PlayWidget); };
    playWidget->openStartWidget = [this] { select(SelectedWidget::StartWidget); };
}

void RandomPickWindow::Show(bool show) {
    if (show) {
        const auto eventId = getParam<uint64_t>();
        const auto game = EventGameManager::Instance->FindEventGame<EventGameHandlerRandomPick>(eventId);
        // The pages need their game before select shows them, for the start page asks the server
        // as soon as it is shown.
        startWidget->SetData(game);
        playWidget->SetData(game);
        QuestManager::instance().DeactivateQuest();
        eventId_ = eventId;
    }
    WidgetWindow::Show(show);
    select(show ? SelectedWidget::StartWidget : SelectedWidget::None);
}

void RandomPickWindow::select(SelectedWidget page) {
    // Has to be worked out before selected_ is overwritten. Going from the table back to the start
    // page does not count, as that page sends the same request itself when it is shown.
    const bool leavesTable = selected_ == SelectedWidget::PlayWidget && page == SelectedWidget::None;
    selected_ = page;
    RefreshWidgets();
    if (leavesTable) leave();
}
void RandomPickWindow::RefreshWidgets() {
    startWidget->Show(selected_ == SelectedWidget::StartWidget);
    playWidget->Show(selected_ == SelectedWidget::PlayWidget);
}

// Leaves the table: the server gives the player what is still his there.
void RandomPickWindow::leave() {
    NetMsg::RandomPickTicketInfo request;
    request.eventId = eventId_;
    NetMsgExtension::Request(request);
}

void RandomPickWindow::DoInvalidate() {
    startWidget->Invalidate();
    playWidget->Invalidate();
}

bool RandomPickWindow::Close() {
    if (selected_ != SelectedWidget::PlayWidget) return WidgetWindow::Close();
    const bool hasWon = playWidget->hasWon();
    const auto answered = [self = Ref(this), hasWon](MessageWindowResultType answer) {
        // The question may outlive the window.
        if (!self || answer != MessageWindowResultType::Yes) return;
        // The question was about what he leaves there. If that has changed meanwhile, he is asked again.
        self->playWidget->hasWon() == hasWon ? self->WidgetWindow::Close() : self->Close();
    };
    MessageWindow::ShowYesNo(hasWon ? "randompick_pickconfirm" : "randompick_closeconfirm", answered);
    // The window stays open for now; a yes closes it later through the base class, which skips the
    // question.
    return false;
}

} // namespace game
