#include "client/hud/tutorials/TutorialSkipPlace.h"

#include <algorithm>
#include <array>

#include "client/hud/tutorials/TutorialMainWindow.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TutorialSkipPlace, Component)

namespace {

// On the screen.
struct Area {
    Vector2 low, high;

    static Area of(const Rect& rect) { return {rect.min(), rect.max()}; }
    bool within(const Area& other) const {
        return low.x >= other.low.x && low.y >= other.low.y && high.x <= other.high.x &&
               high.y <= other.high.y;
    }
    bool meets(const Area& other) const {
        return low.x < other.high.x && low.y < other.high.y && high.x > other.low.x && high.y > other.low.y;
    }
    Area grown(float by) const { return {low - Vector2(by, by), high + Vector2(by, by)}; }
};

// Where something of that size may stand around an area, the best place first.
std::array<Area, 8> placesAround(const Area& area, Vector2 size) {
    const Vector2 low = area.low - size, high = area.high, inner = area.high - size;
    const std::array<Vector2, 8> corners{{{inner.x, low.y},
                                          {area.low.x, low.y},
                                          {inner.x, high.y},
                                          {area.low.x, high.y},
                                          {high.x, area.low.y},
                                          {low.x, area.low.y},
                                          {high.x, inner.y},
                                          {low.x, inner.y}}};
    std::array<Area, 8> places;
    std::ranges::transform(corners, places.begin(), [=](Vector2 corner) {
        return Area{corner, corner + size};
    });
    return places;
}

} // namespace

void TutorialSkipPlace::onFrame() {
    const auto* const window = object()->getInParents<TutorialMainWindow>();
    const auto* const element = window ? window->curDataElement() : nullptr;
    const TutorialInfoPage* const page = element ? element->page() : nullptr;
    if (!page || !page->object()->active()) return;
    const Rect& mine = Rect::of(*object());
    const Area screen = Area::of(Rect::of(*object()->parent())), now = Area::of(mine);
    const Vector2 size = now.high - now.low;
    const float gap = size.y * 0.2f; // what is pointed at may pulse
    const Area text = Area::of(*page->textBoxRt).grown(gap);
    const Area pointed = Area::of(Rect::of(*page->point)).grown(gap); // also when nothing frames it
    if (!text.meets(screen)) return;                                  // it is on its way
    for (const bool mayCover : {false, true}) { // a text within what it is about leaves no other place
        for (const Area& place : placesAround(text, size)) {
            if (!place.within(screen) || (!mayCover && place.meets(pointed))) continue;
            object()->setPosition(place.low + size * mine.pivot);
            return;
        }
    }
}

} // namespace game
