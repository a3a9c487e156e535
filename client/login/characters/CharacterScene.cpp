#include "client/login/characters/CharacterScene.h"

#include "client/app/sound/Soundtrack.h"
#include "client/login/characters/CreateWindow.h"
#include "client/login/characters/SelectWindow.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CharacterScene, UnifiedSceneBase, bgmTrack, randomPlay, company)
AUTHORED(SelectScene, CharacterScene, optional(imgBg))
AUTHORED(CreateScene, CharacterScene)

Routine CharacterScene::onPreLoad(std::function<void()>) {
    Soundtrack::PlaySoundTrack("SelectAndCreate", bgmTrack, randomPlay);
    openWindow();
    co_return;
}

void CharacterScene::setInFront(const RaceType& race) {
    const auto* const scene = Scenes::find<CharacterScene>();
    if (!scene) return;
    for (SceneObject* each : scene->company) each->setActive(each->name != race.ToString());
}

void SelectScene::onStart() {
    GUIHelper::setNativeSizeWithScale(imgBg, false);
}
void SelectScene::openWindow() {
    WindowManager::open<SelectWindow>();
}
void CreateScene::openWindow() {
    WindowManager::open<CreateWindow>();
}

} // namespace game
