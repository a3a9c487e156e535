#pragma once

#include "data/skills/ShortcutSlotIdx.h"
#include "records/base/TeamCombinedElementSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// What a character has in a quick slot, whose number is the subId.
class ShortcutSchema : public TeamCombinedElementSchemaBase {
public:
    int32_t value = 0; // an item type, in a skill slot a skill type
    bool autouse = false;

    ShortcutSchema() = default;
    using TeamCombinedElementSchemaBase::TeamCombinedElementSchemaBase;
    ShortcutSchema(uint64_t teamId, ShortcutSlotIdx slot)
        : TeamCombinedElementSchemaBase(teamId, static_cast<int32_t>(slot)) {}

    ShortcutSlotIdx slot() const { return ShortcutSlotIdx{subId}; }

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("value", value);
        s.sync("autouse", autouse);
    }
};

} // namespace game
