/*
 * Moves elements under another parent and leaves an empty object as a place for each, by which it
 * sizes and positions them. init() fills pivots_ with these pairs, onLateFrame() fits the elements
 * to their places, and release() or onDestroy() empties the list again. Lifting needs a parent,
 * which comes from the template or from SetParent().
 */
#include "client/widgets/layout/SeperatableComponent.h"

#include <algorithm>

#include "client/battle/huds/HUDVisibleManager.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(SeperatableComponent, Component, optional(parent), seperatables, syncPos, traceHierachy)

static constexpr Vector2 halfV{0.5f, 0.5f};

// --- Lifted and put back ---

void SeperatableComponent::SetParent(SceneObject* newParent) {
    parent = newParent;
    // With traceHierachy and while not running, the lifting waits for onEnable().
    if (running() || !traceHierachy) init();
}

void SeperatableComponent::init() {
    // Pairs in pivots_ mean that the elements are already lifted. A second run would make places
    // for the places' owners again, so release() has to come before a move to another parent.
    if (!parent || !pivots_.empty()) return;
    for (SceneObject* const element : seperatables) {
        if (!element) continue;
        // The place must be made before the element moves, since it copies the parent, index and
        // rectangle that the element has now.
        SceneObject* const place = leavePlace(*element);
        element->setParent(parent);
        // With both anchors at one point the element's size no longer depends on the new parent's,
        // and fit() can set it from the place.
        Rect::of(*element).setAnchors(halfV, halfV);
        element->setLocalScale(place->localScale());
        pivots_.push_back({element, place});
        fit(pivots_.back());
    }
}

SceneObject* SeperatableComponent::leavePlace(SceneObject& element) {
    SceneObject* const place = SceneObject::create(element.name, element.parent());
    // Takes the element's position among its siblings, so the order there stays the same.
    place->setIndex(element.index());
    place->setLocalScale(element.localScale());
    const Rect& from = Rect::of(element);
    Rect& to = Rect::of(*place);
    to.setAnchors(from.anchorMin, from.anchorMax);
    to.pivot = from.pivot;
    to.anchoredPosition = from.anchoredPosition;
    to.setSizeDelta(from.sizeDelta);
    return place;
}
void SeperatableComponent::fit(const Lifted& lifted) {
    if (!lifted.element || !lifted.place) return;
    Rect::of(*lifted.element).setSize(Rect::of(*lifted.place).size());
    lifted.element->setPosition(lifted.place->position());
}

void SeperatableComponent::release() {
    // The list is emptied first, so init() can lift the elements again later.
    for (const auto& [element, place] : std::exchange(pivots_, {})) {
        if (!element || !place) continue;
        element->setParent(place->parent(), false);
        element->setLocalScale(place->localScale());
        element->setLocalPosition(place->localPosition());
        place->destroy();
    }
    // Without this the next onEnable() would lift them again.
    parent = nullptr;
}

SceneObject* SeperatableComponent::getPivot(const SceneObject& element) const {
    const auto found =
        std::ranges::find(pivots_, &element, [](const Lifted& each) { return each.element.get(); });
    return found == pivots_.end() ? nullptr : found->place.get();
}

// --- Shown and hidden ---

void SeperatableComponent::showAll(bool show) {
    for (const Lifted& each : pivots_) {
        if (each.element) each.element->setActive(show);
    }
}

void SeperatableComponent::onCreate() {
    hud_ = dynamic_cast<Component*>(object()->get<IVisibleHUD>());
}
void SeperatableComponent::onEnable() {
    init();
    if (!traceHierachy) return;
    auto* const hud = dynamic_cast<IVisibleHUD*>(hud_.get());
    const HUDVisibleManager* const options = HUDVisibleManager::Instance;
    // An object that is a HUD is shown only if the manager's options allow it. Without a HUD or a
    // manager the elements are shown.
    showAll(!hud || !options || options->isVisible(*hud));
    // Asks for a fit in the next late frame, not now.
    shouldSyncPos_ = true;
}
void SeperatableComponent::onDisable() {
    if (traceHierachy) showAll(false);
}
void SeperatableComponent::onLateFrame() {
    if (!parent || !shouldSyncPos_) return;
    // Without syncPos this drops to false, so one fit follows each showing. With it the fit
    // repeats in every late frame.
    shouldSyncPos_ = syncPos;
    std::ranges::for_each(pivots_, fit);
}
void SeperatableComponent::onDestroy() {
    // The elements hang under another parent and would not go with this object by themselves.
    for (const Lifted& each : std::exchange(pivots_, {})) {
        if (each.element) each.element->destroy();
    }
}

} // namespace game
