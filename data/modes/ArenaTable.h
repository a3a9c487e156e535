#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/framework/DataTable.h"

namespace game {

class ArenaRewardInfo {
public:
    int32_t rank = 0; // the last one that gets it
    Text reward;      // a RewardTable row
    JSON_MEMBERS(rank, reward)

    void sync(ISynchronizer& s);
};

// What the final ranks of an arena bring.
class ArenaData : public IData<std::string> {
public:
    std::string arenaType;                    // such as "normal"
    std::vector<ArenaRewardInfo> rankRewards; // from the first rank on
    JSON_MEMBERS(arenaType, rankRewards)

    std::string GetId() const override { return arenaType; }
    void SetId(std::string value) override { arenaType = std::move(value); }
    void sync(ISynchronizer& s) override;
};

class ArenaTable : public DataTable<ArenaData, std::string> {
public:
    const ArenaData* findArenaData(std::string_view type) const { return Get(type); }
    // Of a rank from 1 on. The last reward serves all ranks behind it. Null for none.
    const ArenaRewardInfo* getRankRewardInfo(std::string_view type, uint32_t rank) const;

    bool CheckTableError() const override;
};

} // namespace game
