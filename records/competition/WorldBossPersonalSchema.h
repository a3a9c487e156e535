#pragma once

#include "records/base/TeamUniqueElementSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// A character's part in the fight against a world boss.
class WorldBossPersonalSchema : public TeamUniqueElementSchemaBase {
public:
    float deal = 0;    // its damage, as a part of the boss's whole health
    int32_t count = 0; // how often it went in

    using TeamUniqueElementSchemaBase::TeamUniqueElementSchemaBase;

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("deal", deal);
        s.sync("count", count);
    }
};

} // namespace game
