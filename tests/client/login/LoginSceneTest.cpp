/*
 * Plays through the title screen with its real buttons and messages, against a game server in the
 * same process. The fixture leads as far as the choice of a server, and a scripted Guest can press
 * on from there into the world. Many tests replace the server's answer to one message type, look
 * at what the player reads, and give the server its own handling back with a null handler.
 * Settings, addresses and flags outlive a test because they are static, so they have to be put
 * back at its end.
 */
#include "client/login/LoginScene.h"

#include <gmock/gmock.h>

#include "client/app/options/EulaSettingData.h"
#include "client/app/status/ClientBuildSettingHelper.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/text/LocalData.h"
#include "client/field/loading/SceneLoader.h"
#include "client/net/login/WithdrawalManager.h"
#include "client/net/stores/FriendList.h"
#include "client/platform/PlatformUtil.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/generic/EventLink.h"
#include "core/settings/BuildSetting.h"
#include "messages/friends/Friends.h"
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/Teams.h"
#include "messages/login/TimeSync.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/running/TablesInForce.h"
#include "tests/support/FullDisk.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PressKey.h"
#include "tests/support/TestClock.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/TestAccountSystem.h"
#include "tests/support/login/TestPages.h"
#include "tests/support/login/TestPlatform.h"
#include "tests/support/login/TestPlayGames.h"
#include "tests/support/login/TestWays.h"
#include "tests/support/login/TitleScreen.h"
#include "tests/support/web/TestWebServer.h"
#include "tools/Client/Guest.h"

namespace game {
namespace {

class LoginSceneTest : public testing::Test {
protected:
    // The object has to outlast the change from the title to the world, or the guest would vanish
    // on the way. A test that wants to press for itself again destroys it through the returned
    // reference.
    static Guest& letGuestPlay() {
        SceneObject* const fingers = SceneObject::create("guest");
        fingers->keepAcrossScenes();
        return *fingers->add<Guest>();
    }
    // Up to where the player chooses a server.
    void signIn() {
        // ASSERT_TRUE below leaves just this helper when it fails, and the calling test goes on.
        title.begin();
        title.press("Btn_SelectLogin");
        title.press("Btn_PlatformGuest");
        ASSERT_TRUE(title.comes("Btn_SelectGameServer"));
    }
    void pressBack() {
        pressKey(Key::escape);
        title.engine.frames(2);
    }

