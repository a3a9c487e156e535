/*
 * Keeps the clock of a sound: play() sets it, onFrame() moves it on while playing_ holds, and
 * stop() puts it back to 0 and lets go of the clip.
 */
#include "engine/audio/AudioSource.h"

#include <cmath>

#include "engine/audio/AudioListener.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AudioSource, Component, clip, group, volume, pitch, loop, mute, playOnEnable, spatialBlend,
         minDistance, maxDistance, spread, priority)
AUTHORED(AudioListener, Component)

void AudioSource::play(float delay) {
    played_ = clip;
    // A delay of 2 starts the clock at -2; a negative one counts as none.
    time_ = -std::max(delay, 0.0f);
    playing_ = played_ && running();
}
void AudioSource::pause() {
    playing_ = false;
}
void AudioSource::resume() {
    playing_ = played_ && running();
}
void AudioSource::stop() {
    playing_ = false;
    played_ = nullptr;
    time_ = 0;
}

float AudioSource::loudness() const {
    if (mute) return 0;
    return group ? volume * group->volume() : volume;
}

void AudioSource::onEnable() {
    if (playOnEnable) play();
}
void AudioSource::onDisable() {
    stop();
}

void AudioSource::onFrame() {
    if (!playing_) return;
    if (!played_) return stop();
    // The part of this frame that still belongs to the delay, which pitch must not speed up. At
    // -0.01 with a frame of 0.03 and pitch 2, the wait is 0.01 and the clock reaches 0.02 * 2 =
    // 0.04.
    const double wait = std::min(-std::min(time_, 0.0), double{FrameLoop::realDeltaTime()});
    time_ += wait + (FrameLoop::realDeltaTime() - wait) * pitch;
    const double length = played_->length();
    if (time_ < length) return;
    // A sound of length 0 stops even in a loop, as fmod() by 0 gives no number.
    if (!loop || length == 0) return stop();
    // Keeps what went past the end: 2.5 in a sound of 2 seconds goes on at 0.5.
    time_ = std::fmod(time_, length);
}

} // namespace game
