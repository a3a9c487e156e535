#pragma once

#include "client/login/LoginStep.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetWindow.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// A character in the list.
class SelectChrSlot : public Component {
public:
    Ref<Label> tmp_chrname, tmp_race, tmp_lv;
    COMPONENT
};

// Lets the player choose one of the account's characters, and enter the game with it.
class SelectWindow : public WidgetWindow {
public:
    Ref<Label> tmp_title;
    Ref<SmartGrid> slotGrid;
    Ref<Button> Btn_CreateCharacter, Btn_GotoLogin;

    SelectWindow() { showCloseBtn = false; }
    void Show(bool show) override;
    void onCreate() override;
    COMPONENT

private:
    // It goes on without the window. After a refusal the player can choose again.
    static Routine doLogin(uint64_t teamId);
    void OnGoToLogin();
};

} // namespace game
