/*
 * Measures how long a message takes to become a packet and to be read back, and how many
 * allocations that needs. The server's shield encodes a ServerError with a text of 100 or 10,000
 * characters; for reading, the client's shield decodes a frame that the server's has made. Both
 * benchmarks hand their work as a lambda to measure, which runs it, counts and reports.
 */
#include "sync/packets/SerializerHelper.h"

#include <benchmark/benchmark.h>

#include "benchmarks/support/Allocations.h"
#include "messages/base/ServerError.h"
#include "sync/codec/ClientPacketShield.h"
#include "sync/codec/ServerPacketShield.h"

namespace game {
namespace {

template <class Shield>
Shield makeCodec() {
    // Comes first because the shield below takes its parameters from SerializerHelper.
    // BM_DecodeMessage gets here twice, once for each side.
    SerializerHelper::init(SerializerList());
    return Shield(SerializerHelper::PACKET_BYTE_OFFSET, SerializerHelper::PACKET_BYTE_SIZE,
                  SerializerHelper::PACKETSHIELD_DNA());
}

NetMsg::ServerError makeMessage(std::size_t length) {
    NetMsg::ServerError message;
    message.dump = std::string(length, 'x');
    return message;
}

template <class Work>
void measure(benchmark::State& state, Work work) {
    // A run outside the count, so that memory allocated once and then kept does not raise the
    // average.
    work();
    const int64_t before = allocationCount();
    for (auto _ : state) benchmark::DoNotOptimize(work());
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
    // Counts the characters of the text, not the bytes of the encoded frame.
    state.SetBytesProcessed(state.iterations() * state.range(0));
}

void BM_EncodeMessage(benchmark::State& state) {
    auto codec = makeCodec<ServerPacketShield>();
    const NetMsg::ServerError message = makeMessage(state.range(0));
    measure(state, [&] { return SerializerHelper::encodeNet(SerializerIdx::NetMsg, message, &codec); });
}
BENCHMARK(BM_EncodeMessage)->Arg(100)->Arg(10'000);

// Beside the object and its text, the shared pointer to it is allocated.
void BM_DecodeMessage(benchmark::State& state) {
    auto server = makeCodec<ServerPacketShield>();
    auto client = makeCodec<ClientPacketShield>();
    const auto frame =
        SerializerHelper::encodeNet(SerializerIdx::NetMsg, makeMessage(state.range(0)), &server);
    measure(state, [&] {
        // Starts at 0 in each round, because the same frame is read from its beginning again.
        int32_t offset = 0;
        return SerializerHelper::decodeNet(SerializerIdx::NetMsg, frame, offset, frame.size(), &client);
    });
}
BENCHMARK(BM_DecodeMessage)->Arg(100)->Arg(10'000);

} // namespace
} // namespace game
