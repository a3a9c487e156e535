#pragma once

#include "records/base/TeamCombinedElementSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// An entry of a character's collections that is complete: see CollectionInfo. Its id is the subId.
class CollectionSchema : public TeamCombinedElementSchemaBase {
public:
    int32_t abilityIdx = 0; // the entry's value, by its kind
    uint32_t endTime = 0;   // USec, 0 for good

    using TeamCombinedElementSchemaBase::TeamCombinedElementSchemaBase;

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("abilityIdx", abilityIdx);
        s.sync("endTime", endTime);
    }
};

} // namespace game
