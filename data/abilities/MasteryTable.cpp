/*
 * Reads masteries from the table and turns a unit's trained levels into static buffs. Each mastery
 * is a head line with race and number, followed by lines that name one ability and its amount per
 * level. After loading, the rows are grouped by race, and ApplyStaticBuffs relies on that grouping
 * to match levels with masteries.
 */
#include "data/abilities/MasteryTable.h"

#include <algorithm>
#include <tuple>

#include "core/containers/ContainerExtention.h"
#include "data/abilities/RaceKey.h"
#include "data/csv/CSVCells.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

bool MasteryBuf::cells(CSVCells& c) {
    c(abilType);
    if (abilType == MonsterAbilityType::None) return false;
    c.rest(valuesByLevel, [&](Amount& amount) {
        c(amount);
        // A default Amount marks a cell that holds no level.
        return amount != Amount();
    });
    return true;
}

void MasteryBuf::sync(ISynchronizer& s) {
    s.syncenum("abilType", abilType);
    s.sync("valuesByLevel", valuesByLevel);
}

Maybe<Amount> MasteryBuf::getAmount(int32_t masteryLevel) const {
    // Takes the type from the first level, so that the zero is of the same kind as the later
    // amounts.
    if (masteryLevel < 1) return Amount::SameType(ContainerExtention::Get(valuesByLevel, 0), 0);
    if (masteryLevel > std::ssize(valuesByLevel)) return {};
    // Level 1 stands at index 0: of three values, level 3 reads index 2 and level 4 is absent.
    return valuesByLevel[masteryLevel - 1];
}

int32_t MasteryData::getMaxLevel() const {
    std::size_t levels = 0;
    // Buffs of one mastery may have lists of different lengths; the longest decides.
    for (const MasteryBuf& buff : buffs) levels = std::max(levels, buff.valuesByLevel.size());
    return static_cast<int32_t>(levels);
}

std::string MasteryData::GetId() const {
    return makeRaceKey(raceType, masteryType);
}

void MasteryData::SetId(std::string value) {
    std::tie(raceType, masteryType) = splitRaceKey(value);
}

bool MasteryData::cells(CSVCells& c) {
    c(raceType);
    c(masteryType, -1);
    if (raceType == RaceType::None || masteryType == -1) return false;
    c(icon);
    c.lines(buffs);
    return true;
}

void MasteryData::sync(ISynchronizer& s) {
    s.sync("raceType", raceType);
    s.sync("masteryType", masteryType);
    s.sync("icon", icon);
    s.sync("buffs", buffs);
}

void MasteryTable::ApplyStaticBuffs(MonsterInfo& unit, const std::vector<uint8_t>& masteryLevels) const {
    const auto* const masteries = GetMasteries(unit.raceType);
    if (!masteries) return;
    for (int32_t type = 0; type < std::ssize(masteryLevels); ++type) {
        const auto mastery = std::ranges::find(*masteries, type, &MasteryData::masteryType);
        // Untrained masteries are skipped here, so getAmount's zero for level 0 does not reach the
        // unit.
        if (masteryLevels[type] == 0 || mastery == masteries->end()) continue;
        for (const MasteryBuf& buff : (*mastery)->buffs) {
            const Maybe<Amount> amount = buff.getAmount(masteryLevels[type]);
            if (amount.present()) unit.addStaticBufs(buff.abilType, amount);
        }
    }
}

void MasteryTable::OnPostLoadData(bool loadFromTable) {
    // The lists point at the table's rows. Without clearing, a second load would keep the old
    // pointers beside the new ones.
    datasByRaceType_.clear();
    for (const MasteryData* mastery : GetAll()) datasByRaceType_[mastery->raceType].push_back(mastery);
    DataTable::OnPostLoadData(loadFromTable);
}

} // namespace game
