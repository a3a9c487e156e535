/*
 * Looks up the event that opens a quest's chapter and keeps the player's progress in his row of
 * it. There `rewardedDay` is the last day on which he has finished a quest, and `day` the last on
 * which the whole chapter was closed to him. `finish` and `giveUp` write them, and `isOfToday`
 * reads the first.
 */
#include "server/subjects/events/SpecialQuests.h"

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "records/events/EventDataSchema.h"
#include "server/Player.h"
#include "server/subjects/events/LiveEvents.h"

namespace game {

static std::shared_ptr<EventDataInfo> eventOf(const Player& player, const QuestData& quest) {
    return LiveEvents::findOpening(player, AchievementTaskType::SpecialQuest, quest.chapter);
}

bool SpecialQuests::isOfToday(const Player& player, const QuestData& quest) {
    const auto event = eventOf(player, quest);
    const auto record = event ? LiveEvents::findRow(player, *event) : nullptr;
    return event && event->isActivated(TimeUtil::GetCurrentUSec()) &&
           (!record || record->rewardedDay < TimeUtil::getGameDay());
}

// The first reward of a day is that of the whole chapter: it does not begin again. Clients take all its
// quests for done as soon as `day` is today, too.
void SpecialQuests::finish(Player& player, const QuestData& quest) {
    // The event is found outside its hours, too, so a quest that was begun in time still counts.
    const auto event = eventOf(player, quest);
    if (!event) return;
    const auto record = LiveEvents::rowOf(player, *event);
    record->rewardedDay = TimeUtil::getGameDay();
    if (!Data::QuestTable()->getNextQuest(quest.id)) record->day = record->rewardedDay;
    LiveEvents::tellProgress(player, record);
}

void SpecialQuests::giveUp(Player& player, const QuestData& quest) {
    const auto event = eventOf(player, quest);
    const auto record = event ? LiveEvents::findRow(player, *event) : nullptr;
    // With no reward today nothing is used up, and he may begin the chapter again. After one,
    // giving up closes the chapter for today.
    if (!record || record->rewardedDay != TimeUtil::getGameDay()) return;
    record->day = record->rewardedDay;
    LiveEvents::tellProgress(player, record);
}

void SpecialQuests::forgetLaterDays(const Player& player) {
    for (const auto& event : LiveEvents::all(player.server)) {
        const auto record = event->isSpecialType(AchievementTaskType::SpecialQuest)
                                ? LiveEvents::findRow(player, *event)
                                : nullptr;
        // Otherwise `isOfToday` would refuse him until that later day has passed.
        if (record && record->rewardedDay > TimeUtil::getGameDay()) record->day = record->rewardedDay = 0;
    }
}

} // namespace game
