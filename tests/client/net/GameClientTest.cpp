/*
 * Runs a real GameClient against loopback servers and checks connecting, pings, timeouts, framing,
 * packet numbers, the pairing of replies and the use of a second, global server. Requests go out
 * through NetMsgExtension. What comes back reaches the receive filters, the callbacks of the
 * request and the Session, and most tests read the outcome from a log string in which the order of
 * the letters is the order of events. A test calls connect() before it counts packets, because the
 * client's own first ping is counted too. Tests that make a Session release it at the end, since
 * it is shared by the whole process.
 */
#include "client/net/GameClient.h"

#include <gmock/gmock.h>

#include "client/net/NetMsgExtension.h"
#include "client/net/SyncedTickProvider.h"
#include "client/net/session/Session.h"
#include "client/ui/windows/IMainUI.h"
#include "core/generic/EventLink.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Application.h"
#include "messages/base/ServerError.h"
#include "messages/character/Gathering.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/login/Ping.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/TimeSync.h"
#include "messages/pets/Pets.h"
#include "messages/rooms/DungeonQueue.h"
#include "server/LoopbackServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// Notes what it hears, like any manager that listens to the server.
class Listener : public Component, public Network::IReceiveFilter {
public:
    // One letter for each event: G or C for a connection to the global or the own server, D for
    // its end, m for a message, f for a fatigue notice that came by subscription. The fixture adds
    // an exclamation mark when a connection is reported lost.
    std::string log;

    void OnConnected(GameClient&, Network& network) override { log += network.isGlobalServer() ? "G" : "C"; }
    void OnDisconnected(GameClient&, Network&) override { log += "D"; }
    void OnMsg(const NetMsgResult& message) override {
        // Ping replies arrive at moments that no test chooses, so they would put stray letters
        // into the log.
        if (typeid(message) == typeid(NetMsg::Ping::Result)) return;
        log += "m";
        // This comes last because a hook may remove or destroy the listener.
        if (onMessage) onMessage();
    }
    void OnFatigue(const NetMsg::FatigueNotify&) { log += "f"; }
    std::function<void()> onMessage;
};

class GameClientTest : public testing::Test {
protected:
    GameClientTest() {
        // The filter is added twice on purpose of the check: the logs below still show one letter
        // per event, so a second registration has no effect.
        client.addReceiveFilter(listener);
        client.addReceiveFilter(listener);
    }

    void connect() {
        client.Connect(false, server.address());
        // On loopback the connection may be complete at once, so both states are fine here.
        EXPECT_TRUE(client.IsConnecting(false) || client.IsConnected(false));
        // The server must count exactly one connection, so an earlier one that it has not yet let
        // go of cannot be mistaken for the new one. Two more frames let the first messages pass.
        ASSERT_TRUE(engine.soon([this] { return client.IsConnected(false) && server.connections() == 1; }));
        engine.frames(2);
    }
    // Waits until the log ends like this.
    bool hears(const std::string& end) {
        // Compares the end alone, since the log keeps the letters of earlier connections in the
        // same test.
        return engine.soon([&] { return listener->log.ends_with(end); });
    }

    // The order matters. The listener is created in a scene that needs the engine, and the link
    // uses the listener, so it is declared last and is destroyed first.
    TestEngine engine;
    LoopbackServer server;
    GameClient& client = GameClient::CreateTestGameClient();
    Listener* listener = SceneObject::create("listener")->add<Listener>();
    const EventLink losses{GameClient::connectionLost, [this] { listener->log += "!"; }};
};

