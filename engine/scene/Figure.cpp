/*
 * Makes the model's objects below its own and replaces them when the model changes. Each frame
 * compares the wanted model with the one last shown; a new bone or clip alone changes nothing
 * until then.
 */
#include "engine/scene/Figure.h"

#include "engine/animation/Animation.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Figure, Component, model, bone, clip, optional(made))

void Figure::onCreate() {
    if (made) {
        // A copy already has its objects, so it only notes the model instead of making them twice.
        shown_ = model;
    } else {
        show();
    }
}
void Figure::onFrame() {
    if (model != shown_) show();
}

void Figure::show() {
    if (made) made->destroy();
    // Noted even when there is no model, or onFrame would come back here every frame.
    shown_ = model;
    if (!model) return;
    if (SceneObject* holder = bone.empty() ? nullptr : object()->parent()) {
        if (SceneObject* hand = holder->find(bone)) object()->setParent(hand, false);
    }
    made = model->make(object());
    auto* animation = made->get<Animation>();
    if (!animation || clip.empty()) return;
    animation->startClip = clip; // also of copies
    animation->startMode = WrapMode::Loop;
    animation->play(clip, WrapMode::Loop);
}

} // namespace game
