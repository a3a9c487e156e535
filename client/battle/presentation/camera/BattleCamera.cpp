/*
 * Moves the battle camera in each late frame and turns fingers and wheel into zoom. onLateFrame
 * reads the input, followTarget picks the point to look at, and updateView places and turns the
 * camera, after which stepAside shifts it beside open windows. A victory target goes before a
 * close-up target, and that before the main target, for the point as well as for the view
 * settings. zoomRate leads from the zoomed distance at 0 to the full one at 1 and is saved for
 * each hero.
 */
#include "client/battle/presentation/camera/BattleCamera.h"

#include <cmath>
#include <numbers>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "client/app/sound/AudioListenerManager.h"
#include "client/app/storage/HeroDependency.h"
#include "client/battle/presentation/camera/BattleCameraData.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/PetProxy.h"
#include "client/battle/view/WorldProxy.h"
#include "client/platform/BatterySaver.h"
#include "client/ui/drag/SingleJoystick.h"
#include "client/ui/motion/Shake.h"
#include "client/ui/windows/WindowManager.h"
#include "core/log/Logger.h"
#include "core/math/PlaneGeometry.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BattleCamera, Component, darkenColor, optional(darken), optional(focusedCamera), FocusViewConfig,
         lowFrameCrit, lowFrameAve, zoomRate, zoomSpeedRate, zoomMouseScrollWheelSpeed, vehicleLinkOffset,
         vehicleHeightMultiply, sideModeTransitionSpeed, updatePosition, sideMode, overideDefaultViewConfig,
         overideDefaultViewAngle, defaultViewConfig, closeUpViewConfig, victoryViewConfig,
         victoryAddPosBefore, victoryAddPos, victoryAddPosCurve)

constinit Event<Combatant*> BattleCamera::targetChanged;

// Shared by all battle cameras, so a window that reports itself counts for whichever is in use.
std::vector<Ref<Component>> BattleCamera::sideWindows_;

constexpr const char* savedZoom = "BattleCamera.ZoomRate";
constexpr float sideWeightMax = 0.5f;

Ray BattleCamera::ScreenPointRenderTargetToRay(const Vector2& screenPos) {
    Camera* camera = Camera::current();
    if (!camera) {
        Logger::Warning("Camera.main is null");
        return {{}, {}};
    }
    // The ray is taken as if the camera drew to the screen, since screenPos is a point of the
    // screen. The texture is put back right after.
    const Ref<Texture> target = std::exchange(camera->target, nullptr);
    const Ray ray = camera->ray(screenPos);
    camera->target = target;
    return ray;
}

// --- Whom it follows, and when ---

void BattleCamera::onCreate() {
    listen(BatterySaver::fieldWanted, [this](bool draws) {
        // Both listeners act only for the current instance, so another camera keeps its state.
        if (instance_ == this) cameraEnable(draws);
    });
    listen(WindowManager::covered, [this](bool covered) {
        if (instance_ == this) object()->setActive(!covered);
    });
}

void BattleCamera::SetMainTarget(Combatant* combatant) {
    mainTarget_ = combatant;
    float saved = 0;
    // Without a saved value that can be read, the present zoomRate stays.
    if (combatant && tryParse(ClientSaveData::HeroDependency::Get(combatant->uid, savedZoom), saved))
        zoomRate = saved;
    targetChanged(combatant);
}

bool BattleCamera::isMainTarget(const Monster* monster) const {
    // Compares uids, since the caller has the unit while the camera holds its view.
    return monster && mainTarget_ && mainTarget_->uid == monster->getUid();
}

void BattleCamera::setCloseUpTarget(Combatant* combatant) {
    closeUpTarget_ = combatant;
}

void BattleCamera::setVictoryTarget(SceneObject* transform) {
    victoryTarget_ = transform;
    const Monster* const unit = mainTarget_ ? mainTarget_->monster() : nullptr;
    const Monster* const pet = unit ? unit->world.findMyPet(unit->getUid()) : nullptr;
    const WorldProxy* const world = WorldProxy::instance();
    // The pet is kept only along with a victory target; passing null for the target forgets both.
    pet_ = transform && pet && world ? world->findPetProxyByUid(pet->getUid()) : nullptr;
    zoomRate = 1;
    // A saveLater that still waits must end here, or it would store the 1 set above as the hero's
    // own zoom.
    stopRoutines();
}

// While updating_ is false, onLateFrame still advances the shakes and the listener but leaves the
// camera where it is. With activeControl the object itself is switched as well.
void BattleCamera::startUpdate(bool activeControl) {
    if (activeControl) object()->setActive(true);
    updating_ = true;
}
void BattleCamera::endUpdate(bool activeControl) {
    if (activeControl) object()->setActive(false);
    updating_ = false;
}