TEST_F(GameClientTest, ConnectsPingsAndHearsTheEnd) {
    connect();
    EXPECT_TRUE(hears("C"));
    EXPECT_TRUE(engine.soon([&] { return server.all<NetMsg::Ping>().size() == 1; }));
    // The first ping follows the connection directly, the second must come within 11 seconds. The
    // equality below also fails if there were more than two.
    engine.until([&] { return server.all<NetMsg::Ping>().size() == 2; }, 11);
    EXPECT_EQ(server.all<NetMsg::Ping>().size(), 2u);

    // The notice and the end are sent back to back. The message still has to be delivered, before
    // the disconnection and the report of the loss.
    server.send(NetMsg::FatigueNotify());
    server.hangUp();
    EXPECT_TRUE(hears("CmD!"));
    EXPECT_FALSE(client.IsConnected(false));

    connect();
    // While the application is paused, an end is not reported as a loss. A late exclamation mark
    // would also spoil the DCD that is awaited after the next connection.
    Application::paused(true);
    server.hangUp();
    EXPECT_TRUE(hears("!CD"));
    Application::paused(false);

    connect();
    client.Disconnect(DisconnectType::Graceful);
    EXPECT_TRUE(hears("DCD"));
    // Gives a late report of a loss three frames to show up.
    engine.frames(3);
    EXPECT_TRUE(hears("DCD")) << "nothing was lost";
}

TEST_F(GameClientTest, LeavesAServerThatFallsSilent) {
    connect();
    engine.wait(60);
    EXPECT_TRUE(client.IsConnected(false)) << "it answers each ping";
    server.silent = true;
    // Long enough for at least one ping to go unanswered.
    engine.wait(11);
    // One long frame must not count as 300 seconds of silence, because the client had no chance to
    // read during it.
    FrameLoop::step(300); // the player was elsewhere
    engine.frames(2);
    EXPECT_TRUE(client.IsConnected(false)) << "the answer may still be on its way";
    EXPECT_TRUE(engine.until([&] { return !client.IsConnected(false); }, 42));
    EXPECT_TRUE(hears("CD!"));
    // The reason is kept after the end, so a silent server can be told from one that hung up.
    EXPECT_EQ(client.GetLastError(false).value(), ETIMEDOUT);
}

TEST_F(GameClientTest, LeavesASilentServerThatItReachedInALongFrame) {
    // Here no reply has ever come, so the wait cannot be measured from the last one. It has to
    // start with the connection, and the long frame in which that was made must not use it up.
    server.silent = true;
    client.Connect(false, server.address());
    FrameLoop::step(300);
    ASSERT_TRUE(client.IsConnected(false));
    EXPECT_TRUE(engine.until([&] { return !client.IsConnected(false); }, 42));
}

TEST_F(GameClientTest, KeepsAServerThatNobodyPings) {
    connect();
    LoopbackServer global;
    client.Connect(true, global.address()); // which gets the pings
    ASSERT_TRUE(engine.soon([&] { return client.IsConnected(true) && global.received.size() == 1; }));
    // While this is set, requests go to the own server although the global one is connected.
    client.SetDisconnectingGlobalServer(true);
    NetMsgExtension::Request(NetMsg::AppPauseState()); // to its own server, which does not answer that
    client.SetDisconnectingGlobalServer(false);
    // The own server sends nothing for a minute and even owes a reply. As it gets no pings, its
    // silence is no sign that it is gone.
    engine.wait(60);
    EXPECT_TRUE(client.IsConnected(false));
}

// A request of any class that has a reply.
using Ask = NetMsg::Ping;

TEST_F(GameClientTest, PairsRepliesWithTheirRequests) {
    connect();
    std::vector<std::shared_ptr<NetMsgBase>> asked;
    // Returning null keeps the server quiet, so the test decides which request is answered and
    // when.
    server.answer<Ask>([](const Ask&) { return nullptr; });
    std::string log;
    const auto note = [&log](const std::string& what) {
        return [&log, what](const Ask::Result&) { log += what; };
    };
    const auto noteError = [&log](const ReqError& error) {
        log += EnumUtil<ReqErrorType>::ToString(error.errType) + (error.serverError ? "!" : "");
    };
    for (const char* name : {"a", "b", "c"}) NetMsgExtension::Request(Ask(), note(name), noteError);
    ASSERT_TRUE(engine.soon([&] { return server.received.size() == 4; })); // with its own ping

    // The client's own ping is number 0 in the list, so a, b and c are 1, 2 and 3. The replies go
    // to c and then a, and the error goes to b, which gives "ca" followed by the error.
    const auto reply = [&](std::size_t request) { server.send(Ask::Result(server.received[request].get())); };
    reply(3);
    reply(1);
    reply(1); // nobody waits for it any longer
    // An error names its request by the packet index instead of being built from it.
    NetMsg::ServerError error;
    error.reqPacketIdx = server.received[2]->packetIdx;
    server.send(error);
    EXPECT_TRUE(engine.soon([&] { return log == "caServerError!"; })) << log;
}

