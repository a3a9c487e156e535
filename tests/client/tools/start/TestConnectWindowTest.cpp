/*
 * Checks how a field scene that is opened directly, without the title before it, becomes a running
 * battle. Each test loads the scene, shows the connect window for its stage and then waits for
 * what follows: a choice of server, the creation of a character, the battle, or a message. The
 * fixture brings a server reached by loopback, whose answer to the sign-in can be replaced. That
 * has to be done before open, since the window starts asking as soon as it is there.
 */
#include "client/tools/start/TestConnectWindow.h"

#include "client/battle/view/stage/BattleScene.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/net/session/CurrentBattle.h"
#include "client/store/InAppMgr.h"
#include "client/store/history/PurchaseInfoWindow.h"
#include "client/store/payment/IAPSystem_Editor.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/messages/TestSelectWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "messages/login/Auth.h"
#include "messages/login/Teams.h"
#include "records/cash/PurchaseInfoSchema.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "tests/support/client/DeveloperServer.h"
#include "tests/support/login/TitleScreen.h"
#include "tools/Client/Guest.h"

namespace game {
namespace {

class TestConnect : public testing::Test {
protected:
    // The battle has to go while the title and its engine still exist; as members they are
    // destroyed only after this body.
    ~TestConnect() override {
        if (BattleScene* const battle = BattleScene::instance()) battle->destroy(false);
    }
    // The stage can be found only once the scene is loaded, hence the wait. A failed ASSERT leaves
    // just this helper, not the test that called it.
    void open(const char* field) {
        const Ref<Scene> scene = Scenes::load(field);
        EXPECT_TRUE(title.engine.soon([&] { return scene->done; }));
        ASSERT_TRUE(TestConnectWindow::Show(Scenes::find<BattleStage>()));
    }
    bool isAt(std::string_view scene) {
        return title.engine.soon([=] { return Scenes::active().name == scene && !TestConnectWindow::inst; });
    }
    bool isToldSomething() {
        return title.engine.soon([] { return MessageWindow::isMessageWindowActive(); });
    }

    const DeveloperServer developers;
    TitleScreen title;
    // Refers into the title, so it has to be declared after it.
    LoopbackServer& wire = title.game.server.wire;
};

TEST_F(TestConnect, LeadsIntoTheOpenedField) {
    open("WolfMeadow");
    ASSERT_TRUE(title.engine.soon([] { return Scenes::find<TestSelectWindow>(); }))
        << "the first time on this device he says which server, also of a single one";
    title.engine.frames(2);
    title.engine.click(Scenes::find<TestSelectWindow>()->panel().root()->find("1"));
    ASSERT_TRUE(isAt("CreateScene")) << "he has no character yet";
    Guest* const guest = SceneObject::create("guest")->add<Guest>();
    // The way from the creation of the character to the field changes the scene, which would
    // otherwise take the guest along with it.
    guest->object()->keepAcrossScenes();
    ASSERT_TRUE(title.engine.soon([] { return CurrentBattle::hero() != nullptr; }));
    guest->object()->destroy();

    // Drops the battle, the modules and the session, so that the next opening has to sign in
    // again. What the device remembers stays, such as the chosen server.
    const auto openAgain = [this] {
        BattleScene::instance()->destroy(false);
        ModuleManager::Release();
        Session::release();
        open("WolfMeadow");
    };
    for (int visit = 0; visit < 2; ++visit) { // from elsewhere, and where he is already
        openAgain();
        EXPECT_TRUE(title.engine.soon(
            [] { return CurrentBattle::hero() && CurrentBattle::getFieldId() == "WolfMeadow"; }));
        EXPECT_TRUE(title.engine.soon([] { return !TestConnectWindow::inst; }));
        EXPECT_FALSE(Scenes::find<TestSelectWindow>()) << "the server is the one of the last time";
    }

    PurchaseInfoSchema refunded;
    refunded.storeId = "Crystals60";
    refunded.progress = static_cast<int32_t>(ePurchaseProgress::Confirmed);
    refunded.voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_VOIDED);
    // The purchase is entered at the server while the session still knows the team; openAgain
    // releases that session, and the new sign-in then finds the refund.
    platformPurchases.of(*title.game.server.findPlayer(Session::teamId())).begin(refunded);
    InAppMgr::systemType = &typeOf<IAPSystem_Editor>(); // where he can pay again
    openAgain();
    ASSERT_TRUE(title.engine.soon([] { return WindowManager::isOpened<PurchaseInfoWindow>(); }));
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
    WindowManager::get<PurchaseInfoWindow>(false)->Close();
    EXPECT_TRUE(isToldSomething()) << "nobody plays before he has paid again";
    // The type is static and would otherwise reach into later tests.
    InAppMgr::systemType = nullptr;
}

TEST_F(TestConnect, LetsGoBeforeItLeadsToTheTitle) {
    // The refusal is first told over the field. Only the click on Ok leads to the title, which
    // then has its own message waiting.
    wire.answer<NetMsg::Auth>([](const NetMsg::Auth& ask) { return refusal(&ask, "signin.expired"); });
    open("WolfMeadow");
    ASSERT_TRUE(isToldSomething());
    title.engine.click(MessageWindow::GetMessageWindow()->Btn_Ok);
    EXPECT_TRUE(isAt("LoginScene"));
    EXPECT_EQ(title.nextMessage(), "Please sign in again.") << "the title tells it itself";
}

TEST_F(TestConnect, SaysThatThereIsNoServer) {
    // This answer is no refusal, but it names no server either, so there is nothing to choose from
    // and a message has to come instead of the selection.
    wire.answer<NetMsg::Auth>(
        [](const NetMsg::Auth& ask) { return std::make_shared<NetMsg::Auth::Result>(&ask); });
    open("WolfMeadow");
    EXPECT_TRUE(isToldSomething());
    EXPECT_FALSE(Scenes::find<TestSelectWindow>());
}

} // namespace
} // namespace game
