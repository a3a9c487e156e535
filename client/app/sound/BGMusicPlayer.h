#pragma once

#include <string>

#include "core/generic/Enum.h"
#include "engine/audio/AudioSource.h"

namespace game {

// Plays one piece of music at a time.
class BGMusicPlayer : public Component {
public:
    GAME_NESTED_ENUM(FadeType, In, Out)

    static BGMusicPlayer* Builder(SceneObject* parent, const std::string& name, AudioMixerGroup* group);

    float volume() const { return source_->volume; }
    void setVolume(float volume) { source_->volume = volume; }
    void Mute(bool mute) { source_->mute = mute; }
    bool isPlay() const { return source_->playing(); }
    bool repeats(const AudioClip* clip) const; // now
    bool Loop() const { return source_->loop; }
    std::string clipName() const { return source_->clip ? source_->clip->name() : ""; } // played last

    // Plays from the beginning, after so many seconds. It ends every fade.
    void Play(AudioClip* clip, bool loop, float time = 0);
    void Stop() { source_->stop(); }

    // Up to the volume or down from it, in so many seconds. After a fade-out it pauses and ignores all fades,
    // until it plays again or goes on.
    void Fade(float timer, FadeType fadeType, float volume);
    void FadeTo(float volume, float duration); // from what it is now
    void Resume(float musicVolume);

    void onCreate() override;

private:
    Routine fade(float from, float to, float duration);
    Routine fadeOut(float from, float duration);
    void endFade();

    Ref<AudioSource> source_;
    Running fade_;
    bool fadeout_ = false;
};

} // namespace game
