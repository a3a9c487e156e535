#pragma once

#include "core/containers/Maybe.h"
#include "data/combat/SpecialEffectType.h"

namespace game {

class CSVLineReader;
class CSVWriter;
class ISynchronizer;

// The special effect of an operation.
class SkillSpecialOpData {
public:
    SpecialEffectType type = SpecialEffectType::None;
    List<float> args; // as SpecialEffectInfo has them

    // 2 cells. Absent without a type.
    static Maybe<SkillSpecialOpData> read(CSVLineReader& reader);
    static void write(CSVWriter& writer, const Maybe<SkillSpecialOpData>& special);

    bool empty() const { return type == SpecialEffectType::None; }

    void sync(ISynchronizer& s);
};

} // namespace game
