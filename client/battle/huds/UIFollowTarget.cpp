/*
 * Keeps elements of the interface over points of the world. StartFollow tells a handler what to
 * follow and lists it once; onLateFrame then has each one project its place to the screen and move
 * or hide itself. An element shows only while both flags hold: isEnabled_ for its place and
 * shouldShow_ for its owner. StopFollow merely clears the handler, and the list drops it when its
 * update returns false.
 */
#include "client/battle/huds/UIFollowTarget.h"

#include <algorithm>
#include <cmath>

#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "engine/device/Screen.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(UIFollowTargetHandlerBase, Component)

void UIFollowTargetHandlerBase::init(SceneObject* target, std::function<Vector3()> getAddPos,
                                     const Vector3& addPos) {
    inited_ = true;
    followTarget_ = target;
    getAddPos_ = std::move(getAddPos);
    addPos_ = addPos;
}

void UIFollowTargetHandlerBase::clear() {
    inited_ = false;
    followTarget_ = nullptr;
    getAddPos_ = nullptr;
    // An element that is used again thus stays hidden, whatever its owner wishes, until an update
    // finds its place visible.
    isEnabled_ = false;
    OnVisibleUpdated();
}

// --- Shown or not ---

void UIFollowTargetHandlerBase::setShouldShow(bool show) {
    shouldShow_ = show;
    OnVisibleUpdated();
}

void UIFollowTargetHandlerBase::OnVisibleUpdated() {
    object()->setActive(isEnabled_ && shouldShow_);
}

void UIFollowTargetHandlerBase::OnStateChanged(bool visible) {
    if (visible == isEnabled_) return;
    isEnabled_ = visible;
    // isEnabled_ must be set before this, since OnPositionUpdated places nothing while it is
    // false. Placing comes before showing, so the element does not appear at an older place.
    if (visible) OnPositionUpdated(savedPos_);
    OnVisibleUpdated();
}

// --- Placed ---

// Places the element on whole pixels, which keeps texts sharp.
void UIFollowTargetHandlerBase::OnPositionUpdated(const Vector2& screenPos) {
    savedPos_ = screenPos;
    const Canvas* canvas = isEnabled_ ? Canvas::of(*object()) : nullptr;
    if (!canvas) return;
    const auto place = canvas->fromScreen({std::round(screenPos.x), std::round(screenPos.y)}, *object());
    if (place) object()->setPosition(*place);
}

bool UIFollowTargetHandlerBase::update(const BattleCamera& gameCamera) {
    if (!inited_) return false;
    const Camera& camera = *gameCamera.cam();
    Vector3 base = getAddPos_ ? getAddPos_() : addPos_, offset;
    if (followTarget_) {
        // At zoomRate 0 the offset shrinks to 0.8 of itself, so a height of 2 becomes 1.6; at 1 it
        // is whole.
        offset = base * (0.8f + 0.2f * std::clamp(gameCamera.zoomRate, 0.0f, 1.0f));
        base = StayOnGround::on(followTarget_->position());
    }
    const Vector3 foot = camera.toViewport(base), head = camera.toViewport(base + offset);
    const float x = (foot.x + head.x) / 2, y = head.y, depth = (foot.z + head.z) / 2;
    const bool isOnScreen = !disableIfInvisible || (x > 0 && x < 1 && y > 0 && y < 1);
    // A point behind the camera can also project into the visible range, so its depth has to be
    // positive.
    const bool visible = checkVisible() && (depth > 0 || camera.orthographic) && isOnScreen;
    OnStateChanged(visible);
    if (visible)
        OnPositionUpdated(Vector2(x, y) *
                          Vector2(static_cast<float>(Screen::width()), static_cast<float>(Screen::height())));
    return true;
}

// --- All of them ---

void UIFollowTarget::StartFollow(SceneObject* target, const Vector3& addPos,
                                 UIFollowTargetHandlerBase& handler) {
    handler.init(target, nullptr, addPos);
    join(handler);
}
void UIFollowTarget::StartFollow(SceneObject* target, std::function<Vector3()> getAddPos,
                                 UIFollowTargetHandlerBase& handler) {
    handler.init(target, std::move(getAddPos), {});
    join(handler);
}
void UIFollowTarget::join(UIFollowTargetHandlerBase& handler) {
    // A handler that was stopped and started again before the next update is still in the list and
    // must not enter twice.
    if (Instance && !ContainsFollowTargetHandler(handler)) Instance->elements_.emplace_back(&handler);
    updateHandler(&handler);
}

bool UIFollowTarget::ContainsFollowTargetHandler(const UIFollowTargetHandlerBase& handler) {
    return Instance &&
           std::ranges::any_of(Instance->elements_, [&](const auto& each) { return each == &handler; });
}

// False when it is to be dropped. Without a camera it waits.
bool UIFollowTarget::updateHandler(UIFollowTargetHandlerBase* handler) {
    if (!BattleCamera::IsValidCamera()) return true;
    return handler && handler->update(*BattleCamera::instance());
}

void UIFollowTarget::onLateFrame() {
    for (std::size_t i = 0; i < elements_.size();) { // more may come meanwhile
        if (updateHandler(elements_[i].get())) {
            ++i;
        } else {
            // The index stays, because the next element has moved to this place.
            elements_.erase(elements_.begin() + static_cast<std::ptrdiff_t>(i));
        }
    }
}

} // namespace game
