/*
 * Shows the terms set for the running build stage and keeps the confirm button locked until both
 * boxes are ticked. Show finds the setting and loads the window, ShowWindow wires it up, and each
 * press on a box goes through OnCheck to refresh. OnConfirm stores nothing: that the window is
 * gone is the only sign of consent given here.
 */
#include "client/app/options/EulaWindow.h"

#include "client/app/helpers/LoadUI.h"
#include "client/app/options/EulaSettingData.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/web/VexaWebWindow.h"
#include "core/settings/BuildSetting.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(EulaWindow, Component, message, chkAgreeEula, chkAgreePrivacy, Btn_ShowEula, Btn_ShowPrivacy,
         Btn_Confirm)

EulaWindow* EulaWindow::Show() {
    const EulaSetting* const setting =
        EulaSettingData::Instance().FindEulaSetting(BuildSetting::runtimeStage());
    EulaWindow* const window = setting ? LoadUI<EulaWindow>("ui/EulaWindow") : nullptr;
    if (window) window->ShowWindow(*setting);
    return window;
}

void EulaWindow::ShowWindow(const EulaSetting& setting) {
    _instance = this;
    for (TabMenu* const box : {chkAgreeEula.get(), chkAgreePrivacy.get()}) {
        box->setSelected(false);
        box->callback = [this](TabMenu& pressed) { OnCheck(pressed); };
    }
    // Copied because the buttons need them long after this call, when the setting may be gone.
    urlEula_ = setting.urlEula;
    urlPrivacy_ = setting.urlPrivacy;
    GUIHelper::AddButtonHandler(Btn_ShowEula, [this] { OnShowEula(); });
    GUIHelper::AddButtonHandler(Btn_ShowPrivacy, [this] { OnShowPrivacy(); });
    GUIHelper::AddButtonHandler(Btn_Confirm, [this] { OnConfirm(); });
    message->setText(LocalStringMgr::getString(setting.messageCategory, setting.messageKey));
    // Both boxes were just cleared, so this locks the confirm button from the start.
    refresh();
}

void EulaWindow::openProcess(const std::string& url) {
    if (!url.empty()) VexaWebWindow::ShowWeb(url);
}

void EulaWindow::refresh() {
    GUIHelper::SetInteractable(Btn_Confirm, chkAgreeEula->selected() && chkAgreePrivacy->selected());
}
void EulaWindow::OnCheck(TabMenu& box) {
    // The toggling is done here, and before refresh, which reads both boxes.
    box.setSelected(!box.selected());
    refresh();
}
void EulaWindow::OnConfirm() {
    _instance = nullptr;
    object()->destroy();
}

} // namespace game
