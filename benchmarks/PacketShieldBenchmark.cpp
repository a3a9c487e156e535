/*
 * Measures what it costs to seal a packet that leaves the client and to open one that comes from
 * the server, for frames of 100 and 10,000 bytes. Both ways run a frame through the stream that
 * IOBoundStream gives and copy the result out, and report then shows the throughput and the
 * allocations. Client and server shields get equal parameters, since the one has to open what the
 * other sealed.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/support/Allocations.h"
#include "sync/codec/ClientPacketShield.h"
#include "sync/codec/CodecSettings.h"
#include "sync/codec/MemoryStream.h"
#include "sync/codec/ServerPacketShield.h"

namespace game {
namespace {

// A failure ends the program, since a refused frame would otherwise pass for a fast one.
const auto onError = [](std::string_view, MemoryStream&, INetMsgSession*, bool) { std::abort(); };
const auto onException = [](const std::exception&, INetMsgSession*, bool) { std::abort(); };

HackShield::DNA parameters() {
    return HackShield::DNA(false, CodecSettings::current().packetStart, {});
}

// The first two bytes hold the length, low byte first: 10,000 is 0x2710 and gives 0x10, 0x27. The
// length has to be at least 2 and fit into 16 bits.
std::vector<uint8_t> makeFrame(std::size_t length) {
    std::vector<uint8_t> frame(length, 42);
    frame[0] = static_cast<uint8_t>(length);
    frame[1] = static_cast<uint8_t>(length >> 8);
    return frame;
}

// Carries a frame through the codec and gives its bytes.
template <class Pass>
std::vector<uint8_t> through(const std::vector<uint8_t>& frame, Pass pass) {
    MemoryStream& stream = PacketShield::IOBoundStream(frame, 0, frame.size());
    pass(stream);
    // The stream is held only by reference, so its bytes are copied here and not moved out.
    return stream.bytes;
}

// One allocation for each packet is its result.
void report(benchmark::State& state, int64_t allocationsBefore) {
    // The flag divides the total by the number of rounds: 5000 allocations in 5000 rounds are
    // shown as 1.
    state.counters["allocations"] = benchmark::Counter(
        static_cast<double>(allocationCount() - allocationsBefore), benchmark::Counter::kAvgIterations);
    state.SetBytesProcessed(state.iterations() * state.range(0));
}

void BM_SealPacket(benchmark::State& state) {
    ClientPacketShield client(4, 2, parameters());
    const std::vector<uint8_t> frame = makeFrame(state.range(0));
    const auto seal = [&](MemoryStream& stream) { client.OutBound(stream, onError, onException); };
    // One pass before the count starts, so that what is allocated on first use only is left out of
    // the average.
    through(frame, seal);
    const int64_t before = allocationCount();
    for (auto _ : state) benchmark::DoNotOptimize(through(frame, seal));
    report(state, before);
}
BENCHMARK(BM_SealPacket)->Arg(100)->Arg(10'000);

void BM_OpenPacket(benchmark::State& state) {
    ClientPacketShield client(4, 2, parameters());
    ServerPacketShield server(4, 2, parameters());
    const std::vector<uint8_t> sealed = through(makeFrame(state.range(0)), [&](MemoryStream& stream) {
        server.OutBound(stream, onError, onException);
    });
    const auto open = [&](MemoryStream& stream) { client.InBound(stream, onError, onException); };
    through(sealed, open);
    const int64_t before = allocationCount();
    for (auto _ : state) benchmark::DoNotOptimize(through(sealed, open));
    report(state, before);
}
BENCHMARK(BM_OpenPacket)->Arg(100)->Arg(10'000);

} // namespace
} // namespace game
