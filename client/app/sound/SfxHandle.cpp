/*
 * Takes one effect sound through its delay, its playing and, after Stop(), its fade-out. play()
 * moves it on by each frame's time and returns false at the end. Clip, pitch and place are kept in
 * the source, while volume_ stays in the handle for UpdateVolume() to multiply with the player's
 * setting.
 */
#include "client/app/sound/SfxHandle.h"

#include "client/app/sound/AudioListenerManager.h"
#include "client/app/sound/SoundPlayer.h"

namespace game {

void SfxHandle::Set2D(AudioClip& clip, float delay, bool loop, float volume, float pitch) {
    source_->clip = &clip;
    source_->loop = loop;
    source_->pitch = pitch == 0 ? 1 : pitch;
    source_->spatialBlend = 0;
    // ClipName() reads this name, and SfxHandleManager finds equal sounds by it.
    source_->object()->name = clip.name();
    volume_ = volume == 0 ? 1 : volume;
    delay_ = std::max(delay, 0.0f);
}

void SfxHandle::Set3D(AudioClip& clip, const Vector3& position, float delay, bool loop, float volume,
                      float pitch, SceneObject* posTransform) {
    // Must come first, since it sets spatialBlend to 0.
    Set2D(clip, delay, loop, volume, pitch);
    source_->object()->setPosition(position);
    source_->spatialBlend = 1;
    source_->minDistance = 1;
    source_->maxDistance = 30;
    source_->spread = 150;
    posTransform_ = posTransform;
}

void SfxHandle::StopSafe(Ref<SfxHandle>& handle) {
    if (handle) handle->Stop();
    handle = nullptr;
}

void SfxHandle::UpdateVolume() {
    // Otherwise the fade in play() would be undone.
    if (stopped_) return;
    const bool isInWorld = source_->spatialBlend > 0;
    const AudioListenerManager* const listener = AudioListenerManager::Instance;
    // The 0 stays in volume_, so a sound once 30 or more away remains silent even if the listener
    // comes back.
    if (isInWorld && listener && listener->GetDistance(source_->object()->position()) >= source_->maxDistance)
        volume_ = 0;
    source_->volume = SoundPlayer::SoundFxVolume() * volume_;
}

void SfxHandle::begin() {
    begun_ = true;
    playTime_ = delay_;
    UpdateVolume();
    source_->play();
}

bool SfxHandle::play(float deltaTime) {
    const AudioClip* const clip = source_->clip;
    // A sound stopped during its delay ends unheard.
    if (!clip || (stopped_ && !begun_)) return false;
    if (!begun_) {
        waited_ += deltaTime;
        if (waited_ >= delay_) begin();
        return true;
    }
    if (posTransform_) source_->object()->setPosition(posTransform_->position());
    if (stopped_) {
        constexpr float fade = 3; // by the second
        // From full volume this takes a third of a second, from 0.6 a fifth.
        source_->volume -= fade * deltaTime;
        if (source_->volume <= 0) return false;
    } else if (source_->spatialBlend > 0) {
        UpdateVolume();
    }
    playTime_ += deltaTime;
    // playTime_ started at the delay: with 0.5 seconds of it, a clip of 2 seconds ends at 2.5.
    return source_->loop || playTime_ - delay_ < clip->length();
}

} // namespace game
