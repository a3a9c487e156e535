/*
 * Shows a tutorial from data by filling one view again for each page. SetShow takes the data and
 * begins. refreshShowPage skips disabled pages, lays the view out anew from basePage, fills it and
 * looks for the target, to which the pointer moves a frame later. curPageData points into the
 * pages of _data, so the two have to change together. In DevMode _data owns nothing, and the data
 * given to SetShow must outlive its use here.
 */
#include "client/hud/tutorials/TutorialInfoElementWithData.h"

#include <algorithm>

#include "client/hud/MainUI.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/ui/drag/SingleJoystick.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(TutorialInfoElementWithData, TutorialElement, basePage)

void TutorialInfoElementWithData::SetShow(SceneObject* parentObj, TutorialMainWindow& mainWindow,
                                          const TutorialInfoData& data) {
    if (curPage) curPage->object()->setActive(false);
    // Its table may change while he reads. Authors want to see that at once.
    _data = TutorialMgr::DevMode ? std::shared_ptr<const TutorialInfoData>(std::shared_ptr<void>(), &data)
                                 : std::make_shared<TutorialInfoData>(data);
    curPageData = nullptr; // it was one of the last lesson's
    curType = data.Id;
    actionType = data.actionType;
    isOverlay = data.isOverlay;
    begin(parentObj, mainWindow);
}

void TutorialInfoElementWithData::refreshShowPage() {
    // The copy is made once and serves later tutorials too.
    if (!curPage) curPage = Templates::copy(*basePage->object(), object())->get<TutorialInfoPage>();
    if (showPagePos < 0 || !_data) return;
    const auto& pages = _data->pages;
    const auto count = static_cast<int32_t>(pages.size());
    while (showPagePos < count && pages[showPagePos].disabled) ++showPagePos;
    // The view is left as it is here; SetShow hides it before another tutorial begins.
    if (showPagePos >= count) {
        showPagePos = -1;
        return;
    }
    curPageData = &pages[showPagePos];
    if (curParentObj) {
        // ResetPage has to come first, since SetData leads to RefreshArrow, which reads the base
        // page remembered there.
        curPage->ResetPage(*basePage);
        curPage->SetData(*curPageData);
        refreshSub_PageUpdate();
        const bool isForTaps = actionType == TutorialActionType::UserInput;
        // A page waits only if its tutorial is about taps and it has a step number. With 0 the
        // linker does not react, and the player goes on as usual.
        waitAction = isForTaps && curPageData->pointInfo.actionLinkerIdx > 0;
        curPage->actionLinker->linkAction = nullptr;
        if (isForTaps) curPage->actionLinker->linkAction = [this] { OnClick_Action(); };
        curPage->actionLinker->setReacting(waitAction);
    }
    if (showPagePos == TutorialInfoTable::GetLastPageIndex(pages)) TutorialMgr::curDoneTutorialType = curType;
    ++showPagePos;
}

void TutorialInfoElementWithData::onFrame() {
    const auto* const control = MainUI::instance ? MainUI::instance->heroControlWidget() : nullptr;
    if (!isAboutStick_ || !control || control->getPadDir() == Vector3()) return;
    // Cleared before the page is turned, since the next page may set it again.
    isAboutStick_ = false;
    parentMainWindow->OnClick_Next();
}

void TutorialInfoElementWithData::processStep() {
    TutorialMgr::processActionDic(curType, curPageData->pointInfo.actionLinkerIdx);
}

// --- What the page points at ---

Rect* TutorialInfoElementWithData::findTarget() const {
    const int32_t index = curPageData->magnet.dynamicTransformIdx;
    // Any number but 0 is left to TutorialMgr, even when it finds nothing. With 0 a magnet of that
    // tag comes first, then the first object of that name.
    if (index != 0) return TutorialMgr::processMagneticTransform(curType, index);
    const auto marked = magnetsOfParent();
    const std::string& name = curPage->magnet->nameTag;
    if (const auto found = marked.find(name); found != marked.end())
        return &Rect::of(*found->second->object());
    const auto parts = curParentObj->allInTree<Rect>(); // what shows now
    const auto part = std::ranges::find(
        parts, name, [](const Rect* each) -> auto& { return each->object()->name; });
    return part == parts.end() ? nullptr : *part;
}

void TutorialInfoElementWithData::refreshSub_PageUpdate() {
    Rect* const target = findTarget();
    // Lets onFrame turn the page as soon as the player moves in another way.
    isAboutStick_ = target && target->object()->getInParents<SingleJoystick>();
    attaching_.stop(); // the page before may have been turned within a frame
    if (target) attaching_ = start(DelayedAttachMagnet(target));
    curPage->start(curPage->DelayedRefreshTextBox());
}

void TutorialInfoElementWithData::pointNow() {
    // The screen may be turned before the first page is there, when SetShow has just cleared
    // curPageData.
    if (!curPage || !curPageData || !curParentObj) return;
    if (Rect* const target = findTarget()) AttachMagnet(*target);
    // Comes after the pointer, since the text is placed by the size of the point, which a cover on
    // it may have changed.
    curPage->RefreshTextBox();
}

// Places the pointer in the next frame, when layouts are done. Until then it is kept off the screen.
Routine TutorialInfoElementWithData::DelayedAttachMagnet(Ref<Rect> target) {
    const Vector3 before = curPage->magnet->object()->localPosition();
    curPage->magnet->object()->setLocalPosition({99999, 99999, 0});
    co_await nextFrame();
    curPage->magnet->object()->setLocalPosition(before);
    if (target) AttachMagnet(*target);
}

// Puts the pointer on the middle of the target.
void TutorialInfoElementWithData::AttachMagnet(const Rect& target) {
    // The middle is half of the sum of both corners: from -20 to 80 it is 30, wherever the pivot
    // lies.
    std::optional<Vector3> place = placeOf(target, (target.low() + target.high()) / 2);
    if (!place) return;
    if (isOverlay) {
        place = Vector2(target.object()->position()) +
                target.size() * (Vector2(0.5f, 0.5f) - target.pivot) * 0.5f;
    }
    curPage->magnet->object()->setPosition({place->x, place->y, 0});
    curPage->cover->setEnabled(curPageData->pointInfo.useCover);
    if (curPageData->pointInfo.useCover) curPage->cover->SetSize(target);
}

} // namespace game
