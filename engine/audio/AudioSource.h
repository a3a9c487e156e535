#pragma once

#include <limits>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/objects/Component.h"

namespace game {

// Plays one sound at a time, from where its object is. Its time runs on in silence, in real time, and it
// stops when it is switched off.
class AudioSource : public Component {
public:
    Ref<AudioClip> clip; // a new one is heard from the next play on
    float volume = 1;
    float pitch = 1; // also its speed; at least 0
    bool loop = false;
    bool mute = false;
    bool playOnEnable = false;
    Ref<AudioMixerGroup> group;

    // How much its place counts: 0 for a sound that is the same everywhere.
    float spatialBlend = 0;
    float minDistance = 1;   // up to there it is as loud as it can be
    float maxDistance = 500; // from there on it grows no fainter
    float spread = 0;        // degrees over which it is heard, 0 to 360
    int32_t priority = 128;  // 0 for those that are dropped last when there are too many

    // From the beginning, after a delay in seconds, in place of what it played.
    void play(float delay = 0);
    void pause();
    void resume();
    void stop();
    // Also during its delay, not while it pauses.
    bool playing() const { return playing_; }
    // The sound that it plays, and for how many seconds, less than 0 during its delay.
    AudioClip* played() const { return played_; }
    double time() const { return time_; }
    void setTime(double seconds) { time_ = seconds; }
    // What comes out of it: its own volume with that of its group.
    float loudness() const;

    void onEnable() override;
    void onFrame() override;
    void onDisable() override;
    COMPONENT

private:
    Ref<AudioClip> played_;
    double time_ = 0;
    bool playing_ = false;
};

} // namespace game
