#pragma once

#include <memory>
#include <span>
#include <vector>

#include "client/field/grass/GrassMeshComponent.h"
#include "client/field/grass/GrassMeshCreateUtil.h"

namespace game {

// All grass of a scene. Its sections are hidden until somebody shows them.
class GrassMeshManager : public Component {
public:
    GrassMeshManager();

    // Gives a section its mesh, of roots for realtimeWave, and a place in the list.
    void Add(const std::vector<Ref<Material>>& grassMaterials, Material* grassNewMaterial,
             GrassMeshComponent& component, const MeshGridInfo::MeshInfo& meshInfo,
             std::span<const float> heightTable, bool realtimeWave);

    bool IsEmptySubMesh() const { return m_subMeshs.empty(); }
    int32_t SubMeshCount() const { return static_cast<int32_t>(m_subMeshs.size()); }
    GrassMeshComponent* GetSubMesh(int32_t index) const { return m_subMeshs.at(index); }
    void SetActiveSubMesh(int32_t index, bool value);

    void GC();      // once all sections are there: memory for building them
    void Release(); // all of it goes, with its own object
    COMPONENT

private:
    void AddLegacyGrass(const std::vector<Ref<Material>>& grassMaterials, Material* grassNewMaterial,
                        GrassMeshComponent& component, const MeshGridInfo::MeshInfo& meshInfo);
    void AddNewGrass(const std::vector<Ref<Material>>& grassMaterials, Material* grassNewMaterial,
                     GrassMeshComponent& component, const MeshGridInfo::MeshInfo& meshInfo,
                     std::span<const float> heightTable, bool realtimeWave);

    std::vector<Ref<GrassMeshComponent>> m_subMeshs;
    std::unique_ptr<GrassMeshCreateUtil::MeshBuffer> m_meshBuffer;
};

} // namespace game