TEST_F(GameClientTest, ForgetsWhatTookTooLong) {
    connect();
    server.silent = true;
    std::string log;
    const auto reply = [&](const Ask::Result&) { log += "reply"; };
    const auto failed = [&](const ReqError& error) {
        log += EnumUtil<ReqErrorType>::ToString(error.errType);
    };
    // The limit is in milliseconds: nothing has happened after 1.9 seconds, and after 2.1 the
    // request has failed.
    NetMsgExtension::Request(Ask(), reply, failed, 2000);
    NetMsgExtension::Request(Ask(), reply, failed); // without a limit
    engine.wait(1.9f);
    EXPECT_EQ(log, "");
    engine.wait(0.2f);
    EXPECT_EQ(log, "TimeOut");
    // A new key settles the request that has no limit as well, and the packet numbers begin at 0
    // again.
    client.setAuthKey(7); // a new sign-in
    log.clear();
    engine.frames(2);
    EXPECT_EQ(log, "TimeOut") << "no reply comes to the other one";
    log.clear();
    NetMsgExtension::Request(Ask(), reply, failed);
    // A silent server still records what it receives.
    ASSERT_TRUE(engine.soon([&] { return server.received.back()->authKey == 7; }));
    EXPECT_EQ(server.received.back()->packetIdx, 0);
    // A reply is matched by its number, so this one ends the new request, which is number 0 too.
    server.send(Ask::Result(server.received[0].get())); // of the old sign-in, also number 0
    EXPECT_TRUE(engine.soon([&] { return log == "reply"; })) << log;
}

// The line is gone for longer than anybody waits, but does not end.
TEST_F(GameClientTest, SettlesWhatIsAnsweredTooLate) {
    connect();
    Session& session = Session::init();
    session.teamInfo = std::make_shared<TeamInfo>();
    // The reply carries 50 gold, which shows whether the result was applied even when no callback
    // runs.
    server.answer<Ask>([](const Ask& ask) {
        auto result = std::make_shared<Ask::Result>(&ask);
        result->points = std::vector<PointElem>{{RewardType::Gold, 50}};
        return result;
    });
    server.lag = 90; // frames: 3 seconds
    std::string log;
    // The request gives up after 2 seconds and the reply arrives after 3. Its callback is no
    // longer called, but the gold it brings still reaches the team.
    NetMsgExtension::Request(
        Ask(), [&](const Ask::Result&) { log += "reply"; }, [&](const ReqError&) { log += "too late"; },
        2000);
    EXPECT_TRUE(engine.until([&] { return session.teamInfo->getPoint(RewardType::Gold) == 50; }, 5));
    EXPECT_EQ(log, "too late");
    // The session outlives the test otherwise, and a later test relies on there being no
    // character.
    Session::release();
}

TEST_F(GameClientTest, WhatOneCharacterHasAskedForIsNotTheNextOnes) {
    connect();
    Session& session = Session::init();
    session.teamInfo = std::make_shared<TeamInfo>();
    server.answer<Ask>([](const Ask& ask) {
        auto result = std::make_shared<Ask::Result>(&ask);
        result->points = std::vector<PointElem>{{RewardType::Gold, 50}};
        return result;
    });
    bool answered = false;
    NetMsgExtension::Request(Ask(), [&](const Ask::Result&) { answered = true; });
    // The team is exchanged while the reply is on its way. The callback still runs, but the 50
    // gold must not go to the new team, which stays at 0.
    session.teamInfo = std::make_shared<TeamInfo>();
    EXPECT_TRUE(engine.soon([&] { return answered; }));
    EXPECT_EQ(session.teamInfo->getPoint(RewardType::Gold), 0);
    Session::release();
}

