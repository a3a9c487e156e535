/*
 * Gives renderers material copies of their own, works out bounds in the world and ties a skinned
 * mesh to the figure above it. The bones that takeBones finds by name are also those that the
 * skinned bounds go by.
 */
#include "engine/scene/Renderer.h"

#include <algorithm>

#include "engine/animation/Animation.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Renderer, Component, castsShadows, receivesShadows, usesLightProbes, isGround, sortingOrder,
         materials)
AUTHORED(MeshRenderer, Renderer, mesh)
AUTHORED(SkinnedRenderer, MeshRenderer, boneNames, bones, optional(rootBone), updatesOffScreen)

const std::vector<Ref<Material>>& Renderer::ownMaterials() {
    for (Ref<Material>& each : materials) {
        // The owner mark keeps a second call from copying the copies again.
        if (!each || each->owner == this) continue;
        each = own_.emplace_back(each->copy()).get();
        each->owner = this;
    }
    return materials;
}

Bounds MeshRenderer::bounds() const {
    if (!mesh) return Renderer::bounds();
    auto corners = mesh->bounds.corners();
    for (Vector3& each : corners) each = object()->toWorld(each);
    return Bounds::of(corners);
}

Bounds SkinnedRenderer::bounds() const {
    const SceneObject* root = rootBone ? rootBone.get() : bones.empty() ? nullptr : bones[0].get();
    // A root that is not among the bones gives bones.size(), which is past the bind poses if there
    // is one for each bone.
    const std::size_t place = std::ranges::find(bones, root) - bones.begin();
    if (!root || !mesh || place >= mesh->bindPoses.size()) return MeshRenderer::bounds();
    auto corners = mesh->bounds.corners();
    // The bind pose brings the corner into the bone's space, the bone from there into the world.
    for (Vector3& each : corners) each = root->toWorld(mesh->bindPoses[place].move(each));
    return Bounds::of(corners);
}

void SkinnedRenderer::onEnable() {
    MeshRenderer::onEnable();
    takeBones();
}

void SkinnedRenderer::takeBones() {
    const Animation* figure = object()->getInParents<Animation>();
    if (!figure) return;
    bones.resize(boneNames.size());
    for (std::size_t i = 0; i < bones.size(); ++i) {
        // A name that is not found leaves the bone that was there.
        if (SceneObject* bone = figure->object()->find(boneNames[i])) bones[i] = bone;
    }
}

} // namespace game
