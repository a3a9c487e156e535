/*
 * Works out size and place of an element from its anchors, pivot and offsets. Nothing is cached:
 * space() asks the parent's Rect for its size, which may ask the one above in turn, up to a root
 * that takes the screen. anchor() builds on space(), and the positions build on anchor(). Changes
 * to anchors and sizeDelta go through set(), which tells the object.
 */
#include "engine/ui/Rect.h"

#include <algorithm>
#include <map>

#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "engine/device/Screen.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Rect, Component, kept_, pivot, anchoredPosition, z)
AUTHORED_RECORD(Rect::Kept, anchorMin, anchorMax, sizeDelta)

Rect& Rect::of(SceneObject& object) {
    Rect* rect = object.get<Rect>();
    return rect ? *rect : *object.add<Rect>();
}

// --- Size and place ---

void Rect::set(const Kept& kept) {
    // Equal values do not touch the object, so they can be set in each frame at no cost to what
    // depends on it.
    if (kept.anchorMin.Equals(anchorMin) && kept.anchorMax.Equals(anchorMax) &&
        kept.sizeDelta.Equals(sizeDelta)) {
        return;
    }
    kept_ = kept;
    object()->touch(true);
}

Rect::Space Rect::space() const {
    const SceneObject* parent = object()->parent();
    if (!parent) {
        return {Vector2::zero,
                Vector2(static_cast<float>(Screen::width()), static_cast<float>(Screen::height()))};
    }
    const Rect* above = parent->get<Rect>();
    // Below an object without a Rect the space is empty: all anchors fall on the parent's origin,
    // and sizeDelta alone makes the size.
    if (!above) return {};
    const Vector2 size = above->size();
    return {-(size * above->pivot), size};
}

Vector2 Rect::size() const {
    // With equal anchors the parent does not matter. Otherwise anchors 0.25 and 0.75 in a parent
    // 200 wide span 100, and a sizeDelta of -20 leaves 80.
    if (anchorMin.Equals(anchorMax)) return sizeDelta;
    Vector2 between = space().size * (anchorMax - anchorMin);
    if (!object()->parent()) { // a scaled root still covers the screen
        const Vector3& scale = object()->localScale();
        between = {scale.x != 0 ? between.x / scale.x : 0, scale.y != 0 ? between.y / scale.y : 0};
    }
    return between + sizeDelta;
}

Vector2 Rect::anchor() const {
    const Space all = space();
    return all.low + all.size * (anchorMin + (anchorMax - anchorMin) * pivot);
}

Vector3 Rect::localPosition() const {
    const Vector2 place = anchor() + anchoredPosition;
    return {place.x, place.y, z};
}
void Rect::setLocalPosition(const Vector3& position) {
    // The reverse of localPosition(): anchors and pivot stay, only the offset from them changes.
    anchoredPosition = Vector2(position) - anchor();
    z = position.z;
}

std::array<Vector3, 4> Rect::corners() const {
    const Vector2 from = low(), to = high();
    const SceneObject& at = *object();
    return {at.toWorld(from), at.toWorld(Vector2(from.x, to.y)), at.toWorld(to),
            at.toWorld(Vector2(to.x, from.y))};
}

bool Rect::containsLocal(Vector2 point) const {
    const Vector2 from = low(), to = high();
    // The upper and right edges are outside, so of two elements that share an edge only one is
    // hit, and an empty one never is.
    return point.x >= from.x && point.y >= from.y && point.x < to.x && point.y < to.y;
}

// --- By edges ---

// The numbers by their names: "left 24 width 100".
static std::map<std::string_view, float> readEdges(std::string_view edges) {
    constexpr std::string_view names[] = {"left", "right", "width", "bottom", "top", "height"};
    std::map<std::string_view, float> given;
    const auto words = split(edges, ' ');
    for (std::size_t i = 0; i < words.size(); i += 2) {
        if (!std::ranges::count(names, words[i]) || i + 1 == words.size()) {
            throw FormatException("no box: " + std::string(edges));
        }
        given[words[i]] = parse<float>(words[i + 1]);
    }
    return given;
}

void Rect::place(std::string_view edges) {
    auto given = readEdges(edges);
    Kept kept = kept_;
    // "left 10 right 30" gives anchors 0 and 1, pivot 0.5, sizeDelta -40 and position -10; "right
    // 24" gives anchors and pivot 1 and position -24. Both edges override a length. An axis
    // without an edge is centred, even if it is not named at all; without a length it keeps its
    // sizeDelta. The edges are looked up first because given[] adds a zero for a missing one.
    const auto axis = [&](const char* low, const char* high, const char* length, float Vector2::*x) {
        const bool atLow = given.contains(low), atHigh = given.contains(high);
        const bool stretched = atLow && atHigh;
        if (given.contains(length)) kept.sizeDelta.*x = given[length];
        if (stretched) kept.sizeDelta.*x = -given[low] - given[high];
        kept.anchorMin.*x = atLow ? 0 : atHigh ? 1 : 0.5f;
        kept.anchorMax.*x = atHigh ? 1 : atLow ? 0 : 0.5f;
        pivot.*x = stretched ? 0.5f : kept.anchorMin.*x;
        anchoredPosition.*x = (given[low] - given[high]) * (stretched ? 0.5f : 1);
    };
    axis("left", "right", "width", &Vector2::x);
    axis("bottom", "top", "height", &Vector2::y);
    set(kept);
}

} // namespace game
