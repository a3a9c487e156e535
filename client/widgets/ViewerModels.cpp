/*
 * Carries out what characters and vehicles do differently on the stage of a ModelViewer, above all
 * how each starts an animation.
 */
#include "client/widgets/ViewerModels.h"

#include "data/characters/ChrData.h"

namespace game {

// Keeps a clone of info, so that hasChanged compares with what was loaded even if the caller
// changes its own later.
ModelViewer::ChrModel::ChrModel(std::unique_ptr<Character> chr, const MonsterInfo& info)
    : chr_(std::move(chr)), shown_(info.Clone()) {
    chr_->rendererGroup.SetLightProbe(false);
}

void ModelViewer::ChrModel::playSequence(const std::string& seq) {
    constexpr int32_t priority = 30;
    chr_->StartSequence(seq, priority, {.playNow = true});
}

void ModelViewer::ChrModel::playAliveEffects() {
    chr_->effectSpawner.PlayAll(*chr_, chr_.get(), chr_->starterId(),
                                EffectPath::createAlive(chr_->chrData.id));
}

void ModelViewer::VehicleModel::playSequence(const std::string& seq) {
    vehicle_->PlayAnimation(seq, 1, WrapMode::Once, true, "Stand");
}

} // namespace game
