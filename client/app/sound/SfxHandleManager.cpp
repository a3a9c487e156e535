#include "client/app/sound/SfxHandleManager.h"

#include <algorithm>

#include "engine/assets/Assets.h"

namespace game {

AudioSource& SfxHandleManager::takeSource() {
    if (!unused_.empty()) {
        const Ref<AudioSource> source = unused_.back();
        unused_.pop_back();
        return *source;
    }
    auto* const source = SceneObject::create("SfxHandle", player_.object())->add<AudioSource>();
    if (const auto* mixer = Assets::load<AudioMixer>("VexaAudioMixers")) source->group = mixer->group("Sfx");
    return *source;
}

SfxHandle* SfxHandleManager::getHandle(const std::string& clipName, bool checkPlayCount, std::size_t count) {
    if (handles_.size() > MaxPlayCount) return nullptr;
    const auto newest = std::ranges::find(handles_.rbegin(), handles_.rend(), clipName,
                                          [](const auto& each) { return each->ClipName(); });
    if (newest != handles_.rend()) {
        if ((*newest)->PlayTime() < TimeInverval) return nullptr;
        if (checkPlayCount && getPlayCount(clipName) >= count) (*newest)->Stop();
    }
    return handles_.emplace_back(std::make_unique<SfxHandle>(takeSource())).get();
}

std::size_t SfxHandleManager::getPlayCount(const std::string& clipName) const {
    return std::ranges::count(handles_, clipName, [](const auto& each) { return each->ClipName(); });
}

void SfxHandleManager::AllStop() {
    for (const auto& each : handles_) each->Stop();
}
void SfxHandleManager::UpdateVolume() {
    for (const auto& each : handles_) each->UpdateVolume();
}

void SfxHandleManager::update(float deltaTime) {
    std::erase_if(handles_, [&](const auto& each) {
        if (each->play(deltaTime)) return false;
        each->source().stop();
        unused_.emplace_back(&each->source());
        return true;
    });
}

} // namespace game
