/*
 * Looks up the root of the overlays and climbs from a part to the root's child around it.
 */
#include "client/ui/windows/Overlays.h"

#include "client/ui/windows/WindowManager.h"

namespace game {

SceneObject* Overlays::root() {
    const WindowManager* const windows = WindowManager::instance();
    return windows && windows->overlayRoot ? windows->overlayRoot->object() : nullptr;
}

SceneObject* Overlays::around(SceneObject* part) {
    const SceneObject* const all = root();
    while (part && part->parent() != all) part = part->parent();
    // Without a root the loop ends at a topmost object, which is no overlay.
    return all ? part : nullptr;
}

} // namespace game
