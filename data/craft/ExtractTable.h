#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/craft/CraftMaterial.h"
#include "data/craft/ExtractType.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

using ExtractedMaterial = CraftMaterial;

// What taking one thing apart costs and gives.
class ExtractData : public CSVTableData, public IData<std::string> {
public:
    // The name of an item or costume, the id of a pet or vehicle, or the rank of equipment.
    std::string id;
    ExtractType extractType = ExtractType::Item;
    bool disabled = false;
    int32_t priceGold = 0;
    std::vector<CraftMaterial> materials;
    ItemType itemType = ItemType::None; // of an item or costume

    bool IsAvailable() const { return !disabled; }

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class ExtractTable : public DataTable<ExtractData, std::string> {
public:
    // The kinds that have a row, also one that is switched off, in ascending order.
    const std::vector<ExtractType>& GetCategories() const { return types_; }

    void OnPostLoadData(bool loadFromTable) override;

private:
    std::vector<ExtractType> types_;
};

} // namespace game
