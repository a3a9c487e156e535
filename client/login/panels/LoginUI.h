#pragma once

#include "client/login/LoginFlow.h"
#include "client/ui/messages/LoginMessageWindow.h"

namespace game {

class LoginScene;
class LoginSceneUI;

// A panel of the login scene. LoginSceneUI::OpenUI shows it in place of the one before.
class LoginUI : public Component {
public:
    virtual void OnProcessStateChanged(bool /*processing*/) {} // a step of the sign-in begins or has ended
    // For the back key: a window of the panel itself was open, and is closed now.
    virtual bool ClosePopUp() { return false; }
    // The player wants to leave the panel.
    virtual void Close() = 0;
    COMPONENT

protected:
    LoginSceneUI& loginSceneUI() const;
    LoginScene& loginScene() const;
    LoginMessageWindow& messageWnd() const;
    // The sign-in that runs; null for none.
    std::shared_ptr<LoginFlow> loginFlow() const;
};

} // namespace game
