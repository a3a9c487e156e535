#pragma once

#include <memory>
#include <vector>

#include "client/field/grass/MeshGridInfo.h"
#include "engine/scene/Renderer.h"

namespace game {

// A section of grass in the scene. Its object stands in the section's first corner.
class GrassMeshComponent : public Component {
public:
    // With a mesh it shows that, by the second material, or by the first one of the list after an older file.
    void Init(const std::vector<Ref<Material>>& grassMaterials, Material* grassNewMaterial,
              std::unique_ptr<Mesh> mesh, const MeshGridInfo::MeshInfo& meshInfo, bool castsShadows,
              bool legacy);

    Vector2 GetMeshSize() const; // along x and z
    Vector3 GetCenterPos() const;
    float GetMeshRadius() const; // of the ground that it covers

    Ref<MeshRenderer> m_meshRenderer; // none where no grass grows
    int32_t m_width = 0, m_height = 0;
    Vector2 m_cellSize;
    COMPONENT

private:
    std::unique_ptr<Mesh> mesh_;
};

} // namespace game
