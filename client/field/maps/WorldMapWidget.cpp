/*
 * Shows the picture of the world, which can be moved and zoomed, and keeps track of the chosen
 * field. Select and OnPointClicked store the id, and DoInvalidate passes it on to the points and
 * moves to the chosen one if _setFocus asks for it. Each zoom goes through zoomBy, which sets the
 * sizes from zoomRate and then has clampScroll keep the picture in its frame.
 */
#include "client/field/maps/WorldMapWidget.h"

#include <algorithm>

#include "client/field/maps/MapFrame.h"
#include "client/net/session/CurrentBattle.h"
#include "core/math/EaseValue.h"
#include "engine/device/Input.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(WorldMapWidget, WidgetBase, scroll, contents, bg, zoomInTime, maxZoom, minZoom, zoomRate,
         zoomSpeedRate, zoomMouseScrollWheelSpeed, worldMapMoveSpeed, fillsWindow)

// --- Its fields ---

std::vector<WorldMapPointWidget*> WorldMapWidget::Points() const {
    return object()->allInTree<WorldMapPointWidget>(true);
}
WorldMapPointWidget* WorldMapWidget::FindPointByStageId(const std::string& fieldId) const {
    const SceneObject* const found = object()->find(fieldId);
    return found ? found->get<WorldMapPointWidget>() : nullptr;
}

void WorldMapWidget::Select(const std::string& fieldId) {
    _selectedFieldId = fieldId;
    _setFocus = true;
    InvalidateNow();
}

void WorldMapWidget::OnPointClicked(const WorldMapPointWidget& point) {
    const std::string fieldId = point.fieldId();
    // The listener is told before the choice is stored. Unlike Select, a click does not itself ask
    // for the point to be centred.
    if (onPointClicked) onPointClicked(fieldId, false, point.object()->position());
    _selectedFieldId = fieldId;
    Invalidate();
}

void WorldMapWidget::DoInvalidate() {
    const WorldMapPointWidget* selected = nullptr;
    for (WorldMapPointWidget* const point : Points()) {
        const bool isSelected = point->fieldId() == _selectedFieldId;
        point->SetState(point->fieldId() == CurrentBattle::getFieldId(), isSelected);
        if (isSelected) selected = point;
    }
    if (_setFocus && selected) {
        focus(*selected);
    } else if (_setFocus) {
        zoomBy(0); // the map has no place for every field
    }
}

void WorldMapWidget::focus(const WorldMapPointWidget& point) {
    // Cleared so that later refreshes do not pull the map back after the player has moved it.
    _setFocus = false;
    zoomRate = 1;
    // The scale has to be applied first, since the place is calculated from it. At scale 1.6 a
    // point at (100, 50) gives (-160, 80), as the picture is mirrored, and the contents go to
    // (160, -80) before the edges limit them.
    zoomBy(0);
    const Vector3 place = Vector3::Scale(point.object()->localPosition(), bg->object()->localScale());
    contents->object()->setLocalPosition({-place.x, -place.y, 0});
    clampScroll();
}

// --- Zoom ---

float WorldMapWidget::scale() const {
    // A zoomRate of 0.5 between 1 and 1.6 gives 1.3.
    const float chosen = minZoom + (maxZoom - minZoom) * zoomRate;
    if (!fillsWindow) return chosen;
    const Vector2 window = Rect::of(*scroll->object()).size(), whole = bg->size();
    // A window of 1920 x 1080 and a picture of 1000 x 900 need 1.92 and 1.2, so 1.92 wins over a
    // chosen 1.6 and no side is left bare.
    return std::max({chosen, window.x / whole.x, window.y / whole.y});
}

void WorldMapWidget::zoomBy(float change) {
    // A change of 0 applies the present zoom again. The position is clamped last because its
    // limits depend on the new size.
    zoomRate = std::clamp(zoomRate + change, 0.0f, 1.0f);
    const float shown = scale();
    contents->setSize(bg->size() * shown);
    bg->object()->setLocalScale({-shown, shown, 1});
    clampScroll();
}

void WorldMapWidget::clampScroll() {
    const Vector3 place = contents->object()->localPosition();
    const Vector2 kept = keepInFrame(Vector2(place), contents->size(), Rect::of(*scroll->object()).size());
    contents->object()->setLocalPosition({kept.x, kept.y, place.z});
}

void WorldMapWidget::processZoom3(float wheel) {
    // With the defaults a wheel value of 0.001 changes zoomRate by 0.001 * 1500 * 0.3 = 0.45,
    // nearly half the range.
    zoomBy(wheel * zoomMouseScrollWheelSpeed * zoomSpeedRate);
}

// --- What the player does ---

void WorldMapWidget::onFrame() {
    gestures_.read(*this, [this](float nearer) { zoomBy(nearer * zoomSpeedRate); });
    if (const float wheel = Input::wheel()) processZoom3(wheel);
    // The height is compared because the width's scale is negative.
    if (fillsWindow && bg->object()->localScale().y < scale()) zoomBy(0); // the screen was turned
    moveByKeys();
    WidgetBase::onFrame();
}

void WorldMapWidget::moveByKeys() {
    const auto isHeld = [](Key letter, Key arrow) { return Input::isHeld(letter) || Input::isHeld(arrow); };
    Vector2& place = contents->anchoredPosition;
    // The contents move against the view: to look up, they go down. When opposite keys are held,
    // up and left win.
    if (isHeld(Key::w, Key::up)) {
        place.y -= worldMapMoveSpeed;
    } else if (isHeld(Key::s, Key::down)) {
        place.y += worldMapMoveSpeed;
    }
    if (isHeld(Key::a, Key::left)) {
        place.x += worldMapMoveSpeed;
    } else if (isHeld(Key::d, Key::right)) {
        place.x -= worldMapMoveSpeed;
    }
}

Routine WorldMapWidget::doFocus(Vector2 npos) {
    const Vector2 from = scroll->normalizedPosition();
    float elapsed = 0;
    while (elapsed < zoomInTime) {
        elapsed += FrameLoop::deltaTime();
        // Limited to 1, so that a long last frame does not carry the view past npos.
        const float rate = std::clamp(elapsed / zoomInTime, 0.0f, 1.0f);
        const float eased = std::clamp(EaseValue::GetEaseVal(rate, EaseValue::Method::EaseInOut), 0.0f, 1.0f);
        scroll->setNormalizedPosition(from + (npos - from) * eased);
        co_await nextFrame();
    }
}

} // namespace game
