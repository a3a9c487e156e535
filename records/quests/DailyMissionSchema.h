#pragma once

#include "records/quests/AchievementSchemaBase.h"

namespace game {

// A character's progress with a daily mission.
class DailyMissionSchema : public AchievementSchemaBase {
public:
    using AchievementSchemaBase::AchievementSchemaBase;
};

} // namespace game
