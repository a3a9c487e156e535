#pragma once

#include "records/base/GuildCombinedElementSchemaBase.h"

namespace game {

// How much of one material a guild has in store.
class GuildItemSchema : public GuildCombinedElementSchemaBase {
public:
    int32_t num = 0;

    using GuildCombinedElementSchemaBase::GuildCombinedElementSchemaBase;

    int32_t type() const { return subId; }

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
