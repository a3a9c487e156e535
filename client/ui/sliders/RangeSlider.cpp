/*
 * Lets a player choose a span of elements by dragging the ends of a bar over evenly spaced
 * markers. show takes a data provider, which fills one marker for each element. A drag turns a
 * screen point into an index with indexAt and CalcIdx, then DoSetRange orders the ends, places the
 * bar and tells the listener. Places depend on the width of markerPivot, so onFrame lays out
 * markers and bar again when that changes.
 */
#include "client/ui/sliders/RangeSlider.h"

#include <algorithm>
#include <cmath>

#include "core/log/Logger.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

AUTHORED(RangeSlider, WidgetBase, markerTemplate, markerPivot, slideRect)

void RangeSlider::logWrongType(const Type& type) {
    Logger::Error("Invalid type conversion " + type.name);
}

// --- The values ---

void RangeSlider::show(std::unique_ptr<IDataProvider> dataProvider) {
    dataProvider_ = std::move(dataProvider);
    const int32_t count = elemCount();
    CreateMarkers(count);
    for (int32_t i = 0; i < static_cast<int32_t>(markers_.size()); ++i) {
        // Markers left from a longer list are hidden and kept for reuse: of 5 markers, a count of
        // 3 switches off the last 2.
        markers_[i]->setActive(i < count);
        if (i < count) dataProvider_->SetMarker(i, *markers_[i]);
    }
    Reset();
}

void RangeSlider::CreateMarkers(int32_t count) {
    markerTemplate->setActive(false);
    for (int32_t i = 0; i < count; ++i) {
        // The list grows by one in order, so being equal to its size means that this marker is
        // missing.
        if (i == static_cast<int32_t>(markers_.size())) {
            markers_.push_back(Templates::copy(*markerTemplate, markerPivot->object()));
        }
        // Needed for markers that an earlier, shorter list has hidden.
        markers_[i]->setActive(true);
    }
    placeMarkers();
}

void RangeSlider::placeMarkers() {
    placedOn_ = markerPivot->size().x;
    for (std::size_t i = 0; i < markers_.size(); ++i) {
        // CalcLocalPos counts from the left edge, positions from the origin of markerPivot;
        // low().x leads from one to the other, and indexAt takes it off again.
        const float place = markerPivot->low().x + CalcLocalPos(static_cast<int32_t>(i));
        markers_[i]->setLocalPosition({place, 0, 0});
    }
}

// The player may have turned the screen.
void RangeSlider::onFrame() {
    WidgetBase::onFrame();
    // placedOn_ is a copy of this same width, so an exact comparison of floats will do.
    if (!dataProvider_ || markerPivot->size().x == placedOn_) return;
    placeMarkers();
    SetSlideRect(startIdx_, endIdx_);
}

void RangeSlider::DoSetRange(int32_t start, int32_t end, bool notify) {
    startIdx_ = start;
    // The end gives way: 5 and 3 become 5 and 5.
    endIdx_ = std::max(start, end);
    SetSlideRect(startIdx_, endIdx_);
    if (notify && onValueChanged) onValueChanged(startIdx_, endIdx_);
}

// --- Places ---

float RangeSlider::step() const {
    const int32_t count = elemCount();
    // 5 markers on a width of 400 have 4 gaps of 100. A single one has no gap, and 0 stands for
    // that.
    return count > 1 ? markerPivot->size().x / static_cast<float>(count - 1) : 0;
}

int32_t RangeSlider::CalcIdx(float localPosX) const {
    // One element, none, or no width: there is nothing to divide by.
    if (step() <= 0) return 0;
    // Half a step more makes floor round to the nearest marker: with steps of 100, 149 gives 1 and
    // 150 gives 2.
    const float idx = std::floor((localPosX + step() / 2) / step());
    // A drag may go past either end, so the index is limited: -80 gives -1 and becomes 0.
    return static_cast<int32_t>(std::clamp(idx, 0.0f, static_cast<float>(elemCount() - 1)));
}

std::optional<int32_t> RangeSlider::indexAt(Vector2 screenPoint) const {
    const auto place = Canvas::toLocal(screenPoint, *markerPivot->object());
    if (!place) return std::nullopt;
    return CalcIdx(place->x - markerPivot->low().x);
}

void RangeSlider::SetSlideRect(int32_t start, int32_t end) {
    slideRect->anchoredPosition.x = CalcLocalPos(start);
    slideRect->setSize({CalcLocalPos(end) - CalcLocalPos(start), slideRect->size().y});
}

// --- Dragging ---

void RangeSlider::onDragBegin(PointerEvent& event) {
    // Asks where the press began, as the pointer may have left that marker by now. A point with no
    // index equals neither end, so nothing is dragged.
    const auto idx = indexAt(event.pressPosition);
    draggingLeft_ = idx == startIdx_;
    draggingRight_ = idx == endIdx_;
}

// Both ends at one value part with the first step to either side.
void RangeSlider::onDrag(PointerEvent& event) {
    const auto idx = indexAt(event.position);
    if (!idx) return;
    // With both ends at 3 and both held, a move to 4 takes the right end and one to 2 the left.
    if (draggingRight_ && (!draggingLeft_ || *idx >= startIdx_)) {
        endIdx_ = *idx;
    } else if (draggingLeft_) {
        startIdx_ = *idx;
    }
    // In a span from 2 to 4, the left end dragged to 6 pushes the right one along to 6, while the
    // right end dragged to 1 stops at 2.
    DoSetRange(startIdx_, endIdx_, true);
}

void RangeSlider::onDragEnd(PointerEvent&) {
    draggingLeft_ = draggingRight_ = false;
}

// --- Its look ---

void RangeSlider::bare() {
    // An object that has a graphic already keeps its look.
    if (object()->get<Graphic>()) return;
    object()->add<Image>()->style = "group";
    Rect::of(*object()).setSize({400, 60});
    SceneObject* track = SceneObject::create("markerPivot", object());
    Rect::of(*track).place("left 20 right 20 top 0 bottom 20");
    // Lies within the track, because SetSlideRect places it by the distance from the track's left
    // edge.
    SceneObject* span = SceneObject::create("slideRect", track);
    Rect::of(*span).place("left 0 width 0 height 12");
    span->add<Image>()->style = "fill";
    SceneObject* marker = SceneObject::create("markerTemplate", track);
    Rect::of(*marker).place("width 4 height 20");
    marker->add<Image>();
    SceneObject* name = SceneObject::create("name", marker); // whoever decorates it may write here
    Rect::of(*name).place("top 22 width 60 height 20");
    auto* label = name->add<Label>();
    label->alignment = {0.5f, 1};
    label->style = "quiet";
    label->catchesPointer = false;
}

} // namespace game
