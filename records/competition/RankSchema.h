/*
 * Holds a place and its points and syncs both.
 */
#pragma once

#include "records/base/TeamComponentSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// A character's place in a ranking.
class RankSchema : public TeamComponentSchemaBase {
public:
    uint32_t ranking = 0;
    float rankPoint = 0;

    using TeamComponentSchemaBase::TeamComponentSchemaBase;

protected:
    void doSync(ISynchronizer& s) override {
        // The synced names, rank and point, differ from those of the members, so a search for one
        // misses the other.
        s.sync("rank", ranking);
        s.sync("point", rankPoint);
    }
};

} // namespace game
