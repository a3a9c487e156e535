/*
 * Moves a played client between its own game server and two loopback servers that play the shared
 * ones. go() runs the connection routine to its end, where an address leads to a shared server and
 * an empty one leads home. The tests then check which server got which messages, which connection
 * is still authorized, and how often the home server was asked to select a team.
 */
#include "client/field/loading/GlobalServer.h"

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/field/loading/LoadingUI.h"
#include "client/field/loading/SceneLoader.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/stores/SystemBuffStore.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Toast.h"
#include "messages/global/AuthToGlobalServer.h"
#include "messages/login/Ping.h"
#include "messages/login/SelectTeam.h"
#include "messages/tickets/SystemBuffNotify.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/Finish.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using NetMsg::AuthToGlobalServer;

class GlobalServerTest : public testing::Test {
protected:
    GlobalServerTest() {
        // Both shared servers let everyone in unless a test sets another answer later, which
        // replaces this one.
        for (LoopbackServer* const server : {&global, &other}) {
            server->answer<AuthToGlobalServer>([](const AuthToGlobalServer& ask) {
                return std::make_shared<AuthToGlobalServer::Result>(&ask);
            });
        }
        // Changing servers must not look like a lost connection. If the signal comes while a test
        // runs, that test fails.
        listener->listen(GameClient::connectionLost, [] { ADD_FAILURE() << "the client itself has left"; });
    }
    bool go(SceneType next, const std::string& address) {
        return finish(play.client, GlobalServer::ProcessGlobalServerConnection(next, address));
    }
    // Counts from the start of the connection, including the first entry, so tests compare it with
    // an earlier count.
    std::size_t selections() const { return play.game.server.wire.all<NetMsg::SelectTeam>().size(); }

    // The field is built first and destroyed last, so the servers and the listener live only while
    // there is a client.
    PlayedField play{"WolfMeadow"};
    LoopbackServer global, other;
    Component* listener = SceneObject::create("listener")->add<Component>();
};

TEST_F(GlobalServerTest, ACharacterGoesThereAndBack) {
    EXPECT_TRUE(go(SceneType::Battle, global.address()));
    EXPECT_TRUE(GlobalServer::AuthGlobalServer());
    const auto& shown = *global.all<AuthToGlobalServer>().at(0);
    EXPECT_EQ(shown.teamId, play.player.team->Id());
    EXPECT_EQ(shown.serverIdx, 1);

    play.player.client.SetDisconnectingGlobalServer(true); // as a way within the map leaves it
    EXPECT_TRUE(go(SceneType::Battle, global.address())) << "another field there";
    // The same address is no reason to skip the authorization: the character is shown again for
    // the second field.
    EXPECT_EQ(global.all<AuthToGlobalServer>().size(), 2u);
    EXPECT_TRUE(go(SceneType::Battle, other.address()));
    // The old server notices the closed connection a little later, so this waits until one has
    // nobody and the other has the client.
    EXPECT_TRUE(play.client.soon([&] { return global.connections() == 0 && other.connections() == 1; }));

    const std::size_t before = selections();
    EXPECT_TRUE(go(SceneType::Battle, ""));
    EXPECT_FALSE(GlobalServer::AuthGlobalServer() || play.player.client.IsConnected(true));
    // Coming home selects the team once more on the home server. The second call with an empty
    // address finds the client at home already and selects nobody.
    EXPECT_EQ(selections(), before + 1);
    EXPECT_EQ(Session::teamId(), play.player.team->Id());
    EXPECT_TRUE(go(SceneType::Battle, ""));
    EXPECT_EQ(selections(), before + 1);
}

TEST_F(GlobalServerTest, WhoComesBackHearsAllThatFollowsHisCharacter) {
    EXPECT_TRUE(go(SceneType::Battle, global.address()));
    LoopbackServer& own = play.game.server.wire;
    own.answer<NetMsg::SelectTeam>([&](const NetMsg::SelectTeam& ask) {
        // The regular handler still does its work, and the title follows at once. Null then means
        // that nothing more is answered from here.
        EXPECT_TRUE(own.host(ask));
        NetMsg::SystemBuffNotify title;
        title.add = true;
        title.stateType = MonsterStateType::TopRankArena;
        ask.session->Send(title);
        return nullptr;
    });
    EXPECT_TRUE(go(SceneType::Battle, ""));
    int titles = 0;
    Session::GetSystemBuffStore()->ForEachBuffs([&](MonsterStateType, const auto&) { ++titles; });
    // One title shows that the message was neither lost during the change of servers nor handled
    // twice.
    EXPECT_EQ(titles, 1);
}

// The server there keeps him: what he asks still goes there.
TEST_F(GlobalServerTest, ARefusedWayBackChangesNothing) {
    EXPECT_TRUE(go(SceneType::Battle, global.address()));
    global.answer<NetMsg::WarpToField>(
        [](const NetMsg::WarpToField& ask) { return refusal(&ask, "field.notfound"); });
    bool refused = false;
    FieldBattleSceneParam::GoBackToField({}, [&] { refused = true; });
    // This message leaves while the warp is still unanswered, the next one after the refusal. Both
    // must reach the shared server, so neither the request nor its failure may switch the
    // connection.
    NetMsgExtension::Request(NetMsg::AppPauseState());
    EXPECT_TRUE(play.client.soon([&] { return refused; }));
    NetMsgExtension::Request(NetMsg::AppPauseState());
    EXPECT_TRUE(play.client.soon([&] { return global.all<NetMsg::AppPauseState>().size() == 2; }));
}

TEST_F(GlobalServerTest, NobodyIsSelectedOnTheWayOut) {
    EXPECT_TRUE(go(SceneType::Battle, global.address()));
    const std::size_t before = selections();
    // The address is empty as on the way home, but the login scene needs no team, so the count
    // stays.
    EXPECT_TRUE(go(SceneType::LoginScene, ""));
    EXPECT_FALSE(GlobalServer::AuthGlobalServer() || play.player.client.IsConnected(true));
    EXPECT_EQ(selections(), before);
}

// The player is back in his field, and the loading screen has gone.
TEST_F(GlobalServerTest, ARefusedCharacterStaysInItsField) {
    global.answer<AuthToGlobalServer>(
        [](const AuthToGlobalServer& ask) { return refusal(&ask, "signin.expired"); });
    // The reference becomes empty when its scene is destroyed, so it shows below that the field
    // was kept and not loaded anew.
    const Ref<Scene> scene = &Scenes::active();
    // The second round shows that a refusal leaves nothing behind that would block another
    // attempt.
    for (int attempt = 0; attempt < 2; ++attempt) {
        SceneLoader::LoadBattle("GoblinCamp", global.address());
        EXPECT_TRUE(Scenes::find<LoadingUI>());
        ASSERT_TRUE(play.client.soon([] { return Scenes::find<Toast>() != nullptr; }));
        EXPECT_EQ(toast(), "The shared server does not let you in.");
        EXPECT_TRUE(play.client.soon([] { return CurrentBattle::hero() && !Scenes::find<LoadingUI>(); }));
        EXPECT_EQ(CurrentBattle::getFieldId(), "WolfMeadow");
        EXPECT_TRUE(scene);
        EXPECT_EQ(messageText(), "The shared server cannot be reached.");
        // The box has to go, or the next round would find the message of this one.
        MessageWindow::CloseWnd();
    }
    EXPECT_EQ(play.difference(), "");
}

} // namespace
} // namespace game
