/*
 * Drives two players, one for the tune and one for ambient tracks, on behalf of the current
 * soundtrack. Both start through playMusic, which obeys muting and sets the volume anew.
 */
#include "client/app/sound/BGMusicPlayer.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/app/sound/Soundtrack.h"

namespace game {

void SoundPlayer::SetSoundtrack(Soundtrack& soundtrack) {
    // Silences the former soundtrack first, since the new one may have no tune or no ambient track
    // to replace what is heard.
    StopBgmAndAmbient();
    soundtrack_ = &soundtrack;
}
bool SoundPlayer::IsPlayingSoundtrack(const std::string& trackName) const {
    return soundtrack_ ? soundtrack_->trackName() == trackName : trackName.empty();
}
void SoundPlayer::continueSoundTrack() {
    if (soundtrack_) soundtrack_->Play();
}

void SoundPlayer::playMusic(BGMusicPlayer& player, AudioClip* clip, bool loop) const {
    // A piece refused while muted is not remembered: unmuting changes the players' volume but
    // starts nothing.
    if (muteMusic_ || !clip) return;
    const bool isSameTune = bgMusicPlayer_ == &player && player.clipName() == clip->name();
    player.Play(clip, isSameTune ? player.Loop() : loop); // the same one loops as it did
    // Undoes what a fade or a lowered rate has left behind.
    player.setVolume(MusicVolume());
}

void SoundPlayer::PlayAmbientBySoundtrack(AudioClip* clip, bool repeats) {
    if (!ambientPlayer_->repeats(clip)) playMusic(*ambientPlayer_, clip, repeats);
}

bool SoundPlayer::IsPlayingMusic() const {
    return bgMusicPlayer_->isPlay() || ambientPlayer_->isPlay();
}
void SoundPlayer::StopBgm() {
    bgMusicPlayer_->Stop();
}
void SoundPlayer::StopAmbient() {
    ambientPlayer_->Stop();
}
void SoundPlayer::StopBgmAndAmbient() {
    StopBgm();
    StopAmbient();
}

// --- Its volume ---

void SoundPlayer::updateMusicVolume() {
    for (const auto& each : {bgMusicPlayer_, ambientPlayer_}) {
        each->Mute(muteMusic_);
        each->setVolume(MusicVolume());
    }
}

void SoundPlayer::FadeOutMusic(float fadeOutDuration) {
    // Only the tune fades; the ambient player keeps its volume.
    bgMusicPlayer_->Fade(fadeOutDuration, BGMusicPlayer::FadeType::Out, bgMusicPlayer_->volume());
}
void SoundPlayer::FadeMusic(float volume, float duration) {
    bgMusicPlayer_->FadeTo(volume, duration);
}

void SoundPlayer::SetMusicVolumeRate(float rate, float duration) {
    // With a music volume of 0.8 and a rate of 0.25 both play at 0.2 until fadeBackAfter returns
    // them to 0.8.
    for (const auto& each : {bgMusicPlayer_, ambientPlayer_}) each->setVolume(MusicVolume() * rate);
    startForLife(fadeBackAfter(duration));
}
Routine SoundPlayer::fadeBackAfter(float duration) {
    co_await seconds(duration);
    // The volume is read after the wait, so an option changed or muted in the meantime counts.
    for (const auto& each : {bgMusicPlayer_, ambientPlayer_}) each->FadeTo(MusicVolume(), 0.5f);
}

} // namespace game
