/*
 * Leads a player through the making of a character: he picks a class by its portrait, then
 * costumes, then a name in a popup, and the server accepts or refuses it. The fixture signs in to
 * an account without characters and goes through the real scenes. Names are checked in two places,
 * first by the window and then by the server, and both tell their reason in a toast. The later
 * tests cover the back key, slow answers and a server that stays silent.
 */
#include "client/login/characters/CreateWindow.h"

#include <gtest/gtest.h>

#include "client/ui/messages/MessageWindow.h"
#include "data/items/ItemData.h"
#include "engine/device/Input.h"
#include "messages/login/Teams.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "tests/support/PressKey.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/TestCharacters.h"

namespace game {
namespace {

class CreateWindowTest : public testing::Test {
protected:
    // Asked for anew on each call, so it follows the scene changes. The result is dereferenced at
    // once, so the window has to be open.
    static CreateWindow& window() { return *WindowManager::get<CreateWindow>(false); }
    static SceneObject* costume(int idx) { return window().preview->previewGrid->Objs()[idx]; }
    // Lists the costumes in the order in which the preview holds them, with a blank after each
    // one. An empty string means that nothing is chosen.
    static std::string chosen() {
        std::string chosen;
        for (const ItemData* each : window().preview->Selecteds()) chosen += each->strId.get() + " ";
        return chosen;
    }
    std::string confirm(const std::string& name) {
        window().teamnameInput->setText(name);
        client.click(window().Btn_Confirm);
        // The button is out of reach while a request is on its way. A name that the window refuses
        // by itself needs no such wait.
        client.soon([] { return Pointer::reaches(*window().Btn_Confirm->object()); }); // it has answered
        return toast();
    }

