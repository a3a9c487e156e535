/*
 * Shares out the speakers in speakers_ among effect sounds. getHandle() puts a new handle into an
 * empty one, and update() plays each handle on and empties its speaker when the sound has ended. A
 * speaker's AudioSource is made at its first use and kept for later sounds.
 */
#include "client/app/sound/SfxHandleManager.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "engine/assets/Assets.h"

namespace game {

AudioSource* SfxHandleManager::makeSource() const {
    auto* const source = SceneObject::create("SfxHandle", player_.object())->add<AudioSource>();
    if (const auto* mixer = Assets::load<AudioMixer>("VexaAudioMixers")) source->group = mixer->group("Sfx");
    return source;
}

SfxHandle* SfxHandleManager::getHandle(const std::string& clipName, bool checkPlayCount, int32_t count) {
    Speaker* free = nullptr;
    SfxHandle* newest = nullptr; // of those with that name
    for (Speaker& each : speakers_) {
        if (!each.handle) {
            free = &each;
        } else if (each.handle->ClipName() == clipName &&
                   (!newest || each.handle->PlayTime() < newest->PlayTime())) {
            // The shortest PlayTime() is the newest; a sound still in its delay counts as 0.
            newest = &*each.handle;
        }
    }
    // Refuses when every speaker is taken, or when the same clip came so shortly before that the
    // two would pile up.
    if (!free || (newest && newest->PlayTime() < TimeInverval)) return nullptr;
    // With a count of 3 and three such sounds present, the newest fades out while the new one
    // takes another speaker.
    if (newest && checkPlayCount && getPlayCount(clipName) >= count) newest->Stop();
    if (!free->source) free->source = makeSource();
    return &free->handle.emplace(*free->source);
}

int32_t SfxHandleManager::getPlayCount(std::string_view clipName) const {
    return static_cast<int32_t>(std::ranges::count_if(
        speakers_, [=](const Speaker& each) { return each.handle && each.handle->ClipName() == clipName; }));
}

void SfxHandleManager::AllStop() {
    for (Speaker& each : speakers_) {
        if (each.handle) each.handle->Stop();
    }
}
// What is heard in the world takes its own volume into account again in the next frame.
void SfxHandleManager::UpdateVolume() {
    for (Speaker& each : speakers_) {
        if (each.handle) each.source->volume = SoundPlayer::SoundFxVolume();
    }
}

void SfxHandleManager::update(float deltaTime) {
    for (Speaker& each : speakers_) {
        if (!each.handle || each.handle->play(deltaTime)) continue;
        // The source outlives the handle, so it has to be silenced before the speaker is free
        // again; a loop would otherwise play on.
        each.source->stop();
        each.handle.reset();
    }
}

} // namespace game
