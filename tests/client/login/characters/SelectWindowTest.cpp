/*
 * Covers the screen on which a player chooses, deletes or makes a character and enters the game.
 * Each test of the fixture starts there with two characters, Annika and Bertram, and works with
 * the client's real scenes. Many tests replace the server's answers on the wire, to refuse, to
 * delay or to stay silent. The window locks itself while it waits for the choice to be answered,
 * so Locked tells whether such a request is under way. Confirmation questions and errors come as
 * message windows, smaller hints as toasts.
 */
#include "client/login/characters/SelectWindow.h"

#include <gtest/gtest.h>

#include "client/login/characters/CharacterScene.h"
#include "client/store/InAppMgr.h"
#include "client/store/history/PurchaseInfoWindow.h"
#include "client/store/payment/IAPSystem_Editor.h"
#include "client/ui/messages/MessageWindow.h"
#include "data/parameters/GameParameters.h"
#include "messages/battle/EnterBattle.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/Changeable.h"
#include "tests/support/PressKey.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/TestCharacters.h"

namespace game {
namespace {

class SelectWindowTest : public testing::Test {
protected:
    SelectWindowTest() { client.go(SceneType::SelectScene); }

    static SelectWindow& window() { return *WindowManager::get<SelectWindow>(false); }
    static SceneObject* slot(int idx) { return window().slotGrid->Objs()[idx]; }
    // What the places show: C for a character, e for an empty one, u for one that the account may not use.
    static std::string places() {
        std::string places;
        for (SceneObject* each : window().slotGrid->Objs()) {
            // A character goes before the mark for an empty place, so a place that shows both
            // counts as taken.
            const auto* place = each->get<SelectChrSlot>();
            places += place->chr->activeSelf() ? "C" : place->empty->activeSelf() ? "e" : "u";
        }
        return places;
    }
    static GameParameters& parameters() { return changeable(Data::LoadedTable<GameParameters>()); }
    void back() {
        pressKey(Key::escape);
        client.frames(1);
    }

