#include "engine/ui/Pointer.h"

#include <algorithm>
#include <deque>
#include <functional>
#include <ranges>
#include <utility>

#include "engine/device/Input.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PointerHit.h"
#include "engine/ui/Presses.h"
#include "engine/ui/Rect.h"

namespace game {

namespace {

// A finger, or the mouse.
struct Finger {
    PointerEvent event;
    Ref<SceneObject> up, click, drag; // who takes them, since the press
    Ref<SceneObject> enter, exit;     // who takes them where it is
    Ref<SceneObject> over;            // whose click it would be there
    bool held = false;
    bool away = true; // nowhere on the screen
};

// A place of its own for each one that is held: whoever keeps its event may do so beyond the end.
std::deque<Finger>& allFingers() {
    static auto* fingers = new std::deque<Finger>(1);
    return *fingers;
}
Finger& fingerOf(int64_t id) {
    std::deque<Finger>& fingers = allFingers();
    if (id == 0) return fingers.front();
    const auto others = std::ranges::subrange(fingers.begin() + 1, fingers.end());
    auto at = std::ranges::find_if(others, [id](const Finger& each) { return each.event.finger == id; });
    if (at == others.end()) at = std::ranges::find_if(others, &Finger::away);
    if (at != others.end()) return *at;
    return fingers.emplace_back();
}

template <class Taker>
bool takes(const Taker& taker) {
    const auto* component = dynamic_cast<const Component*>(&taker);
    return !component || component->running();
}

template <class Taker>
bool takes(const SceneObject& object) {
    return std::ranges::any_of(object.all<Taker>(), [](const Taker* each) { return takes(*each); });
}

// The nearest object at or above the hit that takes this kind of event.
template <class Taker>
SceneObject* takerAt(SceneObject* at) {
    while (at && !takes<Taker>(*at)) at = at->parent();
    return at;
}

SceneObject* hitAt(Vector2 point) {
    const auto hits = Pointer::hits(point);
    return hits.empty() ? nullptr : hits[0]->object();
}

// What takes a click there, and how far that is from the point.
struct Near {
    SceneObject* object = nullptr;
    float distance = 0;
};

// Whether a fingertip, 7 mm on a phone, reaches the object, though its middle does not. What lies below the
// middle is covered there, and not meant.
Near reachedFrom(Vector2 point, SceneObject* hit) {
    constexpr float fingertip = 72; // where the interface has the size that it was made for
    SceneObject* const taker = takerAt<IPointerClick>(hit);
    const Canvas* const canvas = taker ? Canvas::rootOf(*taker) : nullptr;
    const auto* const rect = taker ? taker->get<Rect>() : nullptr;
    if (!canvas || !rect || canvas->mode == Canvas::Mode::World) return {};
    const float tip = fingertip * canvas->scaleFactor();
    const Vector2 size = rect->max() - rect->min(), away = point - rect->center();
    const auto isWithin = [&](float width, float height) {
        return std::abs(away.x) * 2 <= width && std::abs(away.y) * 2 <= height;
    };
    const bool reaches = isWithin(std::max(size.x, tip), std::max(size.y, tip)) && !isWithin(size.x, size.y);
    return reaches ? Near{hit, away.magnitude()} : Near{};
}

// The same for a finger: where nothing takes its press, it means the small button beside it.
SceneObject* touchedAt(Vector2 point, int64_t finger) {
    SceneObject* const hit = hitAt(point);
    if (finger == 0 || takerAt<IPointerClick>(hit) || takerAt<IPointerDown>(hit)) return hit;
    const Canvas* const canvas = hit ? Canvas::rootOf(*hit) : nullptr;
    const float scale = canvas ? canvas->scaleFactor() : 1;
    Near nearest;
    for (const Vector2 step : {Vector2(0, 1), {0, -1}, {1, 0}, {-1, 0}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}}) {
        for (const float distance : {10.0f, 20.0f}) {
            const Near found = reachedFrom(point, hitAt(point + step * (distance * scale)));
            if (found.object && (!nearest.object || found.distance < nearest.distance)) nearest = found;
        }
    }
    return nearest.object ? nearest.object : hit;
}

// What a wheel or a drag would move at that point, none for nothing.
SceneObject* movedAt(Vector2 point) {
    const auto hits = PointerHit::allAt(point);
    return hits.empty() ? nullptr : hits[0].object;
}

// Calls all components of an object that take such an event.
template <class Taker, class Call>
void send(SceneObject* to, const Call& call) {
    if (!to || !to->active()) return;
    std::vector<Ref<Taker>> takers;
    for (Taker* taker : to->all<Taker>()) takers.push_back(taker);
    for (Taker* taker : takers) {
        if (taker && takes(*taker)) FrameLoop::guarded("a pointer event", [&] { call(*taker); });
    }
}
template <class Taker>
void send(SceneObject* to, void (Taker::*take)(PointerEvent&), Finger& finger) {
    send<Taker>(to, [&](Taker& taker) { (taker.*take)(finger.event); });
}

// What it leaves hears of it before what it enters.
void hover(Finger& finger, SceneObject* hit) {
    SceneObject* exit = takerAt<IPointerExit>(hit);
    SceneObject* enter = takerAt<IPointerEnter>(hit);
    SceneObject* left = finger.exit;
    const bool enters = enter != finger.enter;
    finger.exit = exit;
    finger.enter = enter;
    finger.over = takerAt<IPointerClick>(hit);
    if (left != exit) send(left, &IPointerExit::onPointerExit, finger);
    if (enters) send(finger.enter, &IPointerEnter::onPointerEnter, finger);
}

// A thing follows one finger: the last one that drags it.
void takeOver(const Finger& finger) {
    for (Finger& other : allFingers()) {
        if (&other == &finger || !other.event.dragging || other.drag != finger.drag) continue;
        send(std::exchange(other.drag, nullptr), &IPointerDrag::onDragEnd, other);
    }
}

} // namespace

