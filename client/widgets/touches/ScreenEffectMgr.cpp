/*
 * Loads the effect layer, passes each new press of the pointer on to it and destroys it at
 * release; if the layer did not load, frames do nothing.
 */
#include "client/widgets/touches/ScreenEffectMgr.h"

#include "client/app/helpers/LoadUI.h"
#include "engine/device/Input.h"

namespace game {

Routine ScreenEffectMgr::DoInit(TaskToken) {
    controlUI = LoadUI<ScreenEffectUI>("Ui/Prefabs/ScreenEffectUI", object());
    if (controlUI) controlUI->prepareEffectUI();
    co_return;
}
void ScreenEffectMgr::DoRelease() {
    if (controlUI) controlUI->object()->destroy();
}

void ScreenEffectMgr::onFrame() {
    if (!controlUI) return;
    // Repeated in each frame while turned off, so effects that still run vanish and presses start
    // none.
    if (!activateIt) return controlUI->HideAllEffects();
    if (Input::wentDown(Key::pointer)) controlUI->showEffect(Input::pointer());
}

} // namespace game
