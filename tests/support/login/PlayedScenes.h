/*
 * Brings a test into the field before its body begins. The constructor signs a guest in with one
 * character through `client`, starts the modules, goes to the selection scene and confirms there,
 * then waits until a hero exists and the loading screen has gone.
 */
#pragma once

#include "client/battle/huds/HUDVisibleManager.h"
#include "client/battle/huds/HudTextEntryPool.h"
#include "client/battle/huds/UIFollowTarget.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/battle/view/stage/CameraObstacleManager.h"
#include "client/hud/MainUIModule.h"
#include "client/login/characters/SelectWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "tests/support/login/TestCharacters.h"

namespace game {

// Annika has been chosen, and plays in the field where she was last. Its scene goes with her, as others come.
class PlayedScenes : public testing::Test {
protected:
    explicit PlayedScenes(int32_t level = 1) : client({{"Annika", "Crusader", level}}) {
        addModules<CameraObstacleManager, UIFollowTarget, StayOnGround, HudTextEntryPool, HUDVisibleManager,
                   MainUIModule>();
        // Set up before the confirming click below, so that it is in place when the server's
        // answer to the choice calls for a scene.
        SceneLoader::followServer(*client.login().gameClient);
        client.go(SceneType::SelectScene);
        client.click(WindowManager::get<SelectWindow>(false)->Btn_Confirm);
        EXPECT_TRUE(plays());
    }
    // The body of a destructor runs before the members go, so the battle scene is destroyed while
    // `client` and its server still exist.
    ~PlayedScenes() override {
        if (BattleScene* const battle = BattleScene::instance()) battle->destroy(false);
    }
    template <class... Modules>
    void addModules() {
        (client.owner->start(ModuleManager::AddModule<Modules>()), ...);
    }
    bool plays() {
        return client.soon([] { return CurrentBattle::hero() && !Scenes::find<LoadingUI>(); });
    }

    TestCharacters client;
};

} // namespace game
