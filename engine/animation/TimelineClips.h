#pragma once

#include "engine/animation/Animation.h"
#include "engine/animation/Timeline.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Switches an object on for its time. What is on when the timeline ends stays on.
class ActivationClip : public TimelineClip {
public:
    Ref<SceneObject> target;

    void onPrepare(Timeline&) override;
    void onBegin(Timeline&) override;
    void onEnd(Timeline& timeline) override;
    COMPONENT
};

// Plays an animation clip by name, in time with the timeline.
class MotionClip : public TimelineClip {
public:
    Ref<Animation> target;
    std::string clip;
    WrapMode mode = WrapMode::ClampForever; // when the clip is shorter
    float blend = 0;                        // seconds

    void onBegin(Timeline&) override;
    void onTime(Timeline&, double time) override;
    void onEnd(Timeline&) override;
    COMPONENT

private:
    Ref<AnimationState> state_;
};

// Plays a sound, as loud as the timeline's volume lets it.
class SoundClip : public TimelineClip {
public:
    Ref<AudioClip> sound;
    Ref<AudioSource> source; // what it comes from; without one it is the same everywhere
    float volume = 1;

    void onBegin(Timeline& timeline) override;
    void onTime(Timeline& timeline, double time) override;
    void onEnd(Timeline&) override;
    COMPONENT
};

} // namespace game
