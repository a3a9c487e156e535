/*
 * Puts the stage's own light in place of the global one only while its camera draws, so that the
 * other cameras keep the light of the scene.
 */
#include "client/widgets/ModelViewerHelper.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ModelViewerHelper, Component, modelPos, optional(viewerCamera), optional(director), light)

void ModelViewerHelper::onEnable() {
    if (!viewerCamera) return;
    listen(Camera::beforeDrawing, [this](Camera& camera) {
        if (viewerCamera == &camera) sceneLight_ = std::exchange(Lighting::now, light);
    });
    listen(Camera::afterDrawing, [this](Camera& camera) {
        if (viewerCamera == &camera) Lighting::now = sceneLight_;
    });
}

} // namespace game
