#pragma once

#include "records/base/TeamCombinedElementSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// A mastery that a character has learned. The subId is its type.
class MasterySchema : public TeamCombinedElementSchemaBase {
public:
    uint8_t level = 0;

    using TeamCombinedElementSchemaBase::TeamCombinedElementSchemaBase;

protected:
    void doSync(ISynchronizer& s) override { s.sync("level", level); }
};

} // namespace game
