/*
 * Moves an object around its resting place for a set time. Each Shake overload leads to DoShake,
 * at once or after the start delay; it ends a running shake, stores the centre and plans
 * StopShaking unless the shake loops. While isShaking_ is set, onFrame places the object at the
 * centre plus offset(), which picks the axes, while wave() gives the distance along them.
 */
#include "client/ui/timeline/ShakerBehaviour.h"

#include "client/platform/AppProgram.h"
#include "client/ui/helpers/Math.h"
#include "core/random/MersenneTwister.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ShakerBehaviour, Component, playOnDemand, isometric, wavelet, waveCycle, amplitude, duration, loop,
         startDelay, animationCurve, vibrate, resetOnStop, timeType)
AUTHORED(CameraShakeComponent, ShakerBehaviour)

Curve ShakerBehaviour::defaultCurve() {
    return {{{0, -1, 0, 1}, {1, 1, 1, 0}}};
}

// --- Starting and stopping ---

void ShakerBehaviour::Apply(Wavelet newWavelet, float newWaveCycle, float newAmplitude, const Curve& newCurve,
                            bool newVibrate) {
    // This also changes a shake that is running, because offset() and wave() read these fields
    // each frame.
    wavelet = newWavelet;
    waveCycle = newWaveCycle;
    amplitude = newAmplitude;
    animationCurve = newCurve.keys.empty() ? defaultCurve() : newCurve;
    vibrate = newVibrate;
}

void ShakerBehaviour::Shake(float seconds) {
    duration = seconds;
    DoShake();
}
void ShakerBehaviour::Shake(bool useDelay) {
    if (useDelay && startDelay > 0.01f) {
        // A start that is already waiting is kept, so repeated calls don't put it off.
        if (!begin_) begin_ = start(later(startDelay, &ShakerBehaviour::DoShake));
    } else {
        DoShake();
    }
}
void ShakerBehaviour::Shake(Wavelet newWavelet, float newWaveCycle, float newAmplitude, float seconds,
                            const Curve& newCurve, bool newVibrate) {
    Apply(newWavelet, newWaveCycle, newAmplitude, newCurve, newVibrate);
    Shake(seconds);
}

Routine ShakerBehaviour::later(float delay, void (ShakerBehaviour::*action)()) {
    co_await seconds(delay);
    (this->*action)();
}

void ShakerBehaviour::ResetPrepare() {
    startTime_ = FrameLoop::realTime();
    originalPosition_ = object()->localPosition();
}

void ShakerBehaviour::DoShake() {
    // This must come before ResetPrepare: with resetOnStop the object first returns to its place.
    // Otherwise an object that is 0.1 off at that moment would take this as its new centre, and
    // drift with each restart.
    StopShaking();
    ResetPrepare();
    accumTime_ = 0;
    isShaking_ = true;
    begin_.stop();
    // The end planned for the shake before would cut this one short: restarted after 0.8 s of 1 s,
    // it would stop 0.2 s later.
    end_.stop();
    if (!loop) end_ = start(later(duration, &ShakerBehaviour::StopShaking));
    if (const auto told = OnShaking) told(true);
    if (vibrate) AppProgram::DoVibrate();
}

void ShakerBehaviour::StopShaking() {
    // Without this check, disabling an object that is at rest would move it back to an old
    // originalPosition_.
    if (!isShaking_) return;
    // A copy is called, so the callback may replace OnShaking while it runs.
    if (const auto told = OnShaking) told(false);
    accumTime_ = 0;
    isShaking_ = false;
    if (resetOnStop) object()->setLocalPosition(originalPosition_);
}

// --- The shake ---

void ShakerBehaviour::onEnable() {
    if (playOnDemand) Shake(true);
}

void ShakerBehaviour::onFrame() {
    if (!isShaking_) return;
    // Added to the fixed centre, not to the present position, so that offsets don't pile up. The
    // time advances afterwards, so the first frame shows the shake at time 0.
    object()->setLocalPosition(originalPosition_ + offset());
    if (timeType == TimeType::RealTime) {
        accumTime_ = static_cast<float>(FrameLoop::realTime() - startTime_);
    } else {
        accumTime_ += FrameLoop::deltaTime();
    }
}

static float byChance() {
    return MersenneTwister::instance.Next(-1.0f, 1.0f);
}
// Draws points from a cube until one lies within the sphere. With even draws about half of them do
// (pi / 6), so it takes about two rounds.
static Vector3 insideUnitSphere() {
    for (;;) {
        const Vector3 point(byChance(), byChance(), byChance());
        if (point.sqrMagnitude() <= 1) return point;
    }
}

// A step of 1 along the x, y or z axis.
Vector3 ShakerBehaviour::along(int axis) const {
    static constexpr float straight[][3] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
    // The slanted steps have a length of about 1.41, so a wave of 0.1 moves the object by about
    // 0.14.
    static constexpr float diagonal[][3] = {{-1, 0, 1}, {0, 1, 0}, {1, 0, -1}};
    const auto& step = (isometric ? diagonal : straight)[axis];
    return {step[0], step[1], step[2]};
}

Vector3 ShakerBehaviour::offset() const {
    switch (wavelet) {
        case Wavelet::RANDOM_XYZ:
            return insideUnitSphere() * amplitude;
        case Wavelet::RANDOM_XY:
            // Two calls draw two separate numbers, so x and y move independently.
            return along(0) * wave() + along(1) * wave();
        case Wavelet::RANDOM_X:
        case Wavelet::SINE_X:
        case Wavelet::SINE_X_BI:
        case Wavelet::ANIMATION_X:
            return along(0) * wave();
        case Wavelet::RANDOM_Y:
        case Wavelet::SINE_Y:
        case Wavelet::SINE_Y_BI:
        case Wavelet::ANIMATION_Y:
            return along(1) * wave();
        default:
            return along(2) * wave();
    }
}

float ShakerBehaviour::wave() const {
    switch (wavelet) {
        case Wavelet::SINE_X:
        case Wavelet::SINE_Y:
        case Wavelet::SINE_Z:
            return Math::CalcSineWave(waveCycle, amplitude, duration, accumTime_);
        case Wavelet::SINE_X_BI:
        case Wavelet::SINE_Y_BI:
        case Wavelet::SINE_Z_BI:
            return Math::CalcSineBiWave(waveCycle, amplitude, duration, accumTime_);
        case Wavelet::ANIMATION_X:
        case Wavelet::ANIMATION_Y:
        case Wavelet::ANIMATION_Z:
            // The curve is read by the share of the duration that is over: 0.5 s of 2 s reads it
            // at 0.25. A duration of 0 reads its end instead of dividing by zero.
            return animationCurve.at(duration > 0 ? accumTime_ / duration : 1);
        default:
            return amplitude * byChance();
    }
}

} // namespace game
