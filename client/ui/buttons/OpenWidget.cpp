/*
 * Registers a click handler on its own object when created; a click then shows the widget, if
 * there is one.
 */
#include "client/ui/buttons/OpenWidget.h"

#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(OpenWidget, Component, optional(widget))

void OpenWidget::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
}

void OpenWidget::OnClick() {
    if (widget) widget->Show(true);
}

} // namespace game
