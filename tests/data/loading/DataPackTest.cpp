/*
 * Saves tables into binary packs and loads them again, at once, step by step and on threads. The
 * fixture registers five loaders and five empty tables of distinct types, since Data finds a table
 * by its type. A pack starts with a hash of the source files, followed by each table with its
 * length, so one damaged table can be passed over. Tables note their post-load steps in a shared
 * list, from which the tests read the order of loading and how many tables were registered by
 * then.
 */
#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "data/framework/Data.h"
#include "data/framework/KeyValueTable.h"
#include "data/loading/CsvLoader.h"
#include "data/loading/JsonLoader.h"
#include "data/loading/PackLoading.h"
#include "tests/data/framework/AnimalTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::_;
using testing::ElementsAre;
using testing::HasSubstr;

std::vector<std::string> loaded; // what the tables saw in their post-load steps

// The number makes each instance a type of its own. A wolf makes the post-load step throw, which
// gives the tests a table that reads well but fails afterwards. The noted count excludes the table
// itself, since it is registered after this step.
template <int number>
class Herd : public AnimalTable {
public:
    void OnPostLoadData(bool loadFromTable) override {
        if (Get("wolf")) throw InvalidOperationException("A wolf!");
        loaded.push_back(
            format("{0}{1} after {2}", loadFromTable ? "source " : "", number, Data::tables.size()));
    }
};

class Rules : public KeyValueTable {
public:
    int32_t version = 1;
    // The version is both a JSON member and the value that doSync checks, so a table saved with 2
    // does not fit a fresh one that holds 1.
    JSON_MEMBERS(version)
    void doSync(ISynchronizer& s) override { s.checkVersion(version); }
};

// A pack of five tables of different types.
class DataPack : public testing::Test {
protected:
    DataPack() {
        addHerds(std::make_integer_sequence<int, 5>());
        // Joined in the order of the files, these texts give abc, the source of the hash below.
        // They are hashed but not parsed: the tables themselves are set by hand in addHerds.
        for (const char* text : {"ab", "", "", "c", ""}) {
            registry.write("Herd" + std::to_string(files++) + ".csv", text);
        }
        loaded.clear();
    }
    // Runs after a failed assertion too, so the static settings do not reach the next test.
    ~DataPack() override {
        Data::UseParallelLoading = false;
        Data::MaxThreadNum = 0;
    }
    // Both folds run from left to right, so loader n belongs to Herd n. The single-table test
    // relies on this when it takes loaders[2].
    template <int... number>
    void addHerds(std::integer_sequence<int, number...>) {
        (registry.add<Data::CsvLoader<Herd<number>>>("Herd" + std::to_string(number)), ...);
        (Data::SetTable(typeid(Herd<number>), std::make_unique<Herd<number>>()), ...);
    }

    template <int number>
    static AnimalTable& herd() {
        return dynamic_cast<AnimalTable&>(*Data::GetTable(typeid(Herd<number>)));
    }

    // Clears the tables after saving, so that whatever is found later came from the pack. The
    // loaders stay registered.
    static std::vector<uint8_t> save() {
        std::vector<uint8_t> pack = Data::saveBinary(false);
        Data::Clear();
        return pack;
    }

    TestRegistry registry;
    int files = 0;
    const std::string hash = "kAFQmDzST7DWlj99KOF/cg=="; // of "abc"
};

TEST_F(DataPack, HoldsTheHashOfAllSourcesAndThenTheTablesWithTheirLengths) {
    herd<4>().add("sheep", 0);
    const std::vector<uint8_t> pack = Data::saveBinary(false);
    // One byte of length, 0x18 = 24, and the 24 characters of the hash make 25 bytes.
    EXPECT_EQ(std::string(pack.begin(), pack.begin() + 25), "\x18" + hash);
    // Two bits for each length, four lengths to a byte that stands before the first of them.
    EXPECT_EQ(toHex(std::span(pack).subspan(25)), "AA 01 01 01 01 01 01 01 01 02 08 0D 01 05 73 68 65 65 70");
    EXPECT_EQ(Data::saveBinary(true), pack);
    Data::Clear();
    EXPECT_THROW(Data::saveBinary(false), InvalidOperationException);
}

