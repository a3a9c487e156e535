#include "client/hud/tutorials/TutorialSkipPlace.h"

#include <algorithm>
#include <array>

#include "client/hud/tutorials/TutorialMainWindow.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Control.h"
#include "engine/ui/Graphic.h"

namespace game {

AUTHORED(TutorialSkipPlace, Component)

namespace {

// A part of the screen.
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

// Whether it would hide a control of what lies below the lesson. That cannot be pressed now, but players look
// at it.
bool hidesControl(const Area& area) {
    const auto isHidden = [](const Graphic* each) {
        return each->object()->getInParents<Control>() && !each->object()->getInParents<TutorialMainWindow>();
    };
    const Vector2 middle = (area.low + area.high) * 0.5f;
    for (const Vector2 point :
         {middle, area.low, area.high, Vector2(area.low.x, area.high.y), Vector2(area.high.x, area.low.y)}) {
        if (std::ranges::any_of(Pointer::hits(point), isHidden)) return true;
    }
    return false;
}

} // namespace

void TutorialSkipPlace::onLateFrame() {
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
    const auto places = placesAround(text, size);
    const auto isFree = [&](const Area& place) { return place.within(screen) && !place.meets(pointed); };
    const auto isHere = [&](const Area& place) { return Vector2::Distance(place.low, now.low) < 1; };
    constexpr uint64_t pause = 20; // frames, in which the windows below hardly change
    // It stays where it hides nothing, though a better place may be free again: nobody should miss it.
    if (isFree(now) && std::ranges::any_of(places, isHere) &&
        (FrameLoop::frame() % pause != 0 || !hidesControl(now)))
        return;
    auto best = std::ranges::find_if(
        places, [&](const Area& place) { return isFree(place) && !hidesControl(place); });
    if (best == places.end()) best = std::ranges::find_if(places, isFree);
    // A text within what it is about leaves no other place.
    if (best == places.end())
        best = std::ranges::find_if(places, [&](const Area& place) { return place.within(screen); });
    if (best != places.end()) object()->setPosition(best->low + size * mine.pivot);
}

} // namespace game
