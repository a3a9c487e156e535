/*
 * Remembers local position, rotation and scale throughout an object's tree and puts them back on
 * request. SaveInitialState has to come first, as restoring without states does nothing. Objects
 * added after the save are not covered.
 */
#include "client/ui/helpers/ReusableResource.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ReusableResource, Component)

void ReusableResource::TransformState::Save() {
    if (!target_) return;
    localPosition_ = target_->localPosition();
    localRotation_ = target_->localRotation();
    localScale_ = target_->localScale();
}

void ReusableResource::TransformState::Restore() {
    if (!target_) return;
    target_->setLocalPosition(localPosition_);
    target_->setLocalRotation(localRotation_);
    target_->setLocalScale(localScale_);
}

static void save(SceneObject* object, std::vector<std::unique_ptr<ReusableResource::State>>& states) {
    // The constructor already saves, so no separate call to Save is needed.
    states.push_back(std::make_unique<ReusableResource::TransformState>(object));
    for (SceneObject* child : object->children()) save(child, states);
}

void ReusableResource::SaveInitialState() {
    // A second save replaces the first instead of adding to it.
    states.clear();
    save(object(), states);
}

void ReusableResource::RestoreInitialState() {
    for (const auto& state : states) state->Restore();
}

} // namespace game
