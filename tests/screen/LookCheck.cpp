/*
 * Finds what disturbs in the interface by measuring it, without looking at pixels. It walks the
 * scene's objects from their roots and hands down to each child the area that clips it, the ground
 * it belongs on and the order of its canvas. Texts, buttons and covering images are put in a list,
 * which is then sorted by the order they are drawn in. Each text or button is held against the
 * screen and its ground, and then against the entries after it. The walk changes nothing in the
 * scene, but places and sizes have to be laid out before.
 */
#include "tests/screen/LookCheck.h"

#include <algorithm>
#include <regex>

#include "client/battle/huds/UIFollowTarget.h"
#include "client/field/maps/MinimapMark.h"
#include "client/field/maps/WorldMapPointWidget.h"
#include "client/hud/popups/news/BattlePowerUpPopUp.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/ui/drag/DragHandler.h"
#include "core/text/Format.h"
#include "engine/device/Screen.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"

namespace game {

namespace {

constexpr float tolerance = 3; // pixels that nobody notices
constexpr float smallest = 10; // letters, where the screen's shorter side has 720 pixels

// A part of the screen.
struct Area {
    Vector2 low, high;

    static Area of(const Rect& rect) { return {rect.min(), rect.max()}; }
    Area common(const Area& other) const {
        return {Vector2::Max(low, other.low), Vector2::Min(high, other.high)};
    }
    // An overlap of up to 3 pixels in either direction counts as none: boxes from 10 to 110 and
    // from 107 to 200 do not touch.
    bool empty() const { return high.x <= low.x + tolerance || high.y <= low.y + tolerance; }
    // Works for either axis through a pointer to the member, so that scrolling can be judged in
    // one direction alone.
    bool beyond(const Area& other, float Vector2::*axis) const {
        return low.*axis < other.low.*axis - tolerance || high.*axis > other.high.*axis + tolerance;
    }
    bool within(const Area& other) const {
        return !beyond(other, &Vector2::x) && !beyond(other, &Vector2::y);
    }
};

// One entry of the list. It points into the scene, so it is good only as long as the objects live.
struct Seen {
    const SceneObject* object;
    const Label* text; // or none
    bool button, covers;
    Area area;   // of a text that of its letters
    Area ground; // that it belongs on
    int32_t order;
};

// What an element has from those above it.
struct Around {
    Area clip, ground;
    int32_t order = 0;
    bool scrollsX = false, scrollsY = false;
};

// An object counts as below itself. When the climb passes the root, the pointer is null and the
// answer false.
bool isBelow(const SceneObject* object, const SceneObject* upper) {
    while (object && object != upper) object = object->parent();
    return object;
}

// Joins the boxes of all lines in the label's own coordinates, where y grows upwards, and then
// brings the two corners into the world. The box of the label plays no part, so a short text in a
// wide box takes little room.
Area lettersOf(const Label& label) {
    const RichText& text = label.lines();
    Vector2 low = Vector2::positiveInfinity, high = Vector2::negativeInfinity;
    for (std::size_t i = 0; i < text.lines.size(); ++i) {
        const Vector2 corner = label.cornerOf(i);
        low = Vector2::Min(low, {corner.x, corner.y - text.height});
        high = Vector2::Max(high, {corner.x + text.lines[i].width, corner.y});
    }
    // With letters of size 20, 4 go off at the top and 4 at the bottom.
    const float free = label.letterSize() * 0.2f; // above and below them
    return {label.object()->toWorld(low + Vector2(0, free)),
            label.object()->toWorld(high - Vector2(0, free))};
}

bool covers(const SceneObject& object) {
    const auto* image = object.get<Image>();
    // An image with a picture is never taken for a cover, whatever its colour.
    if (!image || !image->enabled() || image->picture) return false;
    const Style& style = image->style;
    // The fainter end of the style decides. A colour with alpha 0.9 on a style with 0.8 gives 0.72
    // and covers; 0.8 on 0.8 gives 0.64 and does not.
    return image->color.a * (style ? std::min(style->top.a, style->bottom.a) : 1) > 0.65f;
}

// The ground around a window may be pressed too.
bool isButton(const SceneObject& object, const Rect& rect) {
    const Area screen{{}, Vector2(static_cast<float>(Screen::width()), static_cast<float>(Screen::height()))};
    // A button as large as the screen, give or take the tolerance, is left out, or everything on
    // it would lie on a button.
    return object.get<Button>() && !screen.within(Area::of(rect));
}

// What goes its own way: names over units, marks of maps, the copy of an icon under the finger.
bool floats(const SceneObject& object) {
    if (object.get<UIFollowTargetHandlerBase>() || object.get<MinimapMark>() ||
        object.get<WorldMapPointWidget>()) {
        return true;
    }
    const SceneObject* source = DragHandler::draggingSource();
    // The icon being dragged is itself still checked; only others that bear its name are passed
    // over.
    return source && &object != source && object.name == source->name;
}

// Takes the surroundings by value: what an element changes reaches its children but not its
// siblings. Where it returns early, the whole branch below is left out.
void collect(const SceneObject& object, Around around, std::vector<Seen>& all) {
    if (!object.active() || floats(object)) return;
    if (const auto* canvas = object.get<Canvas>()) {
        if (!canvas->enabled() || canvas->mode == Canvas::Mode::World) return;
        around.order = canvas->sortingOrder;
    }
    if (const auto* rect = object.get<Rect>()) {
        const auto* label = object.get<Label>();
        // A label that shows nothing is treated as if there were none, but its object may still
        // count as a button or a cover.
        if (label && (!label->enabled() || label->text.empty() || label->color.a <= 0)) label = nullptr;
        // Filled before the element changes the surroundings, so that it is measured against what
        // lies above it and not against itself.
        const Seen seen{&object,
                        label,
                        isButton(object, *rect),
                        covers(object),
                        label ? lettersOf(*label) : Area::of(*rect),
                        around.ground.common(around.clip),
                        around.order};
        // Whatever crosses the edge in a direction that can be scrolled is dropped, even if part
        // of it can be seen. In the other direction it stays in the list and may be told as a
        // fault.
        const bool scrolledAway = (around.scrollsX && seen.area.beyond(around.clip, &Vector2::x)) ||
                                  (around.scrollsY && seen.area.beyond(around.clip, &Vector2::y));
        if ((label || seen.button || seen.covers) && !scrolledAway) all.push_back(seen);
        // Only a cover with a style becomes the ground for its children; a plain coloured area
        // leaves the old one.
        if (seen.covers && object.get<Image>()->style) around.ground = Area::of(*rect);
        // Masks within masks leave just the area they have in common.
        if (object.get<RectMask>()) around.clip = around.clip.common(Area::of(*rect));
        const auto* view = object.get<ScrollView>();
        // A text field counts as scrolled sideways, as what is typed may be longer than the field.
        around.scrollsX |= (view && view->horizontal) || object.get<TextInput>();
        around.scrollsY |= view && view->vertical;
    }
    for (const SceneObject* child : object.children()) collect(*child, around, all);
}

// Names of texts, places for values and tags.
bool isForPlayers(const std::string& text) {
    // The first half matches names such as ui.gifts but spares levels such as Lv.12; the second
    // matches any line with a place such as {0} or a tag in it. It is static, so the pattern is
    // built just once.
    static const std::regex raw(
        R"((?!Lv\.\d)[A-Za-z]{2,}([._@][A-Za-z0-9]{2,})+|.*(\{\d+\}|</?[a-z]+=?[^ ]*>).*)");
    return !std::regex_match(text, raw);
}

bool isTiny(const Label& text, const Area& screen) {
    const float pixels = text.letterSize() * text.object()->scale().y;
    // On a screen of 1080 by 2340 the limit is 10 * 1080 / 720 = 15 pixels. The object's scale
    // counts too, as the letter size is in its own units.
    return pixels * 720 < smallest * std::min(screen.high.x, screen.high.y);
}

std::vector<std::string> faultsOf(const Seen& one, const Area& screen) {
    std::vector<std::string> faults;
    if (one.text) {
        const RichText& lines = one.text->lines();
        if (isTiny(*one.text, screen)) faults.emplace_back("is too small to read");
        if (one.text->fit == LabelFit::Smaller && lines.shortened) faults.emplace_back("is cut");
        // Labels that read no tags are let be, so braces and dots may stand in them as they are.
        if (one.text->tags && !isForPlayers(lines.plain())) faults.emplace_back("is no text for players");
    }
    // The screen comes first, so that what leaves it is not told a second time for its ground.
    if (!one.area.within(screen)) {
        faults.emplace_back("leaves the screen");
    } else if (!one.area.within(one.ground)) {
        faults.emplace_back("leaves its ground");
    }
    return faults;
}

template <class Part>
bool isOfAnother(const Seen& one, const Seen& other) {
    return other.object->getInParents<Part>() && !one.object->getInParents<Part>();
}

// What is wrong with two parts, of which the other is drawn later.
std::string faultOf(const Seen& one, const Seen& other) {
    constexpr int32_t windows = 9; // the lowest order of their canvases
    // What hangs below an element belongs to it, as the label of a button does, and may lie on it.
    if (isBelow(other.object, one.object) || one.area.common(other.area).empty()) return "";
    if (isOfAnother<TutorialMainWindow>(one, other)) return ""; // it points at what lies below
    if (one.order >= windows && isOfAnother<BattlePowerUpPopUp>(one, other)) return ""; // it passes by
    if (other.covers) return "is half under " + other.object->path();
    // Only like on like is a fault: text on text, or button on button. A text that crosses a
    // button passes, unless the later one covers.
    const bool alike = one.text ? other.text != nullptr : !other.text && other.button;
    return alike ? "lies on " + other.object->path() : "";
}

} // namespace

std::vector<std::string> findLookFaults() {
    const Area screen{{}, Vector2(static_cast<float>(Screen::width()), static_cast<float>(Screen::height()))};
    std::vector<Seen> all;
    // At the roots the whole screen is both clip and ground; nothing scrolls and the order is 0.
    for (const SceneObject* root : Scenes::roots()) collect(*root, {screen, screen}, all);
    // Has to be stable: within one order the list keeps the order of the walk, parents before
    // children, and everything below takes a later entry for one drawn on top.
    std::ranges::stable_sort(all, {}, &Seen::order);
    std::vector<std::string> faults;
    for (auto one = all.begin(); one != all.end(); ++one) {
        // Only a single cover that hides the element wholly counts here; its own children do not.
        const auto hides = [&](const Seen& later) {
            return later.covers && !isBelow(later.object, one->object) && one->area.within(later.area);
        };
        // Plain covers stand in the list for the sake of others and are not judged themselves.
        if ((!one->text && !one->button) || std::any_of(one + 1, all.end(), hides)) continue;
        std::vector<std::string> own = faultsOf(*one, screen);
        // Looks only at later entries, so each pair is met once. An empty answer means no fault
        // and is erased below.
        for (auto other = one + 1; other != all.end(); ++other) own.push_back(faultOf(*one, *other));
        std::erase(own, "");
        const std::string name = one->text ? format("\"{0}\", ", one->text->text) : "";
        for (const std::string& fault : own) faults.push_back(name + one->object->path() + " " + fault);
    }
    return faults;
}

} // namespace game