float IPointerDrag::dragDistance() const {
    return Pointer::kDragDistance;
}

// A finger goes down, on nothing when `hit` and `moved` are none. What was selected before stays so.
static void press(Vector2 point, int64_t id, const Ref<SceneObject>& hit, SceneObject* moved) {
    Finger& finger = fingerOf(id);
    finger.event = {point, point, {}, id};
    finger.held = true;
    finger.away = false;
    finger.event.hit = hit;
    finger.up = takerAt<IPointerUp>(hit);
    finger.click = takerAt<IPointerClick>(hit);
    finger.drag = takerAt<IPointerDrag>(moved);
    hover(finger, hit);
}
static void pressWhatIsThere(Vector2 point, int64_t id, bool selects) {
    const Ref<SceneObject> hit = touchedAt(point, id);
    press(point, id, hit, movedAt(point));
    if (selects) Pointer::select(hit);
    send(takerAt<IPointerDown>(hit), &IPointerDown::onPointerDown, fingerOf(id));
}
void Pointer::press(Vector2 point, int64_t id) {
    pressWhatIsThere(point, id, true);
}

void Pointer::move(Vector2 point, int64_t id) {
    Finger& finger = fingerOf(id);
    finger.event.delta = point - finger.event.position;
    finger.event.position = point;
    hover(finger, finger.held && finger.click ? touchedAt(point, id) : hitAt(point));
    if (!finger.held || !finger.drag) return;
    if (!finger.event.dragging) {
        const auto* taker = finger.drag->get<IPointerDrag>();
        const float moved = Vector2::Distance(point, finger.event.pressPosition);
        if (!taker || moved < taker->dragDistance()) return;
        finger.event.dragging = true;
        if (finger.click != finger.drag) finger.click = nullptr;
        takeOver(finger);
        send(finger.drag, &IPointerDrag::onDragBegin, finger);
    }
    send(finger.drag, &IPointerDrag::onDrag, finger);
}

void Pointer::release(int64_t id) {
    Finger& finger = fingerOf(id);
    if (!std::exchange(finger.held, false)) return;
    const bool clicks =
        finger.click && takerAt<IPointerClick>(touchedAt(finger.event.position, id)) == finger.click;
    send(finger.up, &IPointerUp::onPointerUp, finger);
    if (clicks) send(finger.click, &IPointerClick::onPointerClick, finger);
    if (finger.event.dragging) send(finger.drag, &IPointerDrag::onDragEnd, finger);
    finger.event.dragging = false;
}

void Pointer::lift(int64_t id) {
    release(id);
    Finger& finger = fingerOf(id);
    hover(finger, nullptr);
    finger.away = true;
}

void Pointer::turnWheel(float notches) {
    Finger& mouse = fingerOf(0);
    send<IPointerWheel>(takerAt<IPointerWheel>(movedAt(mouse.event.position)),
                        [&](IPointerWheel& taker) { taker.onWheel(mouse.event, notches); });
}

static bool isAtOrBelow(const SceneObject* at, const SceneObject& object) {
    while (at && at != &object) at = at->parent();
    return at;
}

static void noClick(Finger& finger) {
    finger.click = nullptr;
    hover(finger, nullptr); // also ends its look, and what a hold would do
}