    const LogCapture log;
    TitleScreen title;
    LoopbackServer& wire = title.game.server.wire;
};

TEST_F(LoginSceneTest, LeadsAGuestIntoTheWorld) {
    title.begin();
    const Guest& guest = letGuestPlay();
    // Also stops at an error, so a failure ends the wait early and the next line shows its reason.
    EXPECT_TRUE(title.engine.soon([&] { return guest.isPlaying() || !guest.error().empty(); }));
    EXPECT_EQ(guest.error(), "");
    EXPECT_EQ(Session::instance()->teamName(), "Hunter");
    EXPECT_TRUE(Screen::staysOn) << "a hero who fights by himself may need no finger for minutes";
    EXPECT_THAT(log.lines(), testing::Not(testing::Contains(testing::ContainsRegex("Exception|PongError"))));
    Guest::leave();
    EXPECT_TRUE(Application::isQuitting()) << "nobody has to confirm it";
    // Takes the request to quit back, since that state is not part of the fixture.
    Application::goOn();
}

TEST_F(LoginSceneTest, AGuestWhoseNameIsTakenFindsAnother) {
    using NetMsg::CreateTeam;
    // Refuses the first name and removes itself, so the second request meets the server's own
    // handling. After the removal just the local reply is used, because the captures may be gone
    // with the handler.
    wire.answer<CreateTeam>([this](const CreateTeam& ask) {
        auto reply = std::make_shared<CreateTeam::Result>(&ask);
        reply->error = CreateTeam::Error::TeamNameExist;
        wire.answer<CreateTeam>(nullptr);
        return reply;
    });
    title.begin();
    const Guest& guest = letGuestPlay();
    EXPECT_TRUE(title.engine.soon([&] { return guest.isPlaying() || !guest.error().empty(); }));
    // The name gets digits appended, and the two requests are the refused one and the one that
    // worked.
    EXPECT_THAT(Session::instance()->teamName(), testing::MatchesRegex("Hunter[0-9]+"));
    EXPECT_EQ(wire.all<CreateTeam>().size(), 2u) << "he waits for each answer";
}

TEST_F(LoginSceneTest, NobodyPlaysBeforeHeAgreesToTheTerms) {
    auto& terms = EulaSettingData::Instance().eulaSettings;
    // The terms are tied to a build stage; naming the running one makes them appear here.
    terms = {{.buildStages = {BuildSetting::runtimeStage()}}};
    title.begin();
    title.press("chkAgreeEula");
    title.press("chkAgreePrivacy");
    title.engine.frames(10);
    // Ticking both boxes is not enough, even after ten frames: the sign-in has to wait for the
    // button.
    EXPECT_FALSE(title.find("Btn_SelectLogin"));
    title.press("Btn_Confirm");
    EXPECT_TRUE(title.comes("Btn_SelectLogin"));
    title.begin();
    EXPECT_TRUE(title.comes("Btn_SelectLogin")) << "he has agreed";
    // The settings are one shared instance, and terms left in it would be asked for in the tests
    // that follow.
    terms.clear();
}

TEST_F(LoginSceneTest, TheLanguageIsThePlayersChoice) {
    title.begin();
    title.press("btnChangeLanguage");
    title.engine.frames(2);
    // The reference is kept while the language changes, so the label on the screen itself has to
    // take the new text.
    const Label& motto = *title.find("motto")->get<Label>();
    EXPECT_EQ(motto.text, "A small adventure");
    const auto choose = [this](const std::string& name) {
        // Finds a language by the text of its row. The name has to be in the list, as the result
        // is dereferenced at once.
        const auto languages = title.ui().nationWindow->grid->Objs();
        const auto isIt = [&](SceneObject* each) { return each->getInTree<Label>()->text == name; };
        title.engine.click(*std::ranges::find_if(languages, isIt));
    };
    choose("한국어");
    EXPECT_EQ(LocalData::CurLanguage(), LanguageType::Korean);
    EXPECT_EQ(motto.text, "작은 모험");
    choose("English");
    EXPECT_EQ(LocalData::CurLanguage(), LanguageType::English);
    title.press("Btn_Close");
    EXPECT_FALSE(title.ui().nationWindow->isActive());
    EXPECT_EQ(title.message(), "");
}

TEST_F(LoginSceneTest, OneEditionOffersTheLanguagesTwiceUntilSomebodySignsIn) {
    title.edition.settings.runtimeStage = BuildStage::HOLLY;
    title.begin();
    title.press("btnChangeLanguageMiddle");
    EXPECT_TRUE(title.comes("nationWindow"));
    title.press("Btn_Close");
    title.press("Btn_SelectLogin");
    // The second button goes away when the sign-in starts and has to return when it is cancelled.
    EXPECT_FALSE(title.find("btnChangeLanguageMiddle"));
    title.ui().cancelLoginFlow();
    EXPECT_TRUE(title.find("btnChangeLanguageMiddle"));
}

// --- What goes wrong ---

TEST_F(LoginSceneTest, BeginsAnewAsOftenAsItMust) {
    // The JSON breaks off in the middle, so it cannot be read. Each Ok begins anew and meets the
    // same text, three times in a row.
    title.settings(R"({"ServerInfo": {"ServerState": )");
    title.begin();
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(title.nextMessage(), "The settings of the servers cannot be read.");
        title.press("Btn_Ok");
        title.engine.frames(1);
    }
    // Changed after the third Ok without another begin(): the start already under way has to get
    // through with it.
    title.settings(R"({"ServerInfo": {"ServerState": {"State": "Normal"}}})");
    EXPECT_TRUE(title.comes("Btn_SelectLogin"));

