#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/characters/ChaoGrade.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

class MonsterInfo;

// What killing other characters in open fields makes of a character: one step of ChaoGrade.
class ChaoData : public CSVTableData, public IData<int32_t> {
public:
    int32_t chaoGrade = 0;
    int32_t killCount = 0;  // the most kills that still belong to the step
    uint32_t resetTime = 0; // after which the step is over
    float damagedProb = 0;  // the penalty
    Text color;             // of the character's name, as "ffffff"

    int32_t GetId() const override { return chaoGrade; }
    void SetId(int32_t value) override { chaoGrade = value; }
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class ChaoTable : public DataTable<ChaoData, int32_t> {
public:
    static bool IsChaotic(const MonsterInfo& info);

    ChaoGrade GetCalcChaoStep(int32_t killCount) const;
    // 0 for a step that the table lacks, like the penalty.
    uint32_t GetCalcChaoReleaseTime(ChaoGrade step) const;
    uint32_t GetCalcChaoReleaseTime(int32_t killCount) const {
        return GetCalcChaoReleaseTime(GetCalcChaoStep(killCount));
    }
    float CalcChaoPenalty(ChaoGrade step) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    std::vector<const ChaoData*> list_; // by killCount
};

} // namespace game
