/*
 * Keeps a fixed set of sources on its object and plays a wanted sound on an idle one, or on the
 * one that began longest ago.
 */
#include "client/app/sound/SfxSpeaker.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SfxSpeaker, Component)

void SfxSpeaker::onCreate() {
    constexpr int atOnce = 8;
    for (int i = 0; i < atOnce; ++i) sources_.emplace_back(object()->add<AudioSource>());
}

void SfxSpeaker::onEnable() {
    listen(SoundPlayer::sfxWanted, [this](const std::string& soundid) { play(soundid); });
}

void SfxSpeaker::play(const std::string& soundid) {
    const auto idle = std::ranges::find_if(sources_, [](const auto& each) { return !each->playing(); });
    const auto next = idle == sources_.end() ? sources_.begin() : idle;
    const Ref<AudioSource> source = *next;
    float delay = 0;
    if (!SfxHandle::load(*source, soundid, delay)) return;
    source->play(delay);
    // The source just started moves to the end, so the front stays the oldest: A B C with B idle
    // becomes A C B.
    std::rotate(next, next + 1, sources_.end());
}

} // namespace game
