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
    // Called by the back key: closes a window that belongs to the panel. False when none was open.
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
