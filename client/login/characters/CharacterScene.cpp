/*
 * Sets up the scenes where characters are chosen and made. Before loading ends, the shared base
 * starts the music and opens a window, which the derived scene picks through openWindow.
 * Afterwards, the windows can call setInFront to rearrange the figures in the background whenever
 * the class changes.
 */
#include "client/login/characters/CharacterScene.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/app/sound/Soundtrack.h"
#include "client/login/characters/CreateWindow.h"
#include "client/login/characters/SelectWindow.h"
#include "client/net/GameClient.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CharacterScene, UnifiedSceneBase, bgmTrack, randomPlay, company, places)
AUTHORED(SelectScene, CharacterScene, optional(imgBg))
AUTHORED(CreateScene, CharacterScene)

Routine CharacterScene::onPreLoad(std::function<void()>) {
    constexpr const char* track = "SelectAndCreate";
    const bool isHeard = SoundPlayer::Instance && SoundPlayer::Instance->IsPlayingSoundtrack(track);
    // Both scenes use the same track name, so going from one to the other doesn't start the music
    // again.
    if (!isHeard) Soundtrack::PlaySoundTrack(track, bgmTrack, randomPlay);
    openWindow();
    co_return;
}

// At the title screen the sign-in tells of a lost line. On the way here it is over, so nobody has.
void CharacterScene::onPostLoad() {
    setSceneLoaded();
    const GameClient* const client = GameClient::Instance;
    if (client && !client->IsConnected(false)) GameClient::connectionLost();
}

void CharacterScene::setInFront(const RaceType& race) {
    const auto* const scene = Scenes::find<CharacterScene>();
    if (!scene) return;
    auto place = scene->places.begin();
    for (SceneObject* each : scene->company) {
        // Hides the figure of the chosen class and those for whom no place is left. With figures
        // A, B, C, D, two places and B chosen, A and C get the places, while B and D are hidden.
        const bool isSeen = each->name != race.ToString() && place != scene->places.end();
        each->setActive(isSeen);
        if (isSeen) each->setParent(*place++, false);
    }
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
