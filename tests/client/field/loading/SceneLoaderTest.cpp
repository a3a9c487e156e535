/*
 * Follows a request for a scene until that scene is active and the loading screen is hidden. The
 * tests call the static methods of SceneLoader and step the client frame by frame, with arrives()
 * waiting for both conditions. Without the asset loader module a request ends in the login scene,
 * so tests that want to get further call addLoader() first. Several of them load twice, to show
 * what an earlier or failed load leaves behind.
 */
#include "client/field/loading/SceneLoader.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/view/stage/BattleStageSelector.h"
#include "client/field/loading/LoadingUI.h"
#include "client/ui/drag/DragHandler.h"
#include "client/ui/messages/MessageWindow.h"
#include "data/field/FieldTable.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

using testing::Contains;

// Scenes that come with the program: those of the sample game, and "SelectScene".
class SceneLoaderTest : public testing::Test {
protected:
    SceneLoaderTest() { Templates::addFile("Scenes/SelectScene", "heroes:\n"); }
    ~SceneLoaderTest() override { BattleStageSelector::StaticInit(); }

    static void addLoader() {
        // The module is only started, not waited for, so a load requested right after this may
        // come before it is ready.
        SceneObject::create("starter")->add<Component>()->start(ModuleManager::AddModule<AssetLoader>());
    }
    static bool isShown() { return Scenes::find<LoadingUI>(); }
    bool arrives(const std::string& scene) {
        return client.until([&] { return Scenes::active().name == scene && !isShown(); }, 10);
    }

    const SampleData data;
    TestClient client;
};

TEST_F(SceneLoaderTest, EverythingLeadsToTheLoginUntilAssetsCanBeLoaded) {
    SceneLoader::Load(SceneType::SelectScene);
    client.frames(2);
    EXPECT_EQ(Scenes::active().name, "LoginScene");
    EXPECT_FALSE(isShown());
    SceneLoader::Load(SceneType::SelectScene);
    const SceneLoader& loader = SceneLoader::instance();
    EXPECT_EQ(loader.loadCount, 2);
    // The loader remembers what was asked for, not what is shown: the active scene is still the
    // login.
    EXPECT_EQ(loader.CurrentSceneType(), SceneType::SelectScene);
    EXPECT_EQ(loader.PrevSceneType, SceneType::SelectScene);

    SceneLoader::LoadBattle("GoblinCamp");
    EXPECT_EQ(BattleStageSelector::fieldId, "") << "so it can be tried again";
}

TEST_F(SceneLoaderTest, ShowsItsScreenOnTheWay) {
    addLoader();
    DragHandler::SetDragMode(true);
    DragHandler::SetPickedDragging(7);
    SceneLoader::Load(SceneType::SelectScene);
    EXPECT_TRUE(isShown());
    // A drag belongs to the scene that is being left, so it is dropped at once, before any frame
    // has passed.
    EXPECT_FALSE(DragHandler::dragMode() || DragHandler::pickedData());
    EXPECT_TRUE(arrives("SelectScene"));
    SceneLoader::Load(SceneType::LoginScene);
    EXPECT_TRUE(arrives("LoginScene"));
    EXPECT_EQ(SceneLoader::instance().PrevSceneType, SceneType::SelectScene);
}

TEST_F(SceneLoaderTest, ARepeatedLoadCountsOnceTheFirstIsOver) {
    addLoader();
    SceneLoader::Load(SceneType::SelectScene);
    client.frames(1);
    // The first load is still on its way, so this request for the same scene must not start
    // another.
    SceneLoader::Load(SceneType::SelectScene);
    EXPECT_TRUE(arrives("SelectScene"));
    const Ref<Scene> first = &Scenes::active();
    client.frames(5);
    EXPECT_TRUE(first) << "the second one was dropped";
    SceneLoader::Load(SceneType::SelectScene);
    EXPECT_TRUE(arrives("SelectScene"));
    // Once the scene is there, the same request loads it anew. The name can't show this, as it
    // stays the same, but the reference to the old scene becomes empty.
    EXPECT_FALSE(first);
}

TEST_F(SceneLoaderTest, TheNewestLoadCounts) {
    addLoader();
    SceneLoader::Load(SceneType::LoginScene);
    // These frames bring the first load under way before another scene is asked for.
    client.frames(2);
    SceneLoader::Load(SceneType::SelectScene);
    EXPECT_TRUE(arrives("SelectScene"));
    // Gives the older load time to finish late, which must not replace the newer scene.
    client.frames(10);
    EXPECT_EQ(Scenes::active().name, "SelectScene");
}

