/*
 * Keeps a number within its range and shows it through the anchors of a fill and a handle.
 * Pointer, setRange() and setValue() go through setLoudly(), which sends the event only if
 * setQuietly() has left another value than before.
 */
#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/look/PartName.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"

namespace game {

AUTHORED(Slider, Control, wholeNumbers, optional(fill), optional(handle), kept_)
AUTHORED_RECORD(Slider::Kept, minimum, maximum, value)

void Slider::setRange(float minimum, float maximum) {
    kept_.minimum = minimum;
    kept_.maximum = maximum;
    // Brings the old value into the new range, so 8 becomes 5 in 0 to 5, and places the parts anew
    // even if the value stays.
    setLoudly(value());
}

float Slider::share() const {
    const float length = maximum() - minimum();
    return length > 0 ? std::clamp((value() - minimum()) / length, 0.0f, 1.0f) : 0;
}

void Slider::setLoudly(float newValue) {
    const float before = value();
    setQuietly(newValue);
    if (value() != before) changed(value());
}

void Slider::setQuietly(float newValue) {
    if (wholeNumbers) newValue = std::nearbyint(newValue);
    // The order of the arguments matters: std::min passes NaN on, and std::max then keeps its
    // first argument.
    kept_.value = std::max(minimum(), std::min(newValue, maximum())); // the minimum for what is no number
    if (fill) fill->setAnchors(fill->anchorMin, {share(), fill->anchorMax.y});
    if (handle) handle->setAnchors({share(), handle->anchorMin.y}, {share(), handle->anchorMax.y});
}

void Slider::follow(const PointerEvent& event) {
    const auto* const ground = object()->get<Graphic>();
    const bool onlyShows = ground && !ground->catchesPointer; // though its fill is tapped
    if (!interactable || onlyShows) return;
    // The way is the parent of the handle, or else of the fill. On a way of 200, a tap at 60 in a
    // range from 0 to 10 gives 3.
    SceneObject* part = handle ? handle->object() : fill ? fill->object() : nullptr;
    const Rect& way = Rect::of(part && part->parent() ? *part->parent() : *object());
    const float length = way.size().x;
    if (length <= 0) return;
    const float at = std::clamp((way.toLocal(event.position).x - way.low().x) / length, 0.0f, 1.0f);
    setLoudly(minimum() + at * (maximum() - minimum()));
}

void Slider::bare() {
    if (!makeField("bar", {200, 24})) return;
    object()->get<Image>()->caption = PartName::caption(object()->name);
    SceneObject& bar = makePart("fill");
    Image* color = bar.add<Image>();
    const auto& words = PartName::words(object()->name);
    color->style = std::ranges::count(words, "hp")   ? "fill-hp"
                   : std::ranges::count(words, "mp") ? "fill-mp"
                                                     : "fill";
    color->catchesPointer = false;
}

} // namespace game
