/*
 * Fills a place in the interface with an object from the template pool when it is enabled or on
 * request, and fits its size a frame later.
 */
#include "client/battle/presentation/pools/UIPoolingObjectHolder.h"

#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(UIPoolingObjectHolder, Component, pooledTemplate, fitsize)

void UIPoolingObjectHolder::onEnable() {
    pooling();
    start(fitSize());
}

void UIPoolingObjectHolder::pooling() {
    // One object at most: enabling again keeps the present one.
    if (obj_) return;
    obj_ = UITemplatePool::getPoolObject(ResourcePath(pooledTemplate), object()).get();
    if (!obj_) return;
    obj_->setLocalPosition({});
    obj_->setLocalScale(Vector3::one);
    if (onPoolObjectChanged_) onPoolObjectChanged_();
}

void UIPoolingObjectHolder::manuallyPooling(std::function<void()> onPooledCallback) {
    onPoolObjectChanged_ = std::move(onPooledCallback);
    // With an object already there, the callback runs at once; otherwise pooling calls it after
    // placing the new one.
    if (obj_) {
        if (onPoolObjectChanged_) onPoolObjectChanged_();
        return;
    }
    pooling();
    start(fitSize());
}

// The place has its size once it was laid out.
Routine UIPoolingObjectHolder::fitSize() {
    co_await nextFrame();
    // The object is checked again, as it may have gone during the wait.
    if (fitsize && obj_) Rect::of(*obj_).setSize(Rect::of(*object()).size());
}

} // namespace game
