/*
 * Switches the camera, the optional map and this object on or off together, and looks up the
 * LobbyCamera on the camera's object each time.
 */
#include "client/field/lobby/LobbyMap.h"

#include "client/field/lobby/LobbyCamera.h"
#include "client/ui/helpers/EngineHelper.h"
#include "engine/scene/Camera.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LobbyMap, Component, cam, chrpivot, optional(map))

void LobbyMap::show(bool val) {
    cam->object()->setActive(val);
    lobbycam = cam->object()->get<LobbyCamera>();
    EngineHelper::setActive(map, val);
    object()->setActive(val);
}

} // namespace game
