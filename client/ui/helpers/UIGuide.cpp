/*
 * Places a touch or drag effect on an element and keeps hold of it, so that it can be removed
 * later. Attach clears the old effect before it makes a new one, because create overwrites the
 * only reference to it.
 */
#include "client/ui/helpers/UIGuide.h"

#include "engine/templates/Templates.h"

namespace game {

AUTHORED(UIGuide, Component)

UIGuide* UIGuide::Attach(SceneObject* target, bool independent, GuideType type) {
    auto& guide = target->need<UIGuide>();
    guide.Destroy();
    guide.create(independent, type);
    return &guide;
}

void UIGuide::Destroy() {
    if (effect_) effect_->destroy();
    effect_ = nullptr;
}

void UIGuide::create(bool independent, GuideType type) {
    SceneObject* target = object();
    SceneObject* effect = Templates::make("ui/Effect_UIGuide", independent ? nullptr : target);
    // Without an effect the guide component remains, and Destroy then has nothing to do.
    if (!effect) return;
    effect_ = effect;
    const bool drag = type == GuideType::Drag;
    if (auto* sprite = effect->find("Sprite_Touch")) sprite->setActive(!drag);
    if (auto* sprite = effect->find("Sprite_Drag")) sprite->setActive(drag);

    effect->layer = target->layer;
    effect->setLocalRotation({});
    if (independent) {
        effect->setPosition(target->position());
        effect->setLocalScale(Vector3::one);
    } else {
        // Cancels the element's own scale: at 0.5 the effect gets 2 and appears at its normal
        // size. Only x is read, so this fits elements that are scaled evenly.
        const float scale = target->localScale().x;
        effect->setLocalPosition({});
        effect->setLocalScale(Vector3::one * (scale != 0 ? 1 / scale : 1));
    }
}

} // namespace game