    // Annika is at level 12 and may be deleted, which needs level 10. Bertram is below that.
    TestCharacters client{{{"Annika", "Crusader", 12}, {"Bertram", "DarkWizard"}}};
};

TEST_F(SelectWindowTest, HasPlacesForMoreCharactersAsFarAsTheAccountMay) {
    EXPECT_EQ(window().selectedTeam()->teamName, "Annika") << "made and played at the same time: the first";
    // The places are worked out when the window is drawn anew, hence the DoInvalidate. With a
    // limit of 3 there are two characters, one empty place and a fourth that may not be used:
    // "CCeu".
    parameters().maxTeamCount = 3;
    window().DoInvalidate();
    EXPECT_EQ(places(), "CCeu");

    auto& server = *client.login().user()->gameServerList[0];
    // A full server only closes the empty places. Characters that are there already can still be
    // chosen.
    server.rectrictChrCreate = true;
    window().DoInvalidate();
    client.click(slot(2));
    EXPECT_EQ(toast(), "This server takes no new characters at the moment.");
    client.click(slot(1));
    EXPECT_EQ(window().selectedTeam()->teamName, "Bertram") << "that stays possible";

    server.rectrictChrCreate = false;
    window().DoInvalidate();
    // Place 3 lies beyond the limit, so no loading may begin. Place 2 is within it and leads to
    // the making of a character.
    client.click(slot(3));
    client.frames(2);
    EXPECT_FALSE(Scenes::find<LoadingUI>()) << "nothing happens there";
    client.click(slot(2));
    EXPECT_TRUE(client.isAt(SceneType::CreateScene));
}

TEST_F(SelectWindowTest, DeletesWhoeverIsOldEnoughOnceTheNameIsWritten) {
    client.click(slot(1));
    client.click(window().Btn_Delete);
    EXPECT_EQ(toast(), "Only characters of level 10 and above can be deleted.");
    client.click(slot(0));
    client.click(window().Btn_Delete);
    client.frames(1);
    // Capitals count, so "annika" is not Annika.
    window().deletenameInput->setText("annika");
    client.click(window().Btn_DeleteConfirm);
    EXPECT_EQ(toast(), "That is another name.");
    window().deletenameInput->setText("Annika "); // phones add a blank behind a word
    client.click(window().Btn_DeleteConfirm);
    // The popup closes only when the server has agreed, so this may take some frames.
    ASSERT_TRUE(client.soon([] { return !window().wndDeleteConfirm->activeSelf(); }));

    // She stays on show while the time runs but cannot be played. The window is not locked after
    // the click, so no request is waiting.
    client.click(window().Btn_Confirm);
    EXPECT_EQ(toast(), "This character is being deleted.");
    EXPECT_FALSE(window().Locked());
    EXPECT_EQ(slot(0)->get<SelectChrSlot>()->deletetime->text, "7d");
    // Puts the start of the deletion back until the waiting time is just over. One frame is enough
    // for the window to notice, without a DoInvalidate.
    window().selectedTeam()->deletedTime -= parameters().chrDeleteWaitTime + 1;
    client.frames(1);
    // Bertram has moved up to the first place and is now the chosen one.
    EXPECT_EQ(places(), "Ceee");
    EXPECT_EQ(window().selectedTeam()->teamName, "Bertram");
    // A start this long ago is over as well. With the last character gone, the window goes on to
    // the making of a new one by itself.
    window().selectedTeam()->deletedTime = 1;
    EXPECT_TRUE(client.isAt(SceneType::CreateScene)) << "nobody is left";
}

// He would not see on his return that the character is being deleted.
TEST_F(SelectWindowTest, NobodyMakesAnotherOneBeforeTheAnswerThatOneGoes) {
    client.click(slot(0));
    client.click(window().Btn_Delete);
    client.frames(1);
    // The answer takes 10 seconds. The buttons are pressed after 6, while it is still out, and the
    // second wait takes the test beyond it.
    client.game.server.wire.lag = 300;
    window().deletenameInput->setText("Annika");
    client.click(window().Btn_DeleteConfirm);
    client.wait(6); // he can touch things again
    client.click(window().Btn_Cancel);
    client.click(slot(2));
    client.wait(6);
    EXPECT_TRUE(client.isAt(SceneType::SelectScene));
    // A time other than 0 shows that the answer has arrived and marked her.
    EXPECT_NE(window().selectedTeam()->deletedTime, 0u);
}

TEST(EmptySelectWindow, NamesNobody) {
    TestCharacters client{{}};
    client.go(SceneType::SelectScene);
    const auto& window = *WindowManager::get<SelectWindow>(false);
    // The two labels joined make a single dash, so one of them shows it and the other is empty.
    EXPECT_EQ(window.tmp_chrname->text + window.tmp_lastSavedField->text, "-");
}

// Testers can come there from anywhere.
TEST_F(SelectWindowTest, WithoutASignInItOnlyFails) {
    // Takes away the state of the sign-in, from which the window gets its characters. It has to
    // report that with an exception.
    client.login().ClearStep();
    EXPECT_THROW(window().DoInvalidate(), InvalidOperationException);
}

TEST_F(SelectWindowTest, TheChosenOneComesIntoTheGame) {
    // Refuses the first attempt, to see that the window unlocks, tells the reason and leaves no
    // chosen character in the session.
    client.game.server.wire.answer<NetMsg::SelectTeam>(
        [](const NetMsg::SelectTeam& request) { return refusal(&request, "character.notfound"); });
    client.click(window().Btn_Confirm);
    EXPECT_TRUE(window().Locked());
    ASSERT_TRUE(client.soon([] { return !window().Locked(); }));
    EXPECT_NE(messageText(), "") << "why he was refused";
    EXPECT_FALSE(Session::getTeamInfo());
    client.click(MessageWindow::GetMessageWindow()->Btn_Ok);
    client.frames(3);
    EXPECT_TRUE(client.game.server.wire.all<NetMsg::WarpToField>().empty())
        << "he has no field to go back to";

    // An empty function takes the replacement away, and the server answers by itself again.
    client.game.server.wire.answer<NetMsg::SelectTeam>({});
    client.click(slot(1));
    client.click(window().Btn_Confirm);
    ASSERT_TRUE(client.soon([] { return Session::getTeamInfo() != nullptr; }));
    EXPECT_EQ(Session::getTeamInfo()->Name(), "Bertram");
    client.frames(1);
    // Once he is in the game, the windows of this scene and their manager are gone.
    EXPECT_FALSE(WindowManager::instance());
}

TEST_F(SelectWindowTest, TheChosenOneGreetsAndStays) {
    // Gives the object that stands in the viewer now. Comparing these pointers tells whether the
    // model was kept or made anew.
    const auto model = [] { return Scenes::find<ModelViewerHelper>()->modelPos->children().at(0); };
    SceneObject* const before = model();
    client.click(slot(0));
    client.frames(1);
    // Choosing the one who is chosen already must not build the model again.
    EXPECT_EQ(model(), before);
    client.click(slot(1));
    client.frames(1);
    EXPECT_NE(model(), before);
    std::string company;
    for (SceneObject* each : Scenes::find<CharacterScene>()->company) {
        if (each->activeSelf()) company += each->name + " ";
    }
    // Bertram, a DarkWizard, is chosen now, so the company shows other classes and not his own.
    EXPECT_EQ(company, "Crusader ShadowArrow ");

    const Quaternion straight = model()->rotation();
    // A drag of 60 to the right across the model has to turn it.
    client.drag({640, 300}, {700, 300});
    EXPECT_NE(model()->rotation(), straight);
}

TEST_F(SelectWindowTest, TheBackKeyLeadsToTheTitle) {
    client.click(window().Btn_Delete);
    // Each press undoes just one thing: the first closes the popup, the second asks, and the third
    // takes the question back without logging out.
    back();
    EXPECT_FALSE(window().wndDeleteConfirm->activeSelf());
    EXPECT_EQ(messageText(), "");
    back();
    EXPECT_EQ(messageText(), "Log out? If you are in a battle, you give it up.");
    back();
    EXPECT_EQ(messageText(), "");
    client.click(window().Btn_GotoLogin);
    client.frames(1);
    client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_TRUE(client.isAt(SceneType::LoginScene));
    // Logging out also ends the connection, not only the scene.
    EXPECT_FALSE(client.login().gameClient->IsConnected(false));
}

TEST_F(SelectWindowTest, ASilentServerHoldsNobodyThere) {
    // Null as an answer means silence. It is used for the choice and for the way back, so neither
    // may depend on the server.
    const auto says = [](const auto&) { return nullptr; };
    client.game.server.wire.answer<NetMsg::SelectTeam>(says);
    client.game.server.wire.answer<NetMsg::GoToLogin>(says);
    client.click(window().Btn_Confirm);
    // The window has to unlock by itself, within 40 seconds, and say why.
    ASSERT_TRUE(client.until([] { return !window().Locked(); }, 40));
    EXPECT_EQ(messageText(), "The server does not answer.");
    client.click(MessageWindow::GetMessageWindow()->Btn_Ok);
    client.frames(2);
    client.click(window().Btn_GotoLogin);
    client.frames(1);
    client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_TRUE(client.isAt(SceneType::LoginScene));
}

// The server has named the field before it fell silent.
TEST_F(SelectWindowTest, NobodyWaitsOnTheWayToHisFieldForAnAnswerThatNeverComes) {
    // Lets the scenes follow what the server announces, so that the field named below counts as
    // the way into the game.
    SceneLoader::followServer(*client.login().gameClient);
    // Sends the name of the field as a message of its own and then leaves the request itself
    // without an answer.
    client.game.server.wire.answer<NetMsg::SelectTeam>([&](const auto&) {
        NetMsg::BattleStateNotifyToClient::Result field;
        field.fieldId = "Village";
        client.game.server.wire.send(field);
        return nullptr;
    });
    client.click(window().Btn_Confirm);
    ASSERT_TRUE(client.until([] { return MessageWindow::isMessageWindowActive(); }, 40));
    client.frames(2);
    // There is no way on without the answer, so closing the message brings him back to the title.
    client.click(MessageWindow::GetMessageWindow()->Btn_Ok);
    EXPECT_TRUE(client.isAt(SceneType::LoginScene));
}

TEST_F(SelectWindowTest, HoldsThePlayerBackWhileAPurchaseIsRefunded) {
    const auto purchase = std::make_shared<PurchaseInfoSchema>();
    // The purchase was confirmed first and then voided. These two values together make it a
    // refunded one.
    purchase->progress = static_cast<int32_t>(ePurchaseProgress::Confirmed);
    purchase->voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_VOIDED);
    InAppMgr::purchases.init({purchase});
    InAppMgr::systemType = &typeOf<IAPSystem_Editor>();
    client.owner->start(ModuleManager::AddModule<InAppMgr>());
    InAppMgr::GetIAPSystem()->SetInAppSystemAble(true);
    const auto history = [] { return WindowManager::get<PurchaseInfoWindow>(false); };
    // Showing the window is enough to open the history of purchases.
    window().Show(true);
    ASSERT_TRUE(history());
    history()->Show(false);
    EXPECT_NE(messageText(), "");
    MessageWindow::CloseWnd();
    client.frames(1);
    // He is stopped before anything is sent, so the window stays unlocked, and the history opens a
    // second time.
    client.click(window().Btn_Confirm);
    EXPECT_FALSE(window().Locked());
    EXPECT_EQ(toast(), "A purchase was refunded. Please buy it again before you play.");
    EXPECT_TRUE(history()->isActive()) << "where he can buy it again";
    client.click(history()->tabReceiveOnly);
    client.frames(2);
    EXPECT_FALSE(history()->nothing->object()->active()) << "the whole list has it";
    // Both are static and would be carried over into the next tests.
    InAppMgr::purchases.init({});
    InAppMgr::systemType = nullptr;
}

} // namespace
} // namespace game
