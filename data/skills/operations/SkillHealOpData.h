#pragma once

#include "core/containers/Maybe.h"
#include "core/values/Amount.h"

namespace game {

class CSVCells;
class ISynchronizer;

// The HP that an operation gives back.
class SkillHealOpData {
public:
    Amount amount; // a rate is a part of the target's maximum

    // 1 cell. Absent without an amount above 0.
    bool cells(CSVCells& c);

    bool empty() const { return amount.val <= 0; }

    void sync(ISynchronizer& s);
};

} // namespace game
