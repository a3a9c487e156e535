/*
 * Edits one text and reports the outcome through the two callbacks given to Set. Confirm, Enter,
 * Delete and closing all end in one of them, and each is emptied before it is called, so it runs
 * at most once for each Set.
 */
#include "client/social/chat/MacroChatEditor.h"

#include "client/assets/text/BadWordChecker.h"
#include "client/social/chat/ChatClient.h"
#include "client/ui/windows/Window.h"
#include "core/definitions/TextLength.h"

namespace game {

AUTHORED(MacroChatEditor, WidgetBase, InputField, Btn_Confirm, Btn_Delete)

// Only the Enter key completes an edit. It also ends when a button is pressed, and then the button decides.
void MacroChatEditor::onCreate() {
    InputField->limit = TextLength::Chat;
    listen(InputField->changed, [this](const std::string&) { GUIHelper::RemoveTagOfInput(InputField); });
    listen(InputField->editEnded, [this](const std::string&, TextInput::End end) {
        if (end == TextInput::End::Enter) onEditComplete();
    });
    onClick(Btn_Confirm, [this] { OnConfirm(); });
    onClick(Btn_Delete, [this] { OnDelete(); });
    onClick(object(), [this] {
        if (!InputField->editing()) OnSend(); // else it was a tap on the field
    });
}

void MacroChatEditor::Set(const std::string& msg, std::function<void(const std::string&)> onChange,
                          std::function<void()> onDelete) {
    onChange_ = std::move(onChange);
    onDelete_ = std::move(onDelete);
    msg_ = msg;
    InputField->setQuietly(msg);
}

void MacroChatEditor::OnConfirm() {
    InputField->text().empty() ? OnDelete() : onEditComplete();
}

void MacroChatEditor::onEditComplete() {
    const std::string msg = InputField->text();
    // A refused text leaves onChange_ in place, so the player can correct it and confirm again.
    if (BadWordChecker::Instance && BadWordChecker::Instance->checkBadWordChat(msg)) {
        return Toast::ShowMsg(Toast::Key("badword.checked"));
    }
    // Emptied first because the callback may hide the editor, and onDisable would then report the
    // change a second time.
    if (const auto changed = std::exchange(onChange_, {})) changed(msg);
}

void MacroChatEditor::OnDelete() {
    onChange_ = {}; // another line moves up to its place
    if (const auto deleted = std::exchange(onDelete_, {})) deleted();
}

void MacroChatEditor::OnSend() const {
    if (!msg_.empty() && ChatClient::Instance) ChatClient::Instance->sendChat(ChatType::Public, msg_);
}

// Reports the text when no button or Enter has done so. There is no word check with a message
// here; MacroChatWidget converts such words when it stores the line.
void MacroChatEditor::onDisable() {
    onDelete_ = {};
    if (const auto changed = std::exchange(onChange_, {})) changed(InputField->text());
}

} // namespace game
