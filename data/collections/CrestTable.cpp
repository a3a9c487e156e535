/*
 * Looks up price steps for the crest board and hands out the buffs of its complete lines. Both
 * price lookups go by the order of their list and do not sort it, so the steps must stand in
 * ascending order of crestCount.
 */
#include "data/collections/CrestTable.h"

#include <algorithm>
#include <numeric>

#include "core/containers/ContainerExtention.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

void CrestPrice::sync(ISynchronizer& s) {
    s.sync("crestCount", crestCount);
    s.sync("gold", gold);
    s.sync("materialCount", materialCount);
}

std::vector<SkillBuffUnit> CrestTable::defaultBuffs() {
    std::vector<SkillBuffUnit> buffs;
    for (const float rate : {0.1f, 0.2f, 0.3f, 0.4f, 0.5f, 0.6f, 0.7f, 0.8f, 0.9f, 1.2f}) {
        buffs.push_back({MonsterAbilityType::AttackSpeed, Amount::Rate(rate)});
    }
    return buffs;
}

// Takes the first step whose count is not below the given one: with the default steps, 7 crests
// find the step of 10, with 200 gold, and 30 fall back to the last.
const CrestTable::Price* CrestTable::GetPrice(int32_t crestCount) const {
    if (pricesOne.empty()) return nullptr;
    const auto step = std::ranges::find_if(
        pricesOne, [&](int32_t last) { return last >= crestCount; }, &Price::crestCount);
    return step == pricesOne.end() ? &pricesOne.back() : &*step;
}

// Searches from the back for the highest step not above the count: with the default steps, 4
// locked slots find the step of 3, with 3500 gold.
const CrestTable::Price* CrestTable::GetPriceIfImprint(int32_t lockedCount) const {
    if (priceIfImprint.empty()) return nullptr;
    const auto step = std::find_if(priceIfImprint.rbegin(), priceIfImprint.rend(),
                                   [&](const Price& price) { return price.crestCount <= lockedCount; });
    return step == priceIfImprint.rend() ? &priceIfImprint.back() : &*step;
}

std::vector<CrestTable::BingoUnit> CrestTable::GetCrestBingoBuffList() const {
    std::vector<BingoUnit> list;
    AddBingoBuffs(list, CrestBingoType::None);
    return list;
}

void CrestTable::AddBingoBuffs(std::vector<BingoUnit>& list, CrestBingoType bingoType) const {
    int32_t line = 0;
    for (const SkillBuffUnit& buff : bingoBuff_Amount) list.push_back({buff, bingoType, line++});
}

// Counts of 2, 1 and 0 make three lines for None and so give the first three buffs; Horizontal
// alone gives one. Lines beyond the last buff add nothing.
void CrestTable::ApplyStaticBuff(MonsterInfo& info, std::span<const int32_t> counts,
                                 CrestBingoType bingoType) const {
    int32_t lines = bingoType == CrestBingoType::None
                        ? std::accumulate(counts.begin(), counts.end(), 0)
                        : ContainerExtention::Get(counts, static_cast<int32_t>(bingoType));
    for (const SkillBuffUnit& buff : bingoBuff_Amount) {
        if (lines-- <= 0) break;
        info.addStaticBufs(buff);
    }
}

void CrestTable::doSync(ISynchronizer& s) {
    s.syncenum("materialItemType", materialItemType);
    s.sync("prices", pricesOne);
    s.sync("priceIfImprint", priceIfImprint);
    s.sync("bingoBuff_Amount", bingoBuff_Amount);
    s.sync("maxLockedSlot", maxLockedSlot);
}

} // namespace game
