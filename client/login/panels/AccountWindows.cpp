/*
 * Small windows for signing in that report back through a callback. A button takes its window down
 * and passes on the answer, if a callback was given. LoginAccountWindow and FacebookLoginWindow
 * are loaded by their own static Show, whereas the caller of AccountConfirmWindow fills an
 * instance through ShowWindow.
 */
#include "client/login/panels/AccountWindows.h"

#include "client/app/helpers/LoadUI.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/text/Utf16.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AccountConfirmWindow, Component, tmp_labelId, tmp_labelPw, Btn_Ok, Btn_Cancel)
AUTHORED(LoginAccountWindow, Component, tmp_labelId, tmp_labelPw, Btn_Cancel)
AUTHORED(FacebookLoginWindow, Component, Btn_Close)

void AccountConfirmWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Ok, [this] { Close(true); });
    GUIHelper::AddButtonHandler(Btn_Cancel, [this] { Close(false); });
}
void AccountConfirmWindow::ShowWindow(const std::string& id, const std::string& pw, Callback cb) {
    resultCallback_ = std::move(cb);
    tmp_labelId->setText(id);
    // One star for each UTF-16 unit rather than each byte: "né" has three bytes in UTF-8 but shows
    // two stars.
    tmp_labelPw->setText(std::string(toUtf16(pw).size(), '*'));
}
void AccountConfirmWindow::Close(bool yes) {
    object()->destroy();
    if (resultCallback_) resultCallback_(yes);
}

void LoginAccountWindow::Show(Callback callback) {
    if (auto* const window = LoadUI<LoginAccountWindow>("Ui/Login_LoginID")) {
        window->resultCallback_ = std::move(callback);
    }
}
void LoginAccountWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Cancel, [this] {
        object()->destroy();
        // Here true means cancelled, the reverse of AccountConfirmWindow, where it means
        // agreement.
        if (resultCallback_) resultCallback_(true);
    });
}

void FacebookLoginWindow::Show(std::function<void()> callback) {
    if (auto* const window = LoadUI<FacebookLoginWindow>("Ui/Facebook_Login")) {
        window->callback_ = std::move(callback);
    }
}
void FacebookLoginWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Close, [this] {
        object()->destroy();
        if (callback_) callback_();
    });
}

} // namespace game
