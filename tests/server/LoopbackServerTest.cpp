/*
 * Runs a game server and a web server on loopback sockets and checks how they treat slow, silent,
 * babbling and very numerous peers. In the first group the fixture connects one genuine client, so
 * the expected number of connections is often that of the strangers plus one. Strangers are bare
 * sockets that neither read nor write until a test tells them to. A test acts on the sockets, runs
 * frames until a condition holds or its time is up, and then looks at both ends. Limits on open
 * files hold for the whole process, so a test that changes them puts the old ones back.
 */
#include "server/LoopbackServer.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/socket.h>

#include "client/net/NetMsgExtension.h"
#include "core/text/NumberText.h"
#include "messages/login/Ping.h"
#include "messages/login/SelectTeam.h"
#include "server/Work.h"
#include "server/web/WebServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// Sums payload bytes instead of counting messages, so that a lost or shortened piece shows in the
// total. Results of another type fail the cast and leave the sum alone.
class Counter : public Object, public Network::IReceiveFilter {
public:
    std::size_t bytes = 0;
    void OnMsg(const NetMsgResult& message) override {
        const auto* const piece = dynamic_cast<const NetMsg::SelectTeam::ResultTeamInfo*>(&message);
        if (piece) bytes += piece->buf.size();
    }
};

