/*
 * Shows a message and, on Close, runs the caller's callback before the window goes.
 */
#include "client/app/options/AnnouncementWindow.h"

#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AnnouncementWindow, Component, tmp_labelTitle, tmp_labelMsg, Btn_Close)

void AnnouncementWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Close, [this] { Close(); });
}

void AnnouncementWindow::ShowWindow(const std::string& msg, AnnouncementWindowCallback cb) {
    resultCallback = std::move(cb);
    tmp_labelMsg->setText(msg);
    _instance = this;
}

void AnnouncementWindow::Close() {
    // The member is emptied before the call, so a callback that calls Close again does not run
    // twice.
    if (const auto callback = std::exchange(resultCallback, nullptr)) callback();
    _instance = nullptr;
    object()->destroy();
}

} // namespace game
