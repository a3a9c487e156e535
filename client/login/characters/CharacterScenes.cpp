/*
 * Starts the music and opens the window of the scene before loading ends.
 */
#include "client/login/characters/CharacterScenes.h"

#include "client/app/sound/Soundtrack.h"
#include "client/login/characters/CreateWindow.h"
#include "client/login/characters/SelectWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SelectScene, UnifiedSceneBase, bgmTrack, randomPlay)
AUTHORED(CreateScene, SelectScene)

Routine SelectScene::onPreLoad(std::function<void()>) {
    Soundtrack::PlaySoundTrack("SelectAndCreate", bgmTrack, randomPlay);
    // A virtual call, so CreateScene goes through this same preload with its music and just puts
    // its own window in place.
    openWindow();
    co_return;
}

void SelectScene::openWindow() {
    WindowManager::open<SelectWindow>();
}
void CreateScene::openWindow() {
    WindowManager::open<CreateWindow>();
}

} // namespace game
