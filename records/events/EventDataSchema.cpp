/*
 * Keeps the progress of one event in numbered slots, next to its day and reward marks, and syncs
 * them under fixed keys. Changes by position end in setProgressByPos, which checks the range. The
 * quest methods instead use slots 0 to 2 directly, so a quest stored there and writes to those
 * positions overwrite each other.
 */
#include "records/events/EventDataSchema.h"

#include "core/containers/ContainerExtention.h"
#include "core/math/CappedSum.h"
#include "core/time/TimeUtil.h"
#include "data/events/EventDataInfo.h"
#include "state/quests/QuestInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

// Place i names slot i, so slot 0 goes by progressValue_1. Syncing and the JSON output both rely
// on this order: moving a key would bring stored values back in another slot.
constinit const std::array<const char*, EventDataSchema::MaxProgressSlotCount> EventDataSchema::progressKeys =
    {"progressValue_1",  "progressValue_2",  "progressValue_3",  "progressValue_4",  "progressValue_5",
     "progressValue_6",  "progressValue_7",  "progressValue_8",  "progressValue_9",  "progressValue_10",
     "progressValue_11", "progressValue_12", "progressValue_13", "progressValue_14", "progressValue_15",
     "progressValue_16", "progressValue_17", "progressValue_18", "progressValue_19", "progressValue_20",
     "progressValue_21", "progressValue_22", "progressValue_23", "progressValue_24", "progressValue_25",
     "progressValue_26", "progressValue_27", "progressValue_28"};

EventDataSchema::EventDataSchema(uint64_t teamId, const EventDataInfo& event)
    : EventDataSchema(teamId, event.eventId, event.serverIdx) {
    const bool rewardsDays =
        event.eventType != EventDataType::Achievement && event.eventType != EventDataType::PremiumPass;
    day = 1;
    rewardedDay = rewardsDays ? 0 : -1;
    startTime = TimeUtil::GetCurrentUSec();
}

int32_t EventDataSchema::getProgressByPos(int32_t pos) const {
    return ContainerExtention::Get(progressValues, pos);
}

void EventDataSchema::setProgressByPos(int32_t pos, int32_t value, bool onlyIfBigger) {
    if (pos < 0 || pos >= MaxProgressSlotCount) return;
    // With onlyIfBigger, a slot that holds 5 ignores 3 and 5 but takes 8.
    if (!onlyIfBigger || value > progressValues[pos]) progressValues[pos] = value;
}

void EventDataSchema::addProgressByPos(int32_t pos, int32_t amount) {
    // Negative amounts are dropped. The write asks for a bigger value, so even a capped sum can't
    // lower the slot.
    if (amount >= 0) setProgressByPos(pos, cappedSum(getProgressByPos(pos), amount), true);
}

void EventDataSchema::applyByQuestInfo(const QuestInfo& quest) {
    // These three places have to match BuildQuestInfo, which reads them back in the same order.
    progressValues[0] = quest.questId;
    progressValues[1] = quest.taskIdx;
    progressValues[2] = quest.cur;
}

QuestInfo EventDataSchema::BuildQuestInfo() const {
    QuestInfo quest;
    quest.questId = progressValues[0];
    quest.taskIdx = progressValues[1];
    quest.cur = progressValues[2];
    return quest;
}

void EventDataSchema::doSync(ISynchronizer& s) {
    s.sync("serveridx", serveridx);
    s.sync("day", day);
    s.sync("rewardedDay", rewardedDay);
    s.sync("rewardInfoBit", rewardInfoBit);
    for (std::size_t i = 0; i < progressValues.size(); ++i) s.sync(progressKeys[i], progressValues[i]);
    s.sync("startTime", startTime);
}

} // namespace game
