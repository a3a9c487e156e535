#include "client/app/sound/SfxSpeaker.h"

#include <algorithm>

#include "client/app/options/OptionManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "data/framework/Data.h"
#include "data/presentation/SoundTable.h"
#include "engine/assets/Assets.h"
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
    const SoundTable* table = Data::SoundTable();
    const SoundData* row = table ? table->Get(soundid) : nullptr;
    auto* clip = row ? Assets::find<AudioClip>(row->path.path()) : nullptr;
    if (!clip) return;
    const auto idle = std::ranges::find_if(sources_, [](const auto& each) { return !each->playing(); });
    const auto next = idle == sources_.end() ? sources_.begin() : idle;
    const Ref<AudioSource> source = *next;
    source->clip = clip;
    source->volume =
        OptionManager::Instance ? static_cast<float>(OptionManager::Instance->options.sfx.get()) / 100 : 1;
    source->play(row->delay);
    std::rotate(next, next + 1, sources_.end());
}

} // namespace game
