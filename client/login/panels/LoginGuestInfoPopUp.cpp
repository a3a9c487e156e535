/*
 * Shows a warning before a guest sign-in and gives the player's decision to a callback. Show loads
 * the pop-up if none is open and otherwise refills the open one; the new callback then replaces
 * the old, which gets no answer. Continue reports true, while close and stop report false.
 */
#include "client/login/panels/LoginGuestInfoPopUp.h"

#include "client/app/helpers/LoadUI.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginGuestInfoPopUp, Component, outputMsg, Btn_Close, Btn_StopLogin, Btn_ContinueLogin, tab_hide)

void LoginGuestInfoPopUp::Show(bool accountBindingAlert, Result result) {
    if (!instance_) instance_ = LoadUI<LoginGuestInfoPopUp>("Ui/LoginGuestInfoPopUp");
    if (instance_) instance_->setShowMode(accountBindingAlert, std::move(result));
}

void LoginGuestInfoPopUp::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Close, [this] { processWorkDone(false); });
    GUIHelper::AddButtonHandler(Btn_StopLogin, [this] { processWorkDone(false); });
    GUIHelper::AddButtonHandler(Btn_ContinueLogin, [this] { processWorkDone(true); });
    listen(tab_hide->changed, [](bool isOn) { ClientSaveData::DoNotShowBindingAlert.set(isOn); });
}

void LoginGuestInfoPopUp::setShowMode(bool accountBindingAlert, Result result) {
    linkActionResult_ = std::move(result);
    outputMsg->setText(LocalStringMgr::getString(
        "LoginGuestInfoPopUp", accountBindingAlert ? "account.bindingalert" : "account.alreadycreatealert"));
    // Hiding the message in future is offered only for the one about an existing account.
    tab_hide->object()->setActive(!accountBindingAlert);
    tab_hide->setOn(ClientSaveData::DoNotShowBindingAlert.get());
}

void LoginGuestInfoPopUp::processWorkDone(bool goesOn) {
    object()->destroy();
    // The exchange empties the member before the call, so a further press finds no callback and
    // the caller is answered once.
    if (const auto told = std::exchange(linkActionResult_, nullptr)) told(goesOn);
}

} // namespace game
