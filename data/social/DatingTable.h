#pragma once

#include <cstdint>
#include <vector>

#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

// One step of the buffs that two who date have.
class DatingBuff {
public:
    int32_t level = 0;
    MonsterStateType stateType{}; // the state that carries the buffs
    List<SkillBuffUnit> units;
    float duration = 0; // seconds
    JSON_MEMBERS(level, stateType, units, duration)

    void sync(ISynchronizer& s);
};

// The rules of dating. Times are in seconds.
class DatingTable : public KeyValueTable {
public:
    std::vector<DatingBuff> datingBuffs = defaultBuffs();
    float duration = 86400;
    int32_t recommendationCount = 3;
    float recommendationCooltime = 1800; // no part of the table pack
    int32_t buffSkillId = 0;
    JSON_MEMBERS(datingBuffs, duration, recommendationCount, recommendationCooltime, buffSkillId)

protected:
    void doSync(ISynchronizer& s) override;

private:
    static std::vector<DatingBuff> defaultBuffs();
};

} // namespace game