// Whoever ends the connection. Filters hear of it first: they may know what to do.
TEST_F(GameClientTest, TellsWhoWaitsThatTheConnectionIsLost) {
    const std::function<void()> ends[] = {[&] { server.hangUp(); },
                                          [&] { client.Disconnect(DisconnectType::Graceful); },
                                          [&] { client.Connect(false, server.address()); }};
    for (const auto& end : ends) {
        connect();
        // Silence keeps both requests open until the connection ends.
        server.silent = true;
        std::string log;
        const auto failed = [&](const ReqError&) {
            log += "lost ";
            // The new request is made while the waiting ones are being told, so it must not
            // disturb that round. Just the first failure asks again, or the requests would go on
            // without end.
            if (log == "lost ") NetMsgExtension::Request(Ask()); // it may ask again at once
        };
        NetMsgExtension::Request(
            Ask(), [](const Ask::Result&) {}, failed);
        NetMsgExtension::Request(
            Ask(), [](const Ask::Result&) {}, failed, 2000);
        engine.frames(2);
        EXPECT_EQ(log, "");
        end();
        EXPECT_TRUE(engine.soon([&] { return log == "lost lost "; })) << log;
        // Three seconds exceed the limit of the second request. Were it still on the list, it
        // would be reported again as timed out.
        engine.wait(3);
        EXPECT_EQ(log, "lost lost ");
        server.silent = false;
    }
}

TEST_F(GameClientTest, SendsWhatWasAskedBeforeTheConnection) {
    for (int32_t code : {1, 2, 3}) {
        Ask ask;
        ask.mobileCode = static_cast<uint32_t>(code);
        // There is no connection yet, so the requests have to wait in the client.
        NetMsgExtension::Request(ask);
    }
    connect();
    // Three requests and the client's ping. The requests leave first and in their order: codes 1,
    // 2, 3 carry the numbers 0, 1, 2.
    ASSERT_TRUE(engine.soon([&] { return server.received.size() == 4; }));
    for (std::size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(server.all<Ask>()[i]->mobileCode, i + 1);
        EXPECT_EQ(server.received[i]->packetIdx, static_cast<int32_t>(i));
    }
}

TEST_F(GameClientTest, HandsOverHalfAndDoubleFramesInOrder) {
    connect();
    // Both packets hold the same notice and are equally long, so the length of the second also
    // marks where the first one ends.
    auto bytes = server.packet(NetMsg::FatigueNotify());
    const auto second = server.packet(NetMsg::FatigueNotify());
    bytes.insert(bytes.end(), second.begin(), second.end());
    const std::span<const uint8_t> all = bytes;
    server.sendBytes(all.first(1));
    engine.frames(2);
    // For a packet of N bytes, 1 and then N - 2 have been sent, which is one byte short of a
    // message. Nothing may be heard yet. The last piece completes the first packet and brings the
    // whole second one.
    server.sendBytes(all.subspan(1, second.size() - 2));
    engine.frames(2);
    EXPECT_EQ(listener->log, "C");
    server.sendBytes(all.subspan(second.size() - 1));
    EXPECT_TRUE(hears("Cmm"));
}

TEST_F(GameClientTest, ClosesOnWhatIsNoMessage) {
    // Neither sequence can be read as a message. The client then ends the connection itself, which
    // counts as a loss, and writes to the log.
    const std::vector<uint8_t> cases[] = {{3, 0, 0, 0}, {0, 0}};
    for (const auto& bytes : cases) {
        LogCapture logs;
        connect();
        server.sendBytes(bytes);
        EXPECT_TRUE(hears("CD!"));
        EXPECT_FALSE(logs.lines().empty());
    }
}

TEST_F(GameClientTest, DropsADamagedFrameAndGoesOn) {
    connect();
    LogCapture logs;
    auto damaged = server.packet(NetMsg::FatigueNotify());
    // Flipping one bit leaves the length as it was, so the client can skip this frame and find the
    // start of the next one. That is why the connection survives here, unlike in the test above.
    damaged.back() ^= 1;
    server.sendBytes(damaged);
    engine.frames(2);
    EXPECT_EQ(listener->log, "C");
    EXPECT_THAT(logs.lines(), testing::Contains(testing::HasSubstr(
                                  "rule=Checksum, sessionIdx=, inbound=True, stream=[MEMORYSTREAM: ")));
    server.send(NetMsg::FatigueNotify());
    EXPECT_TRUE(hears("Cm"));
}

