#pragma once

#include "core/json/JsonMembers.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/csv/CSVWriter.h"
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
    bool checkError() const override { return level > 0; }
    bool Set(CSVLineReader& reader) override {
        id = reader.Next();
        level = reader.ParseInt();
        return !id.empty();
    }
    void Write(CSVWriter& writer) const override {
        writer.ParseString(id);
        writer.ParseInt(level);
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
    bool Set(CSVLineReader& reader) override {
        id = reader.ParseInt();
        prices.push_back(reader.ParseInt());
        return id > 0;
    }
    void Add(CSVLineReader& reader) override {
        reader.Next();
        prices.push_back(reader.ParseInt());
    }
    void Write(CSVWriter& writer) const override {
        writer.ParseInt(id);
        for (std::size_t i = 0; i < prices.size(); ++i) {
            if (i > 0) writer.NextLine();
            if (i > 0) writer.AddComma(1);
            writer.ParseInt(prices[i]);
        }
    }
    void sync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("prices", prices);
    }
};

class ShopTable : public DataTable<ShopData, int32_t> {};

} // namespace game
