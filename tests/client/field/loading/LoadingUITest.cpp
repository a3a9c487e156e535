/*
 * Checks the loading screen in three settings: the picture and tip it picks for a place, scenes
 * whose bundles come from a test web server, and warps into fields whose server refuses or keeps
 * silent. The first tests call setTransition themselves, the others start a load or a warp and
 * step the client until the screen has gone. When a load fails, a message box comes first, and the
 * way back starts with the player's click.
 */
#include "client/field/loading/LoadingUI.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/view/stage/BattleStageSelector.h"
#include "client/field/loading/SceneLoader.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/messages/MessageWindow.h"
#include "data/field/FieldData.h"
#include "data/presentation/SceneTransitionCommonTable.h"
#include "data/presentation/SceneTransitionTable.h"
#include "messages/battle/EnterBattle.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestClient.h"
#include "tests/support/client/Told.h"
#include "tests/support/data/TableLines.h"
#include "tests/support/web/TestContent.h"

namespace game {
namespace {

TEST(LoadingUI, ShowsThePictureAndATipOfThePlace) {
    const SampleData data;
    TestClient client;
    auto places = std::make_unique<SceneTransitionTable>();
    // The second column is either the path of a picture or the tag of a shared entry, as "trees"
    // in the next line. The last line names a tip for which there is no text.
    addLine(*places, "cave,ui/CaveTransition.prefab,1,,,tip_ogre");
    addLine(*places, "wood,trees,1,,,tip_wolves");
    addLine(*places, "moor,ui/CaveTransition.prefab,1,,,tip_unknown");
    Data::SetTable(typeid(SceneTransitionTable), std::move(places));
    auto shared = std::make_unique<SceneTransitionCommonTable>();
    auto trees = std::make_unique<SceneTransitionCommonData>();
    trees->tag = "trees";
    // With a single picture in the list, the result does not depend on which one is picked.
    trees->transitions = {ResourcePath("ui/WoodTransition.prefab")};
    shared->Add(std::move(trees));
    Data::SetTable(typeid(SceneTransitionCommonTable), std::move(shared));
    Templates::addFile("Ui/CaveTransition", "cave: Image\n  sign:\n");
    Templates::addFile("Ui/WoodTransition", "wood: Image\n");
    auto* const screen = Templates::make<LoadingUI>("Ui/LoadingUI", nullptr);
    screen->object()->setActive(true);

    // Each case has the place, the name of the picture's root object and the tip. The places are
    // written with capitals but the table lines without, so the lookup must ignore case.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"Cave", "cave", "The ogre's club is slow, but it hurts."},
        {"Wood", "wood", ""}, // a picture that places share stands for itself
        {"Moor", "cave", ""},
        {"Sea", "", ""},
    };
    for (const auto& [place, picture, tip] : cases) {
        FieldData field;
        field.id = place;
        LoadingUI::setLoadingLevel(SceneType::Battle, "", &field, "");
        EXPECT_EQ(screen->setTransition(), *picture != 0) << place;
        const auto shown = screen->additionalView->children();
        // Each round must remove the picture of the round before: "Sea" comes after "Moor" and
        // expects no child at all.
        EXPECT_EQ(shown.empty() ? "" : shown.at(0)->name, picture) << place;
        EXPECT_EQ(screen->additionalView->activeSelf(), *picture != 0) << place;
        // Exactly one of the two views is visible, so a place without a picture gets the default
        // one.
        EXPECT_NE(screen->defaultView->activeSelf(), *picture != 0) << place;
        EXPECT_EQ(screen->label_front->text, tip) << place;
        // An unknown tip hides its label instead of showing the key.
        EXPECT_EQ(screen->labelObject->activeSelf(), *tip != 0) << place;
    }
    // The last field lived only inside the loop, and the static pointer must not keep pointing at
    // it.
    LoadingUI::LoadingFieldData = nullptr;
}

// What is written on it stays as large as it was.
TEST(LoadingUI, ItsPictureCoversEveryScreen) {
    const SampleData data;
    TestClient client;
    Templates::addFile(
        "Ui/Loading/GateTransition",
        "gate: Image\n  picture ui/loading/forest\n  sign: Label\n    box width 300 height 40\n");
    auto* const screen = Templates::make<LoadingUI>("Ui/LoadingUI", nullptr);
    screen->object()->setActive(true);
    LoadingUI::setLoadingLevel(SceneType::SelectScene, "SelectScene", nullptr, "");
    screen->setTransition();
    // The three sizes are as wide as the picture, wider, and upright. At 2340 by 1080 a picture of
    // 16 to 9 must be 1316.25 high to fill the width, so it reaches beyond the top and bottom.
    for (const auto& [width, height] : {std::pair(1280, 720), std::pair(2340, 1080), std::pair(720, 1280)}) {
        Screen::resize(width, height);
        // The layout follows the new size in the next frame.
        client.frames(1);
        SceneObject* const picture = screen->additionalView->children().at(0);
        const Rect& rect = Rect::of(*picture);
        EXPECT_LE(rect.min().x, 0.5f) << width;
        EXPECT_LE(rect.min().y, 0.5f) << width;
        EXPECT_GE(rect.max().x, static_cast<float>(width) - 0.5f);
        EXPECT_GE(rect.max().y, static_cast<float>(height) - 0.5f);
        const Vector2 drawn = rect.max() - rect.min();
        EXPECT_NEAR(drawn.x / drawn.y, 16.0f / 9, 0.01f);
        const Rect& sign = Rect::of(*picture->find("sign"));
        // The sign follows only the scale of the whole screen. If it grew with the picture too, it
        // would be wider than 300 times that scale.
        EXPECT_NEAR((sign.max() - sign.min()).x, 300 * screen->object()->scale().x, 0.5f) << width;
    }
}

// A client that downloads the scene in which players choose their characters.
class LoadingFromServer : public testing::Test {
protected:
    LoadingFromServer() {
        content.add("scenes/SelectScene.txt", "hall:\n");
        content.add("scenes/SelectScene_battlestages.txt", "places:\n");
        // The content is published and the client connected before the asset loader starts, so
        // that the loader finds the bundles on the server.
        content.publish();
        EXPECT_TRUE(TestContent::connect());
        ModuleManager::instance().start(ModuleManager::AddModule<AssetLoader>());
    }
    // The stage selector keeps static state that would otherwise reach the next test.
    ~LoadingFromServer() override { BattleStageSelector::StaticInit(); }

