#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/values/RaceType.h"
#include "data/rewards/RewardType.h"
#include "records/production/TimedIncValue.h"

namespace game {

struct MineInfo {
    uint64_t id = 0;
    RewardType type = RewardType::None; // what it produces
    int32_t total = 0;
};

struct TowerInfo {
    RaceType type;
    int32_t level = 0;
};

// A mine at work, and what protects it. Dates are in ticks. Copies share nothing.
class ProductionState {
public:
    Maybe<MineInfo> mineInfo;
    TimedIncValue value; // what it has produced
    std::vector<std::string> workers;
    std::vector<Maybe<TowerInfo>> towers;
    TimedIncValue shield; // counts up to 0: ask getShieldTime

    uint64_t id() const { return mineInfo->id; }
    RewardType type() const { return mineInfo->type; }

    void update(int64_t date) { value.getAmount(date); }
    float getMax() const { return value.maxValue; }
    float getSpeed() const { return value.incRate; } // per second
    int64_t calcRemainTicks(int64_t date) { return value.calcRemainTicks(date); }
    // Takes away from the value and from its maximum.
    void reduceValue(int64_t date, float points);
    bool isDone(int64_t date) { return value.getAmount(date) >= value.maxValue; }
    bool isWorking() const { return true; }

    // Absent for a place without a tower.
    Maybe<TowerInfo> getTower(int32_t index) const;
    void setTower(int32_t index, const Maybe<TowerInfo>& tower);

    void setShield(int64_t date, float seconds);
    // Minus the seconds that are left of it, 0 when it is over.
    float getShieldTime(int64_t date) { return shield.getAmount(date); }
    void clearShield() { shield.clear(); }
};

} // namespace game
