#include "client/login/panels/LoginUI_Withdrawal.h"

#include "client/login/panels/LoginSceneUI.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginUI_Withdrawal, LoginUI, btnClose)

void LoginUI_Withdrawal::onCreate() {
    GUIHelper::AddButtonHandler(btnClose, [this] { Close(); });
}

void LoginUI_Withdrawal::Close() {
    loginSceneUI().CloseWithdrawal();
}

} // namespace game
