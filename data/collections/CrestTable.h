#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "data/framework/KeyValueTable.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class MonsterInfo;

// The rules of the crest board.
class CrestTable : public KeyValueTable {
public:
    std::vector<SkillBuffUnit> bingoBuff_Amount; // one more for each complete line

    // From the numbers of complete lines of each kind.
    void ApplyStaticBuff(MonsterInfo& info, std::span<const int32_t> counts) const;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
