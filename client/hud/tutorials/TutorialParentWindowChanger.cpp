/*
 * Moves the running tutorial over to another window, looked up by name.
 */
#include "client/hud/tutorials/TutorialParentWindowChanger.h"

#include "client/hud/tutorials/TutorialMgr.h"
#include "client/ui/windows/WindowManager.h"

namespace game {

AUTHORED(TutorialParentWindowChanger, Component, windowType, windowName)

void TutorialParentWindowChanger::ParentChange() const {
    // Except for Input, the enumerator's own name is looked up, so it must be spelled exactly like
    // the window's.
    const std::string name = windowType == TutorialWindowType::Input
                                 ? windowName
                                 : EnumUtil<TutorialWindowType>::ToString(windowType);
    const WidgetWindow* const window = WindowManager::get(name, false);
    if (window) TutorialMgr::changeParentObj(window->object());
}

} // namespace game
