/*
 * Gives popups a canvas of their own at order 900 and a shade stretched over all of it.
 */
#include "client/ui/messages/PopupWindow.h"

#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(PopupWindow, WidgetWindow)

void PopupWindow::bare() {
    object()->need<Canvas>().sortingOrder = 900;
    auto* shade = SceneObject::create("shade", object()); // what lies below waits
    shade->add<Image>()->style = "shade";
    Rect::of(*shade).place("left 0 right 0 top 0 bottom 0");
}

} // namespace game
