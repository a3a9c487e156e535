#pragma once

#include "core/json/JsonMembers.h"
#include "records/base/TeamCombinedElementSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// A character's quest scrolls of one type, which is the subId.
class QuestScrollSchema : public TeamCombinedElementSchemaBase {
public:
    int32_t num = 0; // -1: the daily quest of that id is completed
    JSON_MEMBERS(teamId, subId, num)

    using TeamCombinedElementSchemaBase::TeamCombinedElementSchemaBase;

    void SetCompletedDailyQuest() { num = -1; }
    bool IsCompletedDailyQuest() const { return num == -1; }

protected:
    void doSync(ISynchronizer& s) override { s.sync("num", num); }
};

} // namespace game
