#pragma once

#include "client/modes/BattleWindow.h"

namespace game {

// What is left of the guild's window while it fights for a castle: a tap brings that back.
class CastleBattleShortcutWindow : public BattleWindow {
public:
    Ref<SceneObject> minimized;

    void onCreate() override;
    COMPONENT

private:
    void openCastleBattleWindow();
};

} // namespace game
