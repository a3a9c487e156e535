#pragma once

#include "records/base/GuildCombinedElementSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// How much of one material a guild has in store.
class GuildItemSchema : public GuildCombinedElementSchemaBase {
public:
    int32_t num = 0;

    using GuildCombinedElementSchemaBase::GuildCombinedElementSchemaBase;

    int32_t type() const { return subId; }

protected:
    void doSync(ISynchronizer& s) override { s.sync("num", num); }
};

} // namespace game
