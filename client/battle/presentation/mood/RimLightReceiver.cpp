/*
 * Enrols its object with the stage's MoodConfig while it is enabled, and writes the colour it is
 * given into the materials of the skinned meshes below it.
 */
#include "client/battle/presentation/mood/RimLightReceiver.h"

#include "client/battle/presentation/mood/MoodConfig.h"
#include "engine/scene/Renderer.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(RimLightReceiver, Component, rimType)

void RimLightReceiver::onEnable() {
    MoodConfig::instance().registerReceiver(*this);
}
void RimLightReceiver::onDisable() {
    // Being static, this call needs no instance(), which could make a new config just to leave it.
    MoodConfig::unregister(*this);
}

void RimLightReceiver::setRimType(int32_t type) {
    // The new type is stored before the refresh, because refreshRimColor gets only the receiver
    // and must read the type from it.
    if (type == std::exchange(rimType, type)) return;
    MoodConfig::instance().refreshRimColor(*this);
}

void RimLightReceiver::setColor(const Color& color) {
    for (SkinnedRenderer* const renderer : object()->allInTree<SkinnedRenderer>(true)) {
        for (Material* const material : renderer->ownMaterials()) {
            if (material) material->set("_RimColor", color);
        }
    }
}

} // namespace game