    title.settings(R"({"ServerInfo": {"ServerState": {"State": "Closed", "Message": "Back at noon"}}})");
    SceneLoader::Load(SceneType::LoginScene); // now by the loading screen
    EXPECT_EQ(title.nextMessage(), "Back at noon");
    title.press("Btn_Ok");
    EXPECT_TRUE(Application::isQuitting());
    Application::goOn();
    // Without a message of its own the closed server is announced with the general text.
    title.settings(R"({"ServerInfo": {"ServerState": {"State": "Closed"}}})");
    SceneLoader::Load(SceneType::LoginScene);
    EXPECT_EQ(title.nextMessage(), "The server is closed. Please come back later.");
}

TEST_F(LoginSceneTest, TellsWhyNobodyIsSignedInAndOffersItAgain) {
    wire.answer<NetMsg::Auth>([](const NetMsg::Auth& ask) { return refusal(&ask, "signin.expired"); });
    title.begin();
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGuest");
    EXPECT_EQ(title.nextMessage(), "Please sign in again.");
    // Thirty frames give another window time to push the message aside, and the sign-in button
    // must not be back before Ok is pressed.
    title.engine.frames(30);
    EXPECT_EQ(title.message(), "Please sign in again.") << "no question takes its place";
    EXPECT_FALSE(title.find("Btn_SelectLogin"));
    title.press("Btn_Ok");
    wire.answer<NetMsg::Auth>(nullptr);
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGuest");
    EXPECT_TRUE(title.comes("Btn_SelectGameServer"));
    title.press("Btn_PlatformLogout");
    // Now nothing listens any more, so the failure is one of the connection and has another text
    // than the refusal.
    wire.stop();
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGuest");
    EXPECT_EQ(title.nextMessage(), "The server cannot be reached.");
}

// A sign-in looks first whether the game is still up to date.
TEST_F(LoginSceneTest, ShowsThatItWaitsForAServerThatIsSilent) {
    title.begin();
    ASSERT_TRUE(title.comes("Btn_SelectLogin"));
    // Set up once the title is there, so the sign-in's own look at the version is what meets this
    // server, and the connecting sign has to show meanwhile.
    const TestWebServer silent([](const auto&) { return TestWebServer::Reply{.isMissing = true}; });
    ClientBuildSettingHelper::contentAddress = silent.address();
    VersionCheckModule::statusFile.clear();
    const SceneObject& connecting = *title.ui().connecting;
    title.press("Btn_SelectLogin");
    title.engine.frames(5);
    EXPECT_TRUE(connecting.active());
    title.ui().cancelLoginFlow();
    EXPECT_FALSE(connecting.active());
    // The address is static and the server behind it ends with this test.
    ClientBuildSettingHelper::contentAddress.clear();
}

// The server leaves in place of its answer.
template <class Message>
void loseAt(LoopbackServer& wire) {
    // Works once: it closes the line, removes itself and returns no reply, so the next sign-in
    // gets past this step and can be stopped at a later one.
    wire.answer<Message>([&wire](const Message& ask) -> std::shared_ptr<NetMsgResult> {
        ask.session->Close();
        wire.answer<Message>(nullptr);
        return nullptr;
    });
}

TEST_F(LoginSceneTest, ALostConnectionLeadsBackToTheTitle) {
    // The steps are in the order in which a sign-in takes them. The guest signs in again after
    // each loss and comes one step further, until the last loss is behind him and a character can
    // be created.
    void (*const steps[])(LoopbackServer&) = {loseAt<NetMsg::Auth>, loseAt<NetMsg::SelectGameServer>,
                                              loseAt<NetMsg::AuthToGameServer>, loseAt<NetMsg::TimeSync>,
                                              loseAt<NetMsg::GetTeamList>};
    title.begin();
    letGuestPlay();
    for (const auto loseAtStep : steps) {
        loseAtStep(wire);
        EXPECT_EQ(title.nextMessage(), "The connection to the server is lost.");
        // The message has to be there still after thirty frames, as its Ok is pressed next.
        title.engine.frames(30);
        title.press("Btn_Ok");
    }
    EXPECT_TRUE(title.engine.soon([] { return Scenes::active().name == "CreateScene"; }));
}

TEST_F(LoginSceneTest, WhoeverLandsHereWithoutHisWillReadsWhy) {
    title.begin();
    Guest& guest = letGuestPlay();
    ASSERT_TRUE(title.engine.soon([&] { return guest.isPlaying(); })) << guest.error();
    // Without this the guest would go on pressing buttons that the test now presses itself.
    guest.object()->destroy();
    // Not an answer to a request, hence the null. It arrives before the line is cut, and its
    // reason has to win over the general text about a lost connection.
    wire.send(*refusal(nullptr, "DisconnectByDuplicated"));
    wire.hangUp();
    EXPECT_EQ(title.nextMessage(), "Somebody else has signed in with your account.");
    const auto isLeaving = [] { return LoginModule::Instance->teamList() != nullptr; };
    const auto isThere = [] { return Scenes::active().name == "SelectScene"; };
    // The plus turns each lambda into a plain function pointer, so both fit one list. The line is
    // cut once when the characters are known but their scene may not be up, and once when it is.
    for (bool (*const isLost)() : {+isLeaving, +isThere}) {
        title.press("Btn_Ok");
        title.press("Btn_SelectGameServer");
        ASSERT_TRUE(title.engine.soon(isLost));
        wire.hangUp();
        EXPECT_EQ(title.nextMessage(), "The connection to the server is lost.");
    }
}

// The server has come back with them while he played.
TEST_F(LoginSceneTest, WhoeverHasOldTablesGetsTheNewOnesAtTheTitle) {
    title.begin();
    Guest& guest = letGuestPlay();
    ASSERT_TRUE(title.engine.soon([&] { return guest.isPlaying(); })) << guest.error();
    guest.object()->destroy();
    // The server now names other tables than the client has, so the reconnection after the hang-up
    // is refused.
    tablesInForce.of(title.game.server).hash = "newer";
    const std::size_t before = wire.all<NetMsg::Auth>().size();
    wire.hangUp();
    ASSERT_TRUE(title.engine.soon([] { return MessageWindow::isMessageWindowActive(); }));
    EXPECT_EQ(messageText(),
              "This server has other content. You get it at the title screen. If nothing new comes, start "
              "the game again, or try later.");
    // One more Auth is the attempt that was refused; a further one would show that the client
    // keeps trying in vain.
    EXPECT_EQ(wire.all<NetMsg::Auth>().size(), before + 1) << "he would be refused again";
    EXPECT_TRUE(AssetBundleUtil::IsOutdated);
    // With the hash cleared the sign-in is accepted again, so the rest can check that the mark is
    // taken back.
    tablesInForce.of(title.game.server).hash.clear();
    title.press("Btn_Ok");
    title.press("Btn_PlatformGuest");
    title.press("Btn_SelectGameServer");
    EXPECT_TRUE(title.engine.soon([] { return Scenes::active().name == "SelectScene"; }));
    EXPECT_FALSE(AssetBundleUtil::IsOutdated);

    constexpr uint64_t friendId = 5;
    // News that nobody has asked for has to reach the friend list of the new session too, and not
    // just answers to requests.
    NetMsg::FriendListAddNotify news;
    news.friend_ = std::make_shared<NetMsg::FriendInfo>();
    news.friend_->id = friendId;
    news.friend_->type = FriendType::Friend;
    wire.send(news);
    EXPECT_TRUE(title.engine.soon([] { return !Session::instance()->friendList->isUnknown(friendId); }))
        << "the server's news reach him as before";
}

// The player is at the title screen already, with the old tables.
TEST_F(LoginSceneTest, TheTitleGetsNewTablesAlsoAfterARefusal) {
    signIn();
    title.press("Btn_PlatformLogout");
    // Changed after the logout, so the next sign-in is refused without a connection being lost in
    // between.
    tablesInForce.of(title.game.server).hash = "newer";
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGuest");
    EXPECT_EQ(title.nextMessage(),
              "This server has other content. You get it at the title screen. If nothing new comes, start "
              "the game again, or try later.");
    EXPECT_TRUE(AssetBundleUtil::IsOutdated);
    title.engine.frames(30);
    title.press("Btn_Ok");
    // Ok leads through the loading again, which has to take the mark back before the player signs
    // in.
    EXPECT_TRUE(title.engine.soon([] { return !AssetBundleUtil::IsOutdated; }));
    tablesInForce.of(title.game.server).hash.clear();
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGuest");
    EXPECT_TRUE(title.comes("Btn_SelectGameServer"));
}

// --- Accounts ---

TEST_F(LoginSceneTest, KnowsThePlayerAtTheNextStart) {
    signIn();
    // The second start gets no presses and still has to reach the choice of a server. After the
    // logout the ways to sign in are offered again.
    title.begin();
    EXPECT_TRUE(title.comes("Btn_SelectGameServer")) << "by itself";
    title.press("Btn_PlatformLogout");
    title.press("Btn_SelectLogin");
    EXPECT_TRUE(title.comes("Btn_PlatformGuest")) << "and he may choose again";
}

// Without it nobody could open the account again at the next start.
TEST_F(LoginSceneTest, AGuestNeedsRoomForTheKeyToHisAccount) {
    title.begin();
    title.press("Btn_SelectLogin");
    {
        const FullDisk disk;
        title.press("Btn_PlatformGuest");
        EXPECT_EQ(title.nextMessage(),
                  "This device cannot keep your account. Make room on it, then try again.");
        // No Auth has gone out, so the key has to be kept before the server hears of the guest.
        // Once the disk has room, the same presses work.
        EXPECT_TRUE(wire.all<NetMsg::Auth>().empty());
    }
    title.press("Btn_Ok");
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGuest");
    EXPECT_TRUE(title.comes("Btn_SelectGameServer"));
}

// On a desktop it is a page of theirs.
TEST_F(LoginSceneTest, SignsInWithAnotherPlatform) {
    TestWays ways;
    ways.edition.settings.useWebviewLogin = true;
    TestPages pages;
    // The page reports its token as soon as it opens, as if the player had signed in at once.
    pages.happens = [](WebView& page) { page.messageReceived(R"({"resultCode": 0, "id_Token": "token"})"); };
    TestPlatform platform;
    VersionCheckModule::testPlatformServer = platform.address();
    // Read before the sign-in, because the request has to carry this key and the account may take
    // it over.
    const std::string guestKey = PlatformUtil::getGuestKey();
    title.begin();
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGoogle");
    title.press("Btn_SelectGameServer");
    // The account is new, so it leads to creating a character. After the guest has played, the
    // same account leads to selecting one.
    EXPECT_TRUE(title.engine.soon([] { return Scenes::active().name == "CreateScene"; }));
    EXPECT_THAT(platform.asked().back(),
                testing::AllOf(testing::HasSubstr("&accountType=2&"), testing::HasSubstr("&idToken=token&"),
                               testing::EndsWith("&guestKey=" + guestKey)))
        << "the account takes over what was played here before";

    Guest& guest = letGuestPlay();
    EXPECT_TRUE(title.engine.soon([&] { return guest.isPlaying(); })) << guest.error();
    guest.object()->destroy();
    SceneLoader::Load(SceneType::LoginScene);
    title.press("Btn_SelectGameServer");
    EXPECT_TRUE(title.engine.soon([] { return Scenes::active().name == "SelectScene"; }));
    VersionCheckModule::testPlatformServer.clear();
}

// A guest signs in with an account that he has had before.
TEST_F(LoginSceneTest, WhatAnEarlierSignInHasFoundOutCountsNoLonger) {
    TestPlatform platform;
    const TestAccountSystem google(AccountType::Google);
    title.begin();
    title.press("Btn_SelectLogin");
    WebPlatform::Request::platformServerAddr = platform.address();
    // The refusal comes from the game server, when the platform has already answered. The records
    // of that attempt are what the next sign-in must not use.
    wire.answer<NetMsg::Auth>([](const NetMsg::Auth& ask) { return refusal(&ask, "signin.expired"); });
    title.press("Btn_PlatformGuest");
    EXPECT_FALSE(title.nextMessage().empty());
    title.press("Btn_Ok");
    wire.answer<NetMsg::Auth>(nullptr);

    platform.answer("Account/CheckValid", R"({"resultCode": 0, "userNid": "55"})");
    const std::string guest = PlatformUtil::getGuestKey();
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGoogle");
    EXPECT_TRUE(title.comes("Btn_SelectGameServer"));
    // 55 has to come from the Google sign-in. The guest's key stays, as the account it is checked
    // against is another one.
    EXPECT_EQ(LoginModule::Instance->platformSvr_CheckAccount()->checkedUserNid, 55u);
    EXPECT_EQ(PlatformUtil::getGuestKey(), guest);
}

// The kits of some platforms let in whoever is signed in there, without a question.
TEST_F(LoginSceneTest, WhoeverIsRefusedOrTurnsBackMayComeWithAnotherAccount) {
    TestAccountSystem google(AccountType::Google);
    wire.answer<NetMsg::Auth>([](const NetMsg::Auth& ask) { return refusal(&ask, "signin.expired"); });
    title.begin();
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGoogle");
    EXPECT_FALSE(title.nextMessage().empty());
    // The refusal has to log the player out of the kit too, or it would let in the same account
    // again.
    EXPECT_TRUE(title.engine.soon([&] { return google.logOuts == 1; }));
    title.press("Btn_Ok");
    // The kit gives no answer now, so the player turns back in the middle; that has to log out a
    // second time.
    google.isSilent = true;
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGoogle");
    title.ui().cancelLoginFlow();
    EXPECT_TRUE(title.engine.soon([&] { return google.logOuts == 2; }));
}

TEST_F(LoginSceneTest, AnAccountThatWasGivenUpHasAPanelOfItsOwn) {
    TestPlatform platform;
    title.begin();
    ASSERT_TRUE(title.comes("Btn_SelectLogin"));
    WebPlatform::Request::platformServerAddr = platform.address();
    // Set when the title is already there, so the guest's own check is the one that finds account
    // 77 given up.
    platform.answer("Account/Check", R"({"resultCode": 9, "withdrawalUserNid": "77"})");
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGuest");
    EXPECT_TRUE(title.engine.soon([] { return Scenes::find<LoginUI_Withdrawal>(); }));
    EXPECT_TRUE(WithdrawalManager::Instance->isWithdrawalUser(77));
    // The back key has to end the withdrawal mode as well as the panel, so that the next sign-in
    // is an ordinary one.
    pressBack();
    EXPECT_FALSE(WithdrawalManager::Instance->isWithdrawalMode());
    EXPECT_TRUE(title.comes("Btn_SelectLogin"));
}

TEST_F(LoginSceneTest, OnlyTheBackKeyAsksWhetherToLeave) {
    title.begin();
    ASSERT_TRUE(title.comes("Btn_SelectLogin"));
    pressBack();
    EXPECT_EQ(title.message(), "Leave the game?");
    title.press("Btn_No");
    title.engine.frames(2);
    EXPECT_TRUE(title.find("Btn_SelectLogin") && title.message().empty());
    pressBack();
    // The first press opens the question and the second closes it, which counts as a no. A third
    // opens it again for the yes.
    pressBack();
    EXPECT_EQ(title.message(), "") << "it answers no";
    pressBack();
    title.press("Btn_Yes");
    EXPECT_TRUE(Application::isQuitting());
}

TEST_F(LoginSceneTest, TheBackKeyClosesAMessageBeforeWhatLiesBelow) {
    const TestAccountSystem google(AccountType::Google);
    signIn();
    const auto& binding = *title.ui().loginUI_SelectGameServer->guestBindingWindow;
    title.press("Btn_GuestBinding");
    ASSERT_TRUE(title.engine.soon([] { return MessageWindow::isMessageWindowActive(); }));
    // The message lies above the binding window, so the first press may close just the message and
    // the second the window.
    pressBack();
    EXPECT_TRUE(binding.isActive() && !MessageWindow::isMessageWindowActive());
    pressBack();
    EXPECT_FALSE(binding.isActive());
}

TEST_F(LoginSceneTest, OffersTheWaysOfItsEdition) {
    // All three kits are there, so what is offered depends on the settings of the edition: guest
    // and Facebook are switched off, Huawei is switched on.
    const TestAccountSystem google(AccountType::Google), facebook(AccountType::Facebook),
        huawei(AccountType::Huawei);
    title.edition.settings.enableGuestLogin = false;
    title.edition.settings.enableFacebookLogin = false;
    title.edition.settings.enableHuaweiLogin = true;
    title.begin();
    title.press("Btn_SelectLogin");
    ASSERT_TRUE(title.comes("Btn_PlatformGoogle"));
    std::string offered;
    for (const SceneObject* const each : title.ui().loginUI_Platform->objBase->children()) {
        // activeSelf asks for the button's own switch, whatever the state of the objects above it.
        if (each->activeSelf()) offered += each->name + " ";
    }
    EXPECT_EQ(offered, "Btn_PlatformGoogle Btn_PlatformHuawei ");
}

TEST_F(LoginSceneTest, AGuestMayLinkHisAccountBeforeHeLeavesIt) {
    const TestAccountSystem google(AccountType::Google);
    title.edition.settings.useFirebaseLogin = true;
    // Marks the player as a guest who has not linked an account, which makes the press on Google
    // raise the question first.
    ClientSaveData::FirebaseAnonymousUser.set(true);
    title.begin();
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGoogle");
    title.engine.frames(2);
    MessageWindow* const question = MessageWindow::GetActiveMessageWindow();
    ASSERT_TRUE(question);
    // While the question is open the flow must not have taken Google as chosen.
    EXPECT_FALSE(title.ui().loginFlow()->SelectedLoginAccountType() == AccountType::Google);
    // The other answer signs him in as the guest he is and opens the window for linking at the
    // choice of a server.
    question->OnOther();
    EXPECT_TRUE(title.comes("Btn_SelectGameServer"));
    EXPECT_TRUE(title.ui().loginUI_SelectGameServer->guestBindingWindow->isActive());
}

TEST_F(LoginSceneTest, AGuestWhoCouldNotSignInToLinkHisAccountIsNotAskedForItLater) {
    const TestAccountSystem google(AccountType::Google);
    title.edition.settings.useFirebaseLogin = true;
    ClientSaveData::FirebaseAnonymousUser.set(true);
    title.begin();
    title.press("Btn_SelectLogin");
    {
        // Lives in this block alone: the guest's sign-in fails inside it and works again after it.
        TestAccountSystem guest(AccountType::Guest);
        guest.account = PlatformLoginInfo::Fail(LoginErrorType::PlatformLoginFailed);
        title.press("Btn_PlatformGoogle");
        title.engine.frames(2);
        ASSERT_TRUE(MessageWindow::GetActiveMessageWindow());
        MessageWindow::GetActiveMessageWindow()->OnOther();
        EXPECT_NE(title.nextMessage(), "");
        title.press("Btn_Ok");
        title.press("Btn_SelectLogin");
    }
    title.press("Btn_PlatformGuest");
    EXPECT_TRUE(title.comes("Btn_SelectGameServer"));
    // The wish to link belonged to the sign-in that failed and must not open the window at this
    // one.
    EXPECT_FALSE(title.ui().loginUI_SelectGameServer->guestBindingWindow->isActive());
}

// --- Play Games ---

TEST_F(LoginSceneTest, PlayGamesComesFirstAndItsNewPlayersAreGuests) {
    TestPlayGames kit;
    TestPlatform platform;
    // An empty list means that no account is known for this player, so he is signed in as a guest,
    // without a press on the title.
    platform.answer("Account/PgsTokenSubidList", R"({"resultCode": 0, "subid_list": []})");
    VersionCheckModule::testPlatformServer = platform.address();
    title.edition.settings.useFirebaseLogin = false;
    title.begin();
    ASSERT_TRUE(title.comes("Btn_SelectGameServer"));
    EXPECT_EQ(LoginModule::Instance->platformSvr_AuthAccount()->accountType_authed, AccountType::Guest);
    EXPECT_TRUE(ClientSaveData::PGSFirstLogined.get());
    VersionCheckModule::testPlatformServer.clear();
}

// --- Servers ---

std::shared_ptr<NetMsg::GameServerStatus> server(int32_t idx, bool locked = false, bool full = false) {
    auto server = std::make_shared<NetMsg::GameServerStatus>();
    server->idx = idx;
    server->lockLogin = locked;
    server->rectrictChrCreate = full;
    return server;
}

TEST_F(LoginSceneTest, RecommendsTheServerThatSuitsThePlayer) {
    const auto character = std::make_shared<NetMsg::MyCharacter>();
    character->serverIdx = 3;
    LoginStep::User user;
    user.recommendServerIdx = 9;
    user.gameServerList = {server(0), server(2, true), server(3), server(4)};
    // Stores the earlier choice and asks for the recommendation directly, so no title screen is
    // needed.
    const auto suits = [&](int32_t saved) {
        LoginStep::User::setSelectedGameServerIdx(saved);
        return LoginUI_SelectGameServer::SeletRecommendedServer(user);
    };
    // An open server chosen earlier comes first. Server 2 is locked and 0 does not count as a
    // choice, so both give the recommended 9. Once the player has a character on 3, a locked
    // choice leads there instead.
    EXPECT_EQ(suits(4), 4);
    EXPECT_EQ(suits(2), 9) << "it is closed";
    EXPECT_EQ(suits(0), 9) << "nobody has chosen that";
    user.characterList = {character};
    EXPECT_EQ(suits(2), 3);
}

TEST_F(LoginSceneTest, LetsThePlayerChooseAServerAndWaitThere) {
    wire.answer<NetMsg::Auth>([&](const NetMsg::Auth& ask) {
        auto reply = std::make_shared<NetMsg::Auth::Result>(&ask);
        reply->userNid = 7;
        // Server 2 takes no new characters although it is recommended, so the other one is chosen
        // beforehand. The list shows server 1 in the first row, not in the order sent.
        reply->gameServerList = {server(2, false, true), server(1)};
        reply->recommendServerIdx = 2;
        return reply;
    });
    signIn();
    const auto& panel = *title.ui().loginUI_SelectGameServer;
    EXPECT_EQ(panel.selectedGameServerName->text, "Northwind") << "the other takes no new characters";
    EXPECT_TRUE(panel.imgPlatformGuest->object()->active());
    EXPECT_FALSE(panel.imgPlatformGoogle->object()->active());
    title.press("Btn_ShowGameServerList");
    pressBack();
    EXPECT_TRUE(!panel.selectServerWnd->isActive() && panel.running());
    const auto choose = [&](std::size_t row) {
        title.press("Btn_ShowGameServerList");
        title.engine.frames(2);
        title.engine.click(panel.selectServerWnd->grid->Objs()[row]);
        return panel.selectedGameServerName->text;
    };
    EXPECT_EQ(choose(1), "Morning Star");
    title.press("Btn_SelectGameServer");
    title.engine.frames(2);
    // The full server can be picked in the list, but the button must not send a request for it.
    EXPECT_TRUE(wire.all<NetMsg::SelectGameServer>().empty());
    EXPECT_EQ(choose(0), "Northwind");

    wire.answer<NetMsg::SelectGameServer>([](const NetMsg::SelectGameServer& ask) {
        auto reply = std::make_shared<NetMsg::SelectGameServer::Result>(&ask);
        reply->waitingOrder = 12;
        return reply;
    });
    title.press("Btn_SelectGameServer");
    EXPECT_TRUE(title.engine.soon([&] { return panel.tmp_waitingOrder->text == "Place in the queue: 12"; }));
    // The text in the queue has to follow a change of language at once, without a new answer from
    // the server.
    LocalData::changeNationFlag(LanguageType::Korean);
    EXPECT_NE(panel.tmp_waitingOrder->text, "Place in the queue: 12");
    LocalData::changeNationFlag(LanguageType::English);
    EXPECT_FALSE(title.find("Btn_SelectGameServer"));
    EXPECT_EQ(LoginStep::User::selectedGameServerIdx(), 1);
    title.press("Btn_CancelSelectGameServer");
    EXPECT_EQ(title.nextMessage(), "Cancelled.");
}

// Otherwise the player would press the button in vain from then on.
TEST_F(LoginSceneTest, BeginsAnewWhenNobodyAnswersThatHeLeavesTheQueue) {
    signIn();
    // The server answers neither the choice nor the leaving, so the client has to end the wait by
    // itself. The player then begins at the sign-in again.
    wire.silent = true;
    title.press("Btn_SelectGameServer");
    title.press("Btn_CancelSelectGameServer");
    title.engine.frames(2);
    wire.silent = false;
    EXPECT_EQ(title.nextMessage(), "Cancelled.");
    title.press("Btn_Ok");
    title.press("Btn_SelectLogin");
    EXPECT_TRUE(title.comes("Btn_PlatformGuest"));
}

// Otherwise the server would refuse whatever the player asks for there.
TEST_F(LoginSceneTest, WhoLosesHisLineOnTheWayToTheCharactersSignsInAgain) {
    signIn();
    title.press("Btn_SelectGameServer");
    EXPECT_TRUE(title.engine.soon([] { return LoginModule::Instance->teamList() != nullptr; }));
    wire.hangUp();
    int32_t waysBack = 0;
    // Counts how often the title is asked for, because the loss could be noticed both on the way
    // and on arrival.
    const EventLink hearing(SceneLoader::asked,
                            [&](SceneType scene) { waysBack += scene == SceneType::LoginScene; });
    // The scene still opens although the line is gone, and from there the one way back begins.
    EXPECT_TRUE(title.engine.soon([] { return Scenes::active().name == "CreateScene"; }));
    EXPECT_EQ(title.nextMessage(), "The connection to the server is lost.");
    EXPECT_EQ(waysBack, 1);
    title.press("Btn_Ok");
    EXPECT_TRUE(title.comes("Btn_SelectGameServer"));
}

// --- The device ---

TEST_F(LoginSceneTest, TenTapsOnTheVersionCopyTheDevicesName) {
    title.begin();
    ASSERT_TRUE(title.comes("Btn_SelectLogin"));
    TestClock clock{TestClock::utc(2026, 1, 1)};
    // Sets the clock before the taps, so all taps of one call happen in the same second.
    const auto tap = [&](int taps, uint32_t second) {
        clock.set(TestClock::utc(2026, 1, 1, 0, 0, static_cast<int32_t>(second)));
        for (int i = 0; i < taps; ++i) title.press("clientVersionObj");
        return Clipboard::get().text();
    };
    EXPECT_EQ(tap(9, 0), "");
    // The first of these nine ends the old series without counting for the new one, which leaves
    // eight. The two taps a second later make ten.
    EXPECT_EQ(tap(9, 6), "") << "too late: the first of them only ends the series";
    EXPECT_EQ(tap(2, 7), PlatformUtil::deviceId());
}

TEST_F(LoginSceneTest, WarnsOnceWhenTheDeviceCannotShowTheTextures) {
    Device::supportsASTC = false;
    title.begin();
    EXPECT_TRUE(title.nextMessage().starts_with("It is a device that does not support")) << title.message();
    title.press("Btn_Ok");
    EXPECT_TRUE(title.comes("Btn_SelectLogin"));
    // The second start has to reach the sign-in without a message, so the warning is remembered
    // beyond the first.
    title.begin();
    EXPECT_TRUE(title.comes("Btn_SelectLogin"));
    // A static of the device, put back so that later tests start without the warning.
    Device::supportsASTC = true;
}

} // namespace
} // namespace game
