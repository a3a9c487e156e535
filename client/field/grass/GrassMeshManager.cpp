/*
 * Turns the data of grass sections into meshes and keeps the finished sections in a list. Add
 * picks one of two ways: a section with a list of cells gets a surface, one with runs gets blades
 * from GrassMeshCreateUtil. Both end in the component's Init, after which the section joins the
 * list, and its place there is the index by which MeshGridInfo shows and hides it. The buffer for
 * building blades is shared by the sections and stays until GC.
 */
#include "client/field/grass/GrassMeshManager.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(GrassMeshManager, Component)

GrassMeshManager::GrassMeshManager() {
    m_subMeshs.reserve(512);
}

void GrassMeshManager::Add(const std::vector<Ref<Material>>& grassMaterials, Material* grassNewMaterial,
                           GrassMeshComponent& component, const MeshGridInfo::MeshInfo& meshInfo,
                           std::span<const float> heightTable, bool realtimeWave) {
    component.object()->setActive(false);
    if (meshInfo.m_vertInfoList.present()) {
        AddLegacyGrass(grassMaterials, grassNewMaterial, component, meshInfo);
    } else {
        AddNewGrass(grassMaterials, grassNewMaterial, component, meshInfo, heightTable, realtimeWave);
    }
    // A section without grass is entered too, so places here match the order of the Add calls. The
    // culling group numbers its spheres the same way.
    m_subMeshs.emplace_back(&component);
}

void GrassMeshManager::AddNewGrass(const std::vector<Ref<Material>>& grassMaterials,
                                   Material* grassNewMaterial, GrassMeshComponent& component,
                                   const MeshGridInfo::MeshInfo& meshInfo, std::span<const float> heightTable,
                                   bool realtimeWave) {
    std::unique_ptr<Mesh> mesh;
    // Without grass, Init gets a null mesh and the buffer is not touched.
    if (!GrassMeshCreateUtil::IsNullMesh(meshInfo.m_grassBuffer.get())) {
        if (!m_meshBuffer) m_meshBuffer = std::make_unique<GrassMeshCreateUtil::MeshBuffer>(4096);
        mesh = GrassMeshCreateUtil::CreateMesh(meshInfo.m_width, meshInfo.m_height, meshInfo.m_cellSize,
                                               heightTable, meshInfo.m_grassBuffer.get(), *m_meshBuffer,
                                               realtimeWave);
    }
    component.Init(grassMaterials, grassNewMaterial, std::move(mesh), meshInfo, false, false);
}

// A surface over all cells with grass: between four of them, two triangles.
void GrassMeshManager::AddLegacyGrass(const std::vector<Ref<Material>>& grassMaterials,
                                      Material* grassNewMaterial, GrassMeshComponent& component,
                                      const MeshGridInfo::MeshInfo& meshInfo) {
    const std::vector<VertInfo>& cells = meshInfo.m_vertInfoList;
    const auto width = static_cast<uint32_t>(meshInfo.m_width);
    auto mesh = std::make_unique<Mesh>();
    mesh->vertices.resize(cells.size());
    mesh->normals.resize(cells.size());
    std::vector<uint32_t>& triangles = mesh->triangles.emplace_back();
    for (uint32_t i = 0; i < cells.size(); ++i) {
        // An unused cell keeps its vertex, though no triangle uses it. So the number of a cell is
        // also the number of its vertex.
        if (!cells[i].isUse) continue;
        const uint32_t column = i % width, row = i / width;
        mesh->vertices[i] = {meshInfo.m_cellSize.x * static_cast<float>(column), cells[i].height,
                             meshInfo.m_cellSize.y * static_cast<float>(row)};
        mesh->normals[i] = Vector3::up;
        const uint32_t right = i + 1, above = i + width, across = above + 1;
        // Leaves out the last column and the last row, which have no neighbours. With 3 by 3
        // cells, cell 2 has right = 3 and 3 % 3 = 0, and cell 6 has across = 10, beyond the 9
        // cells. Cell 4 gives 4, 7, 5 and 5, 7, 8.
        if (right % width == 0 || across >= cells.size()) continue;
        if (!cells[right].isUse || !cells[above].isUse || !cells[across].isUse) continue;
        triangles.insert(triangles.end(), {i, above, right, right, above, across});
    }
    mesh->updateBounds();
    component.Init(grassMaterials, grassNewMaterial, std::move(mesh), meshInfo, false, true);
}

void GrassMeshManager::SetActiveSubMesh(int32_t index, bool value) {
    m_subMeshs.at(index)->object()->setActive(value);
}

void GrassMeshManager::GC() {
    m_meshBuffer.reset();
}

void GrassMeshManager::Release() {
    GC();
    // The list goes before the object, because this component sits on that object.
    m_subMeshs.clear();
    object()->destroy();
}

} // namespace game
