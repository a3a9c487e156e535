/*
 * Fills the table registry from binary files, one for each table, and falls back to the source
 * files where the recorded hash differs or the binary file cannot be used. Loading starts with
 * init; loadTables then compares the hashes, loads or builds table after table, rewrites the hash
 * file and declares the data complete. LoadPreLoaders stops after the loading: it records no
 * hashes and declares nothing complete. The entries made by CheckChanged carry hash and outcome
 * from step to step.
 */
#include "client/assets/data/DataLoadHelper.h"

#include <chrono>
#include <functional>
#include <string_view>
#include <vector>

#include "client/app/log/MYLOG.h"
#include "core/assets/LiteralManager.h"
#include "core/containers/Dictionary.h"
#include "core/log/Logger.h"
#include "core/log/StepTime.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "data/framework/Data.h"
#include "data/framework/LogFailure.h"
#include "data/loading/ILoader.h"
#include "engine/device/Folders.h"
#include "sync/packets/SerializerHelper.h"

namespace game::DataLoadHelper {

namespace fs = std::filesystem;

namespace {

// A table that is to be loaded.
struct Entry {
    Data::ILoader& loader;
    std::string hash;          // of its source files
    bool needBuild = true;     // from them: there is no binary file with that hash
    bool isBuildError = false; // there is still none
};

using Hashes = Dictionary<std::string, std::string>; // by table name

fs::path hashFile(const std::string& overrideDir) {
    return baseDir() / ("hashtable_" + overrideDir + ".txt");
}

fs::path binaryFile(const std::string& overrideDir, const Entry& entry) {
    return baseDir() / overrideDir / (entry.loader.name() + ".bin");
}

// Reads the hashes of the binary files that are there.
Hashes readHashTable(const std::string& overrideDir) {
    Hashes hashes;
    // Without the file no hash is known, so CheckChanged marks all tables to be built.
    if (!fs::exists(hashFile(overrideDir))) return hashes;
    const std::string text = FileUtil::readText(hashFile(overrideDir));
    for (const std::string_view line : split(text, '\n')) {
        // The name ends at the first colon: "Items:ab12" gives the hash "ab12" for "Items". Lines
        // without a colon are passed over, such as the empty rest after the last line break.
        const std::size_t colon = line.find(':');
        if (colon == line.npos) continue;
        hashes[std::string(line.substr(0, colon))] = trim(line.substr(colon + 1));
    }
    return hashes;
}

void saveHashTable(const std::string& overrideDir, const Hashes& hashes) {
    std::string text;
    for (const auto& [name, hash] : hashes) text += format("{0}:{1}\n", name, hash);
    try {
        fs::create_directories(baseDir());
        FileUtil::writeText(hashFile(overrideDir), text);
    } catch (const std::exception& e) { // the tables are loaded all the same
        logFailure("saveHashTable", e);
    }
}

std::vector<Entry> CheckChanged(const std::vector<Data::ILoader*>& loaders, const std::string& overrideDir,
                                bool forcedRebuild) {
    // A forced rebuild works by knowing no hashes: no table is found, so all of them need a build.
    const Hashes known = forcedRebuild ? Hashes() : readHashTable(overrideDir);
    std::vector<Entry> entries;
    for (Data::ILoader* const loader : loaders) {
        // The reference holds only until the next emplace_back, which may move the entries. The
        // hash is kept for LoadBinary, which compares it with the table in memory, and for the new
        // hash file.
        Entry& entry = entries.emplace_back(Entry{*loader, loader->calcHash()});
        const std::string* const hash = known.find(loader->name());
        entry.needBuild = !hash || *hash != entry.hash;
    }
    return entries;
}

// The registry's look-ups remember tables. Without the old one, all that runs while the new one is loaded
// finds what it finds at the first load, and afterwards everybody finds the new one.
void forgetTable(const Data::ILoader& loader) {
    Data::tables.erase(loader.tableType());
    ITableHolder::Clear();
}

// False when the table is neither there already nor in a readable file.
bool LoadBinary(const std::string& overrideDir, const Entry& entry) {
    const std::type_index type = entry.loader.tableType();
    const ITableBase* const loaded = Data::GetTable(type);
    // A table in memory with the same hash stays, and no file is read. An empty hash never counts
    // as a match, even if both are empty.
    if (loaded && !loaded->hash.empty() && loaded->hash == entry.hash) return true;

    const std::vector<uint8_t> file =
        Data::binaryProvider("cab_bintable", binaryFile(overrideDir, entry).string());
    if (file.empty()) return false;
    // Done only once there are bytes to read. If these prove unreadable, the old table is gone
    // already, and LoadOrBuildEntry goes on to build a new one.
    forgetTable(entry.loader);
    std::unique_ptr<ITableBase> table = Data::loadBinary(file, entry.loader, false);
    if (!table) return false;
    Data::SetTable(type, std::move(table));
    return true;
}

void BuildBinary(const std::string& overrideDir, Entry& entry) {
    Data::ILoader& loader = entry.loader;
    Logger::Log("rebuilding bin : " + loader.name());
    // Stays true until the file is written, so an exception on either way leaves it set.
    // loadTables then records no hash, and the next load builds the table again.
    entry.isBuildError = true;
    forgetTable(loader);
    try {
        Data::loadTable(loader);
    } catch (const std::exception& e) {
        logFailure(loader.name(), e);
        // An empty table takes the place of the one that failed, so that a look-up by this type
        // still finds something.
        Data::SetTable(loader.tableType(), loader.newTable());
        return;
    }
    try {
        const std::vector<uint8_t> file =
            Data::saveBinary(loader, *Data::GetTable(loader.tableType()), false);
        const fs::path path = binaryFile(overrideDir, entry);
        fs::create_directories(path.parent_path());
        // The length is passed along because the bytes are no text: a zero among them must not end
        // the file.
        FileUtil::writeText(path, {reinterpret_cast<const char*>(file.data()), file.size()});
        entry.isBuildError = false;
    } catch (const std::exception& e) { // the table is loaded all the same
        logFailure(loader.name(), e);
    }
}

void LoadOrBuildEntry(const std::string& overrideDir, Entry& entry) {
    // A matching hash is not enough: when the binary file is missing or unreadable, LoadBinary
    // returns false and the table is built after all.
    if (entry.needBuild || !LoadBinary(overrideDir, entry)) BuildBinary(overrideDir, entry);
}

std::vector<Data::ILoader*> pointersTo(const std::vector<std::unique_ptr<Data::ILoader>>& loaders) {
    std::vector<Data::ILoader*> pointers;
    // Ownership stays with the given list. The entries refer to the loaders, so these must outlive
    // the loading.
    for (const auto& loader : loaders) pointers.push_back(loader.get());
    return pointers;
}

// `hashes` are those of the binary files that stay as they are.
void loadTables(const std::vector<Data::ILoader*>& loaders, Hashes hashes, bool forcedRebuild,
                const std::string& overrideDir) {
    const auto start = std::chrono::steady_clock::now();
    StepTime::start("DataLoadHelper");
    StepTime::check("DataLoadHelper", "checkchanged");
    std::vector<Entry> entries = CheckChanged(loaders, overrideDir, forcedRebuild);
    StepTime::check("DataLoadHelper", "buildOrLoadBinary");
    for (Entry& entry : entries) LoadOrBuildEntry(overrideDir, entry);
    StepTime::check("DataLoadHelper", "finish");
    for (const Entry& entry : entries) {
        // The old hash goes first, since add takes no name twice, and it must not survive a failed
        // build. With A:1 and B:2 in the file, loading only A with hash 3 writes A:3 and B:2; if A
        // fails, B:2 alone remains.
        hashes.remove(entry.loader.name());
        if (!entry.isBuildError) hashes.add(entry.loader.name(), entry.hash);
    }
    saveHashTable(overrideDir, hashes);
    // Reached even when tables have failed, as those are in the registry without rows.
    Data::setInited();
    StepTime::end("DataLoadHelper", true);
    const auto taken = std::chrono::steady_clock::now() - start;
    const auto milliseconds = std::chrono::duration_cast<std::chrono::milliseconds>(taken).count();
    MYLOG::Log(format("Tables loaded (takes {0} ms)", milliseconds));
}

} // namespace

fs::path baseDir() {
    return Folders::data / "bin";
}

std::string currentEdition() {
    return BuildSetting::currentSetting().overrideDir();
}

void init(const std::string& overrideDir) {
    StepTime::start("ser");
    StepTime::check("ser", "SerializerHelper.initSerializers");
    // This setting is shared and outlasts the call: DataModule, too, takes the name of its pack
    // from it.
    FileSystemDataProvider::overrideDir = overrideDir;
    SerializerHelper::init(SerializerList());
    LiteralManager::Init(false);
    StepTime::end("ser", true);
}

void load(bool forcedRebuild, const std::string& overrideDir) {
    init(overrideDir);
    // No old hashes are handed over, as all loaders take part. Tables that no longer exist thus
    // drop out of the hash file.
    loadTables(pointersTo(Data::loaders), {}, forcedRebuild, overrideDir);
}

void ensureLoaded() {
    if (!Data::inited) load();
}

void typeSelectLoad(std::type_index tableType, bool forcedRebuild, const std::string& overrideDir) {
    init(overrideDir);
    Data::ILoader* const loader = Data::GetLoader(tableType);
    // The recorded hashes are handed over so that the lines of all other tables survive the
    // rewriting. For a type without a loader nothing happens after init.
    if (loader) loadTables({loader}, readHashTable(overrideDir), forcedRebuild, overrideDir);
}

void LoadPreLoaders(bool forcedRebuild) {
    const std::string overrideDir = currentEdition();
    init(overrideDir);
    for (Entry& entry : CheckChanged(pointersTo(Data::preLoaders), overrideDir, forcedRebuild)) {
        LoadOrBuildEntry(overrideDir, entry);
    }
}

} // namespace game::DataLoadHelper
