#pragma once

#include <string>

#include "engine/audio/AudioSource.h"
#include "engine/objects/SceneObject.h"

namespace game {

// One play of an effect sound. Whoever keeps it holds a Ref, which is none as soon as the sound has ended.
class SfxHandle : public Object {
public:
    // It will be heard from that source, which is the handle's own meanwhile.
    explicit SfxHandle(AudioSource& source) : source_(&source) {}

    // The same everywhere. A volume or pitch of 0 is 1; the delay is in seconds.
    void Set2D(AudioClip& clip, float delay, bool loop, float volume, float pitch);
    // From a place of the world, or from an object that it follows. Out of the listener's reach it falls
    // silent for good.
    void Set3D(AudioClip& clip, const Vector3& position, float delay, bool loop, float volume, float pitch,
               SceneObject* posTransform);

    // It fades out. Unforced, one that does not loop goes on to its end. Scenes may have taken its source.
    void Stop(bool forced = true) { stopped_ |= forced || !source_ || source_->loop; }
    static void StopSafe(Ref<SfxHandle>& handle);

    // Once a frame, first when it is to begin. False when it has ended.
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
