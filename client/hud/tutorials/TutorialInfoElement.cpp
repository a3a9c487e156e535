/*
 * Runs a tutorial whose pages are objects of the template. SetShow hides them all and begins, and
 * refreshShowPage then shows the one at showPagePos, sets up its tap and moves the position on.
 * findTargets pairs the magnets of that page with what they point at. A new page attaches these
 * pairs a frame later, while pointNow does it at once.
 */
#include "client/hud/tutorials/TutorialInfoElement.h"

#include "client/hud/tutorials/TutorialActionLinker.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/hud/tutorials/TutorialParentWindowChanger.h"
#include "client/ui/helpers/EngineHelper.h"

namespace game {

AUTHORED(TutorialInfoElement, TutorialElement, infoList)

bool TutorialInfoElement::SetShow(SceneObject* parentObj, TutorialMainWindow& mainWindow,
                                  TutorialInfoType checkType) {
    for (const auto& page : infoList) EngineHelper::setActive(page, false);
    const bool isIt = checkType == curType;
    object()->setActive(isIt);
    // Until the first page shows, findTargets gives nothing.
    curPageObj = nullptr;
    if (isIt) begin(parentObj, mainWindow);
    return isIt;
}

void TutorialInfoElement::refreshShowPage() {
    const auto count = static_cast<int32_t>(infoList.size());
    for (int32_t i = 0; i < count; ++i) EngineHelper::setActive(infoList[i], i == showPagePos);
    // No index matched above, so all pages are hidden by now.
    if (showPagePos < 0 || showPagePos >= count) {
        showPagePos = -1;
        return;
    }
    SceneObject* const page = infoList[showPagePos];
    if (page && curParentObj) {
        curPageObj = page;
        if (auto* const changer = page->getInTree<TutorialParentWindowChanger>()) changer->ParentChange();
        refreshSub_PageUpdate();
        auto* const linker = page->getInTree<TutorialActionLinker>(true);
        waitAction = linker && actionType == TutorialActionType::UserInput;
        if (waitAction) linker->linkAction = [this] { OnClick_Action(); };
    }
    // The tutorial counts as done once its last page shows, not when that is left: with three
    // pages, when the position goes from 2 to 3. The next call then ends it with -1.
    if (++showPagePos == count) TutorialMgr::curDoneTutorialType = curType;
}

void TutorialInfoElement::processStep() {
    TutorialMgr::processAction(curType);
}

void TutorialInfoElement::changeParentObj(SceneObject* newParentObj) {
    curParentObj = newParentObj;
    start(DelayedPageUpdate());
}
Routine TutorialInfoElement::DelayedPageUpdate() {
    co_await nextFrame();
    refreshSub_PageUpdate();
}

// --- What the page points at ---

std::vector<TutorialInfoElement::Pointed> TutorialInfoElement::findTargets() const {
    if (!curPageObj || !curParentObj) return {};
    std::vector<Pointed> found;
    const auto marked = magnetsOfParent();
    for (TutorialInfoMagnet* const magnet : curPageObj->allInTree<TutorialInfoMagnet>(true)) {
        Rect* target = nullptr;
        if (magnet->fluidTransform) {
            // The number has to be taken before it is used. Later calls for this page find the
            // same one.
            magnet->ReserveMagenticIdx();
            target = TutorialMgr::processMagneticTransform(curType, magnet->magneticIdx);
        } else if (const auto at = marked.find(magnet->nameTag); at != marked.end()) {
            target = &Rect::of(*at->second->object());
        }
        if (target) found.push_back({magnet, target});
    }
    return found;
}

void TutorialInfoElement::refreshSub_PageUpdate() {
    for (const auto& [magnet, target] : findTargets()) start(DelayedAttachMagnet(target, magnet));
}
void TutorialInfoElement::pointNow() {
    for (const auto& [magnet, target] : findTargets()) AttachMagnet(*target, *magnet);
}

Routine TutorialInfoElement::DelayedAttachMagnet(Ref<Rect> target, Ref<TutorialInfoMagnet> magnet) {
    // Hidden for a frame, so that it is not seen at its old place.
    magnet->object()->setActive(false);
    co_await nextFrame();
    // Magnet and target may both be gone after the wait. Without a target the magnet still shows
    // again, where it was.
    if (!magnet) co_return;
    magnet->object()->setActive(true);
    if (target) AttachMagnet(*target, *magnet);
}

void TutorialInfoElement::AttachMagnet(const Rect& target, const TutorialInfoMagnet& magnet) const {
    const std::optional<Vector3> place = placeOf(target, {});
    if (!place) return;
    magnet.object()->setPosition(isOverlay ? target.object()->position() : Vector3(place->x, place->y, 0));
    if (magnet.cover) magnet.cover->SetSize(target);
}

} // namespace game
