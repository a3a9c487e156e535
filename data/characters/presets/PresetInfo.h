#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// The ready-made character that a player chose for a match, with the player's own choice of skills.
class PresetInfo {
public:
    Text presetId;
    List<int32_t> skillTypes; // by skill slot, 0 for an empty one
    JSON_MEMBERS(presetId, skillTypes)

    // 0 for a slot that the list lacks.
    int32_t GetSkillType(int32_t slotDataIndex) const;

    void sync(ISynchronizer& s);

    bool operator==(const PresetInfo&) const = default;
};

} // namespace game
