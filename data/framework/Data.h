#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <span>
#include <stop_token>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "core/containers/Maybe.h"
#include "data/framework/ITableBase.h"
#include "data/framework/LoadStamp.h"
#include "data/framework/TableHolder.h"

namespace game {

class BinaryReader;
class CSVWriter;
class ChrData;
class FacialAni;
class ItemData;
class ItemTempObjectData;
class MersenneTwister;
class PackLoading;
class PetData;
class RaceType;
class VehicleData;
enum class ItemType : int32_t;
struct TableException;
template <class K, class V>
class Dictionary;

#define TABLE(Table, ...) class Table;
#include "data/framework/Tables.inc"
#undef TABLE

// The registry of all data tables, one for the whole program:
//
//     const PetData* pet = Data::PetTable()->Get(petId);
//
// Tables are loaded by one thread and then read by all, without locks. Every table stays for the life of the
// process, also one that was replaced, since others hold its rows.
class Data : public LoadStamp {
public:
    // --- The tables ---

    // The loaded table, or null. `Data::PetTable()` is short for `Data::GetTable<PetTable>()`: see the end.
    template <class T>
    static const T* GetTable();
    static ITableBase* GetTable(std::type_index type);
    static ITableBase* GetTable(std::string_view name);
    // The same for code that cannot do without it: throws InvalidOperationException when it is not loaded.
    template <class T>
    static const T& LoadedTable() {
        if (const T* const table = GetTable<T>()) return *table;
        throwNotLoaded(typeid(T));
    }
    template <class T>
    static bool CheckTableLoaded() {
        return GetTable(typeid(T)) != nullptr;
    }

    // The row under the key, or null.
    static const ItemData* GetItemData(ItemType type);
    static const ItemData* GetItemData(int32_t type) { return GetItemData(ItemType{type}); }
    static const ItemTempObjectData* GetItemTempObjectData(ItemType type);
    static const ItemTempObjectData* GetItemTempObjectData(int32_t id) {
        return GetItemTempObjectData(ItemType{id});
    }
    static const PetData* GetPetData(std::string_view id);
    static const VehicleData* GetVehicleData(std::string_view id);
    static const ChrData* GetChrData(const RaceType& race);
    // One of the races with that tag, or null.
    static const ChrData* GetRandomChrDataByTags(std::string_view tag, MersenneTwister& random);
    static std::vector<const ItemData*> GetItemDataAll();
    // The facial animations of a group by their names, or null.
    static const Dictionary<std::string, const FacialAni*>* GetFacialAniList(std::string_view id);

    // The highest level of characters on a game server: that of their experience curve, unless the server
    // ends before.
    static int32_t GetMaxLevel(int32_t gameServerIdx);
    static int32_t GetMaxLevel() { return GetMaxLevel(ServerIdx); }

    // --- Loading from source files ---

    // How a table gets in and out: see ILoader.h.
    class ILoader;
    template <class T, class DataType, class Interface = ILoader>
    class LoaderBase;
    template <class T>
    class CsvLoader;
    template <class T>
    class CsvMultiLineLoader;
    template <class T>
    class CsvSyncLoader;
    template <class T>
    class JsonLoader;
    template <class T>
    class JsonListLoader;
    template <class T>
    class QuestTableLoader;
    template <class T>
    class RewardTableLoader;
    template <class T>
    class FieldLoader;

    // In the order in which the tables are loaded, which is also their order in the binary pack.
    static std::vector<std::unique_ptr<ILoader>> loaders;
    // The languages, for tools that need them before everything else.
    static std::vector<std::unique_ptr<ILoader>> preLoaders;

    // The first loader of the table, or null.
    template <class T>
    static ILoader* GetLoader() {
        return GetLoader(typeid(T));
    }
    static ILoader* GetLoader(std::type_index tableType);
    // The one that is named before the first "/" of the path.
    static ILoader* GetLoader(std::string_view dataPath);
    // The first one of that very table, or of a table with such rows.
    static ILoader* GetLoaderByData(const ISyncObject& tableOrRow);

    // Loads all tables and declares them complete.
    static void init();
    // A table that fails is logged, and the others still load.
    static void loadAll();
    // Loads the table in place of the one that is there. What fails throws, and the old one stays. Does
    // nothing for a table without a loader.
    template <class T>
    static void loadTable() {
        if (ILoader* loader = GetLoader<T>()) loadTable(*loader);
    }
    static void loadTable(ILoader& loader);

    // --- Loading from the binary pack ---

