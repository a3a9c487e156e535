#pragma once

#include "records/base/TeamCombinedElementSchemaBase.h"

namespace game {

// A character's quest scrolls of one type, which is the subId.
class QuestScrollSchema : public TeamCombinedElementSchemaBase {
public:
    int32_t num = 0; // -1: the daily quest of that id is completed

    using TeamCombinedElementSchemaBase::TeamCombinedElementSchemaBase;

    void SetCompletedDailyQuest() { num = -1; }
    bool IsCompletedDailyQuest() const { return num == -1; }

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
