#pragma once

#include "records/base/TeamCombinedElementSchemaBase.h"

namespace game {

// A recipe that a character has unlocked: its id, the item that it makes, is the subId.
class CraftAvailableSchema : public TeamCombinedElementSchemaBase {
public:
    using TeamCombinedElementSchemaBase::TeamCombinedElementSchemaBase;

protected:
    void doSync(ISynchronizer&) override {}
};

} // namespace game
