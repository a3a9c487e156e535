#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/GradeType.h"
#include "data/items/ItemType.h"

namespace game {

class MersenneTwister;

// A constant, or a curve with a value for each rank, grade or strengthen level from 1 on.
class ItemInheritData : public CSVTableData, public IData<std::string> {
public:
    static constexpr int32_t ValueCount = 100;

    std::string key;
    std::vector<float> values;

    std::string GetId() const override { return key; }
    void SetId(std::string value) override { key = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

// An item may inherit the strengthen level of another one, or as much of it as comes out. The table holds the
// constants for this.
class ItemInheritTable : public DataTable<ItemInheritData, std::string> {
public:
    // 0 for what the table lacks.
    float GetValue(std::string_view key) const { return valueAt(key, 0); }
    float GetRankValue(std::string_view key, int32_t rank) const { return valueAt(key, rank - 1); }
    float GetGradeValue(std::string_view key, GradeType grade) const {
        return valueAt(key, static_cast<int32_t>(grade) - 1);
    }
    float GetStrValue(std::string_view key, int32_t strengthen) const { return valueAt(key, strengthen - 1); }

    // How many ranks the target may be above the source. Above that there is neither a chance nor a price.
    int32_t GetMaxRankUp() const;

    float CalcBaseProb(int32_t srcRank, GradeType srcGrade, int32_t destRank, GradeType destGrade) const;

    // The chance that the level `str` is inherited when the levels above it were not. A boost multiplies it
    // by the value of that ticket; it may be above 1.
    float CalcProb(int32_t srcRank, GradeType srcGrade, int32_t destRank, GradeType destGrade, int32_t str,
                   bool useBoost, ItemType boostType) const;

    // The price in topaz, for a source of that strengthen level. It ends at the largest int32.
    int32_t GetPrice(int32_t srcRank, GradeType srcGrade, int32_t destRank, GradeType destGrade,
                     int32_t str) const;

    // The target's new strengthen level, its own one when it inherits none. One draw for each level from the
    // source's down to the one that comes out.
    uint8_t Inherit(int32_t srcRank, GradeType srcGrade, int32_t targetRank, GradeType targetGrade,
                    uint8_t srcStrengthen, uint8_t targetStrengthen, MersenneTwister& random, bool useBoost,
                    ItemType boostType) const;

    // The levels that Inherit tries in turn, each with its chance, and at last the target's own with 1.
    std::vector<std::pair<int32_t, float>> GetProbToDisplay(int32_t srcRank, GradeType srcGrade,
                                                            int32_t targetRank, GradeType targetGrade,
                                                            int32_t srcStrengthen, int32_t targetStrengthen,
                                                            bool useBoost, ItemType boostType) const;

private:
    float valueAt(std::string_view key, int32_t idx) const;
};

} // namespace game
