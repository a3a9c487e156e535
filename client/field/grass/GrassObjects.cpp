// What grass files become in the scene.
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/grass/GrassMeshManager.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/scene/CullingGroup.h"

namespace game {

// Does the same as LoadSync, but spread over frames. The arguments are taken by value because the
// routine goes on after its caller has moved on, when references could point to nothing.
Routine MeshGridInfo::LoadAsync(std::vector<Ref<Material>> grassMaterials, Ref<Material> grassNewMaterial,
                                std::string sceneName, bool realtimeWave) {
    constexpr std::size_t sectionsInAFrame = 24;
    // Nothing has been created at this point, so a scene without a readable file gets no root and
    // no culling group.
    if (!ReadFile(sceneName)) co_return;
    co_await nextFrame();
    createRoot();
    for (std::size_t i = 0; i < m_meshInfoList.size(); ++i) {
        addSection(i, grassMaterials, grassNewMaterial, realtimeWave);
        // With 60 sections it pauses after the 24th and the 48th. The remaining 12 share their
        // frame with dropFile.
        if ((i + 1) % sectionsInAFrame == 0) co_await nextFrame();
    }
    // The file's data can go before the culling group is made, since that takes centres and radii
    // from the components.
    dropFile();
    co_await nextFrame();
    CreateCullingGroup();
}

bool MeshGridInfo::LoadSync(const std::vector<Ref<Material>>& grassMaterials, Material* grassNewMaterial,
                            const std::string& sceneName, bool realtimeWave) {
    if (!ReadFile(sceneName)) return false;
    createRoot();
    for (std::size_t i = 0; i < m_meshInfoList.size(); ++i) {
        addSection(i, grassMaterials, grassNewMaterial, realtimeWave);
    }
    dropFile();
    CreateCullingGroup();
    return true;
}

// Makes an empty root at the given place and forgets sections read before. It adds no section
// itself.
void MeshGridInfo::CreateGrassMeshs(const Vector3& startPos) {
    m_startPos = startPos;
    createRoot();
    m_meshInfoList.clear();
    m_heightTable.reset();
}

GrassMeshManager* MeshGridInfo::MeshManager() const {
    return m_meshManager;
}

void MeshGridInfo::createRoot() {
    SceneObject* const root = SceneObject::create("GrassMesh");
    root->setPosition(m_startPos);
    m_meshManager = root->add<GrassMeshManager>();
}

void MeshGridInfo::addSection(std::size_t i, const std::vector<Ref<Material>>& grassMaterials,
                              Material* grassNewMaterial, bool realtimeWave) {
    SceneObject* const object =
        SceneObject::create(format("sub mesh{0:00}", static_cast<int32_t>(i)), m_meshManager->object());
    m_meshManager->Add(grassMaterials, grassNewMaterial, *object->add<GrassMeshComponent>(),
                       m_meshInfoList[i], m_heightTable.get(), realtimeWave);
}

// Frees what was read of the file. It is not needed any more once the meshes are made.
void MeshGridInfo::dropFile() {
    m_meshInfoList = {};
    m_heightTable.reset();
    if (m_meshManager) m_meshManager->GC();
}

// Switches the culling group off first, so that it is idle while the sections go. Each part is
// checked, so this may be called with nothing loaded or twice in a row, as MakeTerrainMesh does
// before a load.
void MeshGridInfo::Unload() {
    if (localCullingGroup) localCullingGroup->setEnabled(false);
    localCullingGroup = nullptr;
    dropFile();
    if (m_meshManager) m_meshManager->Release();
    m_meshManager = nullptr;
}

// --- What is seen of it ---

void MeshGridInfo::CreateCullingGroup() {
    // With no sections localCullingGroup stays as it is, and ApplyDistanceReference returns early
    // if it is null.
    if (m_meshManager->IsEmptySubMesh()) return;
    localCullingGroup = m_meshManager->object()->add<CullingGroup>();
    for (int32_t i = 0; i < m_meshManager->SubMeshCount(); ++i) {
        const GrassMeshComponent* const section = m_meshManager->GetSubMesh(i);
        // Sphere i must stand for section i, because OnCullingEvent passes the index of the sphere
        // straight on to SetActiveSubMesh.
        localCullingGroup->spheres.push_back({section->GetCenterPos(), section->GetMeshRadius()});
    }
    if (BattleCamera::IsValidCamera()) localCullingGroup->camera = BattleCamera::instance()->cam();
    localCullingGroup->onChanged.add([self = Ref(this)](int32_t index, bool visible, int32_t) {
        if (self) self->OnCullingEvent(index, visible);
    });
    localCullingGroup->bands = {1, 5, 10, 30, 40};
    ApplyDistanceReference();
}

static Combatant* findHero() {
    const WorldProxy* const world = WorldProxy::instance();
    return world ? world->getHero() : nullptr;
}

// Events that come while there is no hero are dropped, not kept. ApplyDistanceReference makes up
// for them by hiding everything and letting the group begin again.
void MeshGridInfo::OnCullingEvent(int32_t index, bool visible) {
    if (m_meshManager && findHero()) m_meshManager->SetActiveSubMesh(index, visible);
}

// Must be called again when the hero comes. With a hero, distances count from him. With a world
// but no hero yet it returns before anything is hidden or forgotten. With no world at all the
// reference is cleared and the sections start anew.
void MeshGridInfo::ApplyDistanceReference() {
    if (!localCullingGroup) return;
    if (Combatant* const hero = findHero()) {
        Logger::Log("Found player object, for cull distance ref");
        localCullingGroup->from = hero->object();
    } else if (WorldProxy::instance()) {
        return Logger::Warning("Not found player object, for cull distance ref");
    } else {
        Logger::Warning("Not found object, for cull distance ref");
        localCullingGroup->from = nullptr; // the camera
    }
    // Events from while the field was hidden are lost, so everything begins hidden and is found anew.
    for (int32_t i = 0; i < m_meshManager->SubMeshCount(); ++i) m_meshManager->SetActiveSubMesh(i, false);
    localCullingGroup->forget();
}

} // namespace game
