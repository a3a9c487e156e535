#pragma once

#include "records/base/TeamCombinedElementSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// A skill that a character has learned. The subId is its type.
class SkillSchema : public TeamCombinedElementSchemaBase {
public:
    uint8_t level = 0;

    using TeamCombinedElementSchemaBase::TeamCombinedElementSchemaBase;

protected:
    void doSync(ISynchronizer& s) override { s.sync("level", level); }
};

} // namespace game
