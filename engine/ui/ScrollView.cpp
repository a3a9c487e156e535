/*
 * Moves a content behind a view that cuts it off: by dragging, by the wheel, by its own velocity
 * or on request. The limits come from missing(), the way from where the content stands to where it
 * may rest, which is zero between the ends. Pointer events place the content at once;
 * onLateFrame() then measures the velocity of a drag, or lets that velocity run out and springs
 * the content back. Listeners hear of it through report(), in shares where y is 1 at the top and 0
 * at the bottom.
 */
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/layout/LineGroup.h"

namespace game {

AUTHORED(RectMask, Component)
AUTHORED(ScrollView, Component, content, optional(viewport), horizontal, vertical, elastic, inertia,
         maxHeight)

void ScrollView::onCreate() {
    SceneObject& cut = viewport ? *viewport->object() : *object();
    if (!cut.get<RectMask>()) cut.add<RectMask>();
}

LayoutSize ScrollView::layoutHeight() {
    // Without a limit or a content it asks for nothing of its own. With maxHeight 300, a list of
    // 120 gets 120 and a list of 900 gets 300 and scrolls.
    if (maxHeight <= 0 || !content) return {};
    const float height = std::min(Layout::heightOf(*content->object()).preferred, maxHeight);
    return {height, height};
}

// --- Position ---

Vector2 ScrollView::normalizedPosition() const {
    // The upper left corner, the same answer as for a content that fits, where a division by the
    // hidden length would make no sense.
    if (!content) return {0, 1};
    const Vector2 hidden = content->size() - view().size();
    const Vector2 before = view().low() - view().toLocal(content->min());
    return {hidden.x > 0 ? before.x / hidden.x : 0, hidden.y > 0 ? before.y / hidden.y : 1};
}

// Start and length of the bar as shares of the view. In a view of 100, a content of 400 gives the
// length 0.25, and at the bottom the start 0.75. A content of 1000 would give 0.1, but 24 units
// are the least, so it becomes 0.24. The start is spread over what the length leaves free, so the
// bar never runs out of the view.
ScrollView::Bar ScrollView::bar(float Vector2::*axis) const {
    constexpr float least = 24;
    const float all = content ? content->size().*axis : 0, room = view().size().*axis;
    if (!enabled() || all <= room + 1 || room <= least) return {};
    const float length = std::max(room / all, least / room), position = normalizedPosition().*axis;
    const float hidden = axis == &Vector2::y ? 1 - position : position; // before the view
    return {std::clamp(hidden, 0.0f, 1.0f) * (1 - length), length};
}

void ScrollView::setNormalizedPosition(Vector2 position) {
    if (!content) return;
    const Vector2 hidden = content->size() - view().size();
    // The content goes against the position: with 300 hidden, from 1 to 0 it moves up by 300. A
    // direction that hides nothing stays as it is.
    const Vector2 change = (normalizedPosition() - position) * hidden;
    const Vector2 free{hidden.x > 0 ? change.x : 0, hidden.y > 0 ? change.y : 0};
    moveTo(content->anchoredPosition + free);
}

// Expects a content; the callers check it. A direction that is switched off keeps its old place.
void ScrollView::moveTo(Vector2 position) {
    if (horizontal) content->anchoredPosition.x = position.x;
    if (vertical) content->anchoredPosition.y = position.y;
    report();
}

void ScrollView::moveContent(Vector2 way) {
    if (!content) return;
    stop();
    if (dragging_) grip_ += missing(); // it may have become shorter: the finger holds what is left
    const Vector2 before = content->anchoredPosition;
    // missing() measures the content where it stands, so it is put at the new place for a moment
    // and then back. The real move is left to moveTo(), which minds the directions and reports.
    content->anchoredPosition += way;
    const Vector2 wanted = content->anchoredPosition + missing();
    content->anchoredPosition = before;
    moveTo(wanted);
}

void ScrollView::report() {
    const Vector2 now = normalizedPosition();
    if (now.Equals(told_)) return;
    told_ = now;
    scrolled(now);
}

// A content that is smaller than the view belongs to its upper left corner.
Vector2 ScrollView::missing() const {
    const Vector2 low = view().toLocal(content->min()), high = view().toLocal(content->max());
    const Vector2 from = view().low(), to = view().high();
    Vector2 missing;
    // The left edge goes first, so a content narrower than the view lies there instead of swinging
    // between both ends. For y it is the upper edge: in a view from 0 to 100, a content from -320
    // to 80 is missing 20 upwards.
    if (low.x > from.x || high.x - low.x <= to.x - from.x) {
        missing.x = from.x - low.x;
    } else if (high.x < to.x) {
        missing.x = to.x - high.x;
    }
    if (high.y < to.y || high.y - low.y <= to.y - from.y) {
        missing.y = to.y - high.y;
    } else if (low.y > from.y) {
        missing.y = from.y - low.y;
    }
    return {horizontal ? missing.x : 0, vertical ? missing.y : 0};
}

// --- Pointer ---

void ScrollView::onDragBegin(PointerEvent&) {
    dragging_ = true;
    stop();
    if (content) grip_ = last_ = content->anchoredPosition;
}

void ScrollView::onDrag(PointerEvent& event) {
    if (!content || !dragging_) return;
    // The whole way since the press, added to grip_, not the step since the last event: so the
    // yielding below is worked out afresh and does not add up.
    const Vector2 way = view().toLocal(event.position) - view().toLocal(event.pressPosition);
    const Vector2 before = content->anchoredPosition;
    if (horizontal) content->anchoredPosition.x = grip_.x + way.x;
    if (vertical) content->anchoredPosition.y = grip_.y + way.y;
    Vector2 wanted = content->anchoredPosition;
    const Vector2 past = missing();
    content->anchoredPosition = before;
    // The further it is pulled past an end, the less it follows.
    const auto yield = [this](float past, float length) {
        if (!elastic || length <= 0) return 0.0f;
        // It comes near to the length but never reaches it. In a view of 200, a pull of 100 past
        // the end moves the content by about 43. The sign is that of the way back, hence the
        // subtraction below.
        return std::copysign((1 - 1 / (std::abs(past) * 0.55f / length + 1)) * length, past);
    };
    const Vector2 size = view().size();
    wanted += past - Vector2(yield(past.x, size.x), yield(past.y, size.y));
    moveTo(wanted);
}

// At an end it pulls a little, as a finger would: some lists bring more then.
void ScrollView::onWheel(PointerEvent&, float notches) {
    constexpr float step = 60, pull = 20, none = 0.5f;
    if (!content || missing().magnitude() > none) return; // it springs back
    const Vector2 way = vertical ? Vector2(0, -notches) : Vector2(notches, 0);
    const Vector2 before = content->anchoredPosition;
    // This stops at the ends, so a content that has hardly moved was at one already. Only then,
    // and if there is something to scroll, is it put 20 a notch past the end, from where runOn()
    // brings it back.
    moveContent(way * step);
    const bool hidesSome = bar(vertical ? &Vector2::y : &Vector2::x).length < 1;
    const bool wasAtEnd = (content->anchoredPosition - before).magnitude() < none;
    if (elastic && hidesSome && wasAtEnd) moveTo(before + way * pull);
}

void ScrollView::onDisable() {
    dragging_ = false;
    stop();
}

// --- By itself ---

void ScrollView::runOn(float Vector2::*axis, float seconds) {
    constexpr float spring = 0.1f;    // seconds in which it comes most of the way back
    constexpr float slowing = 0.135f; // what a second leaves of the velocity
    const float past = missing().*axis;
    float& position = content->anchoredPosition.*axis;
    if (past != 0) {
        velocity.*axis = 0;
        // The spring alone would come ever closer without arriving, so the last half unit is taken
        // in one step.
        const bool arrives = !elastic || std::abs(past) < 0.5f;
        position += arrives ? past : past * (1 - std::exp(-seconds / spring));
    } else if (velocity.*axis != 0) {
        velocity.*axis *= inertia ? std::pow(slowing, seconds) : 0;
        if (std::abs(velocity.*axis) < 1) velocity.*axis = 0;
        position += velocity.*axis * seconds;
        // An elastic content may run past the end here and is caught by the spring in the next
        // frame.
        if (!elastic) position += missing().*axis;
    }
}

bool ScrollView::isAt(const Place& place) const {
    const Place now = placeNow();
    return now.content == place.content && now.position.Equals(place.position) &&
           now.scale.Equals(place.scale);
}

void ScrollView::onLateFrame() {
    const float seconds = FrameLoop::realDeltaTime();
    if (!content || seconds <= 0) return;
    // Nothing to do while the content stays where the last frame left it. A move, another scale,
    // another content or a new velocity wakes it.
    if (rests_ && isAt(rest_) && velocity.Equals({})) return;
    const Place before = placeNow();
    if (dragging_) {
        const Vector2 now = (content->anchoredPosition - last_) / seconds;
        // Smoothed, so that one uneven frame does not decide how fast the content flies on. A
        // frame of a tenth of a second or more counts in full.
        velocity = Vector2::Lerp(velocity, now, std::min(1.0f, seconds * 10));
        last_ = content->anchoredPosition;
    } else {
        if (horizontal) runOn(&Vector2::x, seconds);
        if (vertical) runOn(&Vector2::y, seconds);
    }
    report();
    // Asked again after report(), since a listener may have moved or taken away the content.
    rests_ = !dragging_ && content && isAt(before);
    rest_ = before;
}

void ScrollView::bare() {
    // A Graphic in the tree means that it has a look already, and nothing is added.
    if (object()->getInTree<Graphic>(true)) return;
    Rect::of(*object()).setSizeDelta({400, 300});
    object()->add<Image>()->style = "well";
    SceneObject* list = SceneObject::create("content", object());
    Rect::of(*list).place("left 0 right 0 top 0 height 0");
    auto* group = list->add<VerticalGroup>();
    group->fitHeight = true;
    group->padding = Padding::all(8);
}

} // namespace game
