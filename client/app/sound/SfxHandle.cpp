#include "client/app/sound/SfxHandle.h"

#include "client/app/options/OptionManager.h"
#include "data/framework/Data.h"
#include "data/presentation/SoundTable.h"
#include "engine/assets/Assets.h"

namespace game {

bool SfxHandle::load(AudioSource& source, const std::string& soundid, float& delay) {
    const SoundTable* const table = Data::SoundTable();
    const SoundData* const row = table ? table->Get(soundid) : nullptr;
    auto* const clip = row ? Assets::find<AudioClip>(row->path.path()) : nullptr;
    if (!clip) return false;
    source.clip = clip;
    source.volume =
        OptionManager::Instance ? static_cast<float>(OptionManager::Instance->options.sfx.get()) / 100 : 1;
    delay = row->delay;
    return true;
}

SfxHandle* SfxHandle::play(const std::string& soundid, bool loop) {
    SceneObject* const object = SceneObject::create(soundid);
    auto* const source = object->add<AudioSource>();
    float delay = 0;
    if (!load(*source, soundid, delay)) {
        object->destroy();
        return nullptr;
    }
    source->loop = loop;
    source->play(delay);
    auto* const made = object->add<SfxHandle>();
    made->source_ = source;
    return made;
}

void SfxHandle::heardFrom(const Vector3& pos) {
    object()->setPosition(pos);
    source_->spatialBlend = 1;
    source_->maxDistance = 30;
    source_->spread = 150;
}

void SfxHandle::onFrame() {
    if (!source_->playing()) Stop();
}

} // namespace game
