/*
 * Times the client's network against a loopback server in the same process: once with a batch of
 * messages, once with nothing to receive. Frames are stepped by hand, and each benchmark steps
 * until the client has reached its server before it starts to measure.
 */
#include <benchmark/benchmark.h>

#include "client/net/GameClient.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "messages/character/Gathering.h"
#include "server/LoopbackServer.h"

namespace game {
namespace {

class Listener : public Component, public Network::IReceiveFilter {
public:
    int64_t heard = 0;

    void OnMsg(const NetMsgResult&) override { ++heard; }
    void OnFatigue(const NetMsg::FatigueNotify&) { ++heard; }
};

// Messages from the socket through 25 receive filters to the one that asked for their class.
void BM_ReceiveMessages(benchmark::State& state) {
    constexpr int count = 500;
    Scenes::clear();
    LoopbackServer server;
    GameClient& client = GameClient::CreateTestGameClient();
    SceneObject* object = SceneObject::create("listeners");
    for (int i = 0; i < 25; ++i) client.addReceiveFilter(object->add<Listener>());
    // Subscribes to the one class and is not added as a filter, so its count rises by OnFatigue
    // alone.
    auto* last = object->add<Listener>();
    client.SubscribePacket(last, &Listener::OnFatigue, true);
    client.Connect(false, server.address());
    while (server.received.empty()) FrameLoop::step(0);

    // The packets are built before the loop, so that a round measures sending and receiving but
    // not the making of messages.
    std::vector<uint8_t> bytes;
    for (int i = 0; i < count; ++i) {
        const auto packet = server.packet(NetMsg::FatigueNotify());
        bytes.insert(bytes.end(), packet.begin(), packet.end());
    }
    for (auto _ : state) {
        server.sendBytes(bytes);
        // Steps until all 500 have arrived, so no round leaves messages over for the next.
        for (last->heard = 0; last->heard < count;) FrameLoop::step(0);
    }
    state.SetItemsProcessed(state.iterations() * count);
    Scenes::clear();
}
BENCHMARK(BM_ReceiveMessages);

// A frame in which nothing comes, with both connections.
void BM_IdleConnections(benchmark::State& state) {
    Scenes::clear();
    LoopbackServer server, global;
    GameClient& client = GameClient::CreateTestGameClient();
    client.Connect(false, server.address());
    client.Connect(true, global.address());
    while (!client.IsConnected(false) || !client.IsConnected(true)) FrameLoop::step(0);
    for (auto _ : state) FrameLoop::step(0);
    Scenes::clear();
}
BENCHMARK(BM_IdleConnections);

} // namespace
} // namespace game
