#include "engine/ui/Pointer.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"

namespace game {

// --- Hits ---

namespace {

struct Hit {
    int32_t order;
    Graphic* graphic;
};

// A point as a child sees it.
Vector3 toChild(const SceneObject& child, const Vector3& point) {
    const Vector3 from = Quaternion::Inverse(child.localRotation()) * (point - child.localPosition());
    const Vector3& scale = child.localScale();
    return {scale.x != 0 ? from.x / scale.x : 0, scale.y != 0 ? from.y / scale.y : 0, 0};
}

// In the order in which they are drawn. The point is as the parent sees it.
void collectHits(SceneObject& object, const Vector3& above, int32_t order, std::vector<Hit>& hits) {
    if (!object.active()) return;
    if (const auto* canvas = object.get<Canvas>()) order = canvas->sortingOrder;
    const Vector3 point = toChild(object, above);
    const auto* rect = object.get<Rect>();
    const bool inside = rect && rect->containsLocal(point);
    auto* graphic = inside ? object.get<Graphic>() : nullptr;
    const auto allows = [&](const auto& check) { return check(*graphic); };
    if (graphic && graphic->enabled() && graphic->catchesPointer &&
        std::ranges::all_of(Pointer::allowed, allows)) {
        hits.push_back({order, graphic});
    }
    if (!inside && object.get<ScrollView>()) return;
    for (SceneObject* child : object.children()) collectHits(*child, point, order, hits);
}

} // namespace

std::vector<Graphic*> Pointer::hits(Vector2 point) {
    std::vector<Hit> hits;
    for (SceneObject* root : Scenes::roots()) collectHits(*root, Vector3(point), 0, hits);
    std::ranges::stable_sort(hits, {}, &Hit::order);
    std::vector<Graphic*> graphics;
    for (const Hit& hit : hits | std::views::reverse) graphics.push_back(hit.graphic);
    return graphics;
}

// --- Events ---

namespace {

struct Press {
    PointerEvent event;
    Ref<SceneObject> up, click, drag; // who takes them, since the press
    bool held = false;
} now;

// The nearest object at or above the hit that takes this kind of event.
template <class Taker>
SceneObject* takerAt(Vector2 point) {
    const auto hits = Pointer::hits(point);
    SceneObject* at = hits.empty() ? nullptr : hits[0]->object();
    while (at && !at->get<Taker>()) at = at->parent();
    return at;
}

// To all its components that take it.
template <class Taker>
void send(SceneObject* to, void (Taker::*call)(PointerEvent&)) {
    if (!to || !to->active()) return;
    std::vector<Ref<Taker>> takers;
    for (Taker* taker : to->all<Taker>()) takers.push_back(taker);
    for (Taker* taker : takers) {
        if (taker) FrameLoop::guarded("a pointer event", [=] { (taker->*call)(now.event); });
    }
}

} // namespace

void Pointer::press(Vector2 point) {
    now = {};
    now.held = true;
    now.event.position = now.event.pressPosition = point;
    now.up = takerAt<IPointerUp>(point);
    now.click = takerAt<IPointerClick>(point);
    now.drag = takerAt<IPointerDrag>(point);
    send(takerAt<IPointerDown>(point), &IPointerDown::onPointerDown);
}

void Pointer::move(Vector2 point) {
    now.event.delta = point - now.event.position;
    now.event.position = point;
    if (!now.held || !now.drag) return;
    if (!now.event.dragging) {
        if (Vector2::Distance(point, now.event.pressPosition) < kDragDistance) return;
        now.event.dragging = true;
        if (now.click != now.drag) now.click = nullptr;
        send(now.drag, &IPointerDrag::onDragBegin);
    }
    send(now.drag, &IPointerDrag::onDrag);
}

void Pointer::release() {
    now.held = false;
    const bool clicks = now.click && takerAt<IPointerClick>(now.event.position) == now.click;
    send(now.up, &IPointerUp::onPointerUp);
    if (clicks) send(now.click, &IPointerClick::onPointerClick);
    if (now.event.dragging) send(now.drag, &IPointerDrag::onDragEnd);
}

} // namespace game
