/*
 * Loads the tiers and draws one for items that are identified or crafted. After loading, the table
 * keeps a list of its rows sorted from the highest tier down; Identify and Craft only choose which
 * chance of a row applies and leave the draw over that list to `pick`. Ability rates are looked up
 * by tier directly, without the sorted list.
 */
#include "data/growth/ItemTierTable.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "core/containers/ContainerExtention.h"
#include "core/random/RandomSelector.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ItemTierData::cells(CSVCells& c) {
    constexpr float end = -99;
    c(tier);
    c(probNormal);
    c(probHighclass);
    c(probGotcha);
    c(probReidentify);
    c.multi(craftProb, JobLevelCount);
    c.rest(abilityRates, [&](float& rate) {
        c(rate, end);
        // Reading goes on until the end mark. The margin avoids an exact float comparison: -99.05
        // ends the list, -98 is still a rate.
        return std::abs(rate - end) >= 0.1f;
    });
    return true;
}

void ItemTierData::sync(ISynchronizer& s) {
    s.sync("id", tier);
    s.sync("probNormal", probNormal);
    s.sync("probHighclass", probHighclass);
    s.sync("probGotcha", probGotcha);
    s.sync("probReidentify", probReidentify);
    s.sync("craftProb", craftProb);
    s.sync("abilityRates", abilityRates);
}

float ItemTierData::GetProb(IdentifyType type) const {
    switch (type) {
        case IdentifyType::Normal:
            return probNormal;
        case IdentifyType::Boost:
            return probHighclass;
        case IdentifyType::Reidentify:
            return probReidentify;
    }
    return 0;
}

float ItemTierData::GetAbilityRate(int32_t abilityIdx) const {
    return ContainerExtention::GetClamp(abilityRates, abilityIdx);
}

void ItemTierTable::OnPostLoadData(bool loadFromTable) {
    DataTable::OnPostLoadData(loadFromTable);
    // The list points at the table's own rows, so it is replaced as a whole after each load;
    // pointers from an earlier load must not stay in it.
    tiers_.assign(GetAll().begin(), GetAll().end());
    // The draw goes through the list in order, and a chance holds only once the better tiers
    // missed, so the highest has to come first.
    std::ranges::sort(tiers_, std::greater(), &ItemTierData::tier);
}

float ItemTierTable::GetAbilityRate(int32_t tier, int32_t levelValueIdx) const {
    // A negative index is caught here because the clamp in the row would give it the first rate.
    const ItemTierData* const row = levelValueIdx < 0 ? nullptr : Get(tier);
    return row ? row->GetAbilityRate(levelValueIdx) : 0;
}

template <class ProbOf>
uint8_t ItemTierTable::pick(float multiple, MersenneTwister& random, ProbOf probOf) const {
    // The result is a position in the sorted list, not a tier: with rows for the tiers 10 to 0,
    // position 3 is tier 7. It is negative when no tier came out.
    const int32_t picked = RandomSelector::PickCascade(
        random, tiers_, [&](const ItemTierData* row) { return probOf(*row) * multiple; });
    return picked < 0 ? 0 : static_cast<uint8_t>(tiers_[picked]->tier);
}

uint8_t ItemTierTable::Identify(IdentifyType type, float multiple, MersenneTwister& random) const {
    return pick(multiple, random, [&](const ItemTierData& row) { return row.GetProb(type); });
}

uint8_t ItemTierTable::Craft(int32_t jobLv, MersenneTwister& random, float multiple) const {
    // A job level outside the list takes the chance at that end, so crafters above the last listed
    // level keep its chance.
    return pick(multiple, random,
                [&](const ItemTierData& row) { return ContainerExtention::GetClamp(row.craftProb, jobLv); });
}

} // namespace game
