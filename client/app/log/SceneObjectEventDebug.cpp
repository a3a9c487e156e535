/*
 * Each lifecycle callback hands its name to log, which writes it if eventsToReceive contains that
 * text anywhere, so the separator does not matter.
 */
#include "client/app/log/SceneObjectEventDebug.h"

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SceneObjectEventDebug, Component, eventsToReceive, DebugText)

void SceneObjectEventDebug::log(const char* event) const {
    if (eventsToReceive.find(event) == eventsToReceive.npos) return;
    Logger::Log(format("[SceneObjectEventDebug] {0} {1} {2} ", object()->name, DebugText, event));
}

} // namespace game
