/*
 * Turns keys into texts and shows them in one strip per class, which is loaded for the first
 * message and then reused.
 */
#include "client/ui/toasts/Toast.h"

#include "client/app/helpers/LoadUI.h"
#include "client/assets/text/LocalStringMgr.h"

namespace game {

AUTHORED(Toast, FadingStrip, textUILabel)
AUTHORED(SplashMessage, FadingStrip, msgText)

const ToastKey ToastKey::Null;

static std::string textOf(const ToastKey& key) {
    // A null key becomes an empty text, for which ShowMsg returns before it loads a strip.
    if (!key) return {};
    return LocalStringMgr::getFormat(key.category.empty() ? "toasts" : key.category, key.key, key.param);
}

void Toast::ShowMsg(const ToastKey& key) {
    ShowMsg(textOf(key));
}

void Toast::ShowMsg(const std::string& msg) {
    if (msg.empty()) return;
    if (!instance_) instance_ = LoadUI<Toast>("Ui/Toast");
    if (instance_) instance_->show(*instance_->textUILabel, msg);
}

void Toast::SkipToast() {
    // Only the root is switched off; show() switches it on again for the next message.
    if (instance_) instance_->root->object()->setActive(false);
}

bool Toast::isShown() {
    return instance_ && instance_->root->object()->active();
}

void SplashMessage::ShowMsg(const ToastKey& key) {
    ShowMsg(textOf(key));
}

void SplashMessage::ShowMsg(const std::string& msg) {
    if (msg.empty()) return;
    // Loaded again if the strip has been destroyed since; loading may also give none.
    if (!instance_) instance_ = LoadUI<SplashMessage>("Ui/SplashMessage");
    if (instance_) instance_->show(*instance_->msgText, msg);
}

} // namespace game
