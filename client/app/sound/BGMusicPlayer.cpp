/*
 * Plays music through one AudioSource and changes its volume with one routine at a time, held in
 * fade_. A new fade stops the previous one, so two never write the volume together. A fade-out
 * sets fadeout_, which turns further fades away until Play() or Resume() clears it through
 * endFade().
 */
#include "client/app/sound/BGMusicPlayer.h"

#include "core/math/MathHelper.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/SceneObject.h"

namespace game {

BGMusicPlayer* BGMusicPlayer::Builder(SceneObject* parent, const std::string& name, AudioMixerGroup* group) {
    auto* const made = SceneObject::create(name, parent)->add<BGMusicPlayer>();
    made->source_->group = group;
    return made;
}

void BGMusicPlayer::onCreate() {
    source_ = object()->add<AudioSource>();
    source_->priority = 0;
}

bool BGMusicPlayer::repeats(const AudioClip* clip) const {
    return isPlay() && source_->loop && source_->played() == clip;
}

void BGMusicPlayer::Play(AudioClip* clip, bool loop, float time) {
    endFade();
    source_->clip = clip;
    source_->loop = loop;
    source_->play(time);
}

// --- Fades ---

void BGMusicPlayer::endFade() {
    fade_.stop();
    fadeout_ = false;
}

void BGMusicPlayer::Fade(float timer, FadeType fadeType, float volume) {
    if (fadeout_) return;
    fade_.stop();
    fadeout_ = fadeType == FadeType::Out;
    // Both directions ignore the current volume: a fade-in starts at 0, a fade-out at the given
    // volume.
    fade_ = startForLife(fadeout_ ? fadeOut(volume, timer) : fade(0, volume, timer));
}
void BGMusicPlayer::FadeTo(float volume, float duration) {
    if (fadeout_) return;
    fade_.stop();
    fade_ = startForLife(fade(source_->volume, volume, duration));
}
void BGMusicPlayer::Resume(float musicVolume) {
    endFade();
    setVolume(musicVolume);
    source_->resume();
}

Routine BGMusicPlayer::fade(float from, float to, float duration) {
    for (float elapsed = 0; elapsed < duration; elapsed += FrameLoop::deltaTime()) {
        // From 0 to 0.8 in 2 seconds, the volume is 0.2 after half a second. A duration of 0 skips
        // the loop, so nothing is divided by it.
        source_->volume = MathHelper::Lerp(from, to, elapsed / duration);
        co_await nextFrame();
    }
    // The last step in the loop falls short of the target.
    source_->volume = to;
}
Routine BGMusicPlayer::fadeOut(float from, float duration) {
    co_await fade(from, 0, duration);
    // Paused rather than stopped, so that Resume() can go on from the same place.
    source_->pause();
}

} // namespace game
