#pragma once

#include <filesystem>
#include <memory>
#include <string_view>
#include <utility>

#include "data/loading/ILoader.h"
#include "tests/support/TempFolder.h"

namespace game {

// Gives the registry loaders of the test's own, no tables and an empty table folder, while it lives. Its text
// provider may be replaced meanwhile.
class TestRegistry {
public:
    TestRegistry();
    ~TestRegistry();

    template <class Loader, class... Args>
    Loader& add(Args... args) {
        auto loader = std::make_unique<Loader>(args...);
        Loader& added = *loader;
        Data::loaders.push_back(std::move(loader));
        return added;
    }

    // An empty table in the registry, for the test to fill.
    template <class T>
    T& addTable() {
        auto table = std::make_unique<T>();
        T& added = *table;
        Data::SetTable(typeid(T), std::move(table));
        return added;
    }

    // Of the table folder.
    void write(const std::string& name, std::string_view text) const { folder_.write(tables + name, text); }
    std::string read(const std::string& name) const { return folder_.read(tables + name); }

private:
    const std::string tables = "CustomAssetBundles/table/";
    const TempFolder folder_;
    const std::filesystem::path workingFolder_;
    std::vector<std::unique_ptr<Data::ILoader>> loaders_;
    const Data::TextProvider textProvider_;
};

// A new row in a table.
template <class Table>
typename Table::Row& addRow(Table& table, const typename Table::Key& id) {
    auto row = std::make_unique<typename Table::Row>();
    row->id = id;
    typename Table::Row& added = *row;
    table.Add(std::move(row));
    return added;
}

} // namespace game