void BattleCamera::cameraEnable(bool enable) {
    cam()->setEnabled(enable);
    object()->setActive(enable);
}

void BattleCamera::readFrom(const Camera& camera, const Vector3& targetPos) {
    cameraTarget_ = targetPos;
    object()->setPosition(camera.object()->position());
    object()->setRotation(camera.object()->rotation());
    cam()->fieldOfView = camera.fieldOfView;
    cam()->orthographicSize = camera.orthographicSize;
}

float BattleCamera::distanceFromTarget() const {
    return Vector3::Distance(object()->position(), lookAt_);
}

const ViewConfig& BattleCamera::GetDafaultViewConfig() {
    // Put together at first use and then kept. A changed defaultViewConfig takes effect once
    // changeDefaultView has reset it.
    if (effectiveDefault_) return *effectiveDefault_;
    effectiveDefault_ =
        overideDefaultViewConfig ? defaultViewConfig : BattleCameraData::Instance().defaultViewConfig;
    // The angle can be replaced alone, with all else from the shared settings.
    if (overideDefaultViewAngle) effectiveDefault_->angle = defaultViewConfig.angle;
    return *effectiveDefault_;
}

ViewConfig BattleCamera::changeDefaultView(const ViewConfig& own) {
    effectiveDefault_.reset();
    // Returns the former view, so that the caller can put it back later.
    return std::exchange(defaultViewConfig, own);
}

// --- A frame ---

void BattleCamera::onLateFrame() {
    shakes_.Update(EventQueueHelper::ToMSec(static_cast<float>(FrameLoop::time())));
    AudioListenerManager* const listener = AudioListenerManager::Instance;
    if (listener && mainTarget_ && instance_ == this)
        listener->PositionUpdate(mainTarget_->getPos(), object()->rotation());
    if (!updating_) return;
    if (updatePosition) {
        if (!victoryTarget_) readInput();
        followTarget();
    }
    updateView(FrameLoop::deltaTime());
    const Vector3 down = object()->forward();
    // The slope of the view, taken after updateView has turned the camera: 1 when it looks down at
    // 45 degrees.
    tanTheta_ = -down.y / std::hypot(down.x, down.z);
}

void BattleCamera::followTarget() {
    if (victoryTarget_) {
        cameraTarget_ = victoryTarget_->position();
    } else if (closeUpTarget_) {
        cameraTarget_ = closeUpTarget_->object()->position();
    } else if (mainTarget_) {
        const Vector3 at = mainTarget_->object()->position();
        // The unit's own height is left out, so the camera does not rise and fall with it. Without
        // any target the last point stays.
        cameraTarget_ = {at.x, StayOnGround::groundHeight, at.z};
    }
}

void BattleCamera::updateView(float deltaTime) {
    const ViewConfig active = victoryTarget_   ? victoryViewConfig
                              : closeUpTarget_ ? closeUpViewConfig
                                               : GetDafaultViewConfig();
    // Starts from 0 for a victory that follows a frame without one, so the curve begins anew.
    victoryElapsed_ = victoryTarget_ ? victoryElapsed_ + deltaTime : 0;
    active.Interpolate(lastConfig_, deltaTime);
    // A saved zoomRate is not limited when it is read, so it is here. The seat lifts the camera
    // and the point it looks at equally, which keeps the slope: a seat of 1 adds 0.75 to both at
    // zoom 0.25.
    const float zoom = MathHelper::Clamp01(zoomRate), seat = vehicleLinkOffset * vehicleHeightMultiply;
    float angle = lastConfig_->angle;
    if (victoryTarget_) {
        const float part = MathHelper::Clamp01(victoryAddPosCurve.at(victoryElapsed_));
        const Quaternion turn = victoryTarget_->rotation();
        // The offset is in the target's own axes and turns with it. The angle below gets the same
        // turn, so the camera sees the unit from the same side whichever way it faces.
        cameraTarget_ += turn * Vector3::Lerp(victoryAddPosBefore, victoryAddPos, part);
        angle = MathHelper::Lerp(active.angleBefore, active.angle, part) + turn.eulerAngles().y;
    }
    // Distance and height before the turn by the angle. With distZoomed 4 and dist2 12, a zoom of
    // 0.25 gives a distance of 6.
    const Vector3 away(
        MathHelper::Lerp(active.distZoomed, active.dist2, zoom),
        MathHelper::Lerp(active.heightZoomed, active.height, zoom) + MathHelper::Lerp(seat, 0, zoom), 0);
    // The shake moves the target, from which both the position and lookAt_ follow, so the picture
    // shifts without tilting.
    const Vector3 target =
        cameraTarget_ + Shake::ShakeUpdate(shakeStartTime_, shakeIntensity_, shakeDuration_);
    const float lookHeight = lastConfig_->targetheight + MathHelper::Lerp(seat, 0, zoom);
    lookAt_ = target + Vector3::up * lookHeight;
    object()->setPosition(target + MathHelper::RotateVector(away, angle));
    object()->lookAt(lookAt_);
    // Comes after lookAt, which would otherwise turn the target back to the middle. The pet
    // follows last, as it faces the final position.
    stepAside(lookAt_, deltaTime);
    turnPet();
}

