#pragma once

#include "core/containers/Maybe.h"
#include "data/combat/SpecialEffectType.h"

namespace game {

class CSVCells;
class ISynchronizer;

// The special effect of an operation.
class SkillSpecialOpData {
public:
    SpecialEffectType type = SpecialEffectType::None;
    List<float> args; // as SpecialEffectInfo has them

    // 2 cells. Absent without a type.
    bool cells(CSVCells& c);

    bool empty() const { return type == SpecialEffectType::None; }

    void sync(ISynchronizer& s);
};

} // namespace game
