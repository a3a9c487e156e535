#include "client/ui/windows/Attention.h"

#include "client/ui/messages/PopupWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/objects/Scenes.h"

namespace game {

bool Attention::isAsked() {
    const WindowManager* const windows = WindowManager::instance();
    if (!windows) return false;
    return (windows->modal && windows->modal->isModalActive()) ||
           (windows->overlayRoot && windows->overlayRoot->getOpened()) || Scenes::find<PopupWindow>();
}

} // namespace game