TEST_F(GameClientTest, OfAReplacedConnectionNothingIsHeard) {
    connect();
    const auto bytes = server.packet(NetMsg::FatigueNotify());
    // These bytes belong to the old connection. If they were kept, the first message of the new
    // one would be read as their continuation.
    server.sendBytes(std::span(bytes).first(5)); // half a frame
    engine.frames(2);
    client.Connect(false, server.address());
    // The log holds two connections and neither a D nor an exclamation mark: replacing a
    // connection is not announced as its end.
    ASSERT_TRUE(engine.soon([&] { return server.connections() == 1 && listener->log == "CC"; }))
        << listener->log;
    server.send(NetMsg::FatigueNotify());
    EXPECT_TRUE(hears("CCm"));
}

TEST_F(GameClientTest, NumbersPacketsByConnectionAndRequestsByClient) {
    connect();
    LoopbackServer global;
    client.Connect(true, global.address());
    ASSERT_TRUE(engine.soon([&] { return client.IsConnected(true) && global.received.size() == 1; }));
    // The ping to the own server took number 0, so the ping to the global one gets 1.
    EXPECT_EQ(global.received[0]->packetIdx, 1) << "one count for both connections";

    client.DisconnectWithGlobalServer();
    client.Disconnect(DisconnectType::Graceful);
    ASSERT_TRUE(engine.soon([&] { return server.connections() == 0; }));
    connect(); // the server takes only packets that are numbered from 0 again
    ASSERT_TRUE(engine.soon([&] { return server.received.size() == 2; }));
    // The request number goes on from 0 and 1 to 2, although the packets on the new connection are
    // numbered afresh.
    EXPECT_EQ(server.received[1]->packetIdx, 2);

    // A second client keeps its own count, so its first ping is number 0.
    auto* other = SceneObject::create("other")->add<GameClient>();
    other->Init();
    other->Connect(false, server.address());
    ASSERT_TRUE(engine.soon([&] { return server.received.size() == 3; }));
    EXPECT_EQ(server.received[2]->packetIdx, 0);
}

TEST_F(GameClientTest, ARequestEndsWhateverIsOddAboutItsReply) {
    connect();
    // Either callback counts, since what matters is that the request ends, not how.
    int ended = 0;
    const auto reply = [&](const Ask::Result&) { ++ended; };
    const auto failed = [&](const ReqError&) { ++ended; };
    server.answer<Ask>([](const Ask& ask) {
        auto result = std::make_shared<Ask::Result>(&ask);
        result->points = std::vector<PointElem>{{RewardType::Gold, 50}}; // there is no character
        return result;
    });
    NetMsgExtension::Request(Ask(), reply, failed);
    EXPECT_TRUE(engine.soon([&] { return ended == 1; }));
    // Notices that concern a character must do no harm while there is none. The requests below
    // show that the client goes on.
    server.send(NetMsg::FatigueNotify());
    server.send(NetMsg::DungeonTicketUsedNotify());

    // Texts with a known beginning but with parts that are missing, superfluous, not numbers or
    // negative, besides an empty one. Reading them must not keep the request from ending.
    const char* texts[] = {"",          "contentlocked.",  "contentlocked.Pet", "contentlocked.x.y.z",
                           "chatlock.", "chatlock.many.1", "chatlock.3.-1",     "DisconnectByDuplicated"};
    for (const char* text : texts) {
        server.answer<Ask>([text](const Ask& ask) {
            auto error = std::make_shared<NetMsg::ServerError>();
            error->reqPacketIdx = ask.packetIdx;
            error->msg = text;
            return error;
        });
        ended = 0;
        NetMsgExtension::Request(Ask(), reply, failed);
        EXPECT_TRUE(engine.soon([&] { return ended == 1; })) << text;
    }
}

