#pragma once

#include <string>
#include <vector>

#include "client/battle/presentation/camera/ViewConfig.h"
#include "client/ui/drag/ZoomGestures.h"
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
class PetProxy;

// A close-up: seconds that it comes nearer, stays and goes back, and how near it comes.
struct FocusViewConfigType {
    float easeIn = 0.3f, duration = 1.5f, easeOut = 0.3f;
    float zoomInDist = 5;
    void authored(Authored& fields);
};

// A way round a place: after a delay, from one angle to another, in degrees; 0 looks along +z.
struct CamRotEffectConfigType {
    float delay = 1, duration = 2; // seconds
    float camheight = 3, targetheight = 1;
    float dist = 10;
    float extendDist = 0, extendHeight = 0; // by which it is farther and higher at the end
    float startAngle = 180, endAngle = 360;
    bool lerpToInit = true; // it comes back to where it was
};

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
    static Event<Combatant*> targetChanged; // to him, or none
    bool isMainTarget(const Monster* monster) const;
    void setCloseUpTarget(Combatant* combatant); // goes first, and is seen by closeUpViewConfig; none ends it
    // Goes before both: the camera sweeps around him, and the pet of whom it follows looks into it.
    void setVictoryTarget(SceneObject* transform);
    // The point on the ground that it follows.
    const Vector3& targetPos() const { return cameraTarget_; }
    void setTargetPos(const Vector3& pos) { cameraTarget_ = pos; }

    // --- When ---
    void startUpdate(bool activeControl); // it places itself in each frame, and its object is active
    void endUpdate(bool activeControl);
    void setUpdatePosition(bool on) { updatePosition = on; }       // whether it also follows and zooms
    void cameraEnable(bool enable);                                // whether it draws
    void readFrom(const Camera& camera, const Vector3& targetPos); // takes over another one's view

    // This window covers half of the screen, or no longer. Every camera makes room as long as one of them is
    // there.
    static void SetSideMode(Component& window, bool on);

    // --- What others go by ---
    Camera* cam() const { return object()->get<Camera>(); }
    float distanceFromTarget() const;
    float tanTheta() const { return tanTheta_; } // how steeply it looks down
    const ViewConfig& GetDafaultViewConfig();    // the stage's or the common one, as it was at the first call
    ViewConfig changeDefaultView(const ViewConfig& own); // its own one; gives the former one

    // --- Shakes, unless the player has switched them off ---
    inline static bool USEEFFECTSHAKE = true, USESKILLSHAKE = true;
    static bool IsEnabledCameraShake();
    void shake(const std::vector<CameraShakeData>& shakes); // of an effect
    void doShake(const CameraShake* shake);                 // of a skill
    // Shakes the camera, if it follows that unit.
    void shake(const Monster* self, const CameraShake* shake);
    void shake(const Monster* self, const Monster* target, const CameraShake* shake);
    void shake(const Monster* self, const std::vector<const Monster*>& targets, const CameraShake* shake);

    // --- Effects. They move the camera themselves, as long as it does not place itself ---
    // A close-up before a darkened scene.
    void SetFocus(Combatant* target);
    Routine DoSetFocus(Ref<Combatant> target, float easein, float duration, float easeout);
    Combatant* focusedTarget() const { return focusedTarget_; }
    static float GetEaseVal(float v); // of 0 to 1: slow at both ends
    Routine DoCameraRotEffect(Vector3 targetPos, CamRotEffectConfigType config);
    void showBlur(bool on) { cam()->effects.blur = on; }

    // --- Set by the template ---
    Color darkenColor{0, 0, 0, 1};
    Ref<SceneObject> darken;   // lies over the scene during close-ups
    Ref<Camera> focusedCamera; // draws only whom they show
    FocusViewConfigType FocusViewConfig;
    // Frames in a second below which players are told: for a moment, and for ten seconds.
    float lowFrameCrit = 1, lowFrameAve = 10;
    float zoomRate = 1;                     // 0 near, 1 far
    float zoomSpeedRate = 0.3f;             // for a pixel between two fingers
    float zoomMouseScrollWheelSpeed = 5000; // times that, for a notch of the wheel
    float vehicleLinkOffset = 0;            // how high the target sits
    float vehicleHeightMultiply = 0.2f;     // how much of it counts near by
    float sideModeTransitionSpeed = 3;
    bool updatePosition = true;
    bool sideMode = false;                 // it makes room also without a window
    bool overideDefaultViewConfig = false; // by its own
    bool overideDefaultViewAngle = true;
    ViewConfig defaultViewConfig, closeUpViewConfig;
    ViewConfig victoryViewConfig{.height = 1, .angle = 20, .dist2 = 5, .interpolationSpeed = 100};
    Vector3 victoryAddPosBefore,
        victoryAddPos{0, 0, 1.8f}; // beside the victor, as he sees it: first and last
    Curve victoryAddPosCurve{{{0, 0}, {1, 0}, {2, 1}}};

    int frameOrder() const override { return FrameOrder::camera; }
    void onCreate() override;
    void onFrame() override { watchFrameRate(); }
    void onLateFrame() override;
    COMPONENT

private:
    void readInput();
    Routine saveLater();
    void saveZoom();
    void followTarget();
    void updateView(float deltaTime);
    void stepAside(const Vector3& lookAt, float deltaTime);

    class Focus;
    void updateFocusedCamera(bool on);
    static void setLayer(Combatant* target, int32_t layer);
    void setPosRot(const CamRotEffectConfigType& config, const Vector3& at, const Vector3& place,
                   const Quaternion& rotation, float rate);
    void turnPet();
    void watchFrameRate();
    void noticeLowFrameRate(const char* text);

    inline static Ref<BattleCamera> instance_;
    static std::vector<Ref<Component>> sideWindows_;
    Ref<Combatant> mainTarget_, closeUpTarget_;
    Ref<SceneObject> victoryTarget_;
    Ref<PetProxy> pet_;
    Ref<Combatant> focusedTarget_;
    int32_t focusedCount_ = 0; // close-ups that run
    std::optional<ViewConfig> effectiveDefault_, lastConfig_;
    Vector3 cameraTarget_, lookAt_;
    bool updating_ = false;
    float victoryElapsed_ = 0, sideWeight_ = 0, tanTheta_ = 0;
    ZoomGestures gestures_;
    Running save_;
    double lowFrameStartTime_ = 0, lowFrameMsgTime_ = -10000; // in real time
    bool isSlow_ = false;

    void shakeAt(float time, float intensity, float duration);
    EventQueue shakes_; // still to come
    float shakeStartTime_ = 0, shakeIntensity_ = 0, shakeDuration_ = 0;
};

} // namespace game
