#pragma once

#include "records/base/TeamCombinedElementSchemaBase.h"
#include "records/team/skills/ShortcutSlotIdx.h"
#include "sync/ISynchronizer.h"

namespace game {

// What a character has in a quick slot. The subId is the ShortcutSlotIdx.
class ShortcutSchema : public TeamCombinedElementSchemaBase {
public:
    int32_t value = 0; // an item type, in a skill slot a skill type
    bool autouse = false;

    using TeamCombinedElementSchemaBase::TeamCombinedElementSchemaBase;

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("value", value);
        s.sync("autouse", autouse);
    }
};

} // namespace game
