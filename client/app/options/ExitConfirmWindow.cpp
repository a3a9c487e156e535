/*
 * Ties three buttons straight to the ways of leaving, with static functions that need nothing from
 * this window, and the fourth to closing it.
 */
#include "client/app/options/ExitConfirmWindow.h"

#include "client/app/options/OptionInfoWindow.h"
#include "client/platform/AppHelper.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ExitConfirmWindow, ModalWindow, Btn_Quit, Btn_GoToChrSelect, Btn_Logout, Btn_Cancel)

void ExitConfirmWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Quit, AppHelper::Quit);
    GUIHelper::AddButtonHandler(Btn_GoToChrSelect, OptionInfoWindow::DoGoToChrSelect);
    GUIHelper::AddButtonHandler(Btn_Logout, OptionInfoWindow::DoLogout);
    GUIHelper::AddButtonHandler(Btn_Cancel, [this] { Close(); });
    // EnterKey gets Cancel alone, so that it cannot trigger one of the ways out.
    object()->add<EnterKey>()->buttons = {Btn_Cancel};
}

} // namespace game