    TestCharacters client{{}};
};

TEST_F(CreateWindowTest, MakesACharacterOfAClassInClothesWithAName) {
    client.go(SceneType::CreateScene);
    EXPECT_EQ(window().selected()->raceType, "Crusader");
    client.click(window().Btn_ShowNamePopup);
    EXPECT_EQ(toast(), "First choose a cape, wings or a lantern.");
    client.click(costume(3));
    // The lantern was chosen for the Crusader. Another class drops it.
    client.click(window().chrs->Objs()[2]);
    EXPECT_EQ(window().selected()->raceType, "DarkWizard");
    EXPECT_EQ(chosen(), "") << "each class begins anew";
    // Costume 0 and costume 1 both go on the back, so the wings replace the first choice. The
    // lantern, costume 3, has a place of its own and stays, which gives "Lantern FeatherWings ".
    for (const int each : {0, 3, 1}) client.click(costume(each));
    EXPECT_EQ(chosen(), "Lantern FeatherWings ") << "one on his back";
    client.click(window().Btn_ShowNamePopup);
    client.frames(1);

    // Typed without a click on the field, so the popup has to give it the focus. Of these 16
    // letters and signs the first 12 are kept.
    Input::type("Wolfgang-Amadeus");
    client.frames(1);
    EXPECT_EQ(window().teamnameInput->text(), "Wolfgang-Ama");
    for (const char* const name : {"", "Tom & Ben", "Jörg"}) {
        EXPECT_EQ(confirm(name), "A name needs plain letters: none like ä or é, and no special signs.")
            << name;
    }
    // The window lets the semicolon pass, so this refusal comes from the server and shows that its
    // text reaches the player.
    EXPECT_EQ(confirm("Tom;Ben"), "This name is not allowed.") << "as the server says";
    // The blank at the end is cut off, as the server knows the character as Wolfgang below. Enter
    // does the same as the button.
    window().teamnameInput->setText("Wolfgang ");
    pressKey(Key::enter);
    ASSERT_TRUE(client.isAt(SceneType::SelectScene));
    // Looks at the server's own record: the lantern has to be worn, and just once.
    const auto& worn = *client.theirs("Wolfgang").inventory.equips;
    const auto isLantern = [](const auto& item) { return item->data()->strId == "Lantern"; };
    EXPECT_EQ(std::ranges::count_if(worn, isLantern), 1);
}

TEST_F(CreateWindowTest, TellsHowStrongTheNewcomerWillBe) {
    client.go(SceneType::CreateScene);
    client.click(window().chrs->Objs()[2]);
    client.click(costume(1));
    // Copied now, because the window is gone once the scene changes. The promise is compared at
    // the end with the power that the server's character really has.
    const std::string told = window().desc->tmp_battlepower->text;
    client.click(window().Btn_ShowNamePopup);
    client.frames(1);
    window().teamnameInput->setText("Wolfgang");
    pressKey(Key::enter);
    ASSERT_TRUE(client.isAt(SceneType::SelectScene));
    EXPECT_EQ(told, format("{0:N0}", client.theirs("Wolfgang").getBattlePower()));
}

TEST_F(CreateWindowTest, APortraitKeepsTheClassThatItStandsFor) {
    client.go(SceneType::CreateScene);
    // Sets the class directly, without its portrait. Portrait 2 stands for the same class, so the
    // click on it changes nothing and the lantern stays chosen.
    window().selectCharacter(RaceType("DarkWizard"));
    client.click(costume(3));
    client.click(window().chrs->Objs()[2]);
    EXPECT_EQ(chosen(), "Lantern ") << "nothing begins anew";
}

TEST_F(CreateWindowTest, TellsWhyTheServerRefuses) {
    using NetMsg::CreateTeam;
    client.go(SceneType::CreateScene);
    client.click(costume(0));
    client.click(window().Btn_ShowNamePopup);
    client.frames(1);
    const std::pair<CreateTeam::Error, const char*> cases[] = {
        {CreateTeam::Error::TeamNameExist, "Somebody has this name already."},
        {CreateTeam::Error::InvalidName, "This name is not allowed."},
        {CreateTeam::Error::CreateFailed, "Something went wrong."}};
    for (const auto& [error, text] : cases) {
        // Takes the place of the server's own answer, once per round. The error is copied into the
        // function, which runs only after the request has arrived.
        client.game.server.wire.answer<CreateTeam>([error = error](const CreateTeam& request) {
            auto reply = std::make_shared<CreateTeam::Result>(&request);
            reply->error = error;
            return reply;
        });
        EXPECT_EQ(confirm("Ann"), text);
        // The popup stays open with the cursor in the field, so he can try another name at once.
        // The next round relies on that too.
        EXPECT_TRUE(window().namePopup->activeSelf() && window().teamnameInput->editing());
    }
}

TEST_F(CreateWindowTest, TheBackKeyLeadsToTheTitleWhenThereIsNobody) {
    client.go(SceneType::CreateScene);
    const auto back = [this] {
        pressKey(Key::escape);
        client.frames(1);
    };
    client.click(costume(0));
    client.click(window().Btn_ShowNamePopup);
    // The first press only closes the popup and asks nothing. The second one asks, and as the
    // account has no characters, it leads to the title.
    back();
    EXPECT_FALSE(window().namePopup->activeSelf());
    EXPECT_EQ(messageText(), "");
    back();
    EXPECT_EQ(messageText(), "Go back to the title screen?");
    client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_TRUE(client.isAt(SceneType::LoginScene));
}

// The player would not find the new one among them.
TEST_F(CreateWindowTest, NobodyGoesBackToTheOthersBeforeTheAnswer) {
    client.go(SceneType::CreateScene);
    client.click(costume(0));
    client.click(window().Btn_ShowNamePopup);
    client.frames(1);
    // 300 frames are 10 seconds, so after the 6 seconds below the answer is still out.
    client.game.server.wire.lag = 300;
    window().teamnameInput->setText("Ann");
    client.click(window().Btn_Confirm);
    client.wait(6); // he can touch things again
    // Neither button may ask anything or lead away now. The answer then brings him to the
    // selection, where the new character is.
    client.click(window().Btn_Cancel);
    client.click(window().Btn_Close);
    EXPECT_EQ(messageText(), "");
    EXPECT_TRUE(client.isAt(SceneType::SelectScene));
}

TEST_F(CreateWindowTest, ASilentServerHoldsNobodyThere) {
    client.go(SceneType::CreateScene);
    // An answer of null means that the server sends nothing back.
    client.game.server.wire.answer<NetMsg::GoToSelectChr>([](const auto&) { return nullptr; });
    pressKey(Key::escape);
    client.frames(1);
    client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    // Nothing is pressed any more, so the client has to give up by itself within 65 seconds and go
    // to the title.
    EXPECT_TRUE(
        client.until([] { return SceneLoader::instance().CurrentSceneType() == SceneType::LoginScene; }, 65));
}

} // namespace
} // namespace game
