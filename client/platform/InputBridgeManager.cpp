/*
 * Announces the keys for moving and for the menus to InputMapping once, at the start, in two named
 * groups. It does so only in the CEDAR and CEDARPC editions; in others DoInit ends at once.
 */
#include "client/platform/InputBridgeManager.h"

#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "engine/device/ServiceKits.h"

namespace game {

// The editions that are offered to desktops so.
static bool hasBridge() {
    const BuildStage stage = BuildSetting::currentSetting().buildStage;
    return stage == BuildStage::CEDAR || stage == BuildStage::CEDARPC;
}

Routine InputBridgeManager::DoInit(TaskToken) {
    if (!hasBridge()) co_return;
    // The id sent is the enumerator's own number, so a new order in ActionIds changes what is
    // announced.
    const auto action = [](const char* name, ActionIds id, int32_t keyCode) {
        return InputMapping::Action{name, static_cast<int32_t>(id), keyCode};
    };
    using enum ActionIds;
    // The codes are Android's, where the letters follow one another from A = 29: M is 29 + 12 =
    // 41. They are not the values of the engine's Key.
    InputMapping::get().announce({{"Moving",
                                   {action("UP", Moving_W, 51),      // W
                                    action("Down", Moving_S, 47),    // S
                                    action("Left", Moving_A, 29),    // A
                                    action("Right", Moving_D, 32)}}, // D
                                  {"MenuOpen",
                                   {action("Map", MenuOpen_Map, 41),       // M
                                    action("Store", MenuOpen_Store, 49),   // U
                                    action("Inven", MenuOpen_Inven, 37),   // I
                                    action("Battle", MenuOpen_Battle, 43), // O
                                    action("Menu", MenuOpen_Menu, 44)}}}); // P
}

} // namespace game
