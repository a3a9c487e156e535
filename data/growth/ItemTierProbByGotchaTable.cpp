/*
 * Loads tier weights by item level and grade and picks a tier with a weighted draw. Each CSV line
 * of a level appends the weights of one grade, and PickTier searches them in that order.
 */
#include "data/growth/ItemTierProbByGotchaTable.h"

#include <algorithm>

#include "core/random/RandomSelector.h"
#include "data/csv/CSVLineReader.h"
#include "data/growth/ItemTierTable.h"
#include "sync/ISynchronizer.h"

namespace game {

void ProbByGrades::sync(ISynchronizer& s) {
    s.syncenum("grade", grade);
    s.sync("probs", probs);
}

bool ItemTierProbByGotchaData::Set(CSVLineReader& reader) {
    level = reader.ParseInt();
    addProbs(reader);
    return true;
}

void ItemTierProbByGotchaData::Add(CSVLineReader& reader) {
    reader.Next();
    addProbs(reader);
}

void ItemTierProbByGotchaData::addProbs(CSVLineReader& reader) {
    const auto grade = reader.ParseEnum(GradeType::None);
    // Drops only this line; Set accepts the row even if its first line has no grade.
    if (grade == GradeType::None) return;
    const auto readWeight = [&] { return reader.ParseFloat(); };
    // Reads 11 weights, for the tiers 0 to 10, so the index of a weight is its tier.
    probDatas.push_back({grade, reader.ParseMulti(ItemTierTable::MaxTier + 1, readWeight)});
}

void ItemTierProbByGotchaData::sync(ISynchronizer& s) {
    s.sync("id", level);
    s.sync("probDatas", probDatas);
}

uint8_t ItemTierProbByGotchaTable::PickTier(int32_t itemLevel, GradeType grade) const {
    const ItemTierProbByGotchaData* const row = Get(itemLevel);
    if (!row) return 0;
    const auto found = std::ranges::find(row->probDatas, grade, &ProbByGrades::grade);
    if (found == row->probDatas.end()) return 0;
    // A negative selection becomes 0 before the cast, which would otherwise turn -1 into tier 255.
    return static_cast<uint8_t>(std::max(RandomSelector::select(found->probs), 0));
}

} // namespace game
