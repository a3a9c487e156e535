#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/generic/Enum.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"

namespace game {

class ItemData;

GAME_ENUM(ExchangeCategoryFilterType, None, All, KindType, SlotType)

// A part of a category: items of some kinds, or of some slots.
class ExchangeCategoryFilter {
public:
    int32_t filterId = 0; // 0 only shows items, none belongs to it
    std::string name;
    ExchangeCategoryFilterType type = ExchangeCategoryFilterType::None;
    std::vector<int32_t> values; // of ItemKindType or ItemSlotType

    bool Filter(const ItemData& itemData) const;

    bool cells(CSVCells& c);
    void sync(ISynchronizer& s);
};

// A category of the market, in which players trade items.
class ExchangeCategoryData : public CSVTableDataMultiLine, public IData<std::string> {
public:
    std::string name;
    std::vector<ExchangeCategoryFilter> filters;

    std::string GetId() const override { return name; }
    void SetId(std::string value) override { name = std::move(value); }
    bool cells(CSVCells& c) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class ExchangeCategoryTable : public DataTable<ExchangeCategoryData, std::string> {
public:
    // The first filter to which the item belongs, or 0.
    int32_t GetFilterId(const ItemData& itemData) const;
};

} // namespace game
