/*
 * Keeps the registry of loaded tables and runs the loaders that fill it. Tables.inc yields a
 * loader for each table it lists; init runs them in that order, and loadTable registers each
 * result under its type before the table finishes its own setup. A loader that throws is logged
 * and the others still run. The load stamp is renewed before and after the loading, which tells
 * CachedData to look its rows up again.
 */
#include "data/framework/Data.h"

#include <filesystem>

#include "core/generic/Exception.h"
#include "core/generic/Type.h"
#include "core/ids/Uid.h"
#include "core/log/BuildResultLogger.h"
#include "core/log/Logger.h"
#include "core/time/TimeUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/csv/CSVWriter.h"
#include "data/csv/TableException.h"
#include "data/framework/LogFailure.h"
#include "data/loading/ILoader.h"
#include "data/loading/TableFiles.h"
#include "sync/BinaryReader.h"

namespace game {

// The list is included twice with different meanings of TABLE: here it declares a factory for each
// table, and in makeLoaders it calls them.
#define TABLE(Table, ...) std::unique_ptr<Data::ILoader> make##Table##Loader();
#include "data/framework/Tables.inc"
#undef TABLE

namespace {

// Makes the loaders of all tables, or of a single one.
std::vector<std::unique_ptr<Data::ILoader>> makeLoaders(std::string_view only = {}) {
    std::vector<std::unique_ptr<Data::ILoader>> loaders;
// #Table turns the name into text, so "LanguageTable" picks one entry, while the empty default
// takes them all.
#define TABLE(Table, ...) \
    if (only.empty() || only == #Table) loaders.push_back(make##Table##Loader());
#include "data/framework/Tables.inc"
#undef TABLE
    return loaders;
}

template <class Matches>
Data::ILoader* findLoader(Matches matches) {
    for (const auto& loader : Data::loaders) {
        if (matches(*loader)) return loader.get();
    }
    return nullptr;
}

} // namespace

// The factories run during static initialization, so they cannot count on the objects with
// constructors that are defined further down.
std::vector<std::unique_ptr<Data::ILoader>> Data::loaders = makeLoaders();
std::vector<std::unique_ptr<Data::ILoader>> Data::preLoaders = makeLoaders("LanguageTable");
std::unordered_map<std::type_index, ITableBase*> Data::tables;
std::atomic<uint64_t> LoadStamp::dataloadedUid = 0;
bool Data::inited = false;
int32_t Data::ServerIdx = 0;
bool Data::UseParallelLoading = false;
int32_t Data::MaxThreadNum = 0;

Data::TextProvider Data::textProvider = &FileSystemDataProvider::loadCSV;
Data::BinaryProvider Data::binaryProvider = [](std::string_view bundleName, std::string_view path) {
    return FileSystemDataProvider::loadBinary(bundleName, path, true);
};
Data::FileListProvider Data::fileListProvider = &FileSystemDataProvider::listFiles;

void Data::setProviders(TextProvider text, BinaryProvider binary, FileListProvider fileList) {
    textProvider = std::move(text);
    binaryProvider = std::move(binary);
    fileListProvider = std::move(fileList);
}

ITableBase* Data::GetTable(std::type_index type) {
    const auto found = tables.find(type);
    return found == tables.end() ? nullptr : found->second;
}

ITableBase* Data::GetTable(std::string_view name) {
    const ILoader* const loader = GetLoader(name);
    // The registry knows types only, so the name goes through its loader. Null for an unknown name
    // as well as for a table that is not loaded.
    return loader ? GetTable(loader->tableType()) : nullptr;
}

void Data::throwNotLoaded(const std::type_info& table) {
    throw InvalidOperationException(Type::named(table).name + " is not loaded");
}

void Data::SetTable(std::type_index type, std::unique_ptr<ITableBase> table) {
    static auto& all = *new std::vector<std::unique_ptr<ITableBase>>; // outlives whoever holds a row
    // Taken before the move below empties the pointer. A reload replaces this entry, while the
    // older table stays in `all` and keeps its rows valid, at the price of its memory.
    tables[type] = table.get();
    all.push_back(std::move(table));
}

Data::ILoader* Data::GetLoader(std::type_index tableType) {
    return findLoader([&](const ILoader& loader) { return loader.tableType() == tableType; });
}

Data::ILoader* Data::GetLoader(std::string_view dataPath) {
    // "PetTable/12" gives "PetTable"; without a slash, find returns npos and substr keeps the
    // whole text.
    const std::string_view name = dataPath.substr(0, dataPath.find('/'));
    return findLoader([&](const ILoader& loader) { return loader.name() == name; });
}

Data::ILoader* Data::GetLoaderByData(const ISyncObject& tableOrRow) {
    // typeid of a reference gives the type of the object itself, so a row passed as ISyncObject
    // still finds its loader.
    const std::type_index type = typeid(tableOrRow);
    return findLoader(
        [&](const ILoader& loader) { return loader.tableType() == type || loader.dataType() == type; });
}

void Data::init() {
    Logger::Log("///////////////////////////////////////////////////");
    Logger::Log("// Data.init                                     //");
    Logger::Log("///////////////////////////////////////////////////");
    Logger::Log(std::filesystem::current_path().string());
    Logger::Log("overrideDir = " + FileSystemDataProvider::overrideDir);
    dataloadedUid = Uid::genUnique();
    const int64_t start = TimeUtil::GetCurrentTick();
    loadAll();
    // A tick counts as 0.0001 ms here, so 25000 ticks are logged as 2.5.
    Logger::Log(toText((TimeUtil::GetCurrentTick() - start) * 1e-4)); // milliseconds
    setInited();
}

void Data::loadAll() {
    for (const auto& loader : loaders) {
        // What a failure leaves behind depends on its place: a throw before SetTable registers
        // nothing, while one from OnPostLoadData leaves the table registered.
        try {
            loadTable(*loader);
        } catch (const std::exception& e) {
            Logger::Error(loader->name());
            logFailure(Type::named(typeid(*loader)).fullName, e);
        }
    }
}

void Data::loadTable(ILoader& loader) {
    std::unique_ptr<ITableBase> table = loader.loadFromRawFiles();
    table->hash = loader.calcHash();
    // `table` is null after the move, but the object lives on in SetTable's list, so this
    // reference stays good.
    ITableBase& registered = *table;
    SetTable(loader.tableType(), std::move(table));
    // Comes after the registration, so that the table can already be found by its type. On a first
    // load, tables further down the list are still absent.
    registered.OnPostLoadData(true);
}

void Data::setInited() {
    // Rows cached during the loading bear the stamp from init. A new one makes CachedData ask
    // again, now that the loaders have all run.
    dataloadedUid = Uid::genUnique();
    inited = true;
}

void Data::Clear() {
    inited = false;
    // Drops the pointers only; the tables themselves stay alive in SetTable's list.
    tables.clear();
    ITableHolder::Clear();
}

bool Data::loadBinary(std::string_view bundleName, std::string_view path,
                      const std::function<void(BinaryReader& reader)>& read) {
    try {
        const std::vector<uint8_t> bytes = binaryProvider(bundleName, path);
        // Empty data returns false without a word, while a throw from the provider or from `read`
        // returns false and is logged.
        if (bytes.empty()) return false;
        BinaryReader reader(bytes);
        read(reader);
        return true;
    } catch (const std::exception& e) {
        Logger::Error(e.what());
        Logger::Error(stackTraceOf(e));
        return false;
    }
}

// Gives one writer for each path. The reference stays valid when further paths are added, since a
// std::map does not move its entries.
CSVWriter& Data::getWriter(std::map<std::string, CSVWriter>& writers, const std::string& path) {
    const auto [entry, isNew] = writers.try_emplace(path);
    // exists is asked first because file_size throws for a missing file. Such a file does not
    // count as empty, so its writer gets the header here.
    const bool isEmptyFile = std::filesystem::exists(path) && std::filesystem::file_size(path) == 0;
    if (isNew && !isEmptyFile) TableFiles::WriteHeader(entry->second, path); // the caller heads an empty one
    return entry->second;
}

// Returns after reporting, so the readers can still hand over the rows they read before the
// failure.
void Data::onException(const TableException& e) {
    const std::string text =
        format("{0} {1} {2} errorValue:{3}\n\t{4}", e.tableName, e.path, e.position, e.value, e.e);
    Logger::Error(text);
    BuildResultLogger::Send("DataLoad_" + FileSystemDataProvider::overrideDir, text);
}

} // namespace game
