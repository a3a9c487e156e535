/*
 * Plays voice clips through one AudioSource and keeps a queue of those that wait. Play either adds
 * to the queue or empties it and starts its clip at once. Each frame, onFrame starts the next
 * waiting clip if the source is silent.
 */
#include "client/app/sound/VoicePlayer.h"

#include "engine/objects/SceneObject.h"

namespace game {

VoicePlayer* VoicePlayer::Builder(SceneObject* parent, const std::string& name, AudioMixerGroup* group) {
    auto* const made = SceneObject::create(name, parent)->add<VoicePlayer>();
    // Relies on add having run onCreate, which sets source_.
    made->source_->group = group;
    return made;
}

void VoicePlayer::onCreate() {
    source_ = object()->add<AudioSource>();
    source_->priority = 1;
}

void VoicePlayer::setVolume(float volume) {
    curPlayerVolume_ = volume;
    source_->volume = curPlayerVolume_ * curClipVolume_;
}

void VoicePlayer::Play(AudioClip* clip, bool attach, float clipVolume, float delay) {
    if (attach) {
        reserveList_.push_back({clip, clipVolume, delay});
    } else {
        reserveList_.clear();
        say({clip, clipVolume, delay});
    }
}

void VoicePlayer::say(const VoiceReserveUnit& unit) {
    curClipVolume_ = unit.clipVolume;
    // The player's volume is unchanged, but the source needs the new product: 0.5 with a clip
    // volume of 0.8 gives 0.4.
    setVolume(curPlayerVolume_);
    source_->clip = unit.srcClip;
    source_->play(unit.delay);
}

void VoicePlayer::Stop() {
    // Without this, onFrame would start the next waiting clip.
    reserveList_.clear();
    source_->stop();
}

void VoicePlayer::onFrame() {
    if (reserveList_.empty() || source_->playing()) return;
    say(reserveList_.front());
    reserveList_.pop_front();
}

} // namespace game
