/*
 * Keeps what a field gives at each difficulty, as ids of rewards that are resolved in RewardTable
 * on each request. A row is built from several CSV lines, the first through Set and further ones
 * through Add, and both file their reward with AddReward. OnPostLoadData must run before lookups:
 * it sorts the rank rewards for GetByRank and builds the index by field that GetFieldRewards and
 * IsIncluded use.
 */
#include "data/field/FieldRewardTable.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/csv/CSVLineReader.h"
#include "data/framework/Data.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Looked up each time: a patch may replace rewards while the game runs.
const RewardData* findReward(std::string_view id) {
    const RewardTable* const rewards = Data::RewardTable();
    // A table that is not there yet, an empty id and an unknown id all end in null.
    return rewards && !id.empty() ? rewards->Get(id) : nullptr;
}

} // namespace

const RewardData* FieldRewardData::RankReward::GetRewardData() const {
    return ownRewardData ? ownRewardData : findReward(rewardId);
}

// ownRewardData is left out, so only the id travels and the receiver resolves it in its own table.
void FieldRewardData::RankReward::sync(ISynchronizer& s) {
    s.sync("rank", rank);
    s.sync("rewardId", rewardId);
}

const RewardData* FieldRewardData::commonReward() const {
    return findReward(commonRewardId);
}

const RewardData* FieldRewardData::GetByRank(int32_t rank) const {
    if (rank < 1) return nullptr;
    // The list runs from the last rank to the first, so the search from its back finds the
    // smallest limit that still covers the rank. With limits 10, 3 and 1, rank 2 gets the reward
    // of 3, and rank 11 gets null.
    const auto last = std::find_if(rankRewards.rbegin(), rankRewards.rend(),
                                   [&](const RankReward& reward) { return reward.rank >= rank; });
    return last == rankRewards.rend() ? nullptr : last->GetRewardData();
}

void FieldRewardData::AddReward(int32_t rank, Text rewardId) {
    // A line without a reward adds nothing, so a row may exist with no rewards at all.
    if (rewardId.empty()) return;
    if (rank < 0) {
        // A later common reward replaces an earlier one, while rank rewards pile up.
        commonRewardId = std::move(rewardId);
    } else {
        rankRewards.push_back({rank, std::move(rewardId)});
    }
}

bool FieldRewardData::Set(CSVLineReader& reader) {
    id.fieldId = reader.Next();
    if (id.fieldId.empty()) return false;
    id.difficulty = reader.ParseInt();
    const int32_t rank = reader.ParseInt();
    AddReward(rank, reader.ParseString());
    return true;
}

void FieldRewardData::Add(CSVLineReader& reader) {
    // Skips the field id and the difficulty, which Set has already taken from the row's first
    // line.
    reader.Next();
    reader.Next();
    const int32_t rank = reader.ParseInt();
    AddReward(rank, reader.ParseString());
}

void FieldRewardData::sync(ISynchronizer& s) {
    id.sync(s);
    s.sync("rewardId", commonRewardId);
    s.sync("rankRewards", rankRewards);
}

const FieldRewardData* FieldRewardTable::find(std::string_view fieldId, int32_t difficulty) const {
    return Get(FieldIdWithDifficulty::MakeKey(std::string(fieldId), difficulty));
}

List<const RewardData*> FieldRewardTable::GetFieldRewards(std::string_view fieldId) const {
    const auto* const ids = rewardIdsByFieldId_.find(fieldId);
    List<const RewardData*> rewards;
    if (ids) rewards = RewardTable::BuildRewardList(*ids);
    // Turns a list that came out empty into an absent one, so callers see one form of nothing.
    if (rewards.empty()) rewards.reset();
    return rewards;
}

const RewardData* FieldRewardTable::GetCommonReward(std::string_view fieldId, int32_t difficulty) const {
    const FieldRewardData* const row = find(fieldId, difficulty);
    return row ? row->commonReward() : nullptr;
}

const RewardData* FieldRewardTable::GetRewardByRank(std::string_view fieldId, int32_t difficulty,
                                                    int32_t rank) const {
    const FieldRewardData* const row = find(fieldId, difficulty);
    return row ? row->GetByRank(rank) : nullptr;
}

List<const RewardData*> FieldRewardTable::GetRewardsByRank(std::string_view fieldId, int32_t difficulty,
                                                           int32_t rank) const {
    const FieldRewardData* const row = find(fieldId, difficulty);
    if (!row) return {};
    // Makes the list present though empty, which tells a row without rewards from a missing row,
    // where the list is absent.
    List<const RewardData*> rewards = std::vector<const RewardData*>();
    AddReward(rewards, row->commonReward());
    AddReward(rewards, row->GetByRank(rank));
    return rewards;
}

void FieldRewardTable::AddReward(List<const RewardData*>& rt, const RewardData* data) {
    // Leaves nulls out, so the lists built with it hold only rewards that exist.
    if (data) rt.edit().push_back(data);
}

bool FieldRewardTable::IsIncluded(std::string_view fieldId, const ItemData& itemData,
                                  RewardTable::Cache& rewardCache) const {
    // Stops at the first reward that can give the item. The caller's cache is handed to each
    // check, so it can serve several calls.
    return std::ranges::any_of(GetFieldRewards(fieldId), [&](const RewardData* reward) {
        return RewardTable::IsItemIncludedInReward(reward, itemData, rewardCache);
    });
}

void FieldRewardTable::OnPostLoadData(bool loadFromTable) {
    // The index is rebuilt from nothing; otherwise a second load would list each id twice.
    rewardIdsByFieldId_.clear();
    for (FieldRewardData* row : datas) {
        const auto& [fieldId, difficulty] = row->id;
        std::vector<std::string>& ids = rewardIdsByFieldId_[fieldId];
        if (!row->commonRewardId.empty()) {
            // The id is indexed even if its reward is missing now, since rewards are looked up
            // anew on each request. The warning is all that follows.
            ids.push_back(row->commonRewardId);
            if (!row->commonReward()) {
                Logger::Warning(format("commonreward is null {0} {1} {2}", fieldId, difficulty,
                                       row->commonRewardId.get()));
            }
        }
        for (const FieldRewardData::RankReward& reward : row->rankRewards) {
            ids.push_back(reward.rewardId);
            if (reward.GetRewardData()) continue;
            Logger::Warning(format("rankreward is null {0} {1} {2} {3}", fieldId, difficulty, reward.rank,
                                   reward.rewardId.get()));
        }
        // Sets up the order that GetByRank relies on. The sort is stable and GetByRank searches
        // from the back, so of two entries with the same rank the later one counts.
        std::ranges::stable_sort(row->rankRewards, std::greater(), &FieldRewardData::RankReward::rank);
    }
    DataTable::OnPostLoadData(loadFromTable);
}

} // namespace game
