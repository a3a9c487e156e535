/*
 * Asks one question at a time in a box that is reused. The public functions find the text, show
 * sets captions, buttons and callback and brings the box up, and a press ends in answer, which
 * hides it and passes on yes or no. Showing another question before an answer replaces the earlier
 * callback without calling it.
 */
#include "client/ui/messages/LoginMessageWindow.h"

#include "client/assets/text/LocalData.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/Attention.h"
#include "core/text/FormatValues.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginMessageWindow, Component, txtTitle, msgText, Btn_Ok, Btn_Yes, Btn_No, Btn_Close,
         optional(txtOk), optional(txtYes), optional(txtNo))

void LoginMessageWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Ok, [this] { OnOk(); });
    GUIHelper::AddButtonHandler(Btn_Yes, [this] { OnYes(); });
    GUIHelper::AddButtonHandler(Btn_No, [this] { OnNo(); });
    GUIHelper::AddButtonHandler(Btn_Close, [this] { OnNo(); });
    object()->add<EnterKey>()->buttons = {Btn_Ok, Btn_Yes};
}

void LoginMessageWindow::answer(bool yes) {
    object()->setActive(false);
    // The box is hidden and the member emptied before the call, so the callback can ask the next
    // question at once and its new callback is kept.
    if (const auto callback = std::exchange(callback_, nullptr)) callback(yes);
}

void LoginMessageWindow::show(bool yesNo, const std::string& text, Callback callback) {
    const auto caption = [](Label* label, const char* name) {
        GUIHelper::setText(label, LocalStringMgr::GetBuiltInMsg(std::string("loginmessagewindow.") + name));
    };
    // The captions come from the built-in messages even when LocalStringMgr exists; this one has
    // the key "loginmessagewindow.title".
    caption(txtTitle, "title");
    caption(txtOk, "ok");
    caption(txtYes, "yes");
    caption(txtNo, "no");
    Btn_Ok->object()->setActive(!yesNo);
    // Either Ok stands alone or these three appear together, where Close answers like No.
    for (const auto& each : {Btn_Yes, Btn_No, Btn_Close}) each->object()->setActive(yesNo);
    msgText->setText(LocalData::ParseLocalizedString(text));
    callback_ = std::move(callback);
    Attention::comesUp(*object());
    object()->setActive(true);
    object()->toLast();
}

// Before the game has texts, a few are built in.
static std::string textOf(const std::string& category, const std::string& key,
                          const LoginMessageWindow::Args& args) {
    if (LocalStringMgr::Instance) return LocalStringMgr::getFormat(category, key, args);
    const std::string text = LocalStringMgr::GetBuiltInMsg(key);
    return args.empty() ? text : formatValues(text, args);
}

void LoginMessageWindow::Show(const std::string& key, Callback callback, const Args& msgargs) {
    show(false, textOf("messagewindow", key, msgargs), std::move(callback));
}

void LoginMessageWindow::ShowYesNo(const std::string& key, Callback callback, const Args& msgargs) {
    show(true, textOf("messagewindow", key, msgargs), std::move(callback));
}

void LoginMessageWindow::ShowError(const std::string& key, Callback callback, const Args& msgargs) {
    // Without LocalStringMgr the key cannot be checked here, so it counts as known and its
    // built-in message is used.
    const bool known = !LocalStringMgr::Instance || LocalStringMgr::hasString("errormsgs", key);
    std::string text = textOf("errormsgs", known ? key : "LoginFailError", msgargs);
    // For an unknown key "abc" the box shows the general login error and, on a line below, abc in
    // small print.
    if (!known) text += "\n<size=16>" + key + "</size>";
    show(false, text, std::move(callback));
}

void LoginMessageWindow::ShowErrorMsg(const std::string& msg, Callback callback) {
    if (msg.empty())
        return ShowError("signin.closed", std::move(callback)); // without a word of the operators
    show(false, msg, std::move(callback));
}

} // namespace game
