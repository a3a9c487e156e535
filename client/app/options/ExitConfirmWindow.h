#pragma once

#include "client/ui/windows/ModalWindow.h"
#include "engine/ui/Button.h"

namespace game {

// Asks how the player wants to leave the game. His choice is carried out without another question.
class ExitConfirmWindow : public ModalWindow {
public:
    Ref<Button> Btn_Quit, Btn_GoToChrSelect, Btn_Logout, Btn_Cancel;

    void onCreate() override;
    COMPONENT
};

} // namespace game
