#include "data/framework/Data.h"

#include <algorithm>

#include "core/containers/RandomPicks.h"
#include "core/generic/Type.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/ChrTable.h"
#include "data/csv/TableException.h"
#include "data/framework/FileSystemDataProvider.h"
#include "data/framework/ILoader.h"
#include "data/items/ItemTable.h"

namespace game {

std::vector<std::unique_ptr<Data::ILoader>> Data::loaders;
std::unordered_map<std::type_index, ITableBase*> Data::tables;
std::atomic<uint64_t> Data::dataloadedUid = 0;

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

void Data::throwNotLoaded(const std::type_info& table) {
    throw InvalidOperationException(Type::named(table).name + " is not loaded");
}

void Data::SetTable(std::type_index type, std::unique_ptr<ITableBase> table) {
    static auto& all = *new std::vector<std::unique_ptr<ITableBase>>; // outlives whoever holds a row
    tables[type] = table.get();
    all.push_back(std::move(table));
}

const ItemData* Data::GetItemData(ItemType type) {
    if (type == ItemType::None) return nullptr;
    const ItemTable* const items = GetTable<ItemTable>();
    return items ? items->Get(type) : nullptr;
}

const ChrData* Data::GetChrData(const RaceType& race) {
    const ChrTable* const races = GetTable<ChrTable>();
    return races ? races->Get(race) : nullptr;
}

const ChrData* Data::GetRandomChrDataByTags(std::string_view tag, MersenneTwister& random) {
    std::vector<const ChrData*> tagged;
    if (const ChrTable* const races = GetTable<ChrTable>()) {
        for (const ChrData* race : races->GetAll()) {
            if (std::ranges::find(race->tags, tag) != race->tags.end()) tagged.push_back(race);
        }
    }
    return ContainerExtention::Pick(tagged, random);
}

Data::ILoader* Data::GetLoader(std::type_index tableType) {
    for (const auto& loader : loaders) {
        if (loader->tableType() == tableType) return loader.get();
    }
    return nullptr;
}

void Data::loadTable(ILoader& loader) {
    std::unique_ptr<ITableBase> table = loader.loadFromRawFiles();
    table->hash = loader.calcHash();
    ITableBase& registered = *table;
    SetTable(loader.tableType(), std::move(table));
    registered.OnPostLoadData(true);
}

void Data::setInited() {
    ++dataloadedUid;
}

void Data::Clear() {
    tables.clear();
    ITableHolder::Clear();
}

void Data::onException(const TableException& e) {
    Logger::Error(format("{0} {1} {2} errorValue:{3}\n\t{4}", e.tableName, e.path, e.position, e.value, e.e));
}

} // namespace game