    // Stands for the contents of all source files: programs with the same hash have the same tables.
    static std::string calcHash();

    // All tables in one file, behind the hash of their sources. Throws when one is not loaded. The shield is
    // the codec of data files, which stores them plain.
    static std::vector<uint8_t> saveBinary(bool fileShield);
    // Loads what saveBinary wrote under the file's name, and gives its hash. `onHash` hears the hash first. A
    // table that fails is logged and left out, and then the result is absent.
    using OnHash = std::function<void(const std::string& hash)>;
    static Text loadBinary(std::span<const uint8_t> pack, std::string_view name, bool fileShield,
                           const OnHash& onHash = {});
    // The same in steps, between which the program does other things: see PackLoading.h.
    static std::unique_ptr<PackLoading> loadBinaryAsync(std::vector<uint8_t> pack, std::string_view name,
                                                        bool fileShield, std::stop_token cancellation,
                                                        const OnHash& onHash = {});
    // Whether it decodes tables on threads of its own, and on how many at most.
    static bool UseParallelLoading;
    static int32_t MaxThreadNum;

    // A file with a single table, which is not registered. Null, and a log line, for one that cannot be read.
    static std::vector<uint8_t> saveBinary(const ILoader& loader, const ITableBase& table, bool fileShield);
    static std::unique_ptr<ITableBase> loadBinary(std::span<const uint8_t> file, const ILoader& loader,
                                                  bool fileShield);

    // --- What is loaded ---

    // By their types.
    static std::unordered_map<std::type_index, ITableBase*> tables;
    // Replaces the table of that type. The accessors go on giving the one that they gave before, until Clear.
    static void SetTable(std::type_index type, std::unique_ptr<ITableBase> table);
    // Whether no table is missing.
    static bool isLoaded() { return tables.size() == loaders.size(); }

    // The tables were declared complete.
    static bool inited;
    static void setInited();
    // Forgets all tables.
    static void Clear();

    // The game server that the player is on.
    static int32_t ServerIdx;

    // --- Files ---

    // Where raw table files come from: a file's text or bytes, empty when there is none, and the paths of a
    // folder's files with an extension. Files are named within an asset folder such as "cab_table".
    using TextProvider = std::function<std::string(std::string_view bundleName, std::string_view path)>;
    using BinaryProvider =
        std::function<std::vector<uint8_t>(std::string_view bundleName, std::string_view path)>;
    using FileListProvider = std::function<std::vector<std::string>(
        std::string_view bundleName, std::string_view subfolder, std::string_view extension)>;
    static TextProvider textProvider;
    static BinaryProvider binaryProvider;
    static FileListProvider fileListProvider;
    static void setProviders(TextProvider text, BinaryProvider binary, FileListProvider fileList);

    // Hands over a data file. False for one that is missing or empty, and for one on which `read` throws,
    // which is logged.
    static bool loadBinary(std::string_view bundleName, std::string_view path,
                           const std::function<void(BinaryReader& reader)>& read);

    // The writer for the path, new ones with the header line of the file that is there.
    static CSVWriter& getWriter(std::map<std::string, CSVWriter>& writers, const std::string& path);

    // A new table from the source file that is named after it, and one from a JSON text. For the loaders,
    // in whose headers they are defined.
    template <class T>
    static std::unique_ptr<T> loadCsv(const std::string& name);
    template <class T>
    static std::unique_ptr<T> loadCsvMultiLine(const std::string& name);
    template <class T>
    static std::unique_ptr<T> loadCsvSync(const std::string& name);
    template <class T>
    static std::unique_ptr<T> loadJson(const std::string& path);

    // Logs and reports a row that could not be read.
    static void onException(const TableException& e);

    // --- Each table under its name, three also under another ---

    static const game::TeamParameter* TeamTable() { return TeamParameter(); }
    static const game::DamageClassAdTable* DamageClassTable() { return DamageClassAdTable(); }
    static const game::FamilyTable* FamilyNames() { return FamilyTable(); }
#define TABLE(Table, ...) static const game::Table* Table();
#include "data/framework/Tables.inc"
#undef TABLE

private:
    [[noreturn]] static void throwNotLoaded(const std::type_info& table);
};

template <class T>
const T* Data::GetTable() {
    std::atomic<const T*>& found = TableHolder<T>::instance().tbl;
    if (const T* table = found) return table;
    const ITableBase* const registered = GetTable(typeid(T));
    const T* const table = registered ? &dynamic_cast<const T&>(*registered) : nullptr;
    found = table;
    return table;
}

} // namespace game
