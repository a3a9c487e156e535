#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

class ExtractItemAddData : public CSVTableData, public IData<std::string> {
public:
    std::string key;           // "Str", "Tier" or "Grade"
    std::vector<float> values; // of the steps from 1 on

    std::string GetId() const override { return key; }
    void SetId(std::string value) override { key = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// How much more material good equipment gives when it is taken apart: a rate, 0.5 for half as much again. A
// step without a value adds 0.
class ExtractItemAddTable : public DataTable<ExtractItemAddData, std::string> {
public:
    float GetStrValue(int32_t strengthen) const { return valueOf("Str", strengthen); }
    float GetTierValue(int32_t tier) const { return valueOf("Tier", tier); }
    float GetGradeValue(int32_t grade) const { return valueOf("Grade", grade); }
    float GetAddRate(int32_t tier, int32_t grade, int32_t strengthen) const {
        return GetTierValue(tier) + GetGradeValue(grade) + GetStrValue(strengthen);
    }

private:
    float valueOf(std::string_view key, int32_t step) const;
};

} // namespace game
