#pragma once

#include "core/containers/Maybe.h"
#include "core/values/Amount.h"

namespace game {

class CSVLineReader;
class CSVWriter;
class ISynchronizer;

// The HP that an operation gives back.
class SkillHealOpData {
public:
    Amount amount;

    // 1 cell. Absent without an amount above 0.
    static Maybe<SkillHealOpData> read(CSVLineReader& reader);
    static void write(CSVWriter& writer, const Maybe<SkillHealOpData>& heal);

    bool empty() const { return amount.val <= 0; }

    void sync(ISynchronizer& s);
};

} // namespace game
