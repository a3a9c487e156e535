/*
 * A click asks the window's widget to close or, where it has none, hides the object, then calls
 * onClose; with no window found nothing happens.
 */
#include "client/widgets/buttons/CloseWindowBtn.h"

#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/WidgetBase.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CloseWindowBtn, Component, optional(wnd))

void CloseWindowBtn::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
    object()->get<ButtonHandler>()->SetAutoRefreshGraphics(false);
}

void CloseWindowBtn::OnClick() {
    if (!wnd) {
        const auto* const above = object()->getInParents<WidgetBase>();
        if (!above) return;
        wnd = above->object();
    }
    if (auto* const widget = wnd->get<WidgetBase>()) {
        widget->OnCloseClicked();
    } else {
        wnd->setActive(false);
    }
    // A copy, so a callback that replaces onClose does not destroy itself while it runs.
    if (const auto closed = onClose) closed();
}

} // namespace game
