#pragma once

#include <functional>

#include "client/ui/windows/WidgetBase.h"
#include "core/settings/AccountType.h"
#include "engine/ui/Button.h"

namespace game {

// Links the guest who is signed in to an account of his, so that he finds his characters again elsewhere.
class GuestBindingWindow : public WidgetBase {
public:
    Ref<Button> Btn_PlatformGoogle, Btn_PlatformFB, Btn_PlatformApple, Btn_PlatformPGS, Btn_Close;
    Ref<SceneObject> workingUI; // shown while the account's platform is at work

    static bool isOffered(); // there is an account that he may have

    std::function<void()> linkBindingSuccess; // the player has read that it is done

    void Show(bool show) override;
    bool Close() override; // not before the platform has answered

    void onCreate() override;
    COMPONENT

private:
    std::vector<std::pair<Ref<Button>, AccountType>> ways() const;
    void SelectBinding(AccountType accountType);
    Routine StartBinding(AccountType accountType);
    void succeed(AccountType accountType);
    void btnStateChange(bool processing);

    bool curBindingWorking_ = false;
    bool curBindingSurccess_ = false;
};

} // namespace game
