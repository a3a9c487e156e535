/*
 * Swaps the materials of an object for transparent copies, and back. CameraObstacleManager decides
 * this through setNeedAlpha, ObstacleTrigger by calling setAlpha directly. A dynamic obstacle is
 * on the manager's list while it is enabled.
 */
#include "client/battle/view/stage/CameraObstacle.h"

#include "client/battle/view/stage/CameraObstacleManager.h"
#include "engine/scene/Renderer.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CameraObstacle, Component, radius, height, dynamic, offset, transparentShader, alpha)

void CameraObstacle::onEnable() {
    if (dynamic && CameraObstacleManager::Instance) CameraObstacleManager::Instance->AddDynamic(this);
}
void CameraObstacle::onDisable() {
    if (dynamic && CameraObstacleManager::Instance) CameraObstacleManager::Instance->RemoveDynamic(this);
}

void CameraObstacle::setAlpha(bool value) {
    auto* renderer = object()->get<MeshRenderer>();
    if (!renderer) return;
    if (backupMat_.empty()) backupMat_ = renderer->materials;
    // The copies are made at the first call and then kept, so transparentShader and alpha must be
    // set before it.
    if (alphaMat_.empty()) {
        for (const auto& each : backupMat_) {
            auto& clear = alphaMat_.emplace_back(each ? each->copy() : std::make_unique<Material>());
            const Color color = each ? each->color() : Color{1, 1, 1, 1};
            clear->shader = Shader::named(transparentShader);
            clear->set(Material::mainColor, Color{color.r, color.g, color.b, alpha});
        }
    }
    // The originals go back first, which gives the list its full length before the copies replace
    // its entries by index.
    renderer->materials = backupMat_;
    for (std::size_t i = 0; value && i < alphaMat_.size(); ++i) renderer->materials[i] = alphaMat_[i].get();
    inAlpha_ = value;
}

} // namespace game
