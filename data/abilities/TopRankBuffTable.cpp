/*
 * Works out which buffs a place in a ranking earns. Set takes the ranking's id and Add skips it;
 * both then read one tier with ReadRankBuff and pass it to AddReward, which files it as common or
 * appends it. OnPostLoadData must sort the tiers before GetByRank is used, as its search relies on
 * their order.
 */
#include "data/abilities/TopRankBuffTable.h"

#include <algorithm>

#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

void TopRankBuffData::RankBuff::sync(ISynchronizer& s) {
    s.sync("rank", rank);
    s.sync("buff", buffs);
}

List<SkillBuffUnit> TopRankBuffData::GetByRank(int32_t rank) const {
    List<SkillBuffUnit> buffs;
    if (rank == 0) return buffs;
    TopRankBuffTable::AddReward(buffs, commonBuff->buffs);
    // The tiers run from the last rank to the first, so searching from the back meets the smallest
    // limit that still covers the rank. With limits 10, 3 and 1, rank 2 passes 1 and stops at 3;
    // rank 11 finds no tier and keeps just the common buffs.
    const auto tier = std::ranges::find_if(
        rankBuffs.rbegin(), rankBuffs.rend(), [&](int32_t last) { return last >= std::max(rank, 0); },
        &RankBuff::rank);
    if (tier != rankBuffs.rend()) TopRankBuffTable::AddReward(buffs, tier->buffs);
    return buffs;
}

Maybe<TopRankBuffData::RankBuff> TopRankBuffData::ReadRankBuff(CSVLineReader& reader) {
    RankBuff tier;
    tier.rank = reader.ParseInt();
    while (true) {
        const MonsterAbilityType ability = reader.ParseEnum(MonsterAbilityType::None);
        // The first None ends the tier, so pairs behind a gap are not read.
        if (ability == MonsterAbilityType::None) break;
        tier.buffs.push_back({ability, reader.ParseAmount(Amount::ZeroPoint)});
    }
    if (tier.buffs.empty()) return {};
    return tier;
}

void TopRankBuffData::AddReward(RankBuff rankBuff) {
    if (rankBuff.rank < 0) {
        // A later common line replaces the earlier one, while tiers pile up.
        commonBuff = std::move(rankBuff);
    } else {
        rankBuffs.push_back(std::move(rankBuff));
    }
}

bool TopRankBuffData::Set(CSVLineReader& reader) {
    id = reader.Next();
    if (id.empty()) return false;
    // A first line without buffs adds no tier, but the ranking itself is still accepted.
    if (const Maybe<RankBuff> tier = ReadRankBuff(reader); tier.present()) AddReward(tier);
    return true;
}

void TopRankBuffData::Add(CSVLineReader& reader) {
    reader.Next();
    if (const Maybe<RankBuff> tier = ReadRankBuff(reader); tier.present()) AddReward(tier);
}

void TopRankBuffData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("commonBuff", commonBuff);
    s.sync("rankBuffs", rankBuffs);
}

List<SkillBuffUnit> TopRankBuffTable::GetBuffsByRank(std::string_view rankType, int32_t rank) const {
    const TopRankBuffData* const ranking = Get(rankType);
    return ranking ? ranking->GetByRank(rank) : List<SkillBuffUnit>();
}

void TopRankBuffTable::AddReward(List<SkillBuffUnit>& into, const std::vector<SkillBuffUnit>& buffs) {
    if (!buffs.empty()) into.edit().insert(into.edit().end(), buffs.begin(), buffs.end());
}

void TopRankBuffTable::OnPostLoadData(bool loadFromTable) {
    for (TopRankBuffData* ranking : datas) {
        std::ranges::stable_sort(ranking->rankBuffs, std::greater(), &TopRankBuffData::RankBuff::rank);
    }
    DataTable::OnPostLoadData(loadFromTable);
}

} // namespace game
