// What the camera shows besides its view: close-ups, a way round a place, a blurred picture; and whether the
// device keeps up.
#include <numbers>

#include "client/app/log/MYLOG.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/Combatant.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/toasts/Toast.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Renderer.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(FocusViewConfigType, easeIn, duration, easeOut, zoomInDist)

// --- Close-ups ---

// Holds a combatant before a darkened scene, whatever ends the close-up.
class BattleCamera::Focus {
public:
    // The destructor undoes both steps, also when the routine that holds this object is dropped
    // half-way.
    Focus(BattleCamera& camera, Combatant* target) : camera_(&camera), target_(target) {
        camera.updateFocusedCamera(true);
        camera.setLayer(target, Layers::number("focused"));
    }
    // The count goes down first, so that above 0 it stands for other close-ups. If one of A is
    // followed by one of B, the end of A's sends A back to the Default layer but leaves
    // focusedTarget_ at B.
    ~Focus() {
        if (!camera_) return;
        camera_->updateFocusedCamera(false);
        const bool isLatest = camera_->focusedTarget_ == target_;
        if (isLatest && camera_->focusedCount_ > 0) return; // another one still shows him
        camera_->setLayer(target_, Layers::number("Default"));
        if (isLatest) camera_->focusedTarget_ = nullptr;
    }
    // A copy would count the same close-up down twice.
    Focus(const Focus&) = delete;
    Focus& operator=(const Focus&) = delete;

private:
    // Both are Refs because the camera or the combatant may be gone before the close-up ends.
    const Ref<BattleCamera> camera_;
    const Ref<Combatant> target_;
};

// Takes a full sine wave off the straight line, so the speed is 0 at both ends and highest in the
// middle: 0.25 gives about 0.09, 0.5 gives 0.5 and 0.75 gives about 0.91.
float BattleCamera::GetEaseVal(float v) {
    const float whole = 2 * std::numbers::pi_v<float>;
    return v - std::sin(whole * v) / whole;
}

// focusedTarget_ changes before the routine starts, because the Focus of an earlier close-up
// compares itself with it to learn whether it is still the latest.
void BattleCamera::SetFocus(Combatant* target) {
    if (!target) return;
    focusedTarget_ = target;
    start(DoSetFocus(target, FocusViewConfig.easeIn, FocusViewConfig.duration, FocusViewConfig.easeOut));
}

// Remembers where the camera stands, glides to the near place, waits there and glides back the
// same way. The target must exist at the start, as its centre is read only once: the camera does
// not follow him if he walks on.
Routine BattleCamera::DoSetFocus(Ref<Combatant> target, float easein, float duration, float easeout) {
    const Vector3 place = object()->position();
    const Quaternion rotation = object()->rotation();
    const Focus focus(*this, target);
    const Vector3 center = target->centerPos(), away = (place - center).GetNormalized();
    // The near place lies on the line from his centre to the camera. From 20 away, with a
    // zoomInDist of 5, half of the way is 12.5 away.
    const Vector3 nearPlace = center + away * FocusViewConfig.zoomInDist;
    const Quaternion nearRotation = Quaternion::LookRotation(-away);
    // Part 0 is the remembered view and 1 the near one. The darkening colour is set anew at each
    // step, so a change of darkenColor shows while the camera moves.
    const auto show = [&](float part) {
        Renderer* const cover = darken ? darken->get<Renderer>() : nullptr;
        if (cover && !cover->materials.empty()) cover->ownMaterials()[0]->set("_TintColor", darkenColor);
        object()->setPosition(Vector3::Lerp(place, nearPlace, MathHelper::Clamp01(part)));
        object()->setRotation(Quaternion::Lerp(rotation, nearRotation, part));
    };
    // The time is added before the view is set, and clamped, so the last step lands on the near
    // view even if a long frame overshoots. With an easein of 0 the loop is skipped and nothing is
    // divided by 0.
    for (float elapsed = 0; elapsed < easein; co_await nextFrame()) {
        elapsed += FrameLoop::deltaTime();
        show(GetEaseVal(MathHelper::Clamp01(elapsed / easein)));
    }
    co_await seconds(duration);
    for (float elapsed = 0; elapsed < easeout; co_await nextFrame()) {
        elapsed += FrameLoop::deltaTime();
        show(1 - GetEaseVal(MathHelper::Clamp01(elapsed / easeout)));
    }
}

