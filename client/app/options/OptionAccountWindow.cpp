/*
 * Lets only guests press the Google and Facebook buttons, and works this out from LoginModule
 * again at each refresh.
 */
#include "client/app/options/OptionAccountWindow.h"

#include "client/net/login/LoginModule.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(OptionAccountWindow, WidgetWindow, Btn_Google, Btn_Facebook)

void OptionAccountWindow::DoInvalidate() {
    // Without a login module or an account isGuest is false, so both buttons are disabled.
    const auto account = LoginModule::Instance ? LoginModule::Instance->platformSvr_AuthAccount() : nullptr;
    const bool isGuest = account && account->accountType_authed == AccountType::Guest;
    for (Button* const button : {Btn_Google.get(), Btn_Facebook.get()}) {
        GUIHelper::SetInteractable(button, isGuest);
    }
}

} // namespace game