// Its battle would end with the map, and the loading screen would wait for it for ever.
TEST_F(SceneLoaderTest, WhoIsCalledElsewhereOnHisWayPlaysThere) {
    addLoader();
    // The changing number of frames lets the calls fall at different moments between two such
    // looks.
    for (int wait = 0; wait < 7; ++wait) { // stages are looked for ten times a second
        SceneLoader::Load(SceneType::SelectScene);
        EXPECT_TRUE(arrives("SelectScene"));
        Session::instance()->teamInfo = std::make_shared<TeamInfo>(); // he has chosen
        client.frames(wait);
        for (const char* const field : {"GoblinCamp", "WolfMeadow"}) {
            SceneLoader::LoadBattle(field);
            // Waits for the scene only and not for the screen to hide, so the second field is
            // called while the first is still being entered.
            EXPECT_TRUE(client.until([&] { return Scenes::active().name == field; }, 5));
        }
        EXPECT_EQ(BattleStageSelector::fieldId, "WolfMeadow") << wait;
    }
}

// The player is told, and can go there again.
TEST_F(SceneLoaderTest, AFailedLoadLeadsToTheLogin) {
    addLoader();
    // The second round fails in the same way, which shows that the first has not blocked the
    // scene.
    for (int attempt = 0; attempt < 2; ++attempt) {
        const LogCapture log;
        SceneLoader::Load(SceneType::Camp); // this client has none
        ASSERT_TRUE(client.until([] { return MessageWindow::isMessageWindowActive(); }, 5)) << attempt;
        EXPECT_THAT(log.lines(), Contains(testing::HasSubstr("async is null map_camp.Camp")));
        client.click(MessageWindow::GetMessageWindow()->Btn_Ok);
        EXPECT_TRUE(arrives("LoginScene"));
    }
}

// On the same map nothing is loaded. To close the message box would throw the player out of the field.
TEST_F(SceneLoaderTest, WhoIsInAFieldByThenStaysThere) {
    addLoader();
    SceneObject::create("reader")->add<Component>()->start(SceneLoader::leadToTitle("timeout"));
    client.frames(1);
    // The player gets into a field while the box of the timeout is still open. Closing it now must
    // not start a load, so the count stays at zero.
    SceneLoader::Reboot(SceneType::Battle, Data::FieldTable()->Get("GoblinCamp"));
    MessageWindow::CloseWnd();
    client.frames(2);
    EXPECT_EQ(SceneLoader::instance().loadCount, 0);
}

TEST_F(SceneLoaderTest, AFieldWithoutAStageFailsAndCanBeEnteredAgain) {
    addLoader();
    Templates::addFile("Scenes/Barrens", "stone:\n");
    // The table's own row is changed, so its map is kept and put back at the end.
    FieldData& field = changeable(*Data::FieldTable()->Get("GoblinCamp"));
    const Text map = std::exchange(field.map, Text("Barrens"));
    for (int attempt = 0; attempt < 2; ++attempt) {
        SceneLoader::LoadBattle("GoblinCamp");
        const LogCapture log;
        // The first call is still running, so this one is only logged. After the failure, the next
        // round's first call must count again, or no box would come.
        SceneLoader::LoadBattle("GoblinCamp");
        EXPECT_THAT(log.lines(), Contains("LoadBattle is duplicated: GoblinCamp"));
        ASSERT_TRUE(client.until([] { return MessageWindow::isMessageWindowActive(); }, 5)) << attempt;
        MessageWindow::CloseWnd();
    }
    field.map = map;
}

// A module whose start always fails. DoInit awaits nothing, so the exception leaves the call
// itself and not a later step of a routine.
class Unlucky : public ModuleBase<Unlucky> {
public:
    Routine DoInit(TaskToken) override {
        throw ModuleException("unlucky", ErrorNextAction::ReloadLoginScene);
    }
    void DoRelease() override {}
};

TEST_F(SceneLoaderTest, AFailedModuleBlocksNoLoad) {
    addLoader();
    const LogCapture log;
    SceneObject::create("starter")->add<Component>()->start(ModuleManager::AddModule<Unlucky>());
    for (const SceneType scene : {SceneType::SelectScene, SceneType::LoginScene}) {
        SceneLoader::Load(scene);
        // Both scenes must be reached although the module's error asks for the login scene.
        EXPECT_TRUE(arrives(scene == SceneType::LoginScene ? "LoginScene" : "SelectScene"));
        ModuleManager::ClearError(); // as the login scene does before it starts the module again
    }
}

TEST_F(SceneLoaderTest, LowMemoryTakesTheHiddenScreen) {
    addLoader();
    SceneLoader::Load(SceneType::SelectScene);
    // The screen is in use here, so it has to survive and bring the load to its end.
    Application::lowMemory();
    EXPECT_TRUE(arrives("SelectScene"));
    // With true, the search also finds the hidden screen, which is kept until memory runs low.
    EXPECT_TRUE(Scenes::find<LoadingUI>(true));
    Application::lowMemory();
    EXPECT_FALSE(Scenes::find<LoadingUI>(true));
    // With the old screen gone, this load has to make a new one.
    SceneLoader::Load(SceneType::LoginScene);
    EXPECT_TRUE(arrives("LoginScene"));
}

} // namespace
} // namespace game
