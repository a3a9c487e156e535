#pragma once

#include "client/app/modules/ModuleBase.h"
#include "core/generic/Enum.h"

namespace game {

// Tells a desktop that runs the phone's program which keys the game knows.
class InputBridgeManager : public ModuleBase<InputBridgeManager> {
public:
    GAME_NESTED_ENUM(ActionIds, Moving_W, Moving_S, Moving_A, Moving_D, MenuOpen_Map, MenuOpen_Store,
                     MenuOpen_Inven, MenuOpen_Battle, MenuOpen_Menu)

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
};

} // namespace game
