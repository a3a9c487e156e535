/*
 * Loads and syncs a recipe and decides whether a character may use it. Reading takes the cells in
 * column order and derives notifierId at the end, and sync carries that result along with the
 * fields it came from. Whether a hidden recipe is open is left to TeamInfo.
 */
#include "data/craft/CraftData.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/csv/CSVCells.h"
#include "state/TeamInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

bool CraftData::IsAvailable(const TeamInfo* teamInfo) const {
    return !hide || (teamInfo && teamInfo->IsCraftAvailable(id));
}

bool CraftData::cells(CSVCells& c) {
    c(id);
    // A line without an item is no recipe, so its other cells stay unread.
    if (id == ItemType::None) return false;
    c(rewardId);
    c(prob);
    c(job);
    c(category);
    c(disabled);
    c(reqJobLevel);
    c(priceType, RewardType::Gold);
    c(price);
    c(exp);
    c(limitedJobLevelForExp, 100);
    c(craftGroup);
    c(craftCallGroup);
    c(craftCallProb, Amount::Rate(0));
    c(optionSlotNumProbType);
    c(hide);
    c.multi(materials, CraftMaterial::MaxCount);
    c(flags);
    c(flagProb);
    // Built last because it needs job, category and id; writing leaves it as it is.
    if (c.reading()) notifierId = format("{0}.{1}.{2}", job, category, id);
    return true;
}

void CraftData::sync(ISynchronizer& s) {
    s.syncenum("id", id);
    s.sync("rewardId", rewardId);
    // The key differs from the field's name, and both sides of a sync must agree on it.
    s.sync("difficulty", prob);
    s.syncenum("job", job);
    s.sync("category", category);
    s.sync("disabled", disabled);
    s.sync("reqJobLevel", reqJobLevel);
    s.syncenum("priceType", priceType);
    s.sync("price", price);
    s.sync("exp", exp);
    s.sync("limitedJobLevelForExp", limitedJobLevelForExp);
    s.sync("craftGroup", craftGroup);
    s.sync("craftCallGroup", craftCallGroup);
    s.sync("craftCallProb", craftCallProb);
    s.sync("optionSlotNumProbType", optionSlotNumProbType);
    s.sync("hide", hide);
    s.sync("materials", materials);
    s.syncenum("flags", flags);
    s.sync("flagProb", flagProb);
    s.sync("notifierId", notifierId);
}

} // namespace game
