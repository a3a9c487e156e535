/*
 * Supplies two small row types and their tables to the framework tests. An animal fills one line
 * and is keyed by text, while a shop is keyed by number and may gather prices from several lines.
 * Both describe their members twice, once as CSV cells and once for the synchronizer.
 */
#pragma once

#include "core/json/JsonMembers.h"
#include "data/csv/CSVCells.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"
#include "sync/ISynchronizer.h"

namespace game {

// A small table for the tests of the framework.
class AnimalData : public CSVTableData, public IData<std::string> {
public:
    std::string id;
    int32_t level = 0;
    JSON_MEMBERS(id, level)

    AnimalData() = default;
    AnimalData(std::string id, int32_t level) : id(std::move(id)), level(level) {}

    std::string GetId() const override { return id; }
    // True means that the row is in order, so the default level of add() passes.
    bool checkError() const override { return level > 0; }
    // Cells are taken in the order of these calls, and a false result tells the reader that the
    // line holds no row.
    bool cells(CSVCells& c) override {
        c(id);
        c(level);
        return !id.empty();
    }
    void sync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("level", level);
    }
};

class AnimalTable : public DataTable<AnimalData, std::string> {
public:
    void add(std::string id, int32_t level = 1) { Add(std::make_unique<AnimalData>(std::move(id), level)); }
};

// One whose rows span several lines.
class ShopData : public CSVTableDataMultiLine, public IData<int32_t> {
public:
    int32_t id = 0;
    std::vector<int32_t> prices;

    int32_t GetId() const override { return id; }
    bool cells(CSVCells& c) override {
        c(id);
        // Takes one price from each line that belongs to the row.
        c.lines(prices);
        return id > 0;
    }
    void sync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("prices", prices);
    }
};

class ShopTable : public DataTable<ShopData, int32_t> {};

} // namespace game
