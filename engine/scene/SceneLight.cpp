/*
 * Copies a component's light into the shared Lighting::now when it is switched on, so the last one
 * enabled wins.
 */
#include "engine/scene/SceneLight.h"

#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(Lighting, ambient, bounce, sun, sunFrom, shadow, air, sky, clearTo, lostFrom)
AUTHORED(SceneLight, Component, light)

constinit Lighting Lighting::now;

void SceneLight::onEnable() {
    Lighting::now = light;
}

void SceneLight::onDisable() {
    const auto* other = Scenes::find<SceneLight>(); // the next scene may already be there
    // Finding only itself counts as finding none.
    Lighting::now = other && other != this ? other->light : Lighting();
}

} // namespace game
