#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

// The buffs of the leaders of one ranking.
class TopRankBuffData : public CSVTableDataMultiLine, public IData<std::string> {
public:
    class RankBuff {
    public:
        int32_t rank = 0; // the last one that gets them
        std::vector<SkillBuffUnit> buffs;

        void sync(ISynchronizer& s);
    };

    std::string id; // the name of the ranking
    Maybe<RankBuff> commonBuff;
    std::vector<RankBuff> rankBuffs; // from the last rank to the first

    // What a rank gets, from 1 on: the common buffs and those of its tier. Absent when that is nothing.
    List<SkillBuffUnit> GetByRank(int32_t rank) const;

    // Reads a rank and its buffs from the rest of a line; absent without buffs.
    static Maybe<RankBuff> ReadRankBuff(CSVLineReader& reader);
    // Below rank 0 they are the common ones.
    void AddReward(RankBuff rankBuff);

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class TopRankBuffTable : public DataTable<TopRankBuffData, std::string> {
public:
    // Absent for a ranking that the table lacks.
    List<SkillBuffUnit> GetBuffsByRank(std::string_view rankType, int32_t rank) const;

    // An absent list stays absent when there is nothing to add.
    static void AddReward(List<SkillBuffUnit>& into, const std::vector<SkillBuffUnit>& buffs);

    void OnPostLoadData(bool loadFromTable) override;
};

} // namespace game
