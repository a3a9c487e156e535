/*
 * Estimates the size of a reward unit and hands its fields to a synchronizer.
 */
#include "data/events/EventRewardItemUnit.h"

#include "core/text/Utf16.h"
#include "records/mail/MailRewardItem.h"
#include "sync/ISynchronizer.h"

namespace game {

int32_t EventRewardItemUnit::getSize() const {
    const int32_t target = utf16Length(achievementTarget);
    // Without an item the sum is the target's length plus 21: a target of length 4 gives 25.
    if (!rewardItem) return target + 21;
    // With an item the fixed part is 26, and the length of each listed text is added: the same
    // target with texts totalling 10 gives 40.
    int32_t size = target + 26;
    const MailRewardItem& item = *rewardItem;
    for (const Text* text : {&item.type, &item.sender, &item.title, &item.message, &item.id, &item.level,
                             &item.strengthen, &item.tier, &item.option0, &item.option1, &item.option2,
                             &item.option3, &item.optionSlotNum, &item.count, &item.product_code}) {
        size += utf16Length(*text);
    }
    return size;
}

void EventRewardItemUnit::sync(ISynchronizer& s) {
    s.sync("pos", pos);
    s.sync("dayOrStep", dayOrStep);
    s.syncenum("achievementTaskType", achievementTaskType);
    s.sync("achievementTarget", achievementTarget);
    s.sync("condition", condition);
    s.sync("accumulate", accumulate);
    s.sync("allDay", allDay);
    s.sync("rate", rate);
    s.sync("rewardItem", rewardItem);
}

} // namespace game
