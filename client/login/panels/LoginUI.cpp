#include "client/login/panels/LoginUI.h"

#include "client/login/LoginScene.h"
#include "client/login/panels/LoginSceneUI.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginUI, Component)

LoginSceneUI& LoginUI::loginSceneUI() const {
    return *object()->getInParents<LoginSceneUI>();
}
LoginScene& LoginUI::loginScene() const {
    return *LoginScene::instance();
}
LoginMessageWindow& LoginUI::messageWnd() const {
    return *loginScene().messageWnd;
}
std::shared_ptr<LoginFlow> LoginUI::loginFlow() const {
    return loginSceneUI().loginFlow();
}

} // namespace game
