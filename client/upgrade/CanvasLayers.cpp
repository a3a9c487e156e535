/*
 * Numbers canvases upward from the HUD's order: with the HUD at 10, a list of A, none, B gives 11
 * and 13.
 */
#include "client/upgrade/CanvasLayers.h"

#include "client/hud/MainUI.h"

namespace game {

void raiseOverHud(const std::vector<Ref<Canvas>>& canvases) {
    const Canvas* const hud = MainUI::instance ? MainUI::instance->object()->get<Canvas>() : nullptr;
    if (!hud) return;
    int32_t order = hud->sortingOrder;
    for (const auto& each : canvases) {
        ++order;
        if (each) each->sortingOrder = order;
    }
}

} // namespace game
