/*
 * Links a Google account to a guest through the binding window, with a scripted account system in
 * place of the real one. A click starts the link, a message box tells the outcome, and answering
 * the box lets the window go on. The tests depend on told() to read and answer each box before the
 * next click.
 */
#include "client/login/panels/GuestBindingWindow.h"

#include "client/app/storage/ClientSaveData.h"
#include "client/platform/signin/LoginExceptions.h"
#include "client/ui/messages/MessageWindow.h"
#include "tests/support/TestClient.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/TestAccountSystem.h"

namespace game {
namespace {

class GuestBindingWindowTest : public testing::Test {
protected:
    // The window greets with a message box, which has to be answered before its buttons can be
    // used. The callback is set before Show so that no success can be missed.
    GuestBindingWindowTest() {
        window = Templates::make<GuestBindingWindow>("Ui/GuestBindingWindow", client.canvas());
        window->linkBindingSuccess = [this] { ++linked; };
        window->Show(true);
        EXPECT_NE(told(), "");
    }
    // What a message box says, which is answered then.
    std::string told() {
        // One frame lets a box come up. Its text is copied before OnOk, as the box may be gone
        // afterwards, and two more frames let the answer take effect. Without a box the result is
        // an empty text.
        client.frames(1);
        MessageWindow* const box = MessageWindow::GetActiveMessageWindow();
        const std::string text = box ? box->msgText->text : "";
        if (box) box->OnOk();
        client.frames(2);
        return text;
    }

    TestClient client;
    TestAccountSystem google{AccountType::Google};
    GuestBindingWindow* window;
    int linked = 0;
};

TEST_F(GuestBindingWindowTest, LinksTheGuestOnceThePlatformAgrees) {
    // The delay keeps the link open long enough to try to close the window in between, which it
    // refuses with a toast.
    google.delay = 1;
    client.click(window->Btn_PlatformGoogle);
    EXPECT_FALSE(window->Close());
    EXPECT_EQ(toast(), "Please wait until your account is linked.");
    ASSERT_TRUE(client.until([] { return MessageWindow::isMessageWindowActive(); }, 3));
    EXPECT_EQ(told(), "Your account is linked. You will be signed in with it.");
    EXPECT_TRUE(linked == 1 && !window->isActive());
    // Google goes by number 2 here, as in the requests to the platform. With both values stored
    // the next start can sign in with the linked account instead of the guest.
    EXPECT_EQ(ClientSaveData::PlatformLoginType.get(), 2);
    EXPECT_TRUE(ClientSaveData::PlatformAutoLogin.get());
}

TEST_F(GuestBindingWindowTest, TellsWhyItFails) {
    // The first case throws nothing and fails by success = false alone. The last one throws a text
    // that the window does not know, and both end in the general message.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {{}, "The account could not be linked."},
        {[] { throw Exception("networkfailed"); },
         "The account server does not answer. Is this device online?"},
        {[] { throw LoginPlatformException(LoginErrorType::GooglePGSFailed); },
         "You are not signed in to Play Games."},
        {[] { throw Exception("0x80004005"); }, "The account could not be linked."}};
    google.account.success = false;
    for (const auto& [failure, text] : cases) {
        google.failure = failure;
        client.click(window->Btn_PlatformGoogle);
        EXPECT_EQ(told(), text);
    }
    // No link is under way any more, so the window closes, unlike during the wait in the test
    // above.
    EXPECT_TRUE(window->Close());
    EXPECT_EQ(toast(), "Your account is not linked.");
    EXPECT_EQ(linked, 0);
}

} // namespace
} // namespace game
