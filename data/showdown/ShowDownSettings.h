#pragma once

#include <cstdint>
#include <vector>

#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"
#include "data/showdown/DropBoxBuff.h"

namespace game {

// What all battles of many single players have in common: a storm closes in on them, and drop boxes appear.
// Times are in seconds.
class ShowDownSettings : public KeyValueTable {
public:
    float stormTime = 30;
    float StormRadius = 100;       // at its start, in metres
    float StormReduceSpeed = 0.5f; // metres per second
    std::vector<float> dropBoxTimes = {30, 60, 90};
    float StormDamageInterval = 5;
    // The storm's damage grows from its minimum to its maximum: a share of the HP and a fixed amount.
    float stormDamageIncMaxTime = 90;
    float stormDamageRate_Min = 0.005f;
    float stormDamageRate_Max = 0.05f;
    float stormDamageFixed_Min = 100;
    float stormDamageFixed_Max = 1000;
    std::vector<DropBoxBuff> dropBoxBuffs = defaultBuffs();
    JSON_MEMBERS(stormTime, StormRadius, StormReduceSpeed, dropBoxTimes, StormDamageInterval,
                 stormDamageIncMaxTime, stormDamageRate_Min, stormDamageRate_Max, stormDamageFixed_Min,
                 stormDamageFixed_Max, dropBoxBuffs)

    // When the drop box appears, from 0; the largest float for one that never does.
    float GetDropBoxTime(int32_t idx) const;
    // Each with the same chance; null when there is none.
    const DropBoxBuff* pickDropBoxBuff() const;

protected:
    void doSync(ISynchronizer& s) override;

private:
    static std::vector<DropBoxBuff> defaultBuffs();
};

} // namespace game
