/*
 * Starts the scene's controller with the callback left for it, and then passes each pause and
 * return of the program on to it.
 */
#include "client/app/loading/UnifiedSceneManager.h"

#include <utility>

#include "client/platform/DisableSystemUI.h"
#include "engine/device/Application.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UnifiedSceneManager, Component, optional(scene))

constinit Event<SceneType> UnifiedSceneManager::wanted;

UnifiedSceneManager* UnifiedSceneManager::instance() {
    return Scenes::find<UnifiedSceneManager>();
}

bool UnifiedSceneManager::isOnTheWay() {
    return curtain && curtain->active();
}

void UnifiedSceneManager::onStart() {
    DisableSystemUI::DisableNavUI();
    if (!scene) scene = object()->getInTree<UnifiedSceneBase>(true);
    // Emptied even when there is no controller, so that a callback cannot run for a later scene.
    auto callback = std::exchange(postLoadCallback, nullptr);
    if (scene) scene->Load(std::move(callback));
    listen(Application::paused, [this](bool paused) {
        // Before the test for a controller: the system's bar is to be hidden again in scenes
        // without one too.
        if (!paused) DisableSystemUI::DisableNavUI();
        if (!scene) return;
        if (paused) {
            scene->PauseApplication();
        } else {
            scene->ResumeApplication();
        }
    });
}

} // namespace game
