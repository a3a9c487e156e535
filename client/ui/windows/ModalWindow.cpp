/*
 * Creates a shade beside the window when that is first enabled, shows and hides the two together,
 * and destroys the shade with the window.
 */
#include "client/ui/windows/ModalWindow.h"

#include "client/ui/windows/TopPanel.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(ModalWindow, WidgetWindow)

void ModalWindow::onEnable() {
    if (!shade_) {
        object()->add<TopPanel>();
        shade_ = SceneObject::create(object()->name + "Shade", object()->parent());
        Rect::of(*shade_).place("left 0 right 0 top 0 bottom 0");
        shade_->add<Image>()->style = "shade";
    }
    shade_->setActive(true);
    // The order counts: the window goes last after the shade, which would otherwise lie over it.
    shade_->toLast();
    object()->toLast();
}

void ModalWindow::onDisable() {
    if (shade_) shade_->setActive(false);
}

void ModalWindow::onDestroy() {
    if (shade_) shade_->destroy();
}

} // namespace game
