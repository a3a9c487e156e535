#pragma once

#include <cstdint>
#include <string>

#include "data/csv/CSVCells.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "sync/ISynchronizer.h"

namespace game {

// What a product costs players without a platform store, and the crystals that it gives.
class StoreExeData : public CSVTableData, public IData<std::string> {
public:
    std::string id;
    int32_t price = 0;
    int32_t crystal = 0;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override {
        c(id);
        if (id.empty()) return false;
        c(price);
        c(crystal);
        return true;
    }
    void sync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("price", price);
        s.sync("crystal", crystal);
    }
};

class StoreExeTable : public DataTable<StoreExeData, std::string> {};

} // namespace game
