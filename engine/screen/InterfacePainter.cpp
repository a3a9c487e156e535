#include "engine/screen/InterfacePainter.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Scenes.h"
#include "engine/screen/Poses.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/RectMask.h"

namespace game {

// --- What there is, and where ---

// The part of the picture that a camera fills.
static Matrix4 toPicture(const Camera::Viewport& part) {
    return {{{{part.width, 0, 0, 2 * part.x + part.width - 1},
              {0, part.height, 0, 2 * part.y + part.height - 1},
              {0, 0, 1, 0},
              {0, 0, 0, 1}}}};
}

void InterfacePainter::draw(Vector2 size) {
    size_ = size;
    // Flat: whatever is turned towards the player stays within the picture.
    screen_ = {{{{2 / size.x, 0, 0, -1}, {0, 2 / size.y, 0, -1}, {0, 0, 0, 0}, {0, 0, 0, 1}}}};
    for (const SceneObject* root : Scenes::roots()) findInterface(*root);
    std::ranges::stable_sort(elements_, {}, [](const Element& each) { return each.place.order; });
    for (const Element& each : elements_) draw(each);
    batch_.flush();
    elements_.clear();
}

// Most objects are none of it.
void InterfacePainter::findInterface(const SceneObject& object) {
    if (!object.active()) return;
    if (object.get<Rect>() || object.get<Canvas>()) return collect(object, {screen_ * Poses::world(object)});
    for (const SceneObject* child : object.children()) findInterface(*child);
}

// The place is its own, but for what follows from its components.
void InterfacePainter::collect(const SceneObject& object, Place place) {
    if (const auto* canvas = object.get<Canvas>()) {
        if (!enterCanvas(*canvas, place)) return;
    }
    if (object.get<Rect>()) {
        const auto* graphic = object.get<Graphic>();
        if (graphic && graphic->enabled()) elements_.push_back({graphic, place});
        const auto* mask = object.get<RectMask>();
        if (mask && mask->enabled()) cutOff(object, place);
    }
    const Matrix4 at = place.at;
    for (const SceneObject* child : object.children()) {
        if (!child->active()) continue;
        place.at = at * Poses::local(*child);
        collect(*child, place);
    }
}

// False when nobody sees it.
bool InterfacePainter::enterCanvas(const Canvas& canvas, Place& place) const {
    if (!canvas.enabled()) return false;
    place.order = canvas.sortingOrder;
    place.clip = {};
    const Camera* eye = canvas.camera ? canvas.camera.get() : Camera::current();
    if (canvas.mode != Canvas::Mode::World || !eye) return true;
    place.at = toPicture(eye->viewport) * eye->projection() * eye->view() * Poses::world(*canvas.object());
    return eye->layers.has(canvas.object()->layer);
}

// By the upright box around the rectangle, also when that is turned.
void InterfacePainter::cutOff(const SceneObject& object, Place& place) const {
    const Rect& rect = *object.get<Rect>();
    Vector2 low = Vector2::positiveInfinity, high = Vector2::negativeInfinity;
    for (const Vector2 corner : QuadBatch::box(rect.low(), rect.high())) {
        const Vector2 at = place.at.project(corner);
        low = Vector2::Min(low, at);
        high = Vector2::Max(high, at);
    }
    QuadBatch::Clip& clip = place.clip;
    clip = {std::max(clip.left, low.x), std::max(clip.bottom, low.y), std::min(clip.right, high.x),
            std::min(clip.top, high.y)};
}

Vector2 InterfacePainter::toPixels(const Matrix4& at, Vector2 point) const {
    return (Vector2(at.project(point)) + Vector2::one) * 0.5f * size_;
}

// --- Pictures and lines ---

void InterfacePainter::draw(const Element& element) {
    const auto& [graphic, place] = element;
    if (const auto* label = dynamic_cast<const Label*>(graphic)) {
        drawLabel(*label, place);
    } else if (const auto* image = dynamic_cast<const Image*>(graphic)) {
        drawImage(*image, place);
    } else if (const auto* raw = dynamic_cast<const RawImage*>(graphic)) {
        drawRawImage(*raw, place);
    } else if (const auto* line = dynamic_cast<const Polyline*>(graphic)) {
        drawLine(*line, place);
    }
}

static Color tinted(const Graphic& graphic) {
    const Color& own = graphic.color;
    if (!graphic.material) return own;
    const Color other = graphic.material->color();
    return {own.r * other.r, own.g * other.g, own.b * other.b, own.a * other.a};
}

static bool isGrey(const Graphic& graphic) {
    return graphic.material && graphic.material->keywords.contains(Material::grey);
}

void InterfacePainter::drawImage(const Image& image, const Place& place) {
    const Rect& rect = Rect::of(*image.object());
    const float fill = std::clamp(image.fill, 0.0f, 1.0f);
    const Vector2 high{rect.low().x + rect.size().x * fill, rect.high().y};
    if (!image.picture) return drawBox(rect.low(), high, tinted(image), place);
    batch_.add({.texture = textures_.of(image.picture), .grey = isGrey(image)}, place.at,
               QuadBatch::box(rect.low(), high), QuadBatch::box({0, 0}, {fill, 1}), tinted(image),
               place.clip);
}

void InterfacePainter::drawRawImage(const RawImage& image, const Place& place) {
    const Rect& rect = Rect::of(*image.object());
    batch_.add({.texture = textures_.of(image.texture), .grey = isGrey(image)}, place.at,
               QuadBatch::box(rect.low(), rect.high()), QuadBatch::box(image.from, image.to), tinted(image),
               place.clip);
}

void InterfacePainter::drawBox(Vector2 low, Vector2 high, const Color& color, const Place& place) {
    const Vector2 white = atlas_.white();
    batch_.add({atlas_.texture()}, place.at, QuadBatch::box(low, high), {white, white, white, white}, color,
               place.clip);
}

// Each part is longer by half of the width, so that there are no gaps at the corners.
void InterfacePainter::drawLine(const Polyline& line, const Place& place) {
    const auto& points = line.points;
    const Vector2 white = atlas_.white();
    for (std::size_t i = 0; i + 1 < points.size() + (line.closed ? 1 : 0); ++i) {
        const Vector2 from = points[i], to = points[(i + 1) % points.size()];
        const Vector2 along = (to - from).normalized() * (line.width / 2);
        const Vector2 beside = Vector2::Perpendicular(along);
        const QuadBatch::Corners corners{from - along - beside, from - along + beside, to + along + beside,
                                         to + along - beside};
        batch_.add({atlas_.texture()}, place.at, corners, {white, white, white, white}, tinted(line),
                   place.clip);
    }
}

} // namespace game
