// Who comes in first when there is no place, and who keeps his.
#include <gtest/gtest.h>

#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/SelectGameServer.h"
#include "server/GameServer.h"
#include "server/Queue.h"
#include "server/accounts/Accounts.h"
#include "tests/support/Heard.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/login/SignIn.h"

namespace game {
namespace {

using namespace NetMsg;

class FullServer : public testing::Test {
protected:
    // What a full server tells this account of its place in the queue.
    std::unique_ptr<Heard<SelectGameServer::Result>> waits(uint64_t account) {
        GameClient& client = connectTo(game);
        auto places = std::make_unique<Heard<SelectGameServer::Result>>(client);
        NetMsgExtension::Request(authOf(account), client);
        NetMsgExtension::Request(SelectGameServer(), client);
        EXPECT_TRUE(TestPlayer::soon([&] { return !places->all.empty(); }));
        return places;
    }

    TestEngine engine;
    TestGame game;
};

TEST_F(FullServer, WhoHasPlayedGoesBeforeNewcomers) {
    { const TestPlayer hero(game, "Hunter", "Crusader", 9, 9001); }
    game.server.queue.room = 0;
    // The newcomer asks first and is overtaken: he ends as 2, and the hunter, whose account has a
    // character that played, is 1.
    const auto newcomer = waits(9002), hunter = waits(9001);
    EXPECT_TRUE(TestPlayer::soon([&] { return newcomer->all.back().waitingOrder == 2; }));
    EXPECT_EQ(hunter->all.back().waitingOrder, 1);
    game.server.queue.room = 1;
    EXPECT_TRUE(TestPlayer::soon([&] { return hunter->all.back().otp != 0; }));
    EXPECT_GT(hunter->all.back().otp, UINT32_MAX)
        << "programs guess a shorter one in the minute that it counts";
}

// The players are let in at once, and arrive some frames later.
TEST_F(FullServer, AFreePlaceIsForOne) {
    game.server.queue.room = 0;
    const auto first = waits(9001), second = waits(9002), third = waits(9003);
    game.server.queue.room = 1;
    EXPECT_TRUE(TestPlayer::soon([&] { return first->all.back().otp != 0; }));
    // The first has his otp but has not arrived. A server that counted only those who are in would
    // let the second one in during these frames.
    TestEngine::frames(5);
    EXPECT_EQ(second->all.back().otp, 0);
    EXPECT_EQ(second->all.back().waitingOrder, 1);
    EXPECT_EQ(third->all.back().waitingOrder, 2);
    EXPECT_TRUE(engine.until([&] { return second->all.back().otp != 0; }, 30)) << "the first one never comes";
}

TEST_F(FullServer, GuestsLeaveHalfOfThePlacesToWhoHasPlayed) {
    { const TestPlayer hero(game, "Hunter", "Crusader", 9, 9001); }
    // These three fill all the places there will be, so the hunter gets in only if a guest gives
    // way. The first two must stay.
    const TestPlayer first(game, "First", "Crusader", 1, 9002), second(game, "Second", "Crusader", 1, 9003),
        third(game, "Third", "Crusader", 1, 9004);
    game.server.queue.room = 3;
    const auto hunter = waits(9001);
    EXPECT_TRUE(TestPlayer::soon([&] { return hunter->all.back().otp != 0; }));
    TestEngine::frames(5);
    EXPECT_TRUE(first.client.IsConnected(false) && second.client.IsConnected(false)) << "one is enough";
}

// Otherwise a program that comes and goes would hold all places.
TEST_F(FullServer, WhoHangsUpWhenHeIsLetInHasNoPlaceForLong) {
    const TestPlayer hero(game, "Hunter", "Crusader", 9, 9003);
    game.server.queue.room = 2;
    const auto program = waits(9001);
    ASSERT_TRUE(TestPlayer::soon([&] { return program->all.back().otp != 0; }));
    // Instance is still the program's connection, as waits() was last called for it.
    GameClient::Instance->Disconnect(DisconnectType::Graceful);
    const auto next = waits(9002);
    EXPECT_EQ(next->all.back().waitingOrder, 1);
    EXPECT_TRUE(engine.until([&] { return next->all.back().otp != 0; }, 8));
    game.server.queue.room = 1;
    // One place for two accounts, and still the very first answer lets him in.
    EXPECT_NE(waits(9003)->all.back().otp, 0) << "who has played waits for no newcomer";
}

// The places of late players are free again long before they come. A program could come with thousands at
// once.
TEST_F(FullServer, LateOnesDoNotCrowdAFullServer) {
    const TestPlayer hero(game, "Hunter", "Crusader");
    GameClient& client = connectTo(game);
    const Heard<AuthToGameServer::Result> answers(client);
    AuthToGameServer late;
    late.userNid = 7;
    late.otp = 5;
    // The number serves twice: as the places there are and as the answers expected so far. With 1
    // the hero has the only place and the late one is turned away; with 2 the same request
    // succeeds.
    for (const std::size_t room : {1, 2}) {
        game.server.queue.room = static_cast<int32_t>(room);
        // Set anew in each round, so that the second request does not depend on what the refusal
        // did to the first otp.
        game.server.accounts.get(7)->expect(late.otp);
        NetMsgExtension::Request(late, client);
        ASSERT_TRUE(TestPlayer::soon([&] { return answers.all.size() == room; }));
        EXPECT_EQ(answers.all.back().errmsg, room == 1 ? "signin.full" : "");
    }
}

// Programs sign in by the thousand, and stay in the queue.
TEST_F(FullServer, GuestsLeaveConnectionsForOthers) {
    { const TestPlayer hero(game, "Hunter", "Crusader", 9, 9001); }
    game.server.queue.room = 0;
    std::vector<GameClient*> guests;
    for (uint64_t id = 9002; id < 9006; ++id) {
        waits(id);
        guests.push_back(GameClient::Instance);
    }
    // One less than are open now, so one of the four guests has to go.
    game.server.queue.connections = game.server.wire.connections() - 1;
    const auto left = [&](int count) {
        return TestPlayer::soon([&] {
            return std::ranges::count_if(guests, [](const auto* each) { return each->IsConnected(false); }) ==
                   count;
        });
    };
    EXPECT_TRUE(left(3));
    // The hunter's connection is one too many again, and another guest goes for it: 3 become 2.
    // The first guest stays, being next among them.
    EXPECT_EQ(waits(9001)->all.back().waitingOrder, 1);
    EXPECT_TRUE(left(2));
    EXPECT_TRUE(guests.front()->IsConnected(false)) << "he is the next one";
}

// Who has played leaves for nobody: a program would take all connections with one account.
TEST_F(FullServer, AnAccountHasFewConnections) {
    { const TestPlayer hero(game, "Hunter", "Crusader", 9, 9001); }
    game.server.queue.room = 0;
    std::vector<GameClient*> lines;
    for (int i = 0; i < 5; ++i) {
        // The first three lines get 1, 2 and 3. The fourth and fifth get 3 again, since an older
        // line of the account makes way for each, and the newest stays open.
        EXPECT_EQ(waits(9001)->all.back().waitingOrder, i < 3 ? i + 1 : 3);
        lines.push_back(GameClient::Instance);
    }
    const auto isOpen = [](const auto* each) { return each->IsConnected(false); };
    EXPECT_TRUE(TestPlayer::soon([&] { return std::ranges::count_if(lines, isOpen) == 3; }));
    EXPECT_TRUE(isOpen(lines.back()));
}

// A phone loses its connection in a tunnel, on the evening of an event.
TEST_F(FullServer, WhoLosesTheLineLosesNoPlaceOnAFullServer) {
    // Waits until the server has noticed the loss, or the next sign-in would meet the old
    // connection.
    const auto loses = [&](GameClient& client) {
        const std::size_t before = game.server.players.size();
        client.Disconnect(DisconnectType::Graceful);
        EXPECT_TRUE(TestPlayer::soon([&] { return game.server.players.size() < before; }));
    };
    const TestPlayer hero(game, "Hunter", "Crusader", 1, 9001);
    game.server.queue.room = 0;
    const auto first = waits(9002);
    // Kept now, because the next waits() makes another connection the current one.
    GameClient& firstClient = *GameClient::Instance;
    const auto second = waits(9003);
    EXPECT_EQ(second->all.back().waitingOrder, 2);
    loses(firstClient);
    EXPECT_TRUE(TestPlayer::soon([&] { return second->all.back().waitingOrder == 1; }));
    EXPECT_EQ(waits(9002)->all.back().waitingOrder, 1) << "he has waited longer";
    loses(hero.client);
    EXPECT_EQ(waits(9001)->all.back().waitingOrder, 1) << "he was playing";
    // Before him are now the one who was playing and the one who has waited longer.
    EXPECT_TRUE(TestPlayer::soon([&] { return second->all.back().waitingOrder == 3; }));

    // Lets everybody in, but nobody arrives. When the server is full again, 9003 still comes
    // before the new 9004.
    game.server.queue.room = 10;
    EXPECT_TRUE(TestPlayer::soon([&] { return second->all.back().otp != 0; }));
    game.server.queue.room = 0;
    const auto next = waits(9004);
    EXPECT_EQ(waits(9003)->all.back().waitingOrder, 1) << "he was let in, and has not arrived";
}

// A program comes and goes with thousands of guests.
TEST_F(FullServer, GuestsTakeNobodysPlaceWhoHasLostTheLine) {
    // With a single kept place, each further loss shows at once whom it drives out.
    game.server.queue.keptPlaces = 1;
    const auto loses = [&](GameClient& client) {
        const std::size_t before = game.server.players.size();
        client.Disconnect(DisconnectType::Graceful);
        EXPECT_TRUE(TestPlayer::soon([&] { return game.server.players.size() < before; }));
    };
    const TestPlayer archer(game, "Archer", "ShadowArrow", 9, 9002),
        hero(game, "Hunter", "Crusader", 9, 9001);
    loses(archer.client);
    loses(hero.client);
    game.server.queue.room = 0;
    waits(9002);
    waits(9003);
    // This is the connection of 9003, the last one made. As a guest he must not take the kept
    // place of the hunter, who therefore still comes before 9002.
    loses(*GameClient::Instance);
    EXPECT_EQ(waits(9001)->all.back().waitingOrder, 1) << "he was playing";
}

} // namespace
} // namespace game
