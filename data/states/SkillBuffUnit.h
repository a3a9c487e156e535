#pragma once

#include <vector>

#include "core/containers/Maybe.h"
#include "core/values/Amount.h"
#include "data/abilities/MonsterAbilityType.h"

namespace game {

class CSVLineReader;
class CSVWriter;
class ISynchronizer;

// One ability change of a buff.
class SkillBuffUnit {
public:
    MonsterAbilityType abilityType = MonsterAbilityType::None;
    Amount amount;

    // 2 cells. Absent without an ability. An empty amount is neither a point nor a rate.
    static Maybe<SkillBuffUnit> read(CSVLineReader& reader);
    static void write(CSVWriter& writer, const Maybe<SkillBuffUnit>& unit);
    // Two of them, without the absent ones.
    static std::vector<SkillBuffUnit> readPair(CSVLineReader& reader);
    static void writePair(CSVWriter& writer, const List<SkillBuffUnit>& units);

    bool empty() const { return abilityType == MonsterAbilityType::None; }

    void sync(ISynchronizer& s);

    bool operator==(const SkillBuffUnit&) const = default;
};

} // namespace game
