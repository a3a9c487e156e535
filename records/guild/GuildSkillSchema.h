#pragma once

#include <cstdint>

#include "sync/ISynchronizer.h"

namespace game {

// A skill that a guild has learned.
class GuildSkillSchema : public ISyncObjectNullable {
public:
    int32_t skillType = 0;
    int32_t level = 0;

    void sync(ISynchronizer& s) override {
        s.sync("skillType", skillType);
        s.sync("level", level);
    }
};

} // namespace game
