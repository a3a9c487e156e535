/*
 * Writes a scene's ambient color to the light on its object, if there is one, and to the global
 * lighting, at the start and at each pause or return.
 */
#include "client/app/loading/SceneSettings.h"

#include "engine/device/Application.h"
#include "engine/scene/SceneLight.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SceneSettings, Component, ambientColor)

void SceneSettings::onEnable() {
    listen(Application::paused, [this](bool) { Apply(); });
}

void SceneSettings::Apply() {
    if (auto* const own = object()->get<SceneLight>()) own->light.ambient = ambientColor;
    Lighting::now.ambient = ambientColor;
}

} // namespace game
