/*
 * Passes progress calls on to a single instance, and does nothing where there is none or where it
 * has no activeWnd.
 */
#include "client/ui/messages/ProgressWindow.h"

#include "client/app/helpers/Singleton.h"
#include "client/ui/helpers/GUIHelper.h"

namespace game {

AUTHORED(ProgressWindow, Component, optional(activeWnd))

static Singleton<ProgressWindow> progressHolder(SingletonFindOption::FindOnce,
                                                SingletonCreateOption::LoadTemplate, "UI/ProgressWindow");

void ProgressWindow::Show(const std::string& msg) {
    if (ProgressWindow* window = progressHolder.GetInstance()) window->ShowProgress(msg);
}

void ProgressWindow::Hide() {
    if (ProgressWindow* window = progressHolder.GetInstance()) window->HideProgress();
}

void ProgressWindow::SetMessage(SceneObject* shown, const std::string& msg) {
    if (shown && !msg.empty()) GUIHelper::setText(shown->getInTree<Label>(true), msg);
}

// The reference is cleared before the object is destroyed, so a second call does nothing. Nothing
// here sets it again, so later messages have nowhere to go.
void ProgressWindow::HideProgress() {
    if (SceneObject* shown = std::exchange(activeWnd, nullptr)) shown->destroy();
}

} // namespace game
