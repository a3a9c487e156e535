#pragma once

#include "records/base/TeamCombinedElementSchemaBase.h"

namespace game {

class EventDataSchema : public TeamCombinedElementSchemaBase_ULong {
public:
protected:
    void doSync(ISynchronizer&) override {}
};

} // namespace game
