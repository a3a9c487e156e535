/*
 * Reads combine recipes, works out their chance of success and decides which items they accept as
 * material.
 */
#include "data/craft/ItemCombineTable.h"

#include "data/csv/CSVCells.h"
#include "data/items/ItemData.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ItemCombineData::cells(CSVCells& c) {
    c(id);
    // A row without an id ends here, with the rest of its cells untouched.
    if (id.empty()) return false;
    c(rewardId);
    c(probability);
    c(probabilityBoost);
    c(icon);
    c(priceType);
    c(price);
    c(itemKind);
    c(itemLevel);
    c(materialNum);
    c(tradable);
    return true;
}

void ItemCombineData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("rewardId", rewardId);
    s.sync("probability", probability);
    s.sync("probabilityBoost", probabilityBoost);
    s.sync("icon", icon);
    s.syncenum("priceType", priceType);
    s.sync("price", price);
    s.syncenum("itemKind", itemKind);
    s.sync("itemLevel", itemLevel);
    s.sync("materialNum", materialNum);
    s.syncenum("tradable", tradable);
}

float ItemCombineData::CalcSuccessProb(bool useBoost, float bonusRate) const {
    // A bonus rate of 0 or less changes nothing. With a probability of 0.4, a rate of 0.5 gives
    // 0.6.
    const float base = bonusRate > 0 ? (bonusRate + 1) * probability : probability;
    // The boost adds its plain difference, which the bonus does not scale: with a probabilityBoost
    // of 0.6, the 0.6 above becomes 0.8.
    return useBoost ? base + (probabilityBoost - probability) : base;
}

bool ItemCombineData::IsValidMaterial(const ItemData& itemData) const {
    if (itemData.kindType != itemKind || itemData.level != itemLevel) return false;
    if (tradable == TradeFilterType::All) return true;
    // All has been dealt with, so two filters remain: NotTradable needs the NoTrade flag set,
    // Tradable needs it clear.
    return itemData.GetFlag(ItemFlag::NoTrade) == (tradable == TradeFilterType::NotTradable);
}

} // namespace game
