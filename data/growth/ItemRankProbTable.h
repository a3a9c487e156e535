#pragma once

#include <string>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"
#include "data/items/GradeUtil.h"

namespace game {

// A named set of chances with which an item that has grade variants becomes one of them.
class ItemRankProbData : public CSVTableDataMultiLine, public IData<std::string> {
public:
    // The chances at one rank, from 0 to 1, in the order of GradeUtil::SupportedItemGrades.
    struct Line {
        std::vector<float> probsByGrade;
        void sync(ISynchronizer& s);
    };

    std::string id;
    std::vector<Maybe<Line>> lines; // by rank; absent where the table has none

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;

    // The chance of a variant of that rank and grade, times `multiple`. A rank outside the lines takes the
    // one at that end; a rank without a line has no chance.
    float CalcProb(int32_t rank, GradeType grade, float multiple) const;
};

class ItemRankProbTable : public DataTable<ItemRankProbData, std::string> {
public:
    void OnPostLoadData(bool loadFromTable) override;

    // The set of that name, else the one named "default", or null.
    const ItemRankProbData* GetOrDefault(std::string_view probId) const;

private:
    const ItemRankProbData* defaultData_ = nullptr;
};

} // namespace game
