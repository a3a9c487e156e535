/*
 * Collects the buffs of one companion kind by level, finds the level that counts and hands its
 * buffs to the owner. Set reads the line that names the kind and Add a further line; both end in
 * addUnit, which also keeps finalLevel.
 */
#include "data/pets/CompanionAbilityData.h"

#include <algorithm>

#include "data/characters/levels/LevelTable.h"
#include "data/csv/CSVCells.h"
#include "data/framework/Data.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

const PetAbilityUnit* CompanionAbilityData::getData(int32_t level) const {
    const PetAbilityUnit* const unit = abilityDic.find(level);
    // addUnit stores no level 0, so a finalLevel of 0 finds nothing in an empty dictionary.
    return unit ? unit : abilityDic.find(finalLevel);
}

const PetAbilityUnit* CompanionAbilityData::unitAt(std::string_view curve, int32_t level) const {
    // With 10 levels here and a curve that ends at 8, level 12 becomes 10 and then 8.
    level = std::min(level, static_cast<int32_t>(abilityDic.size()));
    const LevelTable* const levels = Data::LevelTable();
    if (const LevelData* const data = levels ? levels->Get(curve) : nullptr) {
        level = std::min(level, data->GetMaxLevel());
    }
    return getData(level);
}

void CompanionAbilityData::ApplyStaticBuffs(MonsterInfo& owner, std::string_view curve, int32_t level) const {
    if (const PetAbilityUnit* const unit = unitAt(curve, level)) owner.addStaticBufs(unit->buffs);
}

bool CompanionAbilityData::Set(CSVLineReader& reader) {
    CSVCells c(reader);
    c(id);
    addUnit(c);
    return !id.empty();
}

void CompanionAbilityData::Add(CSVLineReader& reader) {
    CSVCells c(reader);
    // The first cell is the place of the kind, which Set has read.
    c.skip(1);
    addUnit(c);
}

void CompanionAbilityData::addUnit(CSVCells& c) {
    PetAbilityUnit unit;
    c(unit);
    if (unit.level == 0 || abilityDic.contains(unit.level)) return;
    finalLevel = std::max(finalLevel, unit.level);
    abilityDic.add(unit.level, std::move(unit));
}

void CompanionAbilityData::Write(CSVWriter& writer) const {
    std::vector<PetAbilityUnit> units;
    for (const auto& [level, unit] : abilityDic) units.push_back(unit);
    // The lines go out by rising level, whatever order the dictionary gives.
    std::ranges::sort(units, {}, &PetAbilityUnit::level);
    CSVCells c(writer);
    std::string name = id;
    c(name);
    c.nextLines(units);
}

void CompanionAbilityData::syncAs(const char* unitsKey, ISynchronizer& s) {
    s.sync("name", id);
    s.sync("finalLevel", finalLevel);
    s.sync(unitsKey, abilityDic);
}

} // namespace game