// Whoever has found the port.
class Stranger {
public:
    explicit Stranger(const std::string& address) : socket_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        const auto port = parse<uint16_t>(address.substr(address.find(':') + 1));
        const sockaddr_in to{
            .sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        const timeval patience{.tv_usec = 200'000}; // the system would try for minutes
        // On Linux this timeout bounds connect() as well as send(), so it has to be set before
        // connecting. A connection that is not taken up within 0.2 s fails the expectation below.
        setsockopt(socket_.get(), SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
        EXPECT_EQ(connect(socket_.get(), reinterpret_cast<const sockaddr*>(&to), sizeof to), 0);
    }
    void say(const std::string& bytes) const {
        // Without MSG_NOSIGNAL, writing to a connection that the server has closed would raise
        // SIGPIPE and end the whole test program.
        send(socket_.get(), bytes.data(), bytes.size(), MSG_NOSIGNAL);
    }
    // How many bytes have come, 0 when the server has left him, -1 for none yet.
    ssize_t hear() const {
        char bytes[1000];
        // Returns at once, so it can be polled between frames. What is read is gone for the next
        // call, and one call yields 1000 bytes at most.
        const ssize_t count = recv(socket_.get(), bytes, sizeof bytes, MSG_DONTWAIT);
        // A socket closed with unread input answers with a reset instead of an orderly end, so
        // both count as having left.
        return count < 0 && errno == ECONNRESET ? 0 : count;
    }

private:
    const FileDescriptor socket_;
};

class LoopbackServerTest : public testing::Test {
protected:
    // The filter is in place before the client connects, so that it misses nothing. ASSERT_TRUE
    // cannot stand in a constructor, as it returns from the function.
    LoopbackServerTest() {
        client.addReceiveFilter(&counter);
        client.Connect(false, server.address());
        EXPECT_TRUE(engine.soon([&] { return client.IsConnected(false) && server.connections() == 1; }));
    }

    // Members are built in this order and destroyed in reverse, so the engine is there before the
    // server and outlives it.
    TestEngine engine;
    LoopbackServer server;
    GameClient& client = GameClient::CreateTestGameClient();
    Counter counter;
};

TEST_F(LoopbackServerTest, LosesNothingWhenTheSocketIsFull) {
    NetMsg::SelectTeam::ResultTeamInfo piece;
    piece.buf = std::vector<uint8_t>(60000, 7);
    constexpr std::size_t count = 80; // more than the system keeps for a connection
    for (std::size_t i = 0; i < count; ++i) server.send(piece);
    // 80 pieces of 60,000 bytes make 4,800,000. If time runs out, the comparison below fails and
    // shows both totals, which this result could not.
    engine.soon([&] { return counter.bytes == count * piece.buf.size(); });
    EXPECT_EQ(counter.bytes, count * piece.buf.size());
}

TEST_F(LoopbackServerTest, ARequestKnowsItsConnectionWhileThatLasts) {
    ASSERT_TRUE(engine.soon([&] { return !server.all<NetMsg::Ping>().empty(); }));
    // A reference to the stored request, not a copy: received must not be cleared while the test
    // still looks at its session.
    const NetMsgBase& request = *server.received.back();
    ASSERT_TRUE(request.session);
    NetMsg::SelectTeam::ResultTeamInfo piece;
    piece.buf = std::vector<uint8_t>{1, 2, 3};
    request.session->Send(piece);
    EXPECT_TRUE(engine.soon([&] { return counter.bytes == 3; }));
    client.Disconnect(DisconnectType::Graceful);
    EXPECT_TRUE(engine.soon([&] { return server.connections() == 0; }));
    // The session becomes null once the server has noticed the departure, hence the wait before.
    // Whoever keeps a request for later has to check this before he answers.
    EXPECT_EQ(request.session, nullptr);
}

TEST_F(LoopbackServerTest, WhatIsSaidInAFrameLeavesTogether) {
    const Stranger listener(server.address());
    ASSERT_TRUE(engine.soon([&] { return server.connections() == 2; }));
    const std::size_t size = server.packet(NetMsg::Ping::Result()).size();
    for (int i = 0; i < 3; ++i) server.send(NetMsg::Ping::Result());
    // -1, not 0: the listener is still connected, but none of the three packets has been sent yet.
    EXPECT_EQ(listener.hear(), -1);
    engine.frames(1);
    // One call to hear() has to find all three, which works as long as they fit into its 1000
    // bytes together.
    EXPECT_EQ(listener.hear(), 3 * size);
}

// --- Strangers ---

TEST_F(LoopbackServerTest, IsDeafToWhoeverTalksNonsense) {
    const LogCapture log;
    const Stranger stranger(server.address());
    std::string nonsense;
    // The braces append four characters, zeros included. A string literal would end at the first
    // zero.
    for (int i = 0; i < 10'000; ++i) nonsense += {4, 0, 0, 0};
    stranger.say(nonsense);
    EXPECT_TRUE(engine.soon([&] { return stranger.hear() == 0; }));
    EXPECT_LT(log.lines().size(), 10u) << "the first packet was enough";
    EXPECT_EQ(server.connections(), 1u);
}

TEST_F(LoopbackServerTest, ListensToEachForAWhile) {
    // Pings that came while connecting would otherwise count towards the 250.
    server.received.clear();
    for (int i = 0; i < 250; ++i) NetMsgExtension::Request(NetMsg::Ping(), client);
    std::size_t heard = 0, most = 0;
    EXPECT_TRUE(engine.soon([&] {
        // Each check takes what has arrived since the last one and empties the list, so most is
        // the largest batch and heard the sum. With at most 100 in a batch, 250 requests need
        // three or more.
        most = std::max(most, server.received.size());
        heard += server.received.size();
        server.received.clear();
        return heard >= 250;
    }));
    EXPECT_LE(most, 100u);
}

// Each may be late with a part of what was said, but thousands would fill the memory.
TEST_F(LoopbackServerTest, KeepsSoMuchForAllWhoDoNotRead) {
    NetMsg::SelectTeam::ResultTeamInfo piece;
    piece.buf = std::vector<uint8_t>(60000, 7);
    const auto packet = server.packet(piece);
    constexpr std::size_t most = 200;
    std::vector<std::unique_ptr<Stranger>> idlers;
    // Ends at 200 idlers, which fails the test, or as soon as somebody is missing: with three
    // idlers there have to be four connections, the client's included.
    while (idlers.size() < most && server.connections() == idlers.size() + 1) {
        idlers.push_back(std::make_unique<Stranger>(server.address()));
        ASSERT_TRUE(engine.soon([&] { return server.connections() == idlers.size() + 1; }));
        // 32 packets of 60,000 bytes are 1.92 MB of payload in each round, and the idlers read
        // none of it.
        for (int i = 0; i < 32; ++i) server.sendBytes(packet);
        TestEngine::frames(2);
    }
    EXPECT_LT(idlers.size(), most);
    EXPECT_TRUE(client.IsConnected(false));
}

// Who comes into a full field has more to read than each of them, for a moment.
TEST_F(LoopbackServerTest, IdlersDriveNobodyOut) {
    NetMsg::SelectTeam::ResultTeamInfo piece;
    piece.buf = std::vector<uint8_t>(60000, 7);
    const auto packet = server.packet(piece);
    std::vector<std::unique_ptr<Stranger>> all;
    // A failed ASSERT_TRUE in here leaves only this lambda, and the test goes on after the call.
    const auto come = [&](int packets) {
        all.push_back(std::make_unique<Stranger>(server.address()));
        ASSERT_TRUE(engine.soon([&] { return server.connections() == all.size() + 1; }));
        for (int i = 0; i < packets; ++i) server.sendBytes(packet);
        TestEngine::frames(1);
    };
    std::vector<uint64_t> gone;
    server.left.add([&](const Connection& each) { gone.push_back(each.id()); });
    for (int i = 0; i < 50; ++i) come(22);
    // The 50 idlers with their 22 packets a round have to fit in, or the newcomer below would
    // prove nothing.
    ASSERT_TRUE(gone.empty());
    engine.wait(2);
    come(130);
    TestEngine::frames(3);
    ASSERT_FALSE(gone.empty());
    // The client and 51 strangers make 52 connections. With ids counted from 1 the newcomer has
    // 52, so a first victim of 51 or less was there before him.
    EXPECT_LE(gone.front(), all.size()) << "it is not the last one";
}

TEST_F(LoopbackServerTest, KeepsSoMuchOfAllWhoDoNotEnd) {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    // A process may raise its soft limit up to the hard one. Both ends of each connection are open
    // in this process, so 1500 talkers need 3000 files.
    const rlimit many{files.rlim_max, files.rlim_max};
    setrlimit(RLIMIT_NOFILE, &many);
    NetMsg::SelectTeam::ResultTeamInfo piece;
    piece.buf = std::vector<uint8_t>(60000, 7);
    const auto packet = server.packet(piece);
    // Everything but the last byte: the server has to keep nearly 60,000 bytes for each talker, as
    // the packet is never complete.
    const std::string half(packet.begin(), packet.end() - 1);
    constexpr std::size_t most = 1500;
    std::vector<std::unique_ptr<Stranger>> talkers;
    const auto areAllThere = [&] { return server.connections() == talkers.size() + 1; };
    while (talkers.size() < most && engine.soon(areAllThere)) {
        for (int i = 0; i < 20; ++i) {
            talkers.push_back(std::make_unique<Stranger>(server.address()));
            talkers.back()->say(half);
        }
        TestEngine::frames(2);
        // When all are there, the count is one above the number of talkers. This leaves the loop
        // when two or more are missing, and a single one is left to the check in the loop's head.
        if (server.connections() < talkers.size()) break;
    }
    EXPECT_LT(talkers.size(), most);
    EXPECT_TRUE(client.IsConnected(false));
    talkers.clear();
    setrlimit(RLIMIT_NOFILE, &files);
}

// The client says something every 10 s.
TEST_F(LoopbackServerTest, WhoHasSignedInStaysWhileHeTalks) {
    ASSERT_TRUE(engine.soon([&] { return !server.all<NetMsg::Ping>().empty(); }));
    // The cast is unchecked, so the session has to be a Connection. The wait above makes sure that
    // there is a request to take it from.
    static_cast<Connection&>(*server.received.back()->session).isSignedIn = true;
    // For somebody signed in this is not simply the silence allowed in seconds: with 2 he outlasts
    // the client's pauses of 10 s, with 0.5 below he is gone within 11 s.
    server.patience = 2;
    engine.wait(60);
    // One single step of 600 s gives the client no chance to speak in between, so it must not
    // count as his silence.
    FrameLoop::step(600); // the program stood still, and the client with it
    engine.wait(1);
    EXPECT_EQ(server.connections(), 1u);
    server.patience = 0.5;
    engine.wait(11);
    EXPECT_EQ(server.connections(), 0u);
}

TEST_F(LoopbackServerTest, HasRoomForThoseWhoSignIn) {
    server.patience = 5;
    // Nobody has signed in here. After 4 s of the 5 he is still there, after 6 s he is not.
    engine.wait(4);
    EXPECT_EQ(server.connections(), 1u);
    engine.wait(2);
    EXPECT_EQ(server.connections(), 0u);

    // Even without any patience the idler below is let in and stays until files run short.
    server.patience = 0;
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    // dup() returns the lowest free number, which shows how far the files in use reach. If it is
    // 12, the limit becomes 32 and the numbers 13 to 31 are left.
    const FileDescriptor last(dup(0));
    const rlimit few{static_cast<rlim_t>(last.get()) + 20, files.rlim_max};
    setrlimit(RLIMIT_NOFILE, &few);
    const Stranger late(server.address());
    // There is no other connection that could make room for him, so he is the one who has to go.
    EXPECT_TRUE(engine.soon([&] { return late.hear() == 0; })) << "the server needs files for itself";
    setrlimit(RLIMIT_NOFILE, &files);

    const Stranger idler(server.address());
    ASSERT_TRUE(engine.soon([&] { return server.connections() == 1; }));
    setrlimit(RLIMIT_NOFILE, &few);
    const Stranger next(server.address());
    EXPECT_TRUE(engine.soon([&] { return idler.hear() == 0; })) << "he makes room";
    // Still connected: the idler was given up for him.
    EXPECT_EQ(next.hear(), -1);
    setrlimit(RLIMIT_NOFILE, &files);
}

// Without a free file the server could not open its accounts.
TEST_F(LoopbackServerTest, HasFilesForItselfHoweverManyCome) {
    std::vector<std::unique_ptr<Stranger>> crowd;
    // All connect before the limit falls, so their own ends are open already and only the server's
    // ends have to fit under it.
    for (int i = 0; i < 200; ++i) crowd.push_back(std::make_unique<Stranger>(server.address()));
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    const rlimit few{static_cast<rlim_t>(FileDescriptor(dup(0)).get()) + 100, files.rlim_max};
    setrlimit(RLIMIT_NOFILE, &few);
    int32_t gone = 0, withoutFiles = 0;
    server.left.add([&](const Connection&) {
        ++gone;
        // Tries for a file at the very moment when somebody leaves. A negative number means that
        // the server had used up the last one.
        if (FileDescriptor(dup(0)).get() < 0) ++withoutFiles;
    });
    // The limit leaves about 100 new files for 200 strangers, so about half of them have to go.
    EXPECT_TRUE(engine.soon([&] { return gone >= 100; }));
    EXPECT_EQ(withoutFiles, 0);
    setrlimit(RLIMIT_NOFILE, &files);
}

// As after a restart.
TEST_F(LoopbackServerTest, ACrowdMayComeAtOnce) {
    std::vector<std::unique_ptr<Stranger>> crowd;
    // No frame runs in between, so the system has to hold the whole crowd until the server takes
    // them in.
    for (int i = 0; i < 100; ++i) crowd.push_back(std::make_unique<Stranger>(server.address()));
    EXPECT_TRUE(engine.soon([&] { return server.connections() == crowd.size() + 1; }));
}

// Payments and photos go to this server, also while strangers hold connections to it.
TEST(WebServerTest, AnswersWhoeverElseIsConnected) {
    const TestEngine engine;
    WebServer server;
    server.open(0, 1000, [](const WebServer::Request&) { return WebServer::Reply{"text/plain", "OK"}; });
    // Leaves "host:port", as a Stranger needs it. With the scheme, the first colon would be the
    // one after "http".
    const std::string address = server.address().substr(std::string_view("http://").size());
    std::vector<std::unique_ptr<Stranger>> idlers;
    for (int i = 0; i < 50; ++i) {
        idlers.push_back(std::make_unique<Stranger>(address));
        TestEngine::frames(1);
    }
    const Stranger payer(address);
    payer.say("GET / HTTP/1.1\r\n\r\n");
    bool isAnswered = false;
    // hear() uses up the answer, so a later call could return -1 again. The flag keeps the first
    // success and stops further reading.
    EXPECT_TRUE(TestEngine::until([&] { return isAnswered = isAnswered || payer.hear() > 0; }, 1));
}

// An event begins, and all want to see each other's pictures.
TEST(WebServerTest, AnswersAllWhoAskAtOnce) {
    const TestEngine engine;
    WebServer server;
    std::size_t answered = 0;
    server.open(0, 1000, [&](const WebServer::Request&) {
        // Books 5 ms of work for each answer without sleeping, 0.4 s for all 80.
        Work::waited += 0.005;
        return WebServer::Reply{"text/plain", "OK"};
    });
    const std::string address = server.address().substr(std::string_view("http://").size());
    std::vector<std::unique_ptr<Stranger>> crowd;
    for (int i = 0; i < 80; ++i) {
        crowd.push_back(std::make_unique<Stranger>(address));
        crowd.back()->say("GET / HTTP/1.1\r\n\r\n");
    }
    EXPECT_TRUE(TestEngine::until(
        [&] {
            // Whoever is answered is removed, so nobody counts twice. Whoever is dropped without
            // an answer stays in the crowd, and the time runs out.
            answered += std::erase_if(crowd, [](const auto& each) { return each->hear() > 0; });
            return crowd.empty();
        },
        5));
    EXPECT_EQ(answered, 80u);
}

// A program connects as fast as it can, and he would wait behind thousands.
TEST(WebServerTest, SendsNonsenseAwayAtOnce) {
    const TestEngine engine;
    WebServer server;
    server.open(0, 1000, [](const WebServer::Request&) { return WebServer::Reply{"text/plain", "OK"}; });
    const std::string address = server.address().substr(std::string_view("http://").size());
    std::vector<std::unique_ptr<Stranger>> crowd;
    for (int i = 0; i < 300; ++i) {
        crowd.push_back(std::make_unique<Stranger>(address));
        crowd.back()->say("\r\n\r\n");
    }
    const Stranger payer(address);
    payer.say("GET / HTTP/1.1\r\n\r\n");
    // 301 connections in 15 frames: at twenty a frame the payer, who came last, would not be
    // reached.
    TestEngine::frames(15);
    EXPECT_GT(payer.hear(), 0);
}

// All would wait while it is read, and fifty programs may send one each.
TEST(WebServerTest, ReadsNoLongHeads) {
    const TestEngine engine;
    WebServer server;
    server.open(0, 100'000, [](const WebServer::Request&) { return WebServer::Reply{"text/plain", "OK"}; });
    const Stranger program(server.address().substr(std::string_view("http://").size()));
    std::string request = "POST / HTTP/1.1\r\n";
    // 30,000 bytes of tiny header lines, and the empty line that would end the head never comes.
    for (int i = 0; i < 10'000; ++i) request += "a:\n";
    program.say(request); // and never ends
    bool isAnswered = false;
    EXPECT_TRUE(TestEngine::until([&] { return isAnswered = isAnswered || program.hear() > 0; }, 1));
}

// Whoever sends pictures without end would drive out all who pay, before they are heard.
TEST(WebServerTest, HearsShortRequestsFirst) {
    const TestEngine engine;
    WebServer server;
    int longOnes = 0;
    server.open(0, 1000, [&](const WebServer::Request& request) {
        // Only requests with a body count and cost time, so longOnes tells how many pictures were
        // served before the payer.
        longOnes += request.body.empty() ? 0 : 1;
        Work::waited += request.body.empty() ? 0 : 0.005;
        return WebServer::Reply{"text/plain", "OK"};
    });
    const std::string address = server.address().substr(std::string_view("http://").size());
    const std::string picture = "POST / HTTP/1.1\r\nContent-Length: 900\r\n\r\n" + std::string(900, 'a');
    std::vector<std::unique_ptr<Stranger>> crowd;
    for (int i = 0; i < 45; ++i) {
        crowd.push_back(std::make_unique<Stranger>(address));
        crowd.back()->say(picture);
        // Nine frames for 45 pictures, so that some are already being served while others still
        // arrive.
        if (i % 5 == 0) TestEngine::frames(1);
    }
    const Stranger payer(address);
    payer.say("GET / HTTP/1.1\r\n\r\n");
    bool isAnswered = false;
    EXPECT_TRUE(TestEngine::until([&] { return isAnswered = isAnswered || payer.hear() > 0; }, 5));
    EXPECT_LT(longOnes, 20);
}

// A picture may take it long to look at, and any guest sends as many as he likes.
TEST(WebServerTest, LeavesThePlayersMostOfTheTime) {
    const TestEngine engine;
    WebServer server;
    int answered = 0;
    server.open(0, 1000, [&](const WebServer::Request&) {
        Work::waited += 0.02;
        ++answered;
        return WebServer::Reply{"text/plain", "OK"};
    });
    const std::string address = server.address().substr(std::string_view("http://").size());
    std::vector<std::unique_ptr<Stranger>> crowd;
    // All are connected before the first one asks, so the 20 requests arrive together and only the
    // answering is measured.
    for (int i = 0; i < 20; ++i) {
        crowd.push_back(std::make_unique<Stranger>(address));
        TestEngine::frames(1);
    }
    for (const auto& each : crowd) each->say("GET / HTTP/1.1\r\n\r\n");
    TestEngine::frames(20);
    // Ten answers would be 0.2 s of booked work within 20 frames.
    EXPECT_LT(answered, 10);
    EXPECT_TRUE(TestEngine::until([&] { return answered == 20; }, 8)) << "they only wait";
}

} // namespace
} // namespace game
