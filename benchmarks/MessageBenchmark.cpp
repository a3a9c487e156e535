/*
 * Measures what it costs to turn a small notification into bytes and back, with SynchronizerMem
 * and with cereal's binary archive, and then what it costs to bring a message to its handler. Both
 * formats work on the same Moved type, which lists its fields in doSync for the one and in
 * serialize for the other. The last two benchmarks form a pair as well: one goes through
 * NetMsgDispatcher, the other does a bare look-up and call by hand, so the difference is what the
 * dispatcher adds.
 */
#include <benchmark/benchmark.h>

#include <cereal/archives/binary.hpp>
#include <cereal/types/memory.hpp>
#include <sstream>

#include "messages/base/NetMsgDispatcher.h"
#include "messages/base/ServerError.h"
#include "messages/login/Ping.h"
#include "sync/SynchronizerMem.h"

namespace game {
namespace {

// A notification of 20 bytes, as battles send them all the time.
class Moved : public NetMsgResult {
public:
    uint64_t monsterUid = 1ull << 40;
    float x = 12.5f, y = 1;
    int8_t direction = 3;
    int32_t speed = 350;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("x", x);
        s.sync("y", y);
        s.sync("direction", direction);
        s.sync("speed", speed);
    }
    // cereal uses this one function for writing and for reading, so the order of the arguments is
    // the format. The binary archive stores bare values without names or padding: 8 + 8 + 4 + 4 +
    // 1 + 4 = 29 bytes.
    template <class Archive>
    void serialize(Archive& ar) {
        // When reading, the archive puts the count into this local, and points keeps the size it
        // had.
        uint64_t pointCount = points.size();
        ar(pointCount, monsterUid, x, y, direction, speed);
    }
};

// Each message becomes bytes of its own, and a new object again. So does it with cereal's binary archive.

void BM_WriteNotification(benchmark::State& state) {
    const Moved message;
    for (auto _ : state) benchmark::DoNotOptimize(SynchronizerMem::Save(message, 64));
    state.counters["bytes"] = static_cast<double>(SynchronizerMem::Save(message).size());
}
BENCHMARK(BM_WriteNotification);

// The message cannot be const, because serialize is a non-const member that also serves reading.
std::string writeWithCereal(Moved& message) {
    std::ostringstream out;
    cereal::BinaryOutputArchive archive(out);
    archive(message);
    // On an rvalue stream, str() hands over the buffer; on an lvalue it would copy the bytes and
    // add to the time.
    return std::move(out).str();
}

void BM_CerealWriteNotification(benchmark::State& state) {
    Moved message;
    for (auto _ : state) benchmark::DoNotOptimize(writeWithCereal(message));
}
BENCHMARK(BM_CerealWriteNotification);

void BM_ReadNotification(benchmark::State& state) {
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(Moved());
    for (auto _ : state) {
        // The object is made inside the loop, so its allocation is part of the time, as in the
        // cereal benchmark below.
        const std::unique_ptr<ISyncObjectNullable> message = std::make_unique<Moved>();
        SynchronizerMem s(bytes);
        message->sync(s);
        benchmark::DoNotOptimize(message.get());
    }
}
BENCHMARK(BM_ReadNotification);

void BM_CerealReadNotification(benchmark::State& state) {
    Moved sent;
    const std::string bytes = writeWithCereal(sent);
    for (auto _ : state) {
        const auto message = std::make_unique<Moved>();
        // The stream copies the bytes in each round, and that copy is measured too.
        std::istringstream in(bytes);
        cereal::BinaryInputArchive archive(in);
        archive(*message);
        benchmark::DoNotOptimize(message.get());
    }
}
BENCHMARK(BM_CerealReadNotification);

// A message finds its handler.
void BM_Dispatch(benchmark::State& state) {
    NetMsgDispatcher dispatcher;
    int64_t sum = 0;
    dispatcher.SetHandler<NetMsg::ServerError>([&](const NetMsg::ServerError&) { --sum; });
    dispatcher.SetHandler<NetMsg::Ping::Result>(
        [&](const NetMsg::Ping::Result& ping) { sum += ping.sendTime; });
    const NetMsg::Ping::Result ping;
    for (auto _ : state) dispatcher.HandleMsg(ping);
    // Uses the sum after the loop, so that the compiler cannot drop the additions in the handlers.
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(BM_Dispatch);

// The least that it takes: one look-up in a hash table and one call.
void BM_LookUpAndCall(benchmark::State& state) {
    std::unordered_map<std::type_index, std::function<void(const ISyncObjectNullable&)>> handlers;
    int64_t sum = 0;
    handlers[typeid(NetMsg::ServerError)] = [&](const ISyncObjectNullable&) { --sum; };
    handlers[typeid(NetMsg::Ping::Result)] = [&](const ISyncObjectNullable& message) {
        sum += static_cast<const NetMsg::Ping::Result&>(message).sendTime;
    };
    const NetMsg::Ping::Result ping;
    // Through the reference to the base, typeid has to find the type of the object at run time, as
    // a dispatcher must. The result of find is used without a check because the type was entered
    // above.
    for (auto _ : state) handlers.find(typeid(static_cast<const ISyncObjectNullable&>(ping)))->second(ping);
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(BM_LookUpAndCall);

} // namespace
} // namespace game
