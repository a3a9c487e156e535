#pragma once

#include <functional>

#include "core/generic/Enum.h"
#include "core/math/Vector3.h"
#include "engine/animation/Curve.h"
#include "engine/objects/Component.h"

namespace game {

// Shakes its object around the place where it is when a shake begins. A new shake takes the place of the one
// before.
class ShakerBehaviour : public Component {
public:
    // By chance until the shake ends; in waves that fade; in waves that grow and fade (BI); or along a curve.
    GAME_NESTED_ENUM(Wavelet, RANDOM_XYZ, RANDOM_XY, RANDOM_X, RANDOM_Y, RANDOM_Z, SINE_X, SINE_X_BI, SINE_Y,
                     SINE_Y_BI, SINE_Z, SINE_Z_BI, ANIMATION_X, ANIMATION_Y, ANIMATION_Z)
    // Whether the time scale counts. The first three are the same here: frames have one clock.
    GAME_NESTED_ENUM(TimeType, FrameTime, SmoothFrameTime, FixedTime, RealTime)

    std::function<void(bool)> OnShaking; // true at the start of a shake, false at its end
    bool playOnDemand = false;           // it begins whenever the component is enabled
    bool isometric = false;              // along the diagonals, as a camera sees them that looks down on them
    Wavelet wavelet = Wavelet::RANDOM_XYZ;
    float waveCycle = 6;                   // waves in a shake
    float amplitude = 0.1f;                // the farthest way, in units of the parent; a curve has its own
    float duration = 1;                    // seconds
    bool loop = false;                     // it only ends when somebody ends it
    float startDelay = 0;                  // seconds
    Curve animationCurve = defaultCurve(); // the way over the whole duration, from 0 to 1
    bool vibrate = false;                  // the device too
    bool resetOnStop = true;               // the object goes back to its place
    TimeType timeType = TimeType::SmoothFrameTime;

    static Curve defaultCurve(); // from one side to the other
    // A curve without keys is the usual one.
    void Apply(Wavelet newWavelet, float newWaveCycle, float newAmplitude, const Curve& newCurve,
               bool newVibrate);
    void Shake(float seconds);
    void Shake(bool useDelay);
    void Shake(Wavelet newWavelet, float newWaveCycle, float newAmplitude, float seconds,
               const Curve& newCurve, bool newVibrate);
    void DoShake();
    void StopShaking();
    bool IsShaking() const { return isShaking_; }
    const Vector3& PivotPosition() const { return originalPosition_; } // around which it shakes

    void onStart() override { ResetPrepare(); }
    void onEnable() override;
    void onFrame() override;
    void onDisable() override { StopShaking(); }
    COMPONENT

private:
    void ResetPrepare();
    Routine later(float seconds, void (ShakerBehaviour::*action)());
    Vector3 offset() const;
    Vector3 along(int axis) const;
    float wave() const;

    bool isShaking_ = false;
    float accumTime_ = 0;  // of this shake, in seconds
    double startTime_ = 0; // real time
    Vector3 originalPosition_;
    Running begin_, end_; // that are still to come
};

// The one that a timeline's clips find on a camera.
class CameraShakeComponent : public ShakerBehaviour {
public:
    COMPONENT
};

} // namespace game
