#pragma once

#include "client/modes/BattleWindow.h"

namespace game {

// What is left of the guild's window while the player waits for the battle for a castle: a tap brings that
// back.
class CastleBattleShortcutWindow : public BattleWindow {
public:
    Ref<SceneObject> minimized;

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void openCastleBattleWindow();
};

} // namespace game
