/*
 * Plays the linking of a community tag against a local web server that gives every request the
 * reply held in `answer`. A test sets that reply, starts an update, a clear or the reading at
 * log-in, and then runs frames until a toast or the session's fandomBoxInfo shows the result. The
 * link is kept in the session and not in the window, so an answer can still count after the window
 * has gone.
 */
#include "client/app/options/FandomBoxWindow.h"

#include <deque>
#include <set>

#include "client/net/login/LoginModule.h"
#include "client/net/web/WebPlatform.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Toast.h"
#include "core/definitions/FandomBoxInfo.h"
#include "tests/support/TestClient.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

class FandomBoxWindowTest : public testing::Test {
protected:
    // The members are built before this body runs, so the server already has an address. The
    // setting is static and has to be cleared again, or later tests would call a server that is
    // gone.
    FandomBoxWindowTest() { WebPlatform::Request::platformServerAddr = server.address() + "/"; }
    ~FandomBoxWindowTest() override { WebPlatform::Request::platformServerAddr.clear(); }

    static std::string tag() {
        const auto& info = Session::instance()->fandomBoxInfo;
        return info ? info->ggTag : "none";
    }
    // What the player reads once the server has answered so.
    std::string told(const std::string& reply, const std::function<void()>& action) {
        // A toast from an earlier call would end the wait at once and hand back its old text. The
        // reply is set before the action because the server reads it when the request comes in.
        Toast::SkipToast();
        answer = reply;
        action();
        const auto toast = [] { return Scenes::find<Toast>(); };
        EXPECT_TRUE(client.soon([&] { return toast() && toast()->root->object()->activeSelf(); }));
        return toast()->textUILabel->text;
    }

    TestClient client;
    std::string answer;
    // Declared after `answer` and so destroyed before it: the handler reads that string for as
    // long as requests can arrive.
    TestWebServer server{[this](const auto&) { return TestWebServer::Reply{answer}; }};
};

TEST_F(FandomBoxWindowTest, LinksATagAndTakesItBack) {
    Session::instance()->fandomBoxInfo = std::make_shared<FandomBoxInfo>(FandomBoxInfo{"old"});
    auto* window = WindowManager::open<FandomBoxWindow>();
    // Sends one tag and tries another while the first is under way. An accepted click empties the
    // field; the second click leaves "twice" standing, which shows that it was not taken.
    const auto update = [&] {
        window->newTag->setText("a b");
        client.frames(1);
        window->Btn_Update->clicked();
        EXPECT_EQ(window->newTag->text(), "");
        window->newTag->setText("twice");
        window->Btn_Update->clicked();
        EXPECT_EQ(window->newTag->text(), "twice") << "one at a time";
        window->newTag->setText("");
    };
    // A new link needs a resule_code of 0 and a gg_id that is neither "0" nor empty. A missing
    // code is treated like an unreadable answer. After each refusal the old tag must still be
    // there.
    const std::pair<const char*, const char*> refusals[] = {
        {R"({"resule_code": 7, "gg_id": "12"})", "That tag belongs to another account."},
        {R"({"resule_code": 0, "gg_id": "0"})", "There is no such tag."},
        {R"({"resule_code": 0, "gg_id": ""})", "There is no such tag."},
        {R"({"gg_id": "12"})", "The fan community does not answer."}, // it does not say that it is done
        {"damaged", "The fan community does not answer."}};
    for (const auto& [reply, text] : refusals) {
        EXPECT_EQ(told(reply, update), text);
        EXPECT_EQ(tag(), "old");
    }
    EXPECT_EQ(told(R"({"resule_code": 0, "gg_id": "12"})", update), "Your tag is linked.");
    client.frames(2);
    EXPECT_EQ(window->linked_ggtag->text, "G-12");
    EXPECT_TRUE(window->linked->activeSelf() && !window->not_linked->activeSelf());
    // The blank in "a b" is escaped twice: first to %20, then the percent sign of that to %25,
    // which gives a%2520b.
    EXPECT_EQ(server.requests().back().body, "user_nid=0&gg_tag_id=a%2520b&flag=1");

    const auto clear = [&] {
        window->Btn_Clear->clicked();
        MessageWindow::GetMessageWindow()->OnYes();
    };
    // An empty gg_id is a success here, while the same reply to an update means that there is no
    // such tag.
    EXPECT_EQ(told(R"({"resule_code": 0, "gg_id": ""})", clear), "The link is gone.");
    EXPECT_EQ(tag(), "none");
    client.frames(2);
    EXPECT_EQ(told("", [&] { window->Btn_Clear->clicked(); }), "No tag is linked.");
}

// Windows go when the hero walks into another field.
TEST_F(FandomBoxWindowTest, TheAnswerCountsAlsoWithoutTheWindow) {
    const auto updateAndLeave = [this] {
        auto* const window = WindowManager::open<FandomBoxWindow>();
        window->newTag->setText("12");
        client.frames(1);
        window->Btn_Update->clicked();
        // The request is still open at this point; told() runs the frames in which its answer
        // arrives.
        window->Destroy();
    };
    EXPECT_EQ(told(R"({"resule_code": 0, "gg_id": "12"})", updateAndLeave), "Your tag is linked.");
    EXPECT_EQ(tag(), "12");
}

TEST_F(FandomBoxWindowTest, TheLinkIsReadAtLogIn) {
    Component* login = SceneObject::create("login")->add<Component>();
    answer = R"({"resule_code": 0, "gg_id": "5"})";
    login->start(FandomBoxWindow::LoadFandomBoxInfo());
    EXPECT_TRUE(client.soon([] { return tag() == "5"; }));
    // At log-in a gg_id of "0" means that nothing is linked. It removes the tag read before and,
    // unlike in an update, shows no toast.
    answer = R"({"resule_code": 0, "gg_id": "0"})";
    login->start(FandomBoxWindow::LoadFandomBoxInfo());
    EXPECT_TRUE(client.soon([] { return tag() == "none"; }));
    EXPECT_FALSE(Scenes::find<Toast>());
}

TEST_F(FandomBoxWindowTest, NobodySeesTheLinkOfWhoeverPlayedBefore) {
    auto* const login = SceneObject::create("login")->add<LoginModule>();
    LoginModule::Instance = login;
    const auto signIn = [&](uint64_t userNid, const char* reply) {
        const auto user = std::make_shared<LoginStep::User>();
        user->userNid = userNid;
        login->SetStep(user);
        answer = reply;
        login->start(FandomBoxWindow::LoadFandomBoxInfo());
    };
    signIn(7, R"({"resule_code": 0, "gg_id": "5"})");
    EXPECT_TRUE(client.soon([] { return tag() == "5"; }));
    signIn(8, "damaged");
    // No frame has run since the sign-in, so the tag of account 7 is dropped at once and does not
    // wait for an answer.
    EXPECT_EQ(tag(), "none");
    EXPECT_TRUE(client.soon([] { return Scenes::find<Toast>(); }));

    signIn(7, R"({"resule_code": 0, "gg_id": "5"})");
    // This is the third request, after one for 7 and one for 8. Once it has reached the server,
    // the answer with "5" can arrive after 8 has signed in.
    EXPECT_TRUE(client.soon([this] { return server.requests().size() == 3; }));
    signIn(8, R"({"resule_code": 0, "gg_id": "6"})");
    std::set<std::string> seen;
    // Every poll records the tag, so a "5" that shows up briefly before the "6" is noticed too.
    EXPECT_TRUE(client.soon([&] { return seen.insert(tag()), tag() == "6"; }));
    EXPECT_FALSE(seen.contains("5"));
}

} // namespace
} // namespace game