bool Presses::isOn(const SceneObject& object) {
    return std::ranges::any_of(
        allFingers(), [&](const Finger& each) { return each.held && isAtOrBelow(each.click, object); });
}
void Presses::letGo(const SceneObject& object) {
    for (Finger& each : allFingers()) {
        if (each.held && isAtOrBelow(each.click, object)) noClick(each);
    }
}
void Presses::letGoAll() {
    std::ranges::for_each(allFingers(), noClick);
}

std::vector<const PointerEvent*> Pointer::pressed() {
    std::vector<const PointerEvent*> all;
    for (const Finger& each : allFingers()) {
        if (each.held) all.push_back(&each.event);
    }
    return all;
}

bool Pointer::reaches(const SceneObject& object) {
    const auto* rect = object.get<Rect>();
    return rect && isAtOrBelow(hitAt(rect->center()), object);
}
bool Pointer::isOver(const SceneObject& object) {
    return std::ranges::any_of(allFingers(), [&](const Finger& each) { return each.over == &object; });
}
bool Pointer::isPressed(const SceneObject& object) {
    const auto presses = [&](const Finger& each) {
        return each.held && each.click == &object && each.over == &object;
    };
    return std::ranges::any_of(allFingers(), presses);
}

// --- Selection ---

static Ref<SceneObject> selection;

SceneObject* Pointer::selected() {
    return selection && selection->active() ? selection.get() : nullptr;
}

void Pointer::select(SceneObject* object) {
    const auto selects = [](const SceneObject& at) {
        const auto* taker = at.get<ISelectable>();
        return taker && takes(*taker) && taker->selectable();
    };
    while (object && !selects(*object)) object = object->parent();
    if (object == selection) return;
    const Ref<SceneObject> before = std::exchange(selection, object);
    const Ref<SceneObject> now = object;
    send<ISelectable>(before, [](ISelectable& each) { each.onDeselect(); });
    if (selection == now) send<ISelectable>(now, [](ISelectable& each) { each.onSelect(); });
}

void Pointer::deselect(const SceneObject& object) {
    if (selection == &object) selection = nullptr;
}

// --- What nobody has seen yet ---

namespace {

struct Unseen {
    Ref<const SceneObject> object;
    float left; // seconds
};
std::vector<Unseen> unseen;
// What shows itself now comes neither of a press nor of a key. Between frames nothing does: that is a test.
bool comesByItself = false;
float idle = 0; // seconds since the player has done anything

} // namespace

void Presses::showsItself(const SceneObject& object, bool wasAsked) {
    constexpr float firstLook = 0.3f;
    letGo(object);
    std::erase_if(unseen, [&](const Unseen& each) { return each.object == &object; });
    if (!wasAsked && comesByItself) unseen.push_back({&object, firstLook});
}

constexpr float doublePress = 0.3f; // seconds

// The last press of the device. Another one there, soon after it, is taken for the second of a double one: it
// does nothing on a button that has just done what the first one has asked for, nor on what has come up there
// since, or was uncovered.
static struct {
    Vector2 point;
    Ref<SceneObject> met;
    std::vector<Ref<SceneObject>> others; // that took clicks then, anywhere
    float left = 0;                       // seconds in which there may be a double one
    bool isDone = false;                  // what it has asked for
    bool isOneOfMany = false;             // it follows another one on the same thing: each is meant
} lastPress;

void Presses::hasWaited() {
    constexpr float reaction = 0.2f; // seconds
    idle = 0;
    lastPress.isDone = true;
    lastPress.left = std::max(lastPress.left, reaction);
}

static void collectTakers(SceneObject& object, std::vector<Ref<SceneObject>>& takers) {
    if (!object.active()) return;
    if (takes<IPointerClick>(object)) takers.emplace_back(&object);
    for (SceneObject* const child : object.children()) collectTakers(*child, takers);
}
static std::vector<Ref<SceneObject>> allTakers() {
    std::vector<Ref<SceneObject>> takers;
    for (SceneObject* const root : Scenes::roots()) collectTakers(*root, takers);
    return takers;
}

// What takes a click there, or else what lies there.
static SceneObject* metAt(Vector2 point, int64_t finger) {
    SceneObject* const hit = touchedAt(point, finger);
    SceneObject* const taker = takerAt<IPointerClick>(hit);
    return taker ? taker : hit;
}
static bool isBesideTheLast(Vector2 point, const SceneObject* hit) {
    constexpr float reach = 24;
    const Canvas* const canvas = hit ? Canvas::rootOf(*hit) : nullptr;
    const float scale = canvas ? canvas->scaleFactor() : 1;
    return lastPress.left > 0 && Vector2::Distance(point, lastPress.point) <= reach * scale;
}
// Whether what the last press has met is gone, or covered.
static bool isLastAway(int64_t finger) {
    return metAt(lastPress.point, finger) != lastPress.met;
}
static bool isMeantForTheLast(Vector2 point, int64_t finger, SceneObject* hit) {
    const SceneObject* const taker = takerAt<IPointerClick>(hit);
    if (!taker || lastPress.left <= 0) return false;
    if (taker == lastPress.met) return lastPress.isDone && !lastPress.isOneOfMany;
    if (!isBesideTheLast(point, hit)) return false;
    const bool isNew = std::ranges::count(lastPress.others, taker, &Ref<SceneObject>::get) == 0;
    return isNew || isLastAway(finger);
}

