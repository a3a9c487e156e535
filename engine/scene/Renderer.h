#pragma once

#include <memory>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/scene/Bounds.h"
#include "engine/scene/Material.h"
#include "engine/scene/Mesh.h"

namespace game {

// Whatever is drawn in the scene, where its object is.
class Renderer : public Component {
public:
    bool castsShadows = true;
    bool receivesShadows = true;
    bool usesLightProbes = true;
    bool isGround = false;    // shadows fall on nothing else
    int32_t sortingOrder = 0; // later ones are drawn over earlier ones, whatever is nearer

    // One for each part of what it draws. Further ones lie on the same parts again, from the first on.
    std::vector<Ref<Material>> materials;

    Material* material() const { return materials.empty() ? nullptr : materials[0].get(); } // the first
    // Replaces those that it shares with others by copies of its own, which live as long as it does.
    const std::vector<Ref<Material>>& ownMaterials();
    // All these copies, also while it has other materials on.
    const std::vector<std::unique_ptr<Material>>& copies() const { return own_; }

    // In the world; size 0 for nothing.
    virtual Bounds bounds() const { return {object()->position(), {}}; }
    COMPONENT

private:
    std::vector<std::unique_ptr<Material>> own_;
};

class MeshRenderer : public Renderer {
public:
    Ref<Mesh> mesh;

    Bounds bounds() const override;
    COMPONENT
};

// A mesh that its bones move. Whenever it is switched on or put elsewhere it takes the bones of the figure
// that it is on, if that has some of the same names: so a piece of clothing moves with its wearer.
class SkinnedRenderer : public MeshRenderer {
public:
    std::vector<std::string> boneNames;  // in the order of the mesh's bind poses
    std::vector<Ref<SceneObject>> bones; // the same
    Ref<SceneObject> rootBone;           // which of them its bounds go with; none for the first
    bool updatesOffScreen = false;

    Bounds bounds() const override;
    void onEnable() override;
    void onParentChanged() override { takeBones(); }
    COMPONENT

private:
    void takeBones();
};

} // namespace game
