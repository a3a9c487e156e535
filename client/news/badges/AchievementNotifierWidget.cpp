/*
 * Tells a category's badge whether one of the character's achievements or daily missions can be
 * completed. The search ends at the first match, and its bool becomes the count, so the badge gets
 * 0 or 1 and not the number of entries.
 */
#include "client/news/badges/AchievementNotifierWidget.h"

#include <algorithm>

#include "client/net/session/Session.h"
#include "client/news/AchievementStand.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AchievementNotifierWidget, NotifierWidget, category)

template <class Rows>
static bool hasCompletable(const Rows& rows, AchievementCategory category) {
    return std::ranges::any_of(rows.infos, [=](const auto& entry) {
        const AchievementData* const data = Data::AchievementTable()->Get(entry.first);
        // An entry whose key has no row in the table is passed over.
        return data && data->category == category && entry.second->isCompletable();
    });
}

int32_t AchievementNotifierWidget::Check() {
    const TeamInfo* const mine = Session::getTeamInfo();
    if (!mine || types.empty()) return 0;
    if (types.front() == NotifyType::Achievement) return hasCompletable(mine->achievement, category);
    return hasCompletable(mine->dailymission, category) ||
           (category == AchievementCategory::Social && AchievementStand::hasPlayedEnough());
}

} // namespace game
