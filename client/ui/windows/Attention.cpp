/*
 * Decides whether a key reaches the windows: wentDown refuses it while a text input has the focus
 * or isAsked finds something above them. What opens is reported through comesUp, along with
 * whether the interface is locked.
 */
#include "client/ui/windows/Attention.h"

#include "client/ui/lock/CustomRaycaster.h"
#include "client/ui/messages/PopupWindow.h"
#include "client/ui/windows/TopPanel.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Presses.h"
#include "engine/ui/TextInput.h"

namespace game {

bool Attention::isAsked(const WidgetWindow* except) {
    const WindowManager* const windows = WindowManager::instance();
    // Without a WindowManager the answer is no, even if a PopupWindow is there.
    if (!windows) return false;
    return (windows->modal && windows->modal->isModalActive()) || TopPanel::shown() ||
           (windows->overlayRoot && windows->overlayRoot->getOpened(except)) || Scenes::find<PopupWindow>();
}

void Attention::comesUp(const SceneObject& opened) {
    Presses::showsItself(opened, CustomRaycaster::IsLocked());
}

bool Attention::wentDown(Key key) {
    return Input::wentDown(key) && !TextInput::focused() && !isAsked();
}

} // namespace game
