/*
 * Shows one tutorial at a time, kept in current_. OnShow picks what draws it, either a data
 * element or one from elementList, and taps on the clickboards go to OnClick_Next until that
 * element has no more pages. CloseTutorialWindow reports the type as passed and giveUp does not;
 * both then leave it to TutorialMgr whether another tutorial begins here or the window goes.
 */
#include "client/hud/tutorials/TutorialMainWindow.h"

#include "client/hud/tutorials/TutorialMgr.h"
#include "client/platform/BatterySaver.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(TutorialMainWindow, WidgetWindow, clickboard_Normal, clickboard_Overlay, obj_Normal, obj_Overlay,
         skipButton, elementList, dataElement, dataElementOverlay)

void TutorialMainWindow::onCreate() {
    GUIHelper::AddButtonHandler(clickboard_Normal, [this] { OnClick_Next(); });
    GUIHelper::AddButtonHandler(clickboard_Overlay, [this] { OnClick_Next(); });
    GUIHelper::AddButtonHandler(skipButton, [this] { CloseTutorialWindow(); });
    BatterySaver::hideWithGame(*this);
}

TutorialInfoElementWithData* TutorialMainWindow::curDataElement() const {
    return dynamic_cast<TutorialInfoElementWithData*>(current_.get());
}
TutorialInfoElement* TutorialMainWindow::curViewElement() const {
    return dynamic_cast<TutorialInfoElement*>(current_.get());
}

bool TutorialMainWindow::isCurTutorial(TutorialInfoType checkType) const {
    return curViewElement() && curViewElement()->curType == checkType;
}

// --- From the first page to the last ---

void TutorialMainWindow::OnShow(SceneObject* parentObj, TutorialInfoType eType) {
    EngineHelper::setActive(current_, false);
    for (const auto& element : elementList) EngineHelper::setActive(element, false);
    current_ = nullptr;
    curParentObj = parentObj;
    for (const auto& layer : {obj_Normal, obj_Overlay}) layer->setActive(true); // only there it can begin
    // Data takes precedence over an element laid out for the same type.
    if (const TutorialInfoData* const data = TutorialMgr::dataOf(eType)) {
        StartTutorialWithData(*data);
    } else {
        for (const auto& element : elementList) {
            // If several accept the type, the last one becomes current_.
            if (element && element->SetShow(parentObj, *this, eType)) current_ = element;
        }
    }
    // Nobody took the type, so the manager turns to the next request; 0 fits whatever parent is
    // set.
    if (!current_) return TutorialMgr::closeTutorialWindow(0);
    obj_Normal->setActive(!current_->isOverlay);
    obj_Overlay->setActive(current_->isOverlay);
}

void TutorialMainWindow::StartTutorialWithData(const TutorialInfoData& data) {
    auto& element = data.isOverlay ? dataElementOverlay : dataElement;
    current_ = element;
    element->SetShow(curParentObj, *this, data);
}

void TutorialMainWindow::OnClick_Next() {
    // When the parent is gone or hidden, the next tap ends the tutorial without asking the
    // element, and it counts as passed.
    const bool isOver = !curParentObj || !curParentObj->active() || !current_;
    if (isOver || current_->OnNext()) CloseTutorialWindow();
}

void TutorialMainWindow::CloseTutorialWindow() {
    // Must come before giveUp, which clears the element that knows the type.
    if (current_) TutorialMgr::onTutorialInfoPassed(current_->curType);
    giveUp();
}
void TutorialMainWindow::giveUp() {
    // Cleared before the manager is called, since that may run OnShow on this same window and set
    // a new current_.
    EngineHelper::setActive(current_, false);
    current_ = nullptr;
    TutorialMgr::closeTutorialWindow(0);
}

void TutorialMainWindow::changeParentObj(SceneObject* newParentObj) {
    if (!curViewElement()) return;
    curParentObj = newParentObj;
    curViewElement()->changeParentObj(newParentObj);
}

} // namespace game
