#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/values/Amount.h"
#include "core/values/RaceType.h"
#include "data/abilities/MonsterAbilityType.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"

namespace game {

class MonsterInfo;

// One ability that a mastery raises.
class MasteryBuf {
public:
    MonsterAbilityType abilType = MonsterAbilityType::None;
    std::vector<Amount> valuesByLevel; // from level 1 on

    // The rest of a line. False when it names no ability.
    bool cells(CSVCells& c);
    void sync(ISynchronizer& s);

    // Absent beyond the last level; nothing, but as a point or rate, for level 0.
    Maybe<Amount> getAmount(int32_t masteryLevel) const;
};

// What a character class can train for good. Its key is "Knight.3".
class MasteryData : public CSVTableDataMultiLine, public IData<std::string> {
public:
    RaceType raceType;
    int32_t masteryType = -1; // its number within the class
    TexturePath icon;
    std::vector<MasteryBuf> buffs;

    int32_t getMaxLevel() const;

    std::string GetId() const override;
    void SetId(std::string value) override;
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class MasteryTable : public DataTable<MasteryData, std::string> {
public:
    // In the table's order; null for a race without masteries.
    const std::vector<const MasteryData*>* GetMasteries(const RaceType& race) const {
        return datasByRaceType_.find(race);
    }
    // Adds what the unit's masteries give it. Their levels stand at their numbers.
    void ApplyStaticBuffs(MonsterInfo& unit, const std::vector<uint8_t>& masteryLevels) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    Dictionary<RaceType, std::vector<const MasteryData*>> datasByRaceType_;
};

} // namespace game
