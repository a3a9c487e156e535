/*
 * Loads the strengthening attempts of each ability grade and answers what an attempt costs, how
 * likely it succeeds and what a failure risks. The first CSV line of a set gives the grade, and
 * that line and the ones after it each pass through addLevel, which files one attempt under its
 * target level. Questions go from the item's ability grade to a row and from there to the attempt
 * for the level.
 */
#include "data/growth/ItemStrengthenTable.h"

#include <algorithm>

#include "core/containers/ContainerExtention.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/csv/CSVLineReader.h"
#include "data/framework/Data.h"
#include "data/growth/StrengthGradeTable.h"
#include "data/items/ItemData.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

using UpgradeData = ItemStrengthenData::UpgradeData;

constexpr int32_t mostLevels = 30000; // the most entries that a list has in the table pack

UpgradeData readUpgrade(CSVLineReader& reader) {
    UpgradeData upgrade;
    // The order of this list is the order of the columns, so a column that is added or moved has
    // to change here too. The cost is read after all chances.
    for (float* const chance :
         {&upgrade.successRate, &upgrade.damageProb, &upgrade.downProb, &upgrade.destroyProb,
          &upgrade.damageProbOnGuard, &upgrade.downProbOnGuard, &upgrade.destroyProbOnGuard}) {
        *chance = reader.ParseFloat();
    }
    upgrade.strengthenCost = reader.ParseInt();
    return upgrade;
}

} // namespace

bool UpgradeData::IsGuardItemAvailable() const {
    // The floats are compared exactly, and a difference in one pair is enough, even if the guarded
    // chance is the higher one.
    return damageProbOnGuard != damageProb || downProbOnGuard != downProb ||
           destroyProbOnGuard != destroyProb;
}

void UpgradeData::sync(ISynchronizer& s) {
    s.sync("successRate", successRate);
    s.sync("damageProb", damageProb);
    s.sync("downProb", downProb);
    s.sync("destroyProb", destroyProb);
    s.sync("damageProbOnGuard", damageProbOnGuard);
    s.sync("downProbOnGuard", downProbOnGuard);
    s.sync("destroyProbOnGuard", destroyProbOnGuard);
    s.sync("strengthenCost", strengthenCost);
}

const UpgradeData* ItemStrengthenData::GetUpgradeData(int32_t strengthen) const {
    // The clamp comes before the check for a gap: in a list of 21 entries level 25 takes entry 20,
    // while a gap within the list still gives null.
    const Maybe<UpgradeData>& upgrade = ContainerExtention::GetClamp(upgradeDatas, strengthen);
    return upgrade.present() ? &*upgrade : nullptr;
}

bool ItemStrengthenData::Set(CSVLineReader& reader) {
    grade = reader.ParseEnum(GradeType::None);
    // A set without a grade is refused before its first level is read.
    if (grade == GradeType::None) return false;
    addLevel(reader);
    return true;
}

void ItemStrengthenData::Add(CSVLineReader& reader) {
    // Passes over the grade cell, which only the first line of a set uses; otherwise it would be
    // read as the level.
    reader.Next();
    addLevel(reader);
}

void ItemStrengthenData::addLevel(CSVLineReader& reader) {
    const int32_t level = reader.ParseInt();
    // The level becomes an index, and the list grows to hold it, so the range is checked first.
    // The last level that fits is 29999. A refused line adds nothing, but the other levels of the
    // grade stay.
    if (level < 0 || level >= mostLevels) {
        Logger::Error(format("[ItemStrengthenTable] {0} has no place for level {1}", grade, level));
        return;
    }
    ContainerExtention::Set(upgradeDatas, level, readUpgrade(reader));
}

void ItemStrengthenData::sync(ISynchronizer& s) {
    s.syncenum("grade", grade);
    s.sync("upgradeDatas", upgradeDatas);
}

const UpgradeData* ItemStrengthenTable::upgradeOf(int32_t targetStrengthen, const ItemData& itemData) const {
    const ItemStrengthenData* const row = Get(itemData.GetAbilityGrade());
    return row ? row->GetUpgradeData(targetStrengthen) : nullptr;
}

const UpgradeData* ItemStrengthenTable::GetUpgradeData(int32_t targetStrengthen,
                                                       const ItemData& itemData) const {
    // Without this check the clamp would turn level 21 into the last entry, and an item at the
    // highest level would seem to have another attempt.
    return targetStrengthen > MaxStrengthen ? nullptr : upgradeOf(targetStrengthen, itemData);
}

int32_t ItemStrengthenTable::GetStrengthenCost(int32_t targetStrengthen, const ItemData& itemData) const {
    // This lookup has no upper bound on the level, so beyond MaxStrengthen the cost of the last
    // entry comes back.
    const UpgradeData* const upgrade = upgradeOf(targetStrengthen, itemData);
    return upgrade ? upgrade->strengthenCost : 0;
}

float ItemStrengthenTable::CalcStrengthenSuccessProb(int32_t targetStrengthen, ItemType stoneType,
                                                     const ItemData& itemData, float guardStoneBonusRate,
                                                     float bonusRate) const {
    const UpgradeData* const upgrade = GetUpgradeData(targetStrengthen, itemData);
    const ItemData* const stone = Data::GetItemData(stoneType);
    if (!upgrade || !stone) return 0;
    const auto& rates = Data::LoadedTable<StrengthGradeTable>();
    float chance =
        stone->exp.val * upgrade->successRate * rates.GetProbRate(itemData.rank, itemData.GetAbilityGrade());
    // The bonuses multiply one after the other: a chance of 0.4 with a guard bonus of 0.5 and an
    // event bonus of 0.2 becomes 0.6 and then 0.72. A bonus of 0 or less is passed over, so it
    // can't lower the chance.
    for (const float bonus : {guardStoneBonusRate, bonusRate}) {
        if (bonus > 0) chance *= bonus + 1;
    }
    return std::min(chance, 1.0f);
}

bool ItemStrengthenTable::HasVulnerabilityProb(int32_t targetStrengthen, const ItemData& mainItemData) const {
    const UpgradeData* const upgrade = GetUpgradeData(targetStrengthen, mainItemData);
    return upgrade && (upgrade->downProb > 0 || upgrade->destroyProb > 0 || upgrade->damageProb > 0);
}

std::string_view ItemStrengthenTable::getStrengthenMessageType(int32_t targetStrengthen,
                                                               const ItemData& mainItemData) const {
    const UpgradeData* const upgrade = GetUpgradeData(targetStrengthen, mainItemData);
    // The worst outcome picks the text. The damage text is also the answer when there is no risk
    // or no attempt at all, so HasVulnerabilityProb has to tell whether to ask.
    if (upgrade && upgrade->destroyProb > 0) return "strengthen.destroyable";
    return upgrade && upgrade->downProb > 0 ? "strengthen.downable" : "strengthen.damageable";
}

} // namespace game