// The tables are loaded at once, in steps, and by threads.
TEST_F(DataPack, ParallelLoadingDoesTheSameAsTheOthers) {
    herd<3>().add("sheep", 300);
    const std::vector<uint8_t> whole = Data::saveBinary(false);
    herd<2>().add("wolf");
    std::vector<uint8_t> damaged = Data::saveBinary(false);
    // After the 25 bytes of the hash come the leading byte at 25, length and content of the first
    // table at 26 and 27, and those of the second at 28 and 29.
    damaged[29] = 0xFF; // the content of the second table

    // Here -1 stands for the plain call, 0 for stepping without threads, and the others for
    // parallel loading with MaxThreadNum one lower: 0, 2, and 99, which is far more than there are
    // tables.
    for (const int threads : {-1, 0, 1, 3, 100}) {
        const LogCapture errors(Logger::levelError);
        std::string heard;
        const auto load = [&](const std::vector<uint8_t>& pack) {
            Data::Clear();
            loaded.clear();
            const auto onHash = [&](const std::string& hash) { heard = hash; };
            if (threads < 0) return Data::loadBinary(pack, "tables.bin", false, onHash);
            Data::UseParallelLoading = threads > 0;
            Data::MaxThreadNum = threads - 1;
            const auto loading = Data::loadBinaryAsync(pack, "tables.bin", false, {}, onHash);
            while (!loading->Next()) std::this_thread::yield();
            return loading->Wait();
        };
        EXPECT_EQ(load(whole), hash) << threads;
        EXPECT_TRUE(Data::isLoaded());
        // The counts rise by one in pack order for each way of loading, so the post-load steps run
        // one after another even if the reading is spread over threads.
        EXPECT_THAT(loaded, ElementsAre("0 after 0", "1 after 1", "2 after 2", "3 after 3", "4 after 4"));
        EXPECT_EQ(herd<3>().Get("sheep")->level, 300);

        heard.clear();
        // A failed table empties the returned hash, yet the callback still gets it. The two bad
        // tables are not registered, so Herd3 finds one table and Herd4 two.
        EXPECT_EQ(load(damaged), Text()) << threads;
        EXPECT_EQ(heard, hash);
        EXPECT_THAT(loaded, ElementsAre("0 after 0", "3 after 1", "4 after 2"));
        EXPECT_THAT(errors.lines(),
                    ElementsAre(HasSubstr("[Herd1] Unable to read"), _, "[Herd2] A wolf!", _));
        // 24 bytes are one short of the length byte and hash, so the load cannot even begin and
        // throws instead of logging.
        EXPECT_THROW(load({whole.begin(), whole.begin() + 24}), EndOfStreamException) << "half a hash";
    }
}

TEST_F(DataPack, ParallelLoadingRegistersNothingOnceItIsCancelled) {
    const LogCapture log;
    const std::vector<uint8_t> pack = save();
    for (const bool parallel : {false, true}) {
        Data::UseParallelLoading = parallel;
        std::stop_source cancellation;
        const auto loading = Data::loadBinaryAsync(pack, "", false, cancellation.get_token());
        // One step registers one table, which is why 1 is expected below. In parallel mode nothing
        // is registered until the loading is driven, so the count stays 0.
        if (!parallel) loading->Next();
        cancellation.request_stop();
        EXPECT_THROW(loading->Wait(), OperationCanceledException);
        EXPECT_EQ(Data::tables.size(), parallel ? 0 : 1);
        Data::Clear();
    }
    // The returned object is dropped at once, with parallel loading still on from the last round.
    // Its destructor has to end the work by itself, without Next or Wait.
    Data::loadBinaryAsync(pack, "", false, {}); // ends with its owner
}

TEST_F(DataPack, AFileMayHoldASingleTable) {
    const LogCapture log(Logger::levelWarning);
    Data::ILoader& loader = *Data::loaders[2];
    herd<2>().add("sheep");
    const std::vector<uint8_t> file = Data::saveBinary(loader, herd<2>(), false);
    Data::Clear();
    // The table is handed to the caller and its post-load step runs, but it is not registered in
    // Data.
    EXPECT_EQ(dynamic_cast<AnimalTable&>(*Data::loadBinary(file, loader, false)).Count(), 1);
    EXPECT_TRUE(Data::tables.empty());
    EXPECT_THAT(loaded, ElementsAre("2 after 0"));

    EXPECT_EQ(Data::loadBinary(std::span(file).first(5), loader, false), nullptr);
    // Empty data gives a null table without a log line; the two lines below belong to the cut file
    // above.
    EXPECT_EQ(Data::loadBinary({}, loader, true), nullptr);
    EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("[Herd2] Unable to read"), _));
    EXPECT_EQ(Data::loadBinary({}, "", true), Text());
}

TEST_F(DataPack, AFileOfAnotherVersionIsOnlyAWarning) {
    const Data::JsonLoader<Rules> loader("Rules");
    Rules newer;
    newer.version = 2;
    const LogCapture log(Logger::levelWarning);
    EXPECT_EQ(Data::loadBinary(Data::saveBinary(loader, newer, false), loader, false), nullptr);
    EXPECT_THAT(log.lines(), ElementsAre("[Rules] CheckVersionErrorException", _));
}

} // namespace
} // namespace game
