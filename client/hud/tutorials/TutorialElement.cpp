#include "client/hud/tutorials/TutorialElement.h"

#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "core/log/Logger.h"
#include "engine/device/Screen.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(TutorialElement, Component, curType, actionType, isOverlay)

void TutorialElement::begin(SceneObject* parentObj, TutorialMainWindow& mainWindow) {
    curParentObj = parentObj;
    parentMainWindow = &mainWindow;
    showPagePos = 0;
    waitAction = false;
    object()->setActive(true);
    stopRoutines();
    start(DelayedRefresh());
}
void TutorialElement::onEnable() {
    listen(Screen::resized, [this] { start(followScreen()); });
}
// Points at the target again after the screen was turned. Layouts take their new places within the next two
// frames.
Routine TutorialElement::followScreen() {
    for (int32_t frame = 0; frame < 3; ++frame) {
        pointNow();
        co_await nextFrame();
    }
}
Routine TutorialElement::DelayedRefresh() {
    co_await nextFrame();
    refreshShowPage();
}

bool TutorialElement::OnNext() {
    if (waitAction) return false;
    refreshShowPage();
    return showPagePos < 0;
}

// Carries out the step before the next page is shown, since it may end the tutorial.
void TutorialElement::OnClick_Action() {
    if (!curParentObj || !curParentObj->active()) return TutorialMgr::closeTutorialWindow(0);
    if (waitAction) processStep();
    waitAction = false;
    if (parentMainWindow) parentMainWindow->OnClick_Next();
}

// --- What they point at ---

std::map<std::string, Ref<TutorialInfoMagnet>> TutorialElement::magnetsOfParent() const {
    std::map<std::string, Ref<TutorialInfoMagnet>> found;
    for (TutorialInfoMagnet* const each : curParentObj->allInTree<TutorialInfoMagnet>()) {
        if (each->object()->getInParents<TutorialElement>()) continue; // its own
        if (!found.try_emplace(each->nameTag, each).second) {
            Logger::Error("Tutorial Duplicate name tag = " + each->nameTag);
        }
    }
    return found;
}

std::optional<Vector3> TutorialElement::placeOf(const Rect& target, Vector2 point) const {
    const Canvas *const mine = Canvas::of(*object()), *const other = Canvas::of(*target.object());
    if (!mine || !other) return std::nullopt;
    return mine->fromScreen(other->toScreen(target.object()->toWorld(point)), *mine->object());
}

} // namespace game