void BattleCamera::turnPet() {
    if (!pet_) return;
    const Vector3 to = object()->position() - pet_->object()->position();
    pet_->object()->setRotation(Quaternion::LookRotation(to));
    if (Character* const body = pet_->character()) body->model->lookAt(object()->position());
}

void BattleCamera::SetSideMode(Component& window, bool on) {
    // Removing first keeps a window from being listed twice and clears out those that are gone.
    std::erase_if(sideWindows_, [&](const auto& each) { return !each || each == &window; });
    if (on) sideWindows_.emplace_back(&window);
}

// Moves the camera to the right, so that the target stands in what is left of the screen. On an upright one
// windows lie at the bottom, so it moves down.
void BattleCamera::stepAside(const Vector3& lookAt, float deltaTime) {
    // A listed window counts only while it runs, so one that is closed but still listed lets the
    // camera return.
    const bool isCovered =
        std::ranges::any_of(sideWindows_, [](const auto& each) { return each && each->running(); });
    const float step = sideModeTransitionSpeed * deltaTime;
    // Moves evenly between 0 and 0.5. At a speed of 2 the whole way takes a quarter of a second.
    sideWeight_ = std::clamp(sideWeight_ + (sideMode || isCovered ? step : -step), 0.0f, sideWeightMax);
    if (sideWeight_ == 0) return;
    // Half the field of view, from degrees to radians: 60 degrees give the tangent of 30, about
    // 0.577.
    const float half = std::tan(cam()->fieldOfView * std::numbers::pi_v<float> / 360);
    // Distance times half is half the visible height at the target. For a distance of 10, 60
    // degrees and full weight this is about 1.44, an eighth of the whole height; times the aspect
    // it is an eighth of the width.
    const float height = Vector3::Distance(object()->position(), lookAt) * half * 0.5f * sideWeight_;
    const float aspect = static_cast<float>(Screen::width()) / static_cast<float>(Screen::height());
    const Vector3 aside = aspect < 1 ? Vector3(0, -height, 0) : Vector3(height * aspect, 0, 0);
    // The step is along the camera's own axes and leaves its rotation alone, so the target slides
    // across the picture.
    object()->setPosition(object()->position() + object()->rotation() * aside);
}

// --- Zoom ---

static bool isOverField() {
    const auto hits = Pointer::hits(Input::pointer());
    // Only the first hit decides; with none at all the pointer is over the field.
    return hits.empty() || SingleJoystick::isField(hits[0]->object());
}

// Buttons and lists keep their fingers and the wheel.
void BattleCamera::readInput() {
    const auto zoom = [this](float nearer) { // fingers that part lead nearer
        zoomRate = MathHelper::Clamp01(zoomRate + nearer * zoomSpeedRate);
    };
    const auto isOnField = [](const PointerEvent* each) { return SingleJoystick::isField(each->hit); };
    // This also holds when no finger is down, so gestures_ is read then too. One finger on a
    // button is enough to stop it.
    if (std::ranges::all_of(Pointer::pressed(), isOnField))
        gestures_.read(*this, zoom, [this] { saveZoom(); });
    const float wheel = Input::wheel();
    if (wheel != 0 && isOverField()) {
        zoomRate = MathHelper::Clamp01(zoomRate - zoomMouseScrollWheelSpeed * wheel * zoomSpeedRate);
        // Each turn of the wheel starts the wait again, so a series of them is saved once, two
        // seconds after the last.
        save_.stop();
        save_ = start(saveLater());
    }
}

Routine BattleCamera::saveLater() {
    co_await seconds(2);
    saveZoom();
}

void BattleCamera::saveZoom() {
    if (mainTarget_) ClientSaveData::HeroDependency::Set(mainTarget_->uid, savedZoom, toText(zoomRate));
}

} // namespace game
