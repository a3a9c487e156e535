/*
 * Covers both ends of moving an account by a mapping key: one popup gets a key from the platform
 * server and shows it, the other takes a typed key and sends it. The key is shown in dashed groups
 * and sent without dashes. Each popup starts from the account record that the fixture puts into
 * the login module, and each round sets the server's answer before the popup asks for it.
 */
#include "client/login/panels/LoginMappingKeyDisplayPopUp.h"
#include "client/login/panels/LoginMappingKeyLinkPopUp.h"
#include "client/login/panels/LoginMappingKeyUtil.h"
#include "engine/device/Application.h"
#include "engine/device/Desktop.h"
#include "tests/support/login/TestLogin.h"
#include "tests/support/login/TestPlatform.h"

namespace game {
namespace {

// Dashes in the input do not count: AB1-2CD34E5 is first AB12CD34E5 and then splits after each
// fourth character into AB12-CD34-E5. The last group may be short, and a key of just four
// characters gets no dash at its end.
TEST(MappingKey, IsReadInGroupsOfFour) {
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"AB1-2CD34E5", "AB12-CD34-E5", "AB12CD34E5"}, {"ABCD", "ABCD", "ABCD"}, {"", "", ""}};
    for (const auto& [key, shown, sent] : cases) {
        EXPECT_EQ(LoginMappingKeyUtil::ConvertToDisplay(key), shown);
        EXPECT_EQ(LoginMappingKeyUtil::ConvertToSubmit(key), sent);
    }
}

class MappingKeyTest : public testing::Test {
protected:
    // Stands for a finished platform sign-in. The popups take the account's type, id and token
    // from this record for their requests.
    MappingKeyTest() {
        const auto account = std::make_shared<LoginStep::PlatformSvr_AuthAccount>();
        account->accountType_start = account->accountType_authed = AccountType::Google;
        account->accountId = "ann";
        account->idToken = "token";
        client.login().SetStep(account);
    }
    // The key and its flag are static and outlive the popup, so without this a later test would
    // find the key of this one.
    ~MappingKeyTest() override {
        LoginMappingKeyDisplayPopUp::MappingKey.clear();
        LoginMappingKeyDisplayPopUp::MappingKeySet = false;
    }
    template <class T>
    static T* find() {
        return Scenes::find<T>();
    }

    TestLogin client;
    TestPlatform platform;
};

// Runs through refused, unreadable and failed answers before the good one. Each round opens a new
// popup, so an error text cannot come from the round before.
TEST_F(MappingKeyTest, TheOldApplicationAsksForOneAndShowsIt) {
    // After this the popup holds no key that it could show, so it has to ask the server.
    LoginMappingKeyDisplayPopUp::SetMapping("0", 0);
    platform.answer("Account/MappingCreate", R"({"resultCode": 3, "mappingKey": ""})");
    LoginMappingKeyDisplayPopUp::Show();
    auto* popup = find<LoginMappingKeyDisplayPopUp>();
    // There is nothing to copy as long as no key has come.
    EXPECT_FALSE(popup->Btn_Copy->object()->activeSelf());
    ASSERT_TRUE(client.soon([=] { return !popup->errorMsg->text.empty(); }));
    EXPECT_EQ(popup->errorMsg->text, "No key could be made (3).");
    client.click(popup->Btn_Close);
    // Lets the closed popup go, so that the next find() meets the new one.
    client.frames(1);

    // Three answers without a key: no JSON at all, JSON without a result code, and a result code
    // of success with no key beside it. The last must not be shown as an empty key.
    for (const char* const none : {"<html>", R"({"message": "Welcome"})", R"({"resultCode": 0})"}) {
        platform.answer("Account/MappingCreate", none);
        LoginMappingKeyDisplayPopUp::Show();
        popup = find<LoginMappingKeyDisplayPopUp>();
        ASSERT_TRUE(client.soon([=] { return !popup->errorMsg->text.empty(); })) << none;
        EXPECT_EQ(popup->errorMsg->text, "The account server does not answer.");
        client.click(popup->Btn_Close);
        client.frames(1);
    }

    platform.answer("Account/MappingCreate", {.status = 503});
    LoginMappingKeyDisplayPopUp::Show();
    popup = find<LoginMappingKeyDisplayPopUp>();
    // Only the status number is looked for, as the words around it are not what this case is
    // about.
    ASSERT_TRUE(client.soon([=] { return popup->errorMsg->text.find("503") != std::string::npos; }));
    client.click(popup->Btn_Close);
    client.frames(1);

    platform.answer("Account/MappingCreate", R"({"resultCode": 0, "mappingKey": "AB12CD34E5"})");
    LoginMappingKeyDisplayPopUp::Show();
    popup = find<LoginMappingKeyDisplayPopUp>();
    ASSERT_TRUE(client.soon([=] { return !popup->mappingKey->text.empty(); }));
    EXPECT_EQ(popup->mappingKey->text, "AB12-CD34-E5");
    client.click(popup->Btn_Copy);
    // The label has the dashes and the clipboard does not: what is copied is the key itself.
    EXPECT_EQ(Clipboard::get().text(), "AB12CD34E5");
    const auto asked = platform.asked().back();
    EXPECT_TRUE(asked.starts_with("Account/MappingCreate realAccount=2&accountType=2&packageName=")) << asked;
    EXPECT_NE(asked.find("&accountId=ann&idToken=token&guestKey="), std::string::npos) << asked;
}

// One popup stays open through the test, so its error text is carried from one attempt to the
// next. An accepted key ends the session: the application has to restart with the other account.
TEST_F(MappingKeyTest, TheNewApplicationTakesItAndBeginsAnew) {
    platform.answer("Account/MappingJoin", R"({"resultCode": 2})");
    LoginMappingKeyLinkPopUp::Show();
    auto* const popup = find<LoginMappingKeyLinkPopUp>();
    client.click(popup->Btn_Confirm);
    client.frames(1);
    EXPECT_TRUE(platform.asked().empty()) << "nothing is written yet";
    // The field needs the focus before typed characters can reach it.
    popup->input_mappingKey->edit();
    Input::type("ab1-2cd34");
    client.frames(1);
    client.click(popup->Btn_Confirm);
    // The field regroups what was typed, from ab1-2cd34 to ab12-cd34, and leaves the letters
    // small. The request then has ab12cd34.
    EXPECT_EQ(popup->input_mappingKey->text(), "ab12-cd34");
    ASSERT_TRUE(client.soon([=] { return !popup->errorMsg->text.empty(); }));
    EXPECT_EQ(popup->errorMsg->text, "This key does not work (2).");
    EXPECT_TRUE(platform.asked().back().ends_with("&mappingKey=ab12cd34"));

    platform.answer("Account/MappingJoin", R"({"message": "Welcome"})");
    client.click(popup->Btn_Confirm);
    // Waits for this very text, as the error of the first attempt may still stand there and a test
    // for any text could pass too early.
    ASSERT_TRUE(client.soon([=] { return popup->errorMsg->text == "The account server does not answer."; }));

    platform.answer("Account/MappingJoin", R"({"resultCode": 0})");
    client.click(popup->Btn_Confirm);
    ASSERT_TRUE(client.soon([=] { return popup->Btn_Restart->object()->activeSelf(); }));
    client.click(popup->Btn_Close);
    client.frames(1);
    // The key is already accepted on the server, so closing is ignored and the popup remains.
    EXPECT_TRUE(find<LoginMappingKeyLinkPopUp>()) << "there is no way but to restart";
    client.click(popup->Btn_Restart);
    EXPECT_TRUE(Application::isQuitting());
}

} // namespace
} // namespace game
