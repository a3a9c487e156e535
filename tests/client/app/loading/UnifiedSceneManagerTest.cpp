/*
 * Drives a scene manager through loading its scene and leaving it. The manager runs the
 * controller's preload, handing it the callback that the scene before left in a static field, and
 * counts as loaded when the controller's delay is over. It passes pauses on to the controller.
 * Depending on where the player goes next, it drops the team of the session or the connection as
 * well.
 */
#include "client/app/loading/UnifiedSceneManager.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/net/login/LoginModule.h"
#include "client/net/session/Session.h"
#include "core/generic/EnumUtil.h"
#include "engine/device/Application.h"
#include "server/LoopbackServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// A controller with timing that the tests can set: the preload takes one second, and the scene
// reports itself loaded after the delay. When it fails, it throws before the callback.
class SlowScene : public UnifiedSceneBase {
public:
    float delay = 0;
    bool fails = false;

    SceneType sceneType() const override { return SceneType::CreateScene; }
    Routine onPreLoad(std::function<void()> postloadCallback) override {
        co_await seconds(1);
        if (fails) throw InvalidOperationException("no map");
        if (postloadCallback) postloadCallback();
    }
    void onPostLoad() override { setSceneLoaded(delay); }
    void PauseApplication() override { paused = true; }
    void ResumeApplication() override { paused = false; }
    bool paused = false;
};

class UnifiedSceneManagerTest : public testing::Test {
protected:
    TestEngine engine;
    // As a scene holds them; the controller wakes when it loads.
    UnifiedSceneManager* manager = SceneObject::create("scene")->add<UnifiedSceneManager>();
    SlowScene* scene = (new SceneObject("controller", manager->object(), false))->add<SlowScene>();
};

TEST_F(UnifiedSceneManagerTest, LoadsItsControllerWithWhatTheSceneBeforeLeft) {
    int called = 0;
    // Must be set before the first frame, in which the manager takes the callback over and empties
    // the static field, so that it is not left for the next scene.
    UnifiedSceneManager::postLoadCallback = [&] { ++called; };
    scene->delay = 1.5f;
    engine.frames(1);
    EXPECT_FALSE(UnifiedSceneManager::postLoadCallback);
    EXPECT_EQ(UnifiedSceneManager::instance(), manager);
    engine.until([&] { return called > 0; }, 2);
    EXPECT_EQ(called, 1);

    // The callback comes at the end of the preload, so from here on only the delay of 1.5 seconds
    // is left to measure.
    const double prepared = FrameLoop::time();
    EXPECT_TRUE(engine.until([&] { return manager->loadingCompleted(); }, 3));
    EXPECT_NEAR(FrameLoop::time() - prepared, 1.5, 0.05);

    Application::paused(true);
    EXPECT_TRUE(scene->paused);
    Application::paused(false);
    EXPECT_FALSE(scene->paused);
}

TEST_F(UnifiedSceneManagerTest, ASceneThatFailsIsNeverShown) {
    LogCapture log;
    scene->fails = true;
    EXPECT_FALSE(engine.until([&] { return manager->loadingCompleted(); }, 5));
    EXPECT_EQ(log.lines().size(), 1u);
}

TEST_F(UnifiedSceneManagerTest, WhoeverLeavesForAnotherCharacterOrSignInIsLoggedOut) {
    LoopbackServer server;
    manager->start(ModuleManager::AddModule<LoginModule>());
    GameClient& client = *LoginModule::Instance->gameClient;
    client.Connect(false, server.address());
    engine.frames(1);
    ASSERT_TRUE(engine.soon([&] { return client.IsConnected(false); }));

    const std::tuple<SceneType, bool, bool> cases[] = {{SceneType::Battle, true, true},
                                                       {SceneType::CreateScene, true, true},
                                                       {SceneType::SelectScene, false, true},
                                                       {SceneType::LoginScene, false, false}};
    // All cases share one connection, so the one that closes it has to come last. The team is made
    // anew for each, since a case may have dropped it.
    for (const auto& [next, hasCharacter, isConnected] : cases) {
        Session::init().teamInfo = std::make_shared<TeamInfo>();
        manager->MoveTo(next);
        EXPECT_EQ(Session::getTeamInfo() != nullptr, hasCharacter) << EnumUtil<SceneType>::ToString(next);
        EXPECT_EQ(client.IsConnected(false), isConnected) << EnumUtil<SceneType>::ToString(next);
    }
    Session::release();
}

} // namespace
} // namespace game
