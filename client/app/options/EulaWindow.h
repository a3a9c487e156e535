#pragma once

#include <string>

#include "client/ui/tabs/TabMenu.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

struct EulaSetting;

// The terms to which the player has to agree before the first sign-in.
class EulaWindow : public Component {
public:
    Ref<Label> message;
    Ref<TabMenu> chkAgreeEula, chkAgreePrivacy;
    Ref<Button> Btn_ShowEula, Btn_ShowPrivacy, Btn_Confirm;

    // None where the edition has no terms. It goes when the player has agreed.
    static EulaWindow* Show();
    static EulaWindow* instance() { return _instance; } // the open one, or none

    void ShowWindow(const EulaSetting& setting);
    void OnCheck(TabMenu& box);
    void OnShowEula() { openProcess(urlEula_); }
    void OnShowPrivacy() { openProcess(urlPrivacy_); }
    void OnConfirm();
    COMPONENT

private:
    static void openProcess(const std::string& url); // nothing for an empty one
    void refresh();

    std::string urlEula_, urlPrivacy_;
    inline static Ref<EulaWindow> _instance;
};

} // namespace game
