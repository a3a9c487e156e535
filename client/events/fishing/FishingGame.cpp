/*
 * Puts an invitation before the fishing and an end after it, while the title's music is silent.
 * Show resets the game and calls open, which offers the invitation; its button leads to begin and
 * so to the first cast. When the download is done, the cast stops and the game closes by the
 * button or after two seconds.
 */
#include "client/events/fishing/FishingGame.h"

#include "client/login/LoginScene.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FishingGame, FishingGameBase, btnFullPopup, tmp_fullPopupGold, playing, optional(storyLoading),
         objDownloadComplete, btnDownloadComplete, firstWait)

static void muteTitleMusic(bool mute) {
    if (LoginScene* const scene = LoginScene::instance()) scene->SetMuteBGM(mute);
}

void FishingGame::Init() {
    FishingGameBase::Init();
    GUIHelper::AddButtonHandler(btnFullPopup, [this] { begin(); });
    GUIHelper::AddButtonHandler(btnDownloadComplete, [this] {
        // Closing comes first, since it lifts the mute from the title's music before its track is
        // set going again.
        Show(false);
        if (LoginScene* const scene = LoginScene::instance()) scene->resetPlayBgmTrack();
    });
}

void FishingGame::open() {
    EngineHelper::setActive(playing, false);
    EngineHelper::setActive(objDownloadComplete, false);
    EngineHelper::setActive(btnFullPopup, true);
    EngineHelper::setActive(storyLoading, false);
    muteTitleMusic(true);
    SoundPlayBGM();
}

void FishingGame::begin() {
    EngineHelper::setActive(btnFullPopup, false);
    EngineHelper::setActive(storyLoading, false); // it may have come since
    EngineHelper::setActive(playing, true);
    // With firstWait at 5 the first bite comes after 7 to 10 seconds, as each cast adds 2 to 5 of
    // its own.
    cast(firstWait);
}

void FishingGame::close() {
    FishingGameBase::close();
    muteTitleMusic(false);
}

void FishingGame::ResetGame() {
    FishingGameBase::ResetGame();
    showGold(tmp_fullPopupGold);
}

void FishingGame::OnPatchCompleted() {
    // Stops the running cast, so that no bite comes up behind the message.
    ResetGame();
    EngineHelper::setActive(objDownloadComplete, true);
    start(closeSoon());
}
Routine FishingGame::closeSoon() {
    co_await seconds(2);
    Show(false);
}

} // namespace game
