#pragma once

#include <deque>
#include <string>

#include "engine/audio/AudioSource.h"

namespace game {

// Speaks: one voice clip after the other.
class VoicePlayer : public Component {
public:
    static VoicePlayer* Builder(SceneObject* parent, const std::string& name, AudioMixerGroup* group);

    void setVolume(float volume); // that of the player's option
    void Mute(bool mute) { source_->mute = mute; }

    // Plays the clip, with `attach` after all others that are waiting, otherwise in place of them.
    // `clipVolume` is multiplied with the player's option. The delay is in seconds.
    void Play(AudioClip* clip, bool attach, float clipVolume, float delay);
    void Stop();
    bool isPlay() const { return source_->playing() || !reserveList_.empty(); }

    void onCreate() override;
    void onFrame() override;

private:
    struct VoiceReserveUnit {
        Ref<AudioClip> srcClip;
        float clipVolume, delay;
    };
    void say(const VoiceReserveUnit& unit);

    Ref<AudioSource> source_;
    std::deque<VoiceReserveUnit> reserveList_;
    float curPlayerVolume_ = 1, curClipVolume_ = 1;
};

} // namespace game
