#pragma once

#include <string>
#include <vector>

#include "data/abilities/MonsterAbilityType.h"

namespace game {

class CSVLineReader;
class RaceType;

// What an ability stands for where a buff, an item or a mastery names it: itself, several abilities, or
// another one for each class.
class IAbilityDefinition {
public:
    virtual ~IAbilityDefinition() = default;

    // The key of the ability's name among the texts of category "abilitytypes".
    virtual std::string GetDisplayKey(const RaceType& race) const = 0;
    // What a unit of that race receives.
    virtual const std::vector<MonsterAbilityType>& GetAppliedAbilities(const RaceType& race) const = 0;
};

// An ability that stands for itself alone.
class AbilityDefinitionSingle : public IAbilityDefinition {
public:
    explicit AbilityDefinitionSingle(MonsterAbilityType abilityType) : abilities_{abilityType} {}

    std::string GetDisplayKey(const RaceType& race) const override;
    const std::vector<MonsterAbilityType>& GetAppliedAbilities(const RaceType&) const override {
        return abilities_;
    }

private:
    std::vector<MonsterAbilityType> abilities_;
};

namespace AbilityDefinition {

// From AbilityDefinitionStaticTable, else from AbilityDefinitionByRaceTypeTable. An ability that neither
// defines stands for itself, a number that is no ability for None.
const IAbilityDefinition& GetDefinition(MonsterAbilityType type);
// Whose definition a row is. None if the cell names no ability: the table goes on without that row.
MonsterAbilityType parseDefined(CSVLineReader& reader);

} // namespace AbilityDefinition

} // namespace game
