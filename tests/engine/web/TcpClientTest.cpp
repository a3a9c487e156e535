/*
 * Lets a TcpClient talk with a TestServer and checks what arrives, how the client's state changes
 * and which error number it ends with. Much of the client's work goes on while frames pass, so the
 * tests take turns between the frame loop and the server. What receive() hands over is gone from
 * the client, and the state turns to closed only after the last bytes were handed over.
 */
#include "engine/web/TcpClient.h"

#include <gtest/gtest.h>

#include <cerrno>
#include <future>

#include "core/text/TextBytes.h"
#include "engine/loop/Background.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/web/TestServer.h"

namespace game {
namespace {

using State = TcpClient::State;

// What arrives in the next frames, until it is that many bytes or the connection ends.
std::string received(TestEngine& engine, TcpClient& client, std::size_t size) {
    // The bytes are added before the state is asked, so the last ones count even if the same round
    // finds the end. If too few come, the text stays short and the comparison of the caller fails.
    std::string text;
    engine.soon([&] {
        const TcpClient::Bytes arrived = client.receive();
        text.append(arrived.begin(), arrived.end());
        return text.size() >= size || client.state() == State::closed;
    });
    return text;
}

TEST(TcpClient, ParallelTalksToANamedServer) {
    TestEngine engine;
    TestServer server;
    TcpClient client("localhost", server.port());
    // Nothing has waited for the connection yet. Both texts are kept until it stands and arrive in
    // order as one stream of 6 + 6 bytes.
    client.send(textBytes("hello "));
    client.send(textBytes("server"));
    ASSERT_TRUE(engine.soon([&] { return client.state() == State::connected; }));
    server.accept();
    EXPECT_EQ(server.read(12), "hello server");
    // An empty result is not the end, it only says that nothing has come.
    EXPECT_TRUE(client.receive().empty());

    // Its last words are received before the end shows.
    server.write("welcome");
    server.disconnect();
    // Sending to a server that has left must not cost the client the "welcome" it has yet to
    // fetch.
    client.send(textBytes("too late"));
    EXPECT_EQ(client.state(), State::connected);
    EXPECT_EQ(received(engine, client, 7), "welcome");
    EXPECT_TRUE(engine.soon([&] { return client.receive().empty() && client.state() == State::closed; }));
    client.send(textBytes("nobody is there"));
    EXPECT_TRUE(client.receive().empty());
}

TEST(TcpClient, MuchGoesThroughInBothDirections) {
    TestEngine engine;
    TestServer server;
    TcpClient client(TestServer::host, server.port());
    server.accept();
    std::string much(3'000'000, 0);
    // Takes bits 8 to 15 of the square: 0 for the first sixteen bytes, 1 at 16, 9 at 48. One
    // repeated letter would hide pieces that got mixed up.
    for (std::size_t i = 0; i < much.size(); ++i) much[i] = static_cast<char>(i * i >> 8);

    client.send(textBytes(much)); // more than the system takes at once
    std::string arrived;
    while (arrived.size() < much.size()) {
        arrived += server.read(100'000);
        // In the frame the client passes on more of what still waits, so that the server has
        // something to read in the next round.
        engine.frames(1);
        EXPECT_TRUE(client.receive().empty());
    }
    // EXPECT_EQ would print megabytes if it failed.
    EXPECT_TRUE(arrived == much);
    server.write(much.substr(0, 500'000));
    EXPECT_TRUE(received(engine, client, 500'000) == much.substr(0, 500'000));
}

TEST(TcpClient, TellsWhyThereIsNoConnection) {
    const LogCapture log;
    TestEngine engine;
    TestServer server;
    // Leaves a port where nobody listens any more, so connecting to it is refused. A name that
    // cannot be looked up, the empty one included, ends with EHOSTUNREACH.
    server.stop();
    const std::tuple<const char*, uint16_t, int> cases[] = {{TestServer::host, server.port(), ECONNREFUSED},
                                                            {"no such host", 80, EHOSTUNREACH},
                                                            {"", 80, EHOSTUNREACH}};
    for (const auto& [host, port, error] : cases) {
        TcpClient client(host, port);
        EXPECT_TRUE(engine.soon([&] { return client.state() == State::closed; })) << host;
        EXPECT_EQ(client.error(), error) << host;
    }
}

TEST(TcpClient, ParallelLooksUpANameWithoutHoldingTheFrame) {
    TestEngine engine;
    TestServer server;
    std::promise<void> free;
    const std::shared_future<void> wait = free.get_future();
    // Keeps the background busy until the promise is fulfilled, so the lookup of the name has to
    // queue. That happens only after the three frames: if a frame waited for the lookup, the test
    // would hang there.
    for (int i = 0; i < 32; ++i)
        internal::runInBackground([wait] { wait.wait(); }); // nobody is left to do it
    TcpClient client("localhost", server.port());
    engine.frames(3);
    EXPECT_EQ(client.state(), State::connecting);
    free.set_value();
    EXPECT_TRUE(engine.soon([&] { return client.state() == State::connected; }));
}

TEST(TcpClient, ClosesWhenAskedAndWhenTheServerTakesNothing) {
    TestServer server;
    TcpClient client(TestServer::host, server.port());
    server.accept();
    // No engine runs frames here, so the state has to be right as soon as it is asked for.
    ASSERT_EQ(client.state(), State::connected);
    client.close();
    EXPECT_EQ(client.state(), State::closed);
    // Closing on one's own wish is no error.
    EXPECT_EQ(client.error(), 0);
    EXPECT_TRUE(server.hasEnded());

    TcpClient patient(TestServer::host, server.port());
    const std::string much(1'000'000, 'x');
    // This server neither accepts nor reads, so the bytes pile up until the client gives up with
    // ENOBUFS. The loop stops after 100 million bytes at the latest, so that a client without a
    // limit fails the test instead of filling the memory.
    for (int i = 0; i < 100 && patient.state() != State::closed; ++i) patient.send(textBytes(much));
    EXPECT_EQ(patient.state(), State::closed);
    EXPECT_EQ(patient.error(), ENOBUFS);
}

} // namespace
} // namespace game
