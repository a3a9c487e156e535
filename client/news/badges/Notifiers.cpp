// What the badges count that nothing else is needed for.
#include <algorithm>

#include "client/net/stores/MailStock.h"
#include "client/news/AchievementStand.h"
#include "client/news/IngamePushManager.h"
#include "client/news/NotifierManager.h"
#include "state/TeamInfo.h"
#include "state/skills/SkillLearning.h"

namespace game {
namespace {

// The answer is yes or no, so these badges count 1 at most, however many entries can be completed.
template <class Rows>
bool hasCompletable(const Rows& rows) {
    return std::ranges::any_of(rows.infos, [](const auto& entry) { return entry.second->isCompletable(); });
}

const Notifier AchievementNotifier(NotifyType::Achievement,
                                   [](const TeamInfo& mine) { return hasCompletable(mine.achievement); });
const Notifier MissionNotifier(NotifyType::Mission, [](const TeamInfo& mine) {
    // The time played grows without any message, which is why MenuNotifierWidget notifies this
    // type each minute.
    return hasCompletable(mine.dailymission) || AchievementStand::hasPlayedEnough();
});
const Notifier MailNotifier(NotifyType::Mail, [](const TeamInfo&) { return MailStock::mailCount(); });
const Notifier IngamePushNotifier(NotifyType::IngamePush, [](const TeamInfo&) {
    // Nothing waits as long as there is no manager.
    return IngamePushManager::Instance ? IngamePushManager::Instance->Count() : 0;
});
// Passes the function itself, so it must keep taking a TeamInfo and giving something that serves
// as a count.
const Notifier SkillNotifier(NotifyType::Skill, SkillLearning::hasAny);

} // namespace
} // namespace game
