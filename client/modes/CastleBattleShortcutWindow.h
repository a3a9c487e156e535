#pragma once

#include "client/modes/BattleWindow.h"

namespace game {

// Stands in place of the guild's window while the player waits for the battle for a castle. A tap opens that
// window again.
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
