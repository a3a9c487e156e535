/*
 * Computes the chance and the price of passing a strengthen level from one item to another. Every
 * constant comes through valueAt, and CalcBaseProb multiplies those for both items' ranks and
 * grades. CalcProb adds the factors for level and ticket, while GetPrice turns the same base into
 * a cost. Inherit and GetProbToDisplay both walk down from the source's level with CalcProb, so
 * what is shown matches what is drawn.
 */
#include "data/growth/ItemInheritTable.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/containers/ContainerExtention.h"
#include "core/math/ToInteger.h"
#include "core/random/MersenneTwister.h"
#include "data/csv/CSVLineReader.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ItemInheritData::Set(CSVLineReader& reader) {
    key = reader.Next();
    values = reader.ParseMulti(ValueCount, [&] { return reader.ParseFloat(); });
    return !key.empty();
}

void ItemInheritData::sync(ISynchronizer& s) {
    s.sync("key", key);
    s.sync("values", values);
}

float ItemInheritTable::valueAt(std::string_view key, int32_t idx) const {
    const ItemInheritData* const row = Get(key);
    // An unknown key gives 0, which also makes 0 of any product that it is a factor of.
    return row ? ContainerExtention::Get(row->values, idx) : 0;
}

int32_t ItemInheritTable::GetMaxRankUp() const {
    return toInteger<int32_t>(GetValue("MaxRankUp"));
}

float ItemInheritTable::CalcBaseProb(int32_t srcRank, GradeType srcGrade, int32_t destRank,
                                     GradeType destGrade) const {
    // With a source of rank 3 and a MaxRankUp of 2, a target of rank 5 still has a chance and one
    // of rank 6 has none.
    if (destRank > srcRank + GetMaxRankUp()) return 0;
    return GetRankValue("SrcRank", srcRank) * GetGradeValue("SrcGrade", srcGrade) *
           GetRankValue("DestRank", destRank) * GetGradeValue("DestGrade", destGrade);
}

float ItemInheritTable::CalcProb(int32_t srcRank, GradeType srcGrade, int32_t destRank, GradeType destGrade,
                                 int32_t str, bool useBoost, ItemType boostType) const {
    const ItemData* const ticket = useBoost ? Data::GetItemData(boostType) : nullptr;
    // Without a ticket the factor is 1, which leaves the chance unchanged.
    const float boost = ticket ? ticket->exp.val : 1;
    return CalcBaseProb(srcRank, srcGrade, destRank, destGrade) * GetStrValue("StrProbValue", str) * boost;
}

int32_t ItemInheritTable::GetPrice(int32_t srcRank, GradeType srcGrade, int32_t destRank, GradeType destGrade,
                                   int32_t str) const {
    const float base = CalcBaseProb(srcRank, srcGrade, destRank, destGrade);
    if (base == 0) return 0;
    // The exponent is 2 - base, so with a constant above 1 a lower chance costs more: for a
    // constant of 100, a base of 1 gives 100 and a base of 0.5 gives 100^1.5 = 1000.
    const double power = std::pow(GetValue("PriceConst"), static_cast<double>(1 - base + 1));
    const float price = static_cast<float>(power * GetStrValue("StrPriceValue", str));
    constexpr double highest = std::numeric_limits<int32_t>::max();
    // Compared as double, since a float cannot hold the largest int32 exactly and would round it
    // up out of range.
    return toInteger<int32_t>(std::min<double>(highest, price));
}

uint8_t ItemInheritTable::Inherit(int32_t srcRank, GradeType srcGrade, int32_t targetRank,
                                  GradeType targetGrade, uint8_t srcStrengthen, uint8_t targetStrengthen,
                                  MersenneTwister& random, bool useBoost, ItemType boostType) const {
    // From 5 to a target of 3 this tries 5, then 4, and otherwise keeps 3. A source that is not
    // above the target costs no draw.
    for (uint8_t level = srcStrengthen; level > targetStrengthen; --level) {
        const float chance = CalcProb(srcRank, srcGrade, targetRank, targetGrade, level, useBoost, boostType);
        const float draw = random.NextFloat(); // can be exactly 0
        if (chance > 0 && draw <= chance) return level;
    }
    return targetStrengthen;
}

std::vector<std::pair<int32_t, float>> ItemInheritTable::GetProbToDisplay(
    int32_t srcRank, GradeType srcGrade, int32_t targetRank, GradeType targetGrade, int32_t srcStrengthen,
    int32_t targetStrengthen, bool useBoost, ItemType boostType) const {
    std::vector<std::pair<int32_t, float>> levels;
    for (int32_t level = srcStrengthen; level > targetStrengthen; --level) {
        levels.emplace_back(level,
                            CalcProb(srcRank, srcGrade, targetRank, targetGrade, level, useBoost, boostType));
    }
    // Each chance holds only if the levels above failed, so they need not add up to 1. With 0.2
    // for level 5 and 0.5 for level 4, level 4 comes out in 0.8 * 0.5 = 0.4 of the cases.
    levels.emplace_back(targetStrengthen, 1.0f);
    return levels;
}

} // namespace game
