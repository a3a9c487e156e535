/*
 * Copies the mesh once at the start, then on late frames lifts each vertex to the ground's height,
 * going from the remembered flat shape so that bends don't add up.
 */
#include "engine/effects/GroundMark.h"

#include "engine/scene/Ground.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(GroundMark, Component, above, color)

void GroundMark::onStart() {
    model_ = object()->getInTree<MeshRenderer>();
    if (!model_ || !model_->mesh) return;
    bent_ = std::make_unique<Mesh>(Shape(*model_->mesh));
    flat_ = bent_->vertices;
    model_->mesh = bent_.get();
    for (const auto& each : model_->ownMaterials()) each->set(Material::mainColor, color);
}

void GroundMark::onLateFrame() {
    if (!model_ || !bent_ || !Ground::height) return;
    const SceneObject& object = *model_->object();
    for (std::size_t i = 0; i < flat_.size(); ++i) {
        Vector3 place = object.toWorld(flat_[i]);
        // Only the height in the world changes, so the mark keeps its outline as seen from above.
        place.y = Ground::height(place.x, place.z) + above;
        bent_->vertices[i] = object.toLocal(place);
    }
    bent_->updateBounds();
}

} // namespace game
