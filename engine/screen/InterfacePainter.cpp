/*
 * Draws the interface in two passes. The first walks the scene from its roots and notes each
 * visible thing as an Element, with a Place that carries matrix, order, clip, light and opacity
 * down from parent to child. The second sorts these by canvas order and turns them into quads for
 * the batch. An Element points at its scene object, so the list is filled, drawn and emptied
 * within one draw(). The matrices there lead to the range from -1 to 1, and size_ turns that into
 * pixels.
 */
#include "engine/screen/InterfacePainter.h"

#include <algorithm>
#include <cmath>

#include "engine/look/Relief.h"
#include "engine/objects/Scenes.h"
#include "engine/screen/Poses.h"
#include "engine/screen/Sparks.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"

namespace game {

// --- What there is, and where ---

// The part of the picture that a camera fills.
static Matrix4 toPicture(const Camera::Viewport& part) {
    // Shrinks the range from -1 to 1 and moves it. With x and width both 0.5 the offset is 2 * 0.5
    // + 0.5 - 1 = 0.5, so -1 lands on 0 and 1 stays 1: the right half.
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
    // Must be stable: within one order the elements keep the sequence of the walk, which puts
    // parents under children and earlier siblings under later ones.
    std::ranges::stable_sort(elements_, {}, [](const Element& each) { return each.place.order; });
    for (const Element& each : elements_) draw(each);
    // Sends off what the batch still holds before the frame's list is dropped.
    batch_.flush();
    elements_.clear();
}

// Most objects are none of it.
void InterfacePainter::findInterface(const SceneObject& object) {
    if (!object.active()) return;
    // The search ends here, because collect() goes through the children itself; going on would
    // note them twice.
    if (object.get<Rect>() || object.get<Canvas>()) return collect(object, {screen_ * Poses::world(object)});
    for (const SceneObject* child : object.children()) findInterface(*child);
}

static Matrix4 lift(float way) {
    return {{{{1, 0, 0, 0}, {0, 1, 0, way}, {0, 0, 1, 0}, {0, 0, 0, 1}}}};
}

// `place` has the object's own matrix, and all else from its parent: its own components change that here.
void InterfacePainter::collect(const SceneObject& object, Place place) {
    if (const auto* canvas = object.get<Canvas>()) {
        // Leaves out the whole branch, since the children are reached further down.
        if (!enterCanvas(*canvas, place)) return;
    }
    // Comes before the copy below, so that a pressed control sinks together with its children,
    // caption and bars.
    enterControl(object, place);
    // From here on there are two places: `own` for the children's matrix, the caption and the
    // bars, and `place` for what the children inherit besides the matrix.
    Place own = place;
    const auto* graphic = object.get<Rect>() ? object.get<Graphic>() : nullptr;
    if (object.get<Rect>()) {
        // Noted before the style and the mask change anything, so neither affects the object's own
        // graphic. One that is fully transparent is left out, but its children are still visited.
        if (graphic && graphic->enabled() && graphic->color.a > 0)
            elements_.push_back({.graphic = graphic, .place = place});
        const auto* image = dynamic_cast<const Image*>(graphic);
        if (image && image->style) {
            // A style without a text color leaves the ground of the parent in force.
            if (image->style->text.a > 0) place.ground = image->style;
            own.at = own.at * lift(Relief::of(*image->style).lip / 2); // what stands on it is above its foot
        }
        const auto* mask = object.get<RectMask>();
        // Narrows the clip in `place` alone: the children are cut off, while the caption and the
        // bars use `own` and keep the wider clip.
        if (mask && mask->enabled()) cutOff(object, place);
    }
    const auto* particles = object.get<Particles>();
    if (particles && particles->running() && Sparks::isOnScreen(*particles)) {
        elements_.push_back({.particles = particles, .place = place});
    }
    for (const SceneObject* child : object.children()) {
        if (!child->active()) continue;
        // Starts from `own` each time, so that the matrices of siblings do not pile up. The other
        // values are the same for all of them.
        place.at = own.at * Poses::local(*child);
        collect(*child, place);
    }
    // Noted after the children, so that the caption and then the bars lie over them.
    if (graphic && !graphic->caption.empty()) elements_.push_back({.caption = graphic, .place = own});
    if (const auto* view = object.get<ScrollView>()) elements_.push_back({.bars = view, .place = own});
}

// False when nobody sees it.
bool InterfacePainter::enterCanvas(const Canvas& canvas, Place& place) const {
    if (!canvas.enabled()) return false;
    place.order = canvas.sortingOrder;
    // A canvas inside a mask is not cut off by it, but starts afresh.
    place.clip = {};
    const Camera* eye = canvas.camera ? canvas.camera.get() : Camera::current();
    // In the other modes, or without a camera, the matrix from the parents stays as it is.
    if (canvas.mode != Canvas::Mode::World || !eye) return true;
    // Read from right to left: own space, world, camera, projection, and then the part of the
    // picture that the camera fills. This replaces the flat matrix from above.
    place.at = toPicture(eye->viewport) * eye->projection() * eye->view() * Poses::world(*canvas.object());
    return eye->layers.has(canvas.object()->layer);
}

// What a player can press is lighter under the pointer, sinks while it is pressed and fades when it is off.
void InterfacePainter::enterControl(const SceneObject& object, Place& place) {
    const auto* control = object.get<Control>();
    if (!control) return;
    if (!control->interactable) {
        // Multiplied, so a switched-off control within another one fades twice, to 0.45 * 0.45 =
        // 0.2025. The light below is replaced instead.
        place.opacity *= 0.45f;
    } else if (Pointer::isPressed(object)) {
        place.light = 0.82f;
        place.at = place.at * lift(-1.5f);
    } else if (Pointer::isOver(object)) {
        place.light = 1.18f;
    }
}

// Cuts off what lies outside the upright box around the rectangle, also when that is turned.
void InterfacePainter::cutOff(const SceneObject& object, Place& place) const {
    const Rect& rect = *object.get<Rect>();
    // Inverted at first, so that the first corner sets both ends.
    Vector2 low = Vector2::positiveInfinity, high = Vector2::negativeInfinity;
    for (const Vector2 corner : QuadBatch::box(rect.low(), rect.high())) {
        const Vector2 at = place.at.project(corner);
        low = Vector2::Min(low, at);
        high = Vector2::Max(high, at);
    }
    QuadBatch::Clip& clip = place.clip;
    // Keeps what the old clip and the new box share, so a mask within a mask can only make the
    // clip smaller.
    clip = {std::max(clip.left, low.x), std::max(clip.bottom, low.y), std::min(clip.right, high.x),
            std::min(clip.top, high.y)};
}

Vector2 InterfacePainter::toPixels(const Matrix4& at, Vector2 point) const {
    // From -1 to 1 becomes 0 to 1 and then pixels: on a picture 1920 wide, 0 gives 960 and 1 gives
    // 1920.
    return (Vector2(at.project(point)) + Vector2::one) * 0.5f * size_;
}

// The number of pixels that are as long as a unit of the element; 0 behind the camera.
float InterfacePainter::pixelsOf(const Place& place) const {
    const auto& rows = place.at.rows;
    // Follows the x axis alone and takes y to have the same scale. In the flat matrix of a picture
    // 1920 wide that gives 2 / 1920 * 1920 * 0.5 = 1. The last entry is the depth divisor at the
    // object's origin.
    return rows[3][3] > 0 ? (Vector2(rows[0][0], rows[1][0]) * size_ * (0.5f / rows[3][3])).magnitude() : 0;
}

bool InterfacePainter::isStraight(const Place& place) {
    const auto& rows = place.at.rows;
    // Neither turned nor slanted, and with the same depth all over, so that one scale and one
    // shift hold for the whole element.
    return rows[1][0] == 0 && rows[0][1] == 0 && rows[3][0] == 0 && rows[3][1] == 0;
}

// Moves the point to a whole pixel, where the element stands straight.
Vector2 InterfacePainter::settle(Vector2 point, const Place& place) const {
    if (!isStraight(place)) return point;
    const Vector2 seen = toPixels(place.at, point);
    // The gap is in pixels and the point in units, hence the division. At 2 pixels a unit, a point
    // seen at 10.3 moves by -0.3 / 2 = -0.15 units and is then seen at 10.
    return point + (Vector2(std::round(seen.x), std::round(seen.y)) - seen) / pixelsOf(place);
}

QuadBatch::Look InterfacePainter::atlasLook(const Place& place) const {
    return {.texture = atlas_.texture(), .exact = isStraight(place)};
}

Color InterfacePainter::lit(const Color& color, const Place& place) {
    const float light = place.light;
    // Light changes the color but not the alpha; opacity does the reverse.
    return {color.r * light, color.g * light, color.b * light, color.a * place.opacity};
}

// --- Pictures and lines ---

void InterfacePainter::draw(const Element& element) {
    const Place& place = element.place;
    const Graphic* graphic = element.graphic;
    // collect() sets just one of the four pointers, so these tests exclude each other. A graphic
    // of none of the kinds below draws nothing.
    if (element.particles) return drawParticles(*element.particles, place);
    if (element.caption) return drawCaption(*element.caption, place);
    if (element.bars) return drawBars(*element.bars, place);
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

// Draws bars at the right and at the lower edge, where there is more than is seen.
void InterfacePainter::drawBars(const ScrollView& view, const Place& place) {
    constexpr float width = 4, away = 3;
    const Rect& rect = Rect::of(*view.object());
    const Vector2 low = rect.low() + Vector2::one * away, high = rect.high() - Vector2::one * away;
    const Vector2 size = high - low;
    const auto [top, height] = view.bar(&Vector2::y);
    const auto [left, length] = view.bar(&Vector2::x);
    // The bar's length is the share that is seen, so 1 means there is nothing to scroll to.
    if (view.vertical && height < 1) {
        // `top` counts down from the upper edge. With a size of 200, a top of 0.25 and a height of
        // 0.5, the bar runs from 50 to 150 below it.
        const float from = high.y - size.y * top;
        drawStyle("scroll", {high.x - width, from - size.y * height}, {high.x, from}, {1, 1, 1, 1}, place);
    }
    if (view.horizontal && length < 1) {
        const float from = low.x + size.x * left;
        drawStyle("scroll", {from, low.y}, {from + size.x * length, low.y + width}, {1, 1, 1, 1}, place);
    }
}

static Color tinted(const Graphic& graphic) {
    return graphic.material ? graphic.color * graphic.material->color() : graphic.color;
}

static bool isGrey(const Graphic& graphic) {
    return graphic.material && graphic.material->keywords.contains(Material::grey);
}

// A picture lies within the edge of its box.
void InterfacePainter::drawImage(const Image& image, const Place& place) {
    const Rect& rect = Rect::of(*image.object());
    const float fill = std::clamp(image.fill, 0.0f, 1.0f);
    // A partly filled picture is cut and not squeezed: with 0.25 of a box 100 wide the quad is 25
    // wide, and below it takes the first quarter of the texture.
    const Vector2 low = rect.low(), high{low.x + rect.size().x * fill, rect.high().y};
    if (image.style) {
        const TextInput* input = TextInput::focused();
        const bool written = input && input->object() == image.object();
        // The image on the object of the focused input gets another style while the player writes.
        drawStyle(written ? "field-on" : image.style, low, high, tinted(image), place);
    }
    const float edge =
        image.style && image.style->edge.a > 0 ? std::min(rect.size().x, rect.size().y) * 0.1f : 0;
    const Vector2 from = low + Vector2::one * edge, to = high - Vector2::one * edge;
    if (image.picture) {
        batch_.add({.texture = textures_.of(image.picture), .grey = isGrey(image)}, place.at,
                   QuadBatch::box(from, to), QuadBatch::box({0, 0}, {fill, 1}), lit(tinted(image), place),
                   place.clip);
    } else if (!image.sign.picture.empty()) {
        Sign sign = image.sign;
        sign.painted |= isGrey(image);
        // When grey, the tint takes the place of the sign's own color; otherwise the two are
        // multiplied.
        sign.color = isGrey(image) ? tinted(image) : sign.color * tinted(image);
        drawSign(sign, from, to, place);
    } else if (!image.style) {
        // Without a picture, a sign or a style the image is a plain box in its color.
        drawBox(low, high, tinted(image), place);
    }
}

void InterfacePainter::drawRawImage(const RawImage& image, const Place& place) {
    const Rect& rect = Rect::of(*image.object());
    batch_.add({.texture = textures_.of(image.texture), .grey = isGrey(image)}, place.at,
               QuadBatch::box(rect.low(), rect.high()), QuadBatch::box(image.from, image.to),
               lit(tinted(image), place), place.clip);
}

void InterfacePainter::drawBox(Vector2 low, Vector2 high, const Color& color, const Place& place) {
    // All four corners take the same white spot of the atlas, so plain boxes need no texture of
    // their own.
    const Vector2 white = atlas_.white();
    batch_.add(atlasLook(place), place.at, QuadBatch::box(low, high), {white, white, white, white},
               lit(color, place), place.clip);
}

// Makes each part longer by half of the width, so that there are no gaps at the corners.
void InterfacePainter::drawLine(const Polyline& line, const Place& place) {
    const auto& points = line.points;
    const Vector2 white = atlas_.white();
    // Four points make three parts, or four when closed, the last of which leads back to the
    // first. Adding to i instead of subtracting from the size keeps an empty list from wrapping
    // around.
    for (std::size_t i = 0; i + 1 < points.size() + (line.closed ? 1 : 0); ++i) {
        const Vector2 from = points[i], to = points[(i + 1) % points.size()];
        const Vector2 along = (to - from).normalized() * (line.width / 2);
        const Vector2 beside = Vector2::Perpendicular(along);
        const QuadBatch::Corners corners{from - along - beside, from - along + beside, to + along + beside,
                                         to + along - beside};
        batch_.add(atlasLook(place), place.at, corners, {white, white, white, white}, tinted(line),
                   place.clip);
    }
}

// Masks cut them off, unless their material says that they may fly beyond.
void InterfacePainter::drawParticles(const Particles& particles, const Place& place) {
    const Material* material = particles.material();
    const bool isFree = material && material->has("_UseClipRect") && material->number("_UseClipRect") == 0;
    // A spark of 32 pixels on a picture 1920 wide gets a half width of 32 / 1920, as its whole
    // width in that range is 64 / 1920.
    const Vector2 half = Sparks::sizeOf(particles) * pixelsOf(place) / size_; // the picture is 2 wide
    for (const Spark& each : Sparks::of(particles)) {
        const Vector2 at = place.at.project(each.place);
        // The center is projected already and the box is built around it, so sparks stay upright
        // when their element is turned.
        batch_.add(Sparks::lookOf(particles, textures_), {}, QuadBatch::box(at - half, at + half),
                   QuadBatch::box({0, 0}, {1, 1}), lit(each.color, place),
                   isFree ? QuadBatch::Clip() : place.clip);
    }
}

} // namespace game
