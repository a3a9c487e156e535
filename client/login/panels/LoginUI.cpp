/*
 * Gives panels access to the scene around them, looked up anew at each call. A missing
 * LoginSceneUI or LoginScene throws through need, so callers get references without checking; only
 * loginFlow can give null.
 */
#include "client/login/panels/LoginUI.h"

#include "client/login/LoginScene.h"
#include "client/login/panels/LoginSceneUI.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginUI, Component)

template <class T>
static T& need(T* found) {
    if (!found) throw InvalidOperationException("This panel belongs into the login scene");
    return *found;
}

LoginSceneUI& LoginUI::loginSceneUI() const {
    return need(object()->getInParents<LoginSceneUI>());
}
LoginScene& LoginUI::loginScene() const {
    return need<LoginScene>(LoginScene::instance());
}
LoginMessageWindow& LoginUI::messageWnd() const {
    return *loginScene().messageWnd;
}
std::shared_ptr<LoginFlow> LoginUI::loginFlow() const {
    return loginSceneUI().loginFlow();
}

} // namespace game
