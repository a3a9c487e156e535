#pragma once

#include "records/quests/AchievementSchemaBase.h"

namespace game {

// A character's progress with an achievement.
class AchievementSchema : public AchievementSchemaBase {
public:
    using AchievementSchemaBase::AchievementSchemaBase;
};

} // namespace game