    const SampleData data;
    TestClient client;
    TestContent content;
};

// The bundles are released when the scene has its objects.
TEST_F(LoadingFromServer, BringsTheMapAndTheStagesOnIt) {
    SceneLoader::Load(SceneType::SelectScene);
    // "places" is only in the bundle of the stages, so waiting for it covers both downloads.
    EXPECT_TRUE(client.soon([] { return Scenes::findObject("places") && !Scenes::find<LoadingUI>(); }));
    EXPECT_TRUE(Scenes::findObject("hall"));
    // The space at the end matters: without it the longer name of the stages' bundle would match
    // as well.
    EXPECT_THAT(content.asked(), testing::HasSubstr("map_selectscene "));
    EXPECT_THAT(content.asked(), testing::HasSubstr("map_selectscene_battlestages "));
    EXPECT_TRUE(Bundle::all().empty());
}

TEST_F(LoadingFromServer, ADeadLineLeadsBackToTheTitle) {
    const LogCapture log;
    content.change(
        [](const TestWebServer::Request&, TestWebServer::Reply& reply) { reply.isMissing = true; });
    SceneLoader::Load(SceneType::SelectScene);
    // No box may come in the first 55 seconds, and one must come in the 10 after that, so the
    // limit lies between 55 and 65 seconds.
    EXPECT_FALSE(client.until([] { return MessageWindow::isMessageWindowActive(); }, 55));
    ASSERT_TRUE(client.until([] { return MessageWindow::isMessageWindowActive(); }, 10));
    client.frames(2);
    client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_TRUE(
        client.soon([] { return SceneLoader::instance().CurrentSceneType() == SceneType::LoginScene; }));
}

TEST_F(LoadingFromServer, NewContentLeadsBackToTheTitle) {
    const LogCapture log;
    // Here the server does answer, so the box comes soon and not after the long wait of a dead
    // line.
    content.change(
        [](const TestWebServer::Request&, TestWebServer::Reply& reply) { reply = {.status = 404}; });
    SceneLoader::Load(SceneType::SelectScene);
    ASSERT_TRUE(client.soon([] { return MessageWindow::isMessageWindowActive(); }));
    EXPECT_EQ(messageText(), LocalStringMgr::getString("errormsgs", "download.gone"));
    client.frames(2);
    client.click(MessageWindow::GetMessageWindow()->Btn_Ok);
    EXPECT_TRUE(
        client.soon([] { return SceneLoader::instance().CurrentSceneType() == SceneType::LoginScene; }));
}

// The player reads why, and the server brings him back.
TEST(LoadingUI, AFieldThatLetsNobodyInLeadsBack) {
    PlayedField play("WolfMeadow");
    LoopbackServer& server = play.game.server.wire;
    server.answer<NetMsg::EnterBattleState>(
        [](const NetMsg::EnterBattleState& ask) { return refusal(&ask, "field.notfound"); });
    NetMsg::WarpToField warp;
    warp.fieldId = "GoblinCamp";
    play.player.ask(warp);
    ASSERT_TRUE(play.client.soon([] { return MessageWindow::isMessageWindowActive(); }));
    // An empty handler takes the refusal back. This has to happen before the click, because the
    // way back enters a field again.
    server.answer<NetMsg::EnterBattleState>({});
    play.client.frames(2);
    // The screen keeps covering the field until the player has confirmed the message.
    EXPECT_TRUE(Scenes::find<LoadingUI>());
    play.client.click(MessageWindow::GetMessageWindow()->Btn_Ok);
    EXPECT_TRUE(play.client.soon([] { return CurrentBattle::hero() && !Scenes::find<LoadingUI>(); }));
    EXPECT_EQ(play.difference(), "");
}

// Without the way back the player would stand in an empty field for ever.
TEST(LoadingUI, AServerThatDoesNotAnswerLeadsBack) {
    PlayedField play("WolfMeadow");
    LoopbackServer& server = play.game.server.wire;
    // Waits for the message, confirms it and tells whether the box then closes within a second. It
    // is false as well if no box comes in time.
    const auto isTold = [&](float seconds) {
        const auto isRead = [] { return !MessageWindow::isMessageWindowActive(); };
        if (!play.client.until([=] { return !isRead(); }, seconds)) return false;
        EXPECT_EQ(messageText(), "The server does not answer.");
        play.client.frames(2);
        play.client.click(MessageWindow::GetMessageWindow()->Btn_Ok);
        return play.client.until(isRead, 1);
    };
    const auto enter = [&](const char* field) {
        // Null sends no answer at all, so the client is left waiting after its warp was granted.
        server.answer<NetMsg::EnterBattleState>([](const auto&) { return nullptr; });
        NetMsg::WarpToField warp;
        warp.fieldId = field;
        play.player.ask(warp);
    };
    enter("GoblinCamp");
    ASSERT_TRUE(isTold(65));
    // The server answers again from here on, so the way back can end in the field.
    server.answer<NetMsg::EnterBattleState>({});
    ASSERT_TRUE(play.client.soon([] { return CurrentBattle::hero() && !Scenes::find<LoadingUI>(); }));

    enter("WolfMeadow");
    // Silenced only after enter() has sent its own warp, since that one must still be granted.
    // What stays unanswered is the warp that should lead him back.
    server.answer<NetMsg::WarpToField>([](const auto&) { return nullptr; });
    ASSERT_TRUE(isTold(65));
    // The second box must come within 15 seconds, much sooner than the first, and after it only
    // the login is left.
    EXPECT_TRUE(isTold(15)) << "nor does it lead him back";
    EXPECT_TRUE(
        play.client.soon([] { return SceneLoader::instance().CurrentSceneType() == SceneType::LoginScene; }));
}

} // namespace
} // namespace game
