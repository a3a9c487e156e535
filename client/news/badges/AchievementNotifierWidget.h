#pragma once

#include "client/news/badges/NotifierWidget.h"
#include "data/quests/AchievementTable.h"

namespace game {

// On the tab of a category: something in there can be taken. It shows achievements when that is the first of
// its types, else daily missions.
class AchievementNotifierWidget : public NotifierWidget {
public:
    AchievementCategory category = AchievementCategory::Battle;

    int32_t Check() override;
    COMPONENT
};

} // namespace game
