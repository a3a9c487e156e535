#pragma once

#include "core/containers/Maybe.h"
#include "records/base/SchemaBase.h"

namespace game {

// A world boss, whom all characters of a server fight together.
class WorldBossStateSchema : public SchemaBase {
public:
    Text stage;          // a field
    float hpRate = 1;    // what is left of its health, from 1 down to 0
    int64_t endTime = 0; // ticks

    bool isCleared() const { return hpRate == 0; }
    // Takes damage, as a part of its whole health.
    void addDeal(float rate);

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
