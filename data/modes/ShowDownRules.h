#pragma once

#include <cstdint>
#include <vector>

#include "data/framework/KeyValueTable.h"
#include "data/modes/DropBoxBuff.h"

namespace game {

// What the battles of all against all have in common: a storm that closes in, and boxes with buffs. Times are
// in seconds, distances in metres.
class ShowDownRules : public KeyValueTable {
public:
    float stormTime = 30;
    float StormRadius = 100;       // at the start
    float StormReduceSpeed = 0.5f; // metres per second
    std::vector<float> dropBoxTimes = {30, 60, 90};
    float StormDamageInterval = 5;
    // The damage grows from the lowest to the highest during this time: a rate, and points.
    float stormDamageIncMaxTime = 90;
    float stormDamageRate_Min = 0.005f;
    float stormDamageRate_Max = 0.05f;
    float stormDamageFixed_Min = 100;
    float stormDamageFixed_Max = 1000;
    std::vector<DropBoxBuff> dropBoxBuffs = defaultBuffs();
    JSON_MEMBERS(stormTime, StormRadius, StormReduceSpeed, dropBoxTimes, StormDamageInterval,
                 stormDamageIncMaxTime, stormDamageRate_Min, stormDamageRate_Max, stormDamageFixed_Min,
                 stormDamageFixed_Max, dropBoxBuffs)

    // When a box comes, the first one having number 0. The largest float behind the last one.
    float GetDropBoxTime(int32_t idx) const;
    // One by chance, or null.
    const DropBoxBuff* pickDropBoxBuff() const;

protected:
    void doSync(ISynchronizer& s) override;

private:
    static std::vector<DropBoxBuff> defaultBuffs();
};

} // namespace game
