#pragma once

#include "engine/ui/Button.h"

namespace game {

// The menu of a battle that waits.
class BattleGameMenuWidget : public Component {
public:
    Ref<Button> Btn_Resume, Btn_Exit;

    void Resume() { object()->setActive(false); }
    void Exit() {} // each mode has its own way out

    void onCreate() override;
    COMPONENT
};

} // namespace game
