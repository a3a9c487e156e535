#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "data/framework/ITableBase.h"
#include "data/framework/TableHolder.h"

namespace game {

class ChrData;
class ItemData;
class MersenneTwister;
class RaceType;
enum class ItemType : int32_t;
struct TableException;

// The registry of all data tables, one for the whole program:
//
//     const PetData* pet = Data::GetTable<PetTable>()->Get(petId);
//
// Tables are loaded by one thread and then read by all, without locks. Every table stays for the life of the
// process, also one that was replaced, since others hold its rows.
class Data {
public:
    // How a table gets in and out: see ILoader.h.
    class ILoader;
    template <class T, class DataType>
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

    // In the order in which the tables are loaded, which is also their order in the binary pack.
    static std::vector<std::unique_ptr<ILoader>> loaders;
    // The loaded ones.
    static std::unordered_map<std::type_index, ITableBase*> tables;
    // Another number after each load of the tables. Whoever keeps rows or what is made of them looks them up
    // again when it has changed.
    static std::atomic<uint64_t> dataloadedUid;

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

    // The loaded table, or null.
    template <class T>
    static const T* GetTable();
    static ITableBase* GetTable(std::type_index type);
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
    // Replaces the table of that type. GetTable<T>() goes on giving the one that it gave before, until Clear.
    static void SetTable(std::type_index type, std::unique_ptr<ITableBase> table);

    // The row of an item type, or null.
    static const ItemData* GetItemData(ItemType type);
    // The row of a race, or null.
    static const ChrData* GetChrData(const RaceType& race);
    // One of the races with that tag, or null.
    static const ChrData* GetRandomChrDataByTags(std::string_view tag, MersenneTwister& random);

    // The first loader of the table, or null.
    template <class T>
    static ILoader* GetLoader() {
        return GetLoader(typeid(T));
    }
    static ILoader* GetLoader(std::type_index tableType);

    // Loads the table from its source files, in place of the one that is there. What fails throws, and the
    // old one stays. Does nothing for a table without a loader.
    template <class T>
    static void loadTable() {
        if (ILoader* loader = GetLoader<T>()) loadTable(*loader);
    }
    static void loadTable(ILoader& loader);

    // The tables are complete: whoever keeps rows looks them up again.
    static void setInited();
    // Forgets all tables.
    static void Clear();

    // A new table from the source file that is named after it, and one from a JSON text. For the loaders, in
    // whose headers they are defined.
    template <class T>
    static std::unique_ptr<T> loadCsv(const std::string& name);
    template <class T>
    static std::unique_ptr<T> loadCsvMultiLine(const std::string& name);
    template <class T>
    static std::unique_ptr<T> loadCsvSync(const std::string& name);
    template <class T>
    static std::unique_ptr<T> loadJson(const std::string& path);

    // Logs a row that could not be read.
    static void onException(const TableException& e);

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
