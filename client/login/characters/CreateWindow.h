#pragma once

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/tabs/TabMenu.h"
#include "client/ui/windows/WidgetWindow.h"
#include "core/values/RaceType.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"

namespace game {

// Makes a new character: the player chooses a class and a name.
class CreateWindow : public WidgetWindow {
public:
    Ref<Label> tmp_title;
    Ref<SmartGrid> raceTypes; // tabs
    Ref<TextInput> teamnameInput;
    Ref<Button> Btn_Confirm, Btn_Close;

    CreateWindow() { showCloseBtn = false; }
    void Show(bool show) override;
    void onCreate() override;
    COMPONENT

private:
    void OnConfirm();

    RaceType raceType_;
};

} // namespace game