TEST_F(GameClientTest, DevelopersReadWhatArrivesButNoSecrets) {
    connect();
    // The switch is static, so it is turned off again before the file is read.
    Network::PacketLog = true;
    NetMsg::SelectGameServer::Result place;
    place.gameServerAddr = "game:1";
    place.otp = 123'456'789;
    server.send(place);
    EXPECT_TRUE(hears("m"));
    Network::PacketLog = false;
    const std::string log = FileUtil::readText(Folders::working / "packetlogs.txt");
    // Finding the address shows that the message was logged at all. Without that, the missing
    // password would prove nothing.
    EXPECT_NE(log.find(R"("gameServerAddr":"game:1")"), log.npos) << log;
    EXPECT_EQ(log.find("123456789"), log.npos) << log;
}

TEST_F(GameClientTest, EverybodyHearsOfAMessageWhoeverLeavesOrFails) {
    connect();
    auto* second = SceneObject::create("second")->add<Listener>();
    auto* third = SceneObject::create("third")->add<Listener>();
    client.addReceiveFilter(second);
    client.addReceiveFilter(third);
    client.SubscribePacket(second, &Listener::OnFatigue, true);
    // Subscribed twice, yet a single f follows each m in the log below.
    client.SubscribePacket(third, &Listener::OnFatigue, true);
    client.SubscribePacket(third, &Listener::OnFatigue, true);
    // The first listener leaves during the delivery, and the second destroys its object and
    // throws. The third stands behind both and must still hear this message and the next.
    listener->onMessage = [&] { client.removeReceiveFilter(listener); };
    second->onMessage = [&] {
        second->object()->destroyNow();
        throw Exception("failed");
    };
    LogCapture logs;
    server.send(NetMsg::FatigueNotify());
    EXPECT_TRUE(engine.soon([&] { return third->log == "mf"; })) << third->log;
    server.send(NetMsg::FatigueNotify());
    EXPECT_TRUE(engine.soon([&] { return third->log == "mfmf"; })) << third->log;
    // It heard the message during which it left, but not the second one.
    EXPECT_EQ(listener->log, "Cm");
}

TEST_F(GameClientTest, TheGlobalServerTakesAllRequestsWhileItIsThere) {
    connect();
    LoopbackServer global;
    client.Connect(true, global.address());
    ASSERT_TRUE(engine.soon([&] { return client.IsConnected(true) && global.received.size() == 1; }));
    NetMsgExtension::Request(Ask());
    // The global server had its ping before, so the request is its second message.
    EXPECT_TRUE(engine.soon([&] { return global.received.size() == 2; }));

    // Announces that the client means to leave, so its end is neither noted with a D nor reported
    // as a loss.
    client.SetDisconnectingGlobalServer(true);
    client.DisconnectWithGlobalServer();
    engine.frames(3);
    EXPECT_EQ(listener->log, "CG") << "the client itself left";
    // The own server may have got pings in the meantime, so the test compares with the present
    // count.
    const std::size_t before = server.received.size();
    NetMsgExtension::Request(Ask());
    EXPECT_TRUE(engine.soon([&] { return server.received.size() == before + 1; }));

    client.Connect(true, global.address());
    ASSERT_TRUE(engine.soon([&] { return client.IsConnected(true); }));
    // Connecting to the own server again drops the global one at once, without a frame in between.
    client.Connect(false, server.address());
    EXPECT_FALSE(client.IsConnected(true)) << "it would take the new sign-in too";
}

// Notes the gold that players see.
class GoldBar : public Component, public IMainUI {
public:
    // A copy taken when the client asks for a refresh, so it shows the right sum if the refresh
    // comes after the change.
    int64_t gold = 0;
    void refreshPoints() override { gold = Session::getTeamInfo()->getPoint(RewardType::Gold); }
};

