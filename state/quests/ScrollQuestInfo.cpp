/*
 * Keeps a character's quest scrolls as one row per type, with the number held. Add makes a missing
 * row, and Reduce removes one that is used up.
 */
#include "state/quests/ScrollQuestInfo.h"

#include <algorithm>

#include "core/math/CappedSum.h"
#include "records/base/SyncRows.h"
#include "records/quests/QuestScrollSchema.h"

namespace game {

ScrollQuestInfo::ScrollQuestInfo(uint64_t teamId, const Rows& rows) : teamId(teamId) {
    std::ranges::copy_if(rows, std::back_inserter(list),
                         [](const auto& row) { return !row->IsCompletedDailyQuest(); });
}

void ScrollQuestInfo::Add(int32_t type, int32_t num) {
    auto row = std::ranges::find(list, type, &QuestScrollSchema::subId);
    // Inserting may invalidate the old iterator, so row takes the one that insert gives for the
    // new row.
    if (row == list.end()) row = list.insert(row, std::make_shared<QuestScrollSchema>(teamId, type));
    (*row)->num = cappedSum((*row)->num, num);
}

int32_t ScrollQuestInfo::GetCount(int32_t type) const {
    const auto row = std::ranges::find(list, type, &QuestScrollSchema::subId);
    return row == list.end() ? 0 : (*row)->num;
}

void ScrollQuestInfo::Reduce(int32_t type, int32_t num) {
    const auto row = std::ranges::find(list, type, &QuestScrollSchema::subId);
    // A negative number is ignored, as subtracting it would add scrolls.
    if (row == list.end() || num < 0) return;
    (*row)->num -= num;
    // Taking 3 from a row of 2 leaves -1, so the row goes, and GetCount then gives 0.
    if ((*row)->num < 1) list.erase(row);
}

void ScrollQuestInfo::sync(ISynchronizer& s) {
    syncRows(s, "list", list);
}

} // namespace game
