/*
 * Times writing and reading the same generated rows with SynchronizerMem and with cereal, and
 * reports the bytes each needs per row. RowMaker fills the rows once, sampleRows keeps them, and
 * both writers go through them in order. Each type describes its fields twice, in sync for the
 * synchronizer and in serialize for cereal, and the two lists must name the same fields for the
 * comparison to hold. The read benchmarks write the rows before the timed loop, then read those
 * bytes again and again into one set of rows.
 */
#include <benchmark/benchmark.h>

#include <cereal/archives/binary.hpp>
#include <cereal/types/memory.hpp>
#include <cereal/types/string.hpp>
#include <cereal/types/vector.hpp>
#include <random>
#include <sstream>

#include "core/generic/Enum.h"
#include "core/math/Vector3.h"
#include "sync/SynchronizerMem.h"

// The binary synchronizer beside cereal's binary archive, on the same objects: 10,000 rows of some 40 fields.
namespace game {

// A flag goes first and the value follows just when it is set, so an absent value costs the flag
// alone. load must read in the same order.
template <class Archive, class T>
void save(Archive& ar, const Maybe<T>& value) {
    ar(value.present());
    if (value.present()) ar(value.get());
}
template <class Archive, class T>
void load(Archive& ar, Maybe<T>& value) {
    bool present;
    ar(present);
    // Without the flag the value is left as it was.
    if (present) ar(value.edit());
}
template <class Archive>
void serialize(Archive& ar, Vector3& value) {
    ar(value.x, value.y, value.z);
}

namespace {

GAME_ENUM(Grade, None, C, B, A, S)

struct Item {
    uint64_t id = 0;
    int32_t type = 0;
    int32_t count = 0;
    uint8_t strengthen = 0;
    Grade grade = Grade::None;
    uint32_t expires = 0;

    void sync(ISynchronizer& s) {
        s.sync("id", id);
        s.sync("type", type);
        s.sync("count", count);
        s.sync("strengthen", strengthen);
        s.syncenum("grade", grade);
        s.sync("expires", expires);
    }
    // cereal calls this for both directions, and its binary archive stores no names: the order
    // here is the layout of the bytes.
    template <class Archive>
    void serialize(Archive& ar) {
        ar(id, type, count, strengthen, grade, expires);
    }
};

struct Row {
    uint64_t id = 0, teamId = 0, guildId = 0;
    int32_t level = 0, job = 0, exp = 0, kills = 0, deaths = 0, rank = 0, lastRank = 0, stage = 0;
    uint32_t created = 0, lastLogin = 0, banned = 0, flags = 0;
    int64_t gold = 0, bound = 0;
    uint8_t slot = 0, server = 0;
    uint16_t title = 0;
    float speed = 0, range = 0, bonus = 0, penalty = 0;
    double score = 0;
    bool online = false, tutorial = false, hidden = false, auto_ = false;
    Grade grade = Grade::None, best = Grade::None;
    Text name, notice, fieldId;
    Vector3 pos;
    List<int32_t> quests;
    List<float> rates;
    List<std::string> tags;
    std::unique_ptr<Item> weapon, armor;
    List<std::unique_ptr<Item>> bag;

    void sync(ISynchronizer& s) {
        s.sync("id", id);
        s.syncteamid("teamId", teamId);
        s.sync("guildId", guildId);
        s.sync("level", level);
        s.sync("job", job);
        s.sync("exp", exp);
        s.sync("kills", kills);
        s.sync("deaths", deaths);
        s.sync("rank", rank);
        s.sync("lastRank", lastRank);
        s.sync("stage", stage);
        s.sync("created", created);
        s.sync("lastLogin", lastLogin);
        s.sync("banned", banned);
        s.sync("flags", flags);
        s.sync("gold", gold);
        s.sync("bound", bound);
        s.sync("slot", slot);
        s.sync("server", server);
        s.sync("title", title);
        s.sync("speed", speed);
        s.sync("range", range);
        s.sync("bonus", bonus);
        s.sync("penalty", penalty);
        s.sync("score", score);
        s.sync("online", online);
        s.sync("tutorial", tutorial);
        s.sync("hidden", hidden);
        s.sync("auto", auto_);
        s.syncenum("grade", grade);
        s.syncenum("best", best);
        s.sync("name", name);
        s.sync("notice", notice);
        s.sync("fieldId", fieldId);
        s.sync("pos", pos);
        s.sync("quests", quests);
        s.sync("rates", rates);
        s.sync("tags", tags);
        s.sync("weapon", weapon);
        s.sync("armor", armor);
        s.sync("bag", bag);
    }
    template <class Archive>
    void serialize(Archive& ar) {
        ar(id, teamId, guildId, level, job, exp, kills, deaths, rank, lastRank, stage, created, lastLogin,
           banned, flags, gold, bound, slot, server, title, speed, range, bonus, penalty, score, online,
           tutorial, hidden, auto_, grade, best, name, notice, fieldId, pos, quests, rates, tags, weapon,
           armor, bag);
    }
};

// Rows as a game has them: many small numbers, some zeros, few large ones.
class RowMaker {
public:
    std::vector<Row> make(int count) {
        std::vector<Row> rows(count);
        for (Row& row : rows) fill(row);
        return rows;
    }

private:
    // The bound is inclusive: upTo(2) yields 0, 1 or 2. most must stay below the largest uint32_t,
    // or the divisor wraps to 0.
    uint32_t upTo(uint32_t most) { return random_() % (most + 1); }
    // Two draws in three pass the first test, so about a third of the values are 0, plus the few
    // where the second draw is 0 itself.
    uint32_t often(uint32_t most) { return upTo(2) ? upTo(most) : 0; }
    std::string text(uint32_t most) { return std::string(upTo(most), static_cast<char>('a' + upTo(25))); }

