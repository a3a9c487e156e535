#pragma once

#include <functional>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace game {

// Tells a player who signs in that he is about to get a new account, or that there is one already. He may
// stop here.
class LoginGuestInfoPopUp : public Component {
public:
    using Result = std::function<void(bool goesOn)>;

    Ref<Label> outputMsg;
    Ref<Button> Btn_Close, Btn_StopLogin, Btn_ContinueLogin;
    Ref<Toggle> tab_hide; // the next time he need not hear of an account that there is

    // Shows the pop-up, in place of one that is open.
    static void Show(bool accountBindingAlert, Result result);

    void onCreate() override;
    COMPONENT

private:
    void setShowMode(bool accountBindingAlert, Result result);
    void processWorkDone(bool goesOn);

    inline static Ref<LoginGuestInfoPopUp> instance_;
    Result linkActionResult_;
};

} // namespace game
