#include "engine/ui/PointerHit.h"

#include <algorithm>
#include <optional>

#include "engine/objects/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Rect.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/ScrollView.h"

namespace game {

constinit std::vector<std::function<bool(const Graphic&, Vector2 point)>> Pointer::allowed;

namespace {

struct Query {
    Vector2 point; // of the screen
    std::vector<PointerHit> hits;
};

// A point as a child sees it.
Vector3 toChild(const SceneObject& child, const Vector3& point) {
    const Vector3 from = Quaternion::Inverse(child.localRotation()) * (point - child.localPosition());
    const Vector3& scale = child.localScale();
    return {scale.x != 0 ? from.x / scale.x : 0, scale.y != 0 ? from.y / scale.y : 0, 0};
}

// A point of the screen as a canvas sees it that stands in the world; none when it is missed.
std::optional<Vector3> toCanvas(const Canvas& canvas, Vector2 screenPoint) {
    const auto place = canvas.fromScreen(screenPoint, *canvas.object());
    if (!place) return std::nullopt;
    return canvas.object()->toLocal(*place);
}

bool isAllowed(const Graphic& graphic, Vector2 point) {
    return std::ranges::all_of(Pointer::allowed, [&](const auto& check) { return check(graphic, point); });
}

// A list that can be moved takes drags and the wheel everywhere in it, also where it shows nothing. What is
// allowed is seen by what it holds.
bool isMovable(const SceneObject& object, Vector2 point) {
    const auto* view = object.get<ScrollView>();
    if (!view || !view->running()) return false;
    const bool moves = (view->vertical && view->bar(&Vector2::y).length < 1) ||
                       (view->horizontal && view->bar(&Vector2::x).length < 1);
    const auto* shown = moves ? object.getInTree<Graphic>() : nullptr;
    return shown && isAllowed(*shown, point);
}

// What of the object itself takes the pointer there, if anything does.
std::optional<PointerHit> hitOf(SceneObject& object, const Vector3& point, Vector2 screenPoint,
                                int32_t order) {
    auto* graphic = object.get<Graphic>();
    const bool catches = graphic && graphic->enabled() && graphic->catchesPointer;
    if (catches && graphic->isHit(point) && isAllowed(*graphic, screenPoint))
        return PointerHit{order, &object, graphic};
    if (isMovable(object, screenPoint)) return PointerHit{order, &object, nullptr};
    return std::nullopt;
}

// Collects all that lies under the point, in the order in which it is drawn. The point is as the parent sees
// it. Where a view cuts its content off, only a canvas within still shows.
void collectHits(SceneObject& object, const Vector3& above, int32_t order, bool cut, Query& query) {
    if (!object.active() || object.localScale().x == 0 || object.localScale().y == 0) return;
    Vector3 point = toChild(object, above);
    if (const auto* canvas = object.get<Canvas>()) {
        if (!canvas->enabled()) return;
        order = canvas->sortingOrder;
        cut = false;
        if (canvas->mode == Canvas::Mode::World) {
            const auto seen = toCanvas(*canvas, query.point);
            if (!seen) return;
            point = *seen;
        }
    }
    const auto* rect = object.get<Rect>();
    const bool inside = rect && rect->containsLocal(point);
    if (inside && !cut) {
        if (const auto hit = hitOf(object, point, query.point, order)) query.hits.push_back(*hit);
    }
    const auto* mask = inside ? nullptr : object.get<RectMask>();
    cut = cut || (mask && mask->enabled());
    for (SceneObject* child : object.children()) collectHits(*child, point, order, cut, query);
}

} // namespace

std::vector<PointerHit> PointerHit::allAt(Vector2 point) {
    Query query{point, {}};
    for (SceneObject* root : Scenes::roots()) collectHits(*root, Vector3(point), 0, false, query);
    std::ranges::stable_sort(query.hits, {}, &PointerHit::order);
    std::ranges::reverse(query.hits);
    return std::move(query.hits);
}

std::vector<Graphic*> Pointer::hits(Vector2 point) {
    std::vector<Graphic*> graphics;
    for (const PointerHit& hit : PointerHit::allAt(point)) {
        if (hit.graphic) graphics.push_back(hit.graphic);
    }
    return graphics;
}

} // namespace game
