/*
 * Shows one section of grass: it takes over the mesh, gives the object a renderer for it, and
 * keeps the section's measures, from which centre and radius are worked out.
 */
#include "client/field/grass/GrassMeshComponent.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(GrassMeshComponent, Component)

void GrassMeshComponent::Init(const std::vector<Ref<Material>>& grassMaterials, Material* grassNewMaterial,
                              std::unique_ptr<Mesh> mesh, const MeshGridInfo::MeshInfo& meshInfo,
                              bool castsShadows, bool legacy) {
    if (mesh) {
        // The component owns the mesh and the renderer only points to it, so mesh_ has to live as
        // long as it is shown.
        mesh_ = std::move(mesh);
        m_meshRenderer = object()->add<MeshRenderer>();
        m_meshRenderer->mesh = mesh_.get();
        m_meshRenderer->castsShadows = castsShadows;
        m_meshRenderer->receivesShadows = false;
        if (!legacy) {
            m_meshRenderer->materials = {grassNewMaterial};
        } else if (!grassMaterials.empty()) {
            m_meshRenderer->materials = {grassMaterials[0]};
        }
    }
    // Size and place are set without a mesh, too, so an empty section can still be measured.
    m_cellSize = meshInfo.m_cellSize;
    m_width = meshInfo.m_width;
    m_height = meshInfo.m_height;
    object()->setLocalPosition(meshInfo.m_startPos);
}

Vector2 GrassMeshComponent::GetMeshSize() const {
    return {m_cellSize.x * static_cast<float>(m_width), m_cellSize.y * static_cast<float>(m_height)};
}

Vector3 GrassMeshComponent::GetCenterPos() const {
    const Vector2 size = GetMeshSize();
    return object()->position() + Vector3(size.x / 2, 0, size.y / 2);
}

float GrassMeshComponent::GetMeshRadius() const {
    // Half the diagonal: a section of 6 by 8 has a radius of 5.
    return GetMeshSize().magnitude() / 2;
}

} // namespace game
