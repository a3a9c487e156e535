/*
 * Steps through the pictures of one facial animation and puts them on the main texture of a face.
 * play finds the animation in the group and shows its first picture; update adds up time, moves on
 * and wraps round at the end.
 */
#include "client/battle/presentation/character/FacialAnimation.h"

#include "client/assets/loading/AssetLoader.h"
#include "data/characters/looks/FacialAniTable.h"
#include "data/framework/Data.h"

namespace game {

bool FacialAnimation::hasGroup() const {
    return !group_.empty() && Data::GetFacialAniList(group_);
}
void FacialAnimation::setGroup(const std::string& name) {
    group_ = name;
    // It belongs to the old group, so nothing moves until play is called again.
    playing_ = nullptr;
}

void FacialAnimation::play(const std::string& name, Material* face) {
    const auto* const group = Data::GetFacialAniList(group_);
    if (!group) return;
    const FacialAni* const* const found = group->find(name.empty() ? "idle" : name);
    playing_ = found && !(*found)->texlist.empty() ? *found : nullptr;
    frame_ = 0;
    elapsed_ = 0;
    if (!playing_) return;
    for (const TexEntry& each : playing_->texlist) AssetLoader::LoadTexture(each.tex, true);
    show(face);
}

void FacialAnimation::update(float deltaTime, Material* face) {
    if (!playing_ || !face) return;
    if (frame_ >= playing_->texlist.size()) return play(playing_->name, face); // it has fewer pictures now
    elapsed_ += deltaTime;
    const float duration = playing_->texlist[frame_].duration;
    if (elapsed_ < duration) return;
    // The rest is kept: 0.12 seconds on a picture of 0.1 leave 0.02 for the next one.
    elapsed_ -= duration;
    frame_ = (frame_ + 1) % playing_->texlist.size();
    show(face);
}

void FacialAnimation::show(Material* face) const {
    if (!face) return;
    TextureSlot slot = face->texture();
    slot.texture = AssetLoader::LoadTexture(playing_->texlist[frame_].tex, true);
    face->set(Material::mainTexture, slot);
}

} // namespace game
