#pragma once

#include <cstdint>
#include <string>

#include "core/assets/AssetPath.h"
#include "core/containers/Dictionary.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

class CheckSyncFilter;
class RewardData;
class RewardItem;

// How entries of reward rows are shown, such as a box of random things, and which entries these are.
class RewardGroupDescData : public CSVTableData, public IData<std::string> {
public:
    std::string titleKey;
    Text titleCategory = "imgrewardboxnames"; // of the texts that the title is among
    TexturePath iconPath;
    // What the entry must be like: see CheckSyncFilter for the conditions, and RewardGroupDescTable for what
    // they can be about.
    Dictionary<std::string, Text> filters;

    std::string GetId() const override { return titleKey; }
    void SetId(std::string value) override { titleKey = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

// Conditions can be about
//
// - "rewardid", the id of the reward row; "index", the place of the entry in it; "rewarditem.group";
// - "type", which is item, pet or vehicle;
// - all fields of the items, pets or vehicles that the entry can give, by the keys of their rows.
//
// For an entry that refers to another reward row, they are about everything in that row, where the type of
// points is their own, such as gold. All that the entry can give must meet the conditions.
class RewardGroupDescTable : public DataTable<RewardGroupDescData, std::string> {
public:
    using DataTable::Get;
    // The first description that fits an entry of a reward row, or null.
    const RewardGroupDescData* Get(const RewardData& rewardData, int32_t rewardItemIndex,
                                   const RewardItem& item) const;

    // Tests what an entry can give.
    static void Filter(const RewardItem& rewardItem, CheckSyncFilter& filter);
};

} // namespace game
