/*
 * Decides when the grass of a scene is loaded and dropped, and leaves reading and building to
 * m_meshGridInfo. Creation prepares the material, and the start follows the player's option and
 * begins a routine that waits for the hero. Unload stops that routine and frees the meshes. Both
 * ways of loading call it first, so that two loads do not fill the same grid.
 */
#include "client/field/grass/MakeTerrainMesh.h"

#include "client/app/options/OptionManager.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/grass/GrassMeshCreateUtil.h"
#include "core/log/Logger.h"
#include "engine/device/Device.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(MakeTerrainMesh, Component, GrassMaterials, GrassNewMaterial, enableGrass, MeshTagFilter, LayerName,
         IsSaveGridInfo, CellSizeX, CellSizeY, SubCellCountX, SubCellCountY, CellCountX, CellCountY)

// What shaders must be able to do to draw grass at all, and to move it.
constexpr int32_t drawingLevel = 20, wavingLevel = 30;

void MakeTerrainMesh::onCreate() {
    instance = this;
    // A material set by the scene wins. Otherwise ownMaterial_ owns the copy, and GrassNewMaterial
    // merely refers to it.
    if (GrassNewMaterial || GrassMaterials.empty() || !GrassMaterials[0]) return;
    ownMaterial_ = GrassMaterials[0]->copy();
    ownMaterial_->shader = GrassMeshCreateUtil::CreateShader(Device::shaderLevel >= wavingLevel);
    GrassNewMaterial = ownMaterial_.get();
}

void MakeTerrainMesh::onStart() {
    SystemOption& option = OptionManager::options.grassVisible;
    listen(option.changed, [](int32_t value) { OnChangeOption(value == 1); });
    // The option can only turn grass off here. If the scene itself has it off, a value of 1 does
    // not turn it on.
    if (option.get() != 1) enableGrass = false;
    LoadAsync();
}

void MakeTerrainMesh::onDestroy() {
    Unload();
}

void MakeTerrainMesh::LoadAsync() {
    if (!enableGrass) return;
    Unload();
    const int32_t level = Device::shaderLevel;
    Logger::Log(format("graphicsShaderLevel:{0}", level));
    // Level 19 loads nothing, 25 loads finished blades and 30 loads roots. onCreate chooses the
    // shader by the same limit, so mesh and shader fit together.
    if (level >= drawingLevel) loading_ = start(DoLoadAsync(level >= wavingLevel));
}

Routine MakeTerrainMesh::DoLoadAsync(bool realtimeWave) {
    for (bool isReady = Scenes::active().name == "GrassTest"; !isReady;) {
        isReady = WorldProxy::instance() && WorldProxy::instance()->getHero();
        co_await seconds(0.2);
    }
    const std::string scene = Scenes::active().name;
    Logger::Log("active sceneName is " + scene);
    co_await m_meshGridInfo.LoadAsync(GrassMaterials, GrassNewMaterial, scene, realtimeWave);
}

bool MakeTerrainMesh::LoadSync(const std::string& sceneName, bool realtimeWave) {
    Unload();
    return m_meshGridInfo.LoadSync(GrassMaterials, GrassNewMaterial, sceneName, realtimeWave);
}

void MakeTerrainMesh::Unload() {
    Logger::Log("Unload mesh");
    // The routine has to stop before the grid is emptied, or it could go on adding sections to it.
    loading_.stop();
    Logger::Log("active sceneName is " + Scenes::active().name);
    m_meshGridInfo.Unload();
}

void MakeTerrainMesh::OnChangeOption(bool enable) {
    if (!instance || instance->enableGrass == enable) return;
    instance->enableGrass = enable;
    enable ? instance->LoadAsync() : instance->Unload();
}

} // namespace game
