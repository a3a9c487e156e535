#pragma once

#include <string>
#include <vector>

#include "client/battle/presentation/camera/ViewConfig.h"
#include "client/ui/helpers/EventQueue.h"
#include "core/effects/CameraShake.h"
#include "core/effects/CameraShakeData.h"
#include "core/math/Ray.h"
#include "engine/animation/Curve.h"
#include "engine/loop/FrameOrder.h"
#include "engine/scene/Camera.h"

namespace game {

class Combatant;
class Monster;

// The camera of battles and fields. It follows a combatant, as near as the player wants, which is kept for
// each character; it trembles when somebody strikes hard, and makes room for windows at the side. It sits
// beside its Camera and places itself after all who move.
class BattleCamera : public Component {
public:
    // --- The one of the present stage ---
    static BattleCamera* instance() { return instance_; }
    static void SetInstance(BattleCamera* camera) { instance_ = camera; }
    static bool HasInstance() { return instance_; }
    static bool IsValidCamera() { return instance_ && instance_->cam(); }
    static bool IsEqualCamera(const Camera* camera) { return IsValidCamera() && instance_->cam() == camera; }
    // Through a point of the screen, also while the main camera draws somewhere else. Without one it is
    // empty.
    static Ray ScreenPointRenderTargetToRay(const Vector2& screenPos);
    static int32_t GetRenderTargetFrameRate() { return 18; }

    // --- Whom it follows ---
    void SetMainTarget(Combatant* combatant); // with the zoom that was saved for him
    Combatant* mainTarget() const { return mainTarget_; }
    bool isMainTarget(const Monster* monster) const;
    void setCloseUpTarget(Combatant* combatant); // goes first, and is seen by closeUpViewConfig; none ends it
    void setVictoryTarget(SceneObject* transform); // goes before both: the camera sweeps around him
    // The point on the ground that it follows.
    const Vector3& targetPos() const { return cameraTarget_; }
    void setTargetPos(const Vector3& pos) { cameraTarget_ = pos; }

    // --- When ---
    void startUpdate(bool activeControl); // it places itself in each frame, and its object is active
    void endUpdate(bool activeControl);
    void setUpdatePosition(bool on) { updatePosition = on; }       // whether it also follows and zooms
    void cameraEnable(bool enable);                                // whether it draws
    void SetSideMode(bool on) { sideMode = on; }                   // a window covers half of the screen
    void readFrom(const Camera& camera, const Vector3& targetPos); // takes over another one's view

    // --- What others go by ---
    Camera* cam() const { return object()->get<Camera>(); }
    float distanceFromTarget() const;
    float tanTheta() const { return tanTheta_; } // how steeply it looks down
    const ViewConfig& GetDafaultViewConfig();    // the stage's or the common one, as it was at the first call

    // --- Shakes, unless the player has switched them off ---
    inline static bool USEEFFECTSHAKE = true, USESKILLSHAKE = true;
    static bool IsEnabledCameraShake();
    void shake(const std::vector<CameraShakeData>& shakes); // of an effect
    void doShake(const CameraShake* shake);                 // of a skill
    // The same when it concerns whom the camera follows.
    void shake(const Monster* self, const CameraShake* shake);
    void shake(const Monster* self, const Monster* target, const CameraShake* shake);
    void shake(const Monster* self, const std::vector<const Monster*>& targets, const CameraShake* shake);

    // --- Set by the template ---
    float zoomRate = 1;                     // 0 near, 1 far
    float zoomSpeedRate = 0.3f;             // for a pixel between two fingers
    float zoomMouseScrollWheelSpeed = 5000; // times that, for a notch of the wheel
    float vehicleLinkOffset = 0;            // how high the target sits
    float vehicleHeightMultiply = 0.2f;     // how much of it counts near by
    float sideModeTransitionSpeed = 3;
    bool updatePosition = true;
    bool sideMode = false;
    bool overideDefaultViewConfig = false; // by its own
    bool overideDefaultViewAngle = true;
    ViewConfig defaultViewConfig, closeUpViewConfig;
    ViewConfig victoryViewConfig{.height = 1, .angle = 20, .dist2 = 5, .interpolationSpeed = 100};
    Vector3 victoryAddPosBefore,
        victoryAddPos{0, 0, 1.8f}; // beside the victor, as he sees it: first and last
    Curve victoryAddPosCurve{{{0, 0}, {1, 0}, {2, 1}}};

    int frameOrder() const override { return FrameOrder::camera; }
    void onLateFrame() override;
    COMPONENT

private:
    void readInput();
    Routine zoomWhile(std::function<bool()> isHeld, std::function<float()> distance);
    Routine saveLater();
    void saveZoom();
    void followTarget();
    void updateView(float deltaTime);
    void stepAside(const Vector3& lookAt, float deltaTime);

    inline static Ref<BattleCamera> instance_;
    Ref<Combatant> mainTarget_, closeUpTarget_;
    Ref<SceneObject> victoryTarget_;
    std::optional<ViewConfig> effectiveDefault_, lastConfig_;
    Vector3 cameraTarget_, lookAt_;
    bool updating_ = false;
    float victoryElapsed_ = 0, sideWeight_ = 0, tanTheta_ = 0;
    Running pinch_, drag_, save_;

    void shakeAt(float time, float intensity, float duration);
    EventQueue shakes_; // still to come
    float shakeStartTime_ = 0, shakeIntensity_ = 0, shakeDuration_ = 0;
};

} // namespace game
