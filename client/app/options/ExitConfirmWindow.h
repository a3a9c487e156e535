#pragma once

#include "client/ui/windows/ModalWindow.h"
#include "engine/ui/Button.h"

namespace game {

// How the player wants to leave. Nothing asks again.
class ExitConfirmWindow : public ModalWindow {
public:
    Ref<Button> Btn_Quit, Btn_GoToChrSelect, Btn_Logout, Btn_Cancel;

    void onCreate() override;
    COMPONENT
};

} // namespace game
