/*
 * Remembers the last question asked, so that close shuts the message window only while that
 * question is the one showing, and leaves any other window open.
 */
#include "client/battle/scenes/LeaveQuestion.h"

#include "client/ui/messages/MessageWindow.h"

namespace game {

static Ref<MessageWindow> question;

void LeaveQuestion::ask(const std::string& text, std::function<void()> onYes) {
    question = MessageWindow::ShowYesNo(text, [onYes = std::move(onYes)](MessageWindowResultType answer) {
        if (answer == MessageWindowResultType::Yes) onYes();
    });
}

void LeaveQuestion::close() {
    if (question && question == MessageWindow::GetMessageWindow()) MessageWindow::CloseWnd();
}

} // namespace game
