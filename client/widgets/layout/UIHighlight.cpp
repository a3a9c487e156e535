/*
 * Shows or hides a frame around an object. The UIHighlight component is added on first use and
 * remembers the frame, so later calls only switch it on and off.
 */
#include "client/widgets/layout/UIHighlight.h"

#include "client/app/helpers/LoadUI.h"
#include "engine/scene/Collider.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(UIHighlightEffect, Component)
AUTHORED(UIHighlight, Component)

static SceneObject* makeFrame(SceneObject& src, const BoxCollider& area) {
    const auto* const effect = LoadUI<UIHighlightEffect>("Ui/Highlight", &src);
    if (!effect) return nullptr;
    effect->object()->setLocalPosition({});
    effect->object()->setLocalScale(Vector3::one);
    // Every rectangle in the frame gets the collider's size, not only the outermost. This happens
    // once, when the frame is made.
    for (Rect* const each : effect->object()->allInTree<Rect>(true)) each->setSize(area.size);
    return effect->object();
}

void UIHighlight::Set(SceneObject& src, bool on) {
    auto* highlight = src.get<UIHighlight>();
    // Switching off neither adds a component nor loads a frame.
    if (!on) {
        if (highlight && highlight->obj_) highlight->obj_->setActive(false);
        return;
    }
    const auto* const area = src.get<BoxCollider>();
    if (!area) return;
    if (!highlight) highlight = src.add<UIHighlight>();
    // If loading gave nothing, obj_ stays empty and the next call tries again.
    if (!highlight->obj_) highlight->obj_ = makeFrame(src, *area);
    if (highlight->obj_) highlight->obj_->setActive(true);
}

} // namespace game
