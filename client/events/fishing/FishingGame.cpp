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
        Show(false);
        if (LoginScene* const scene = LoginScene::instance()) scene->resetPlayBgmTrack();
    });
}

void FishingGame::open() {
    EngineHelper::setActive(playing, false);
    EngineHelper::setActive(objDownloadComplete, false);
    EngineHelper::setActive(btnFullPopup, true);
}

void FishingGame::begin() {
    EngineHelper::setActive(btnFullPopup, false);
    EngineHelper::setActive(storyLoading, false);
    EngineHelper::setActive(playing, true);
    play(firstWait);
    muteTitleMusic(true);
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
    if (btnFullPopup->object()->activeSelf()) return Show(false); // he does not play
    ResetGame();
    EngineHelper::setActive(objDownloadComplete, true);
    start(closeSoon());
}
Routine FishingGame::closeSoon() {
    co_await seconds(2);
    Show(false);
}

} // namespace game
