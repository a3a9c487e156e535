#pragma once

#include "records/base/TeamCombinedElementSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// The buff that the skill of a used item gives a character for a time.
class ItemSkillBuffSchema : public TeamCombinedElementSchemaBase {
public:
    uint32_t buffEndTime = 0; // in USec

    using TeamCombinedElementSchemaBase::TeamCombinedElementSchemaBase;

    int32_t itemSkillId() const { return subId; }

protected:
    void doSync(ISynchronizer& s) override { s.sync("buffEndTime", buffEndTime); }
};

} // namespace game