TEST_F(GameClientTest, TheCharacterFollowsWhatTheServerSays) {
    connect();
    auto* const bar = listener->object()->add<GoldBar>();
    IMainUI::instance = bar;
    Session& session = Session::init();
    session.teamInfo = std::make_shared<TeamInfo>();
    session.teamInfo->setPoint(RewardType::Gold, 100);
    server.answer<Ask>([](const Ask& ask) {
        auto result = std::make_shared<Ask::Result>(&ask);
        // The points are changes and not totals: 100 + 50 - 20 + 0 = 130.
        result->points =
            std::vector<PointElem>{{RewardType::Gold, 50}, {RewardType::Gold, -20}, {RewardType::Gold, 0}};
        return result;
    });
    int64_t seen = 0;
    // The callback reads the team itself, so the points must be applied before it is called.
    NetMsgExtension::Request(
        Ask(), [&](const Ask::Result&) { seen = session.teamInfo->getPoint(RewardType::Gold); });
    EXPECT_TRUE(engine.soon([&] { return seen == 130; })) << seen;
    EXPECT_EQ(bar->gold, 130);

    NetMsg::FatigueNotify fatigue;
    fatigue.battleFatigue = 0.5f;
    fatigue.resrcFatigueSpeed = 2;
    server.send(fatigue);
    EXPECT_TRUE(engine.soon([&] { return session.teamInfo->team.battleFatigue == 0.5f; }));
    EXPECT_EQ(session.resrcFatigueSpeed, 2);

    const auto reward = std::make_shared<RewardInfo>();
    reward->points.edit().Add(RewardType::Gold, 1000);
    NetMsg::CheatReward::Result cheat;
    // The same reward is listed twice and counts twice: 130 + 2 * 1000 = 2130.
    cheat.rewards = std::vector{reward, reward};
    // The working folder belongs to the whole process, so it is put back afterwards.
    const std::filesystem::path before = std::filesystem::current_path();
    std::filesystem::current_path(engine.device.folder.path); // where the draws are noted
    server.send(cheat);
    EXPECT_TRUE(engine.soon([&] { return session.teamInfo->getPoint(RewardType::Gold) == 2130; }));
    std::filesystem::current_path(before);
    Session::release();
}

TEST_F(GameClientTest, FollowsTheServersClock) {
    const TestClock device(TestClock::utc(2026, 1, 1)); // and puts its clock back at the end
    connect();
    // That many days lead to the year 2021, while the device says 2026. The checks can succeed
    // only with the server's time.
    const int64_t serverTick = DateTimeOffset::ticksPerDay * 738'000; // far from this device's clock
    server.answer<NetMsg::TimeSync>([=](const NetMsg::TimeSync& sync) {
        auto result = std::make_shared<NetMsg::TimeSync::Result>(&sync);
        // The client's own tick is sent back with the reply, next to the server's.
        result->clienttick = sync.clienttick;
        result->servertick = serverTick;
        result->testTick = 5;
        return result;
    });
    // The provider must be there before the sync is asked for, as the test waits until it is the
    // one in use.
    listener->object()->add<SyncedTickProvider>();
    GameClient::DoTimeSync(client, 0);
    ASSERT_TRUE(engine.soon([] { return TimeUtil::GetTickProvider() == SyncedClock::instance(); }));
    EXPECT_EQ(TimeUtil::NowTicks(), serverTick + 5);

    // At 30 frames a second, 75 frames are 2.5 seconds. The test tick of 5 is far too small to
    // matter here.
    engine.frames(75);
    EXPECT_NEAR(TimeUtil::TickToSeconds(TimeUtil::NowTicks() - serverTick), 2.5f, 0.01f);
    NetMsg::TimeSync::TestTickNotify hour;
    // The new test tick takes effect without another sync and moves the clock ahead by an hour.
    hour.testTick = DateTimeOffset::ticksPerHour;
    server.send(hour);
    EXPECT_TRUE(engine.soon([&] { return TimeUtil::NowTicks() > serverTick + hour.testTick; }));
}

// The routine keeps a reference to the log, so the caller's string must live until it is done.
Routine asks(std::string& log) {
    const auto note = [&log](const Ask::Result&) { log += "reply "; };
    // The routine sleeps here until the reply has come, and the callback runs before it goes on.
    // Hence "reply" stands before "done".
    co_await NetMsgExtension::RequestRoutine(Ask(), note);
    log += "done";
}

TEST_F(GameClientTest, ARoutineGoesOnWithTheReply) {
    connect();
    std::string log;
    listener->start(asks(log));
    EXPECT_TRUE(engine.soon([&] { return log == "reply done"; })) << log;
}

} // namespace
} // namespace game
