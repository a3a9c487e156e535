#pragma once

#include "records/base/TeamComponentSchemaBase.h"

namespace game {

// A character that takes part in the battle of all against all for a bounty.
class ShowDownSingleBountyTeamSchema : public TeamComponentSchemaBase {
public:
    using TeamComponentSchemaBase::TeamComponentSchemaBase;

protected:
    void doSync(ISynchronizer&) override {}
};

} // namespace game
