#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/field/FieldIdWithDifficulty.h"
#include "data/framework/DataTable.h"
#include "data/rewards/RewardTable.h"

namespace game {

// What a field gives at one of its difficulties, to everybody and by rank. Rewards are RewardTable rows, null
// where the table lacks them.
class FieldRewardData : public CSVTableDataMultiLine, public IData<FieldIdWithDifficulty> {
public:
    class RankReward {
    public:
        int32_t rank = 0; // the last one that gets it
        Text rewardId;
        const RewardData* ownRewardData = nullptr;

        const RewardData* GetRewardData() const; // the one that was set, else that of the table
        void SetRewardData(const RewardData* row) { ownRewardData = row; }

        void sync(ISynchronizer& s);
    };

    FieldIdWithDifficulty id;
    Text commonRewardId;
    std::vector<RankReward> rankRewards; // from the last rank to the first

    const RewardData* commonReward() const;
    // Of a rank from 1 on. Null behind the last one that gets something.
    const RewardData* GetByRank(int32_t rank) const;

    // Below rank 0 it is the common one.
    void AddReward(int32_t rank, Text rewardId);

    FieldIdWithDifficulty GetId() const override { return id; }
    void SetId(FieldIdWithDifficulty value) override { id = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class FieldRewardTable : public DataTable<FieldRewardData, FieldIdWithDifficulty> {
public:
    // All that a field gives, at any difficulty, for lists of them. One that serves several ranks or
    // difficulties comes several times. Absent for nothing.
    List<const RewardData*> GetFieldRewards(std::string_view fieldId) const;

    const RewardData* GetCommonReward(std::string_view fieldId, int32_t difficulty) const;
    const RewardData* GetRewardByRank(std::string_view fieldId, int32_t difficulty, int32_t rank) const;
    // The common one and that of the rank, as far as there are any. Absent without a row.
    List<const RewardData*> GetRewardsByRank(std::string_view fieldId, int32_t difficulty,
                                             int32_t rank) const;
    static void AddReward(List<const RewardData*>& rt, const RewardData* data);

    // Whether one of the field's rewards can give the item.
    bool IsIncluded(std::string_view fieldId, const ItemData& itemData,
                    RewardTable::Cache& rewardCache) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    const FieldRewardData* find(std::string_view fieldId, int32_t difficulty) const;

    Dictionary<std::string, std::vector<std::string>> rewardIdsByFieldId_; // in the order of the rows
};

} // namespace game