// The scene stays dark until the last close-up has ended.
void BattleCamera::updateFocusedCamera(bool on) {
    // Counted even without a focusedCamera, so that each start and end stay paired.
    focusedCount_ += on ? 1 : -1;
    if (!focusedCamera) return;
    // Both cameras need the same angle of view, or the combatant would not lie over his place in
    // the scene.
    focusedCamera->fieldOfView = cam()->fieldOfView;
    EngineHelper::setActive(darken, focusedCount_ > 0);
    focusedCamera->object()->setActive(focusedCount_ > 0);
}

void BattleCamera::setLayer(Combatant* target, int32_t layer) {
    if (!target) return;
    EngineHelper::setLayer(layer, target->object());
    // The spawner gets the layer too, so that his effects go along with him.
    if (Character* const body = target->character()) body->effectSpawner.setLayer(layer);
}

// --- Round a place ---

Routine BattleCamera::DoCameraRotEffect(Vector3 targetPos, CamRotEffectConfigType config) {
    const Vector3 place = object()->position(), at = targetPos + Vector3::up * config.targetheight;
    const Quaternion rotation = object()->rotation();
    // The camera jumps to the start of its way at once and waits out the delay there.
    setPosRot(config, at, place, rotation, 0);
    co_await seconds(config.delay);
    for (float elapsed = 0; elapsed < config.duration; co_await nextFrame()) {
        elapsed += FrameLoop::deltaTime();
        setPosRot(config, at, place, rotation, elapsed / config.duration);
    }
    if (!config.lerpToInit) co_return;
    // Sets the remembered view exactly, free of rounding from the last step.
    object()->setPosition(place);
    object()->setRotation(rotation);
}

// Places the camera for one moment of its way; rate runs from 0 to 1 and may overshoot, as each
// part of the sum is capped.
void BattleCamera::setPosRot(const CamRotEffectConfigType& config, const Vector3& at, const Vector3& place,
                             const Quaternion& rotation, float rate) {
    // Brings the turn into 0 to 360 and then takes the shorter way round: from 350 to 10 is 20
    // forwards, from 0 to 270 is 90 backwards. Exactly 180 goes forwards, and a whole 360 counts
    // as no turn.
    const float turn = config.endAngle - config.startAngle, forwards = turn - std::floor(turn / 360) * 360;
    const float yaw =
        config.startAngle + MathHelper::Clamp01(rate) * (forwards > 180 ? forwards - 360 : forwards);
    const float reach = std::min(config.extendDist, config.extendDist * rate) + config.dist;
    // The height counts from the point looked at, not from the ground: a targetheight of 1 and a
    // camheight of 3 start the camera 4 above targetPos.
    const float lift = std::min(config.extendHeight, config.extendHeight * rate) + config.camheight;
    const Vector3 around = at + Quaternion::Euler(0, yaw, 0) * Vector3(0, 0, -reach) + Vector3::up * lift;
    // Squared, so that the way back weighs little at first: a quarter at half time, 0.81 at 0.9.
    const float back = config.lerpToInit ? std::min(rate * rate, 1.0f) : 0;
    object()->setPosition(Vector3::Lerp(around, place, back));
    // The position must be set before this, since the direction is taken from it.
    object()->setRotation(
        Quaternion::Lerp(Quaternion::LookRotation(at - object()->position()), rotation, back));
}

// --- Whether the device keeps up ---

void BattleCamera::watchFrameRate() {
    const double now = FrameLoop::realTime();
    // A frame without real time counts as fast enough.
    const float fps = FrameLoop::realDeltaTime() > 0 ? 1 / FrameLoop::realDeltaTime() : lowFrameAve;
    // After a notice there is silence for 1800 seconds; lowFrameMsgTime_ starts far in the past so
    // that the first one is not held back.
    if (!mainTarget_ || now - lowFrameMsgTime_ <= 1800 || fps >= lowFrameAve) {
        isSlow_ = false; // also before a pause in which nobody looks
        return;
    }
    // Only the first slow frame of a row sets the start; one fast frame ends the row.
    if (!std::exchange(isSlow_, true)) lowFrameStartTime_ = now;
    const double seconds = now - lowFrameStartTime_;
    if (seconds > 10) {
        noticeLowFrameRate("Event Low FPS ave");
    } else if (fps < lowFrameCrit && seconds > 0.1) {
        // A single long frame after fast ones gives 0 seconds here and no notice; it takes another
        // one right after it.
        noticeLowFrameRate("Event Low FPS hit");
    }
}

void BattleCamera::noticeLowFrameRate(const char* text) {
    Toast::ShowMsg(Toast::Key("systemnotice.lowfps"));
    // Starts the silence that watchFrameRate keeps.
    lowFrameMsgTime_ = FrameLoop::realTime();
    MYLOG::Log("System", text);
}

} // namespace game
