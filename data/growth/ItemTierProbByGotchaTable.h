#pragma once

#include <cstdint>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"
#include "data/items/GradeType.h"

namespace game {

// The weights of the tiers, from 0 on, for items of one grade.
class ProbByGrades {
public:
    GradeType grade = GradeType::None;
    std::vector<float> probs;

    void sync(ISynchronizer& s);
};

// The chances of lottery items that can be used from one level on.
class ItemTierProbByGotchaData : public CSVTableDataMultiLine, public IData<int32_t> {
public:
    int32_t level = 0;
    std::vector<ProbByGrades> probDatas; // the first one for a grade counts

    int32_t GetId() const override { return level; }
    void SetId(int32_t value) override { level = value; }
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;

private:
    void addProbs(CSVLineReader& reader);
};

// The tiers with which lottery items are made.
class ItemTierProbByGotchaTable : public DataTable<ItemTierProbByGotchaData, int32_t> {
public:
    // A tier for an item of that minimum level and grade; 0 when there are no chances for it.
    uint8_t PickTier(int32_t itemLevel, GradeType grade) const;
};

} // namespace game