    std::unique_ptr<Item> item() {
        auto item = std::make_unique<Item>();
        // Widened to 64 bits before the shift, so no high bits are lost; a draw of 3 becomes
        // 3,145,728, and the ids take up to 52 bits.
        item->id = uint64_t{random_()} << 20;
        item->type = upTo(30000);
        item->count = 1 + often(50);
        item->strengthen = often(15);
        item->grade = Grade{static_cast<int32_t>(upTo(4))};
        return item;
    }

    // Fields not set here, such as banned, bound and penalty, stay 0 in each row.
    void fill(Row& row) {
        row.id = uint64_t{random_()} << 20;
        row.teamId = row.id;
        row.guildId = often(100000);
        for (int32_t* value : {&row.level, &row.job, &row.kills, &row.deaths}) *value = often(100);
        for (int32_t* value : {&row.exp, &row.rank, &row.lastRank, &row.stage}) *value = often(20000);
        row.created = row.lastLogin = 1'700'000'000 + upTo(100'000'000);
        row.flags = often(255);
        row.gold = often(2'000'000'000);
        row.slot = upTo(3);
        row.server = upTo(20);
        row.title = upTo(500);
        for (float* value : {&row.speed, &row.range, &row.bonus}) *value = often(100) * 0.25f;
        row.score = upTo(1000) * 0.5;
        for (bool* value : {&row.online, &row.tutorial, &row.hidden, &row.auto_}) *value = upTo(1);
        row.grade = row.best = Grade{static_cast<int32_t>(upTo(4))};
        row.name = text(12);
        if (upTo(3) == 0) row.notice = text(60);
        row.fieldId = text(10);
        row.pos = {upTo(1000) * 0.5f, 0, upTo(1000) * 0.5f};
        // edit() is reached only if there is something to append; a draw of 0 leaves the list as
        // it was constructed.
        for (uint32_t left = upTo(12); left > 0; --left) row.quests.edit().push_back(often(2000));
        for (uint32_t left = upTo(4); left > 0; --left) row.rates.edit().push_back(upTo(100) * 0.01f);
        for (uint32_t left = upTo(2); left > 0; --left) row.tags.edit().push_back(text(8));
        row.weapon = item();
        if (upTo(1)) row.armor = item();
        for (uint32_t left = upTo(4); left > 0; --left) row.bag.edit().push_back(item());
    }

    // The fixed seed gives the same sequence in each run. All fields draw from it, so a draw added
    // to or removed from fill changes the values after it.
    std::mt19937 random_{1};
};

constexpr int rowCount = 10'000;

// Built at the first call and then shared. The reference is not const because sync and serialize
// also read into a row and so are not const themselves.
std::vector<Row>& sampleRows() {
    static std::vector<Row> rows = RowMaker().make(rowCount);
    return rows;
}

void writeRows(std::vector<uint8_t>& out) {
    // Each pass starts empty but keeps the capacity of the one before.
    out.clear();
    SynchronizerMem s = SynchronizerMem::CreateWrite(out);
    for (Row& row : sampleRows()) row.sync(s);
}

void writeRowsWithCereal(std::ostream& out) {
    cereal::BinaryOutputArchive archive(out);
    for (Row& row : sampleRows()) archive(row);
}

void report(benchmark::State& state, std::size_t bytes) {
    state.SetItemsProcessed(state.iterations() * rowCount);
    state.counters["bytes/row"] = static_cast<double>(bytes) / rowCount;
}

void BM_SynchronizerWrite(benchmark::State& state) {
    std::vector<uint8_t> out;
    for (auto _ : state) writeRows(out);
    report(state, out.size());
}
BENCHMARK(BM_SynchronizerWrite)->Unit(benchmark::kMillisecond);

void BM_CerealWrite(benchmark::State& state) {
    std::ostringstream out;
    for (auto _ : state) {
        // Back to the start, so each pass overwrites the last instead of appending. The rows are
        // the same, so the end position is the size of one pass.
        out.seekp(0);
        writeRowsWithCereal(out);
    }
    report(state, out.tellp());
}
BENCHMARK(BM_CerealWrite)->Unit(benchmark::kMillisecond);

void BM_SynchronizerRead(benchmark::State& state) {
    std::vector<uint8_t> bytes;
    writeRows(bytes);
    std::vector<Row> rows(rowCount);
    for (auto _ : state) {
        // A new reader starts at the first byte again, while the rows still hold what the last
        // pass read.
        SynchronizerMem s(bytes);
        for (Row& row : rows) row.sync(s);
    }
    report(state, bytes.size());
}
BENCHMARK(BM_SynchronizerRead)->Unit(benchmark::kMillisecond);

void BM_CerealRead(benchmark::State& state) {
    std::ostringstream out;
    writeRowsWithCereal(out);
    std::istringstream in(out.str());
    std::vector<Row> rows(rowCount);
    for (auto _ : state) {
        // The input is rewound for each pass; out is not touched by reading, so its position still
        // gives the size.
        in.seekg(0);
        cereal::BinaryInputArchive archive(in);
        for (Row& row : rows) archive(row);
    }
    report(state, out.tellp());
}
BENCHMARK(BM_CerealRead)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
