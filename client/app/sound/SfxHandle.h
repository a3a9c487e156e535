#pragma once

#include <string>

#include "engine/audio/AudioSource.h"
#include "engine/objects/SceneObject.h"

namespace game {

// An effect sound that is being played. Keep it as a Ref, which becomes none when the sound has ended.
class SfxHandle : public Object {
public:
    // The sound comes from `source`, which nobody else may use until it has ended.
    explicit SfxHandle(AudioSource& source) : source_(&source) {}

    // Makes it equally loud everywhere. A volume or pitch of 0 counts as 1. The delay is in seconds.
    void Set2D(AudioClip& clip, float delay, bool loop, float volume, float pitch);
    // Lets it come from a place of the world, or from an object that it follows. It ends for good when that
    // is too far from the listener.
    void Set3D(AudioClip& clip, const Vector3& position, float delay, bool loop, float volume, float pitch,
               SceneObject* posTransform);

    // Lets it fade out. Without `forced` a sound that does not loop is still played to its end. One whose
    // source was destroyed with its scene stops in any case.
    void Stop(bool forced = true) { stopped_ |= forced || !source_ || source_->loop; }
    static void StopSafe(Ref<SfxHandle>& handle);

    // Call it once a frame from the beginning on. False when the sound has ended.
    bool play(float deltaTime);
    void UpdateVolume();

    const std::string& ClipName() const { return source_->object()->name; }
    float PlayTime() const { return playTime_; } // seconds, with its delay once that is over
    AudioSource& source() const { return *source_; }

private:
    void begin();

    const Ref<AudioSource> source_;
    Ref<SceneObject> posTransform_;
    float volume_ = 1; // its own, whatever the player's option
    float delay_ = 0, waited_ = 0;
    float playTime_ = 0;
    bool begun_ = false, stopped_ = false;
};

} // namespace game
