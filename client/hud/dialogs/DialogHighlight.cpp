// Elements of the interface that steps of a conversation talk of.
#include "client/hud/dialogs/Dialog.h"

#include "core/log/Logger.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Rect.h"

namespace game {

// Whether the background takes clicks. It lies over the highlighted button, which could not be pressed
// otherwise.
static void catchClicks(SceneObject* bg, bool catches) {
    auto* const graphic = bg ? bg->get<Graphic>() : nullptr;
    if (graphic) graphic->catchesPointer = catches;
}

void Dialog::setWaitingClick(const std::string& path, bool reversehighlight) {
    SceneObject* const target = Scenes::findPath(path);
    if (!target) return Logger::Error("setWaitingClick no object: " + path);
    auto* const button = target->get<Button>();
    if (!button) return Logger::Error("setWaitingClick not button: " + path);
    endWaitingClick();
    waitingBtn_ = button;
    waitingHandler_ = button->clicked.add([self = Ref(this)] {
        if (self) self->finishStep();
    });
    catchClicks(bg, false);
    createHighlight(*target, reversehighlight);
}

void Dialog::endWaitingClick() {
    if (waitingBtn_) waitingBtn_->clicked.remove(waitingHandler_);
    waitingBtn_ = nullptr;
    catchClicks(bg, true);
}

void Dialog::setIndicate(const std::string& path, bool reversehighlight) {
    SceneObject* const target = Scenes::findPath(path);
    if (!target) return Logger::Error("setIndicate no object: " + path);
    createHighlight(*target, reversehighlight);
}

// Puts a frame around an element, as its sibling and with its size.
void Dialog::createHighlight(SceneObject& target, bool reversehighlight) {
    if (highlight_) highlight_->destroy();
    if (!highlightTemplate) return;
    highlight_ = Templates::copy(*highlightTemplate, target.parent());
    highlight_->layer = target.layer;
    highlight_->setPosition(Rect::of(target).center());
    highlight_->setLocalScale(Vector3::one);
    Rect::of(*highlight_).setSize(Rect::of(target).size());
    if (reversehighlight) highlight_->setLocalRotation(Quaternion::Euler(0, 0, 180));
    highlight_->setActive(true);
}

void Dialog::clearHighlight() {
    endWaitingClick();
    if (highlight_) highlight_->destroy();
    highlight_ = nullptr;
}

} // namespace game