// A frame that took long was not seen for as long.
static void seeAll() {
    constexpr float longestFrame = 0.1f;
    const float seen = std::min(FrameLoop::realDeltaTime(), longestFrame);
    std::erase_if(unseen, [seen](Unseen& each) { return !each.object || (each.left -= seen) <= 0; });
    lastPress.left -= seen;
    idle += seen;
}

bool Presses::isQuiet() {
    return comesByItself && idle >= 1;
}

bool Presses::isUnseen(const SceneObject& object) {
    return std::ranges::any_of(
        unseen, [&](const Unseen& each) { return each.object && isAtOrBelow(&object, *each.object); });
}

static void pressAsPlayer(Vector2 point, int64_t finger) {
    SceneObject* const hit = touchedAt(point, finger);
    if ((hit && Presses::isUnseen(*hit)) || isMeantForTheLast(point, finger, hit)) // who scrolls on may
        return press(point, finger, nullptr, movedAt(point));
    // The first one may have opened a window in which the player writes now.
    const bool selects = !isBesideTheLast(point, hit) || !isLastAway(finger);
    SceneObject* const met = metAt(point, finger);
    const bool isOneOfMany = met == lastPress.met && lastPress.left > -doublePress;
    lastPress = {point, met, allTakers(), doublePress, false, isOneOfMany};
    pressWhatIsThere(point, finger, selects);
}

// --- What the device has of them ---

static void readTouches(std::vector<int64_t>& down) {
    std::vector<int64_t> still;
    for (const Touch& touch : Input::touches()) {
        const int64_t finger = touch.finger + 1; // 0 is the mouse
        still.push_back(finger);
        if (!std::ranges::count(down, finger)) {
            pressAsPlayer(touch.position, finger);
        } else if (!fingerOf(finger).event.position.Equals(touch.position)) {
            Pointer::move(touch.position, finger);
        }
    }
    for (const int64_t finger : std::exchange(down, still)) {
        if (!std::ranges::count(still, finger)) Pointer::lift(finger);
    }
}

static void readPresses() {
    static std::vector<int64_t> fingers; // that are down
    static Vector2 mouse;
    send<ISelectable>(Pointer::selected(), [](ISelectable& each) { each.onKeys(); });
    const bool touched = !fingers.empty() || !Input::touches().empty();
    readTouches(fingers);
    const Vector2 position = Input::pointer();
    const bool moved = !std::exchange(mouse, position).Equals(position);
    if (touched) return; // the first finger also counts as the mouse's button
    if (moved) Pointer::move(position);
    if (Input::wentDown(Key::pointer)) pressAsPlayer(position, 0);
    if (Input::cameUp(Key::pointer)) Pointer::release();
    if (Input::wheel() != 0) Pointer::turnWheel(Input::wheel());
}

static bool aKeyWentDown() {
    for (auto key = Key::a; key < Key::pointer; key = static_cast<Key>(static_cast<int>(key) + 1)) {
        if (Input::wentDown(key)) return true;
    }
    return false;
}

static bool isReading = false;
bool Presses::areRead() {
    return isReading;
}
static void dealWith(const std::function<void()>& presses) {
    isReading = true;
    FrameLoop::guarded("the pointer", presses);
    isReading = false;
}
void Presses::clickByKey(IPointerClick& button) {
    dealWith([&] {
        PointerEvent click;
        button.onPointerClick(click);
    });
}

static void readDevice() {
    seeAll();
    const bool hasTyped = aKeyWentDown() || !Input::text().empty(); // before somebody uses it up
    const bool points = !Input::touches().empty() || Input::isHeld(Key::pointer) || Input::wheel() != 0;
    if (hasTyped || points) idle = 0;
    dealWith(readPresses);
    comesByItself = !hasTyped;
}
[[maybe_unused]] static const int reading = FrameLoop::readingInput.add(readDevice);
[[maybe_unused]] static const int drawing = FrameLoop::drawing.add([] { comesByItself = false; });

} // namespace game
