#include "client/app/options/ExitConfirmWindow.h"

#include "client/app/options/OptionInfoWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/platform/AppHelper.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ExitConfirmWindow, ModalWindow, Btn_Quit, Btn_GoToChrSelect, Btn_Logout, Btn_Cancel)

void ExitConfirmWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Quit, AppHelper::Quit);
    const auto leaves = [](const char* question, void (*leave)()) {
        return [=] { // in the open fields the window itself has asked
            CurrentBattle::isInField() ? leave() : OptionInfoWindow::askToLeave(question, leave);
        };
    };
    GUIHelper::AddButtonHandler(Btn_GoToChrSelect,
                                leaves("confirm_selectcharacter", OptionInfoWindow::DoGoToChrSelect));
    GUIHelper::AddButtonHandler(Btn_Logout, leaves("confirm_logout", OptionInfoWindow::DoLogout));
    GUIHelper::AddButtonHandler(Btn_Cancel, [this] { Close(); });
    object()->add<EnterKey>()->buttons = {Btn_Cancel};
}

} // namespace game
