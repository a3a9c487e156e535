/*
 * Moves a character's field guide through its seasons and weeks, counts what the character does
 * and notes what it has taken. The functions keep no state of their own: they work on the team's
 * fieldGuideInfo, partly through methods of TeamInfo. What count adds there is what lacking and
 * isTakable read later. take does not ask isTakable, so its caller must do so first.
 */
#include "state/collections/GuideProgress.h"

#include <algorithm>

#include "data/collections/FieldGuideTable.h"
#include "data/framework/Data.h"
#include "records/fieldguide/FieldGuideInfoSchema.h"
#include "state/TeamInfo.h"

namespace game {

void GuideProgress::begin(TeamInfo& team, const FieldGuideInfo::SeasonInfo& season) {
    FieldGuideInfo& guide = team.fieldGuideInfo;
    // The phases must be compared before UpdateSeasonInfo replaces the old one.
    if (season.phase != guide.seasonInfo.phase) guide.Reset();
    guide.UpdateSeasonInfo(season);
}

void GuideProgress::skip(TeamInfo& team, int32_t weeks) {
    FieldGuideInfo& guide = team.fieldGuideInfo;
    const int64_t all = FieldGuideInfo::biggestWeek();
    // Weeks start at 1, so the sum is made from 0 and wraps. With a biggest week of 4, one week
    // after 4 gives 4 % 4 = 0, week 1; one before 1 gives -1, which the next line turns into 3,
    // week 4.
    const int64_t next = (int64_t{guide.GetWeeks()} - 1 + weeks) % all;
    guide.SetWeeks(static_cast<int32_t>((next + all) % all) + 1);
    FieldGuideInfo::Schemas rows = guide.GetInfoVals();
    rows.insert(rows.end(), guide.GetExpiredList().begin(), guide.GetExpiredList().end());
    guide.UpdateDatas(std::move(rows));
}

bool GuideProgress::count(TeamInfo& team, FieldGuideType type, std::string_view target, int32_t number) {
    // One function serves for both outcomes, as the row gets the new counts whether or not they
    // complete the entry.
    const auto store = [&](int32_t id, FieldGuideType, int32_t week, const std::vector<int32_t>& counts) {
        team.fieldGuideInfo.UpdateSchema(id, type, week, counts);
    };
    return team.applyFieldGuideCompletingCount(type, target, number, store, store);
}

int32_t GuideProgress::lacking(const TeamInfo& team, FieldGuideType type, std::string_view target) {
    const FieldGuideTable* const guide = Data::FieldGuideTable();
    const auto* const places = guide ? guide->GetPositionIndices(type, target) : nullptr;
    if (!places) return 0;
    int32_t least = 0;
    for (const auto& [id, index] : *places) {
        const FieldGuideData* const entry = guide->Get(id);
        if (entry->week != team.getFieldGuideWeeks() || team.isFieldGuideCompleted(id)) continue;
        const int32_t missing = entry->thumbnails[index].count - team.getFieldGuideCompletingCount(id, index);
        // Here 0 means that nothing was found yet, so it must not enter the minimum: 5 and then 3
        // missing give 5, then 3.
        if (missing > 0) least = least == 0 ? missing : std::min(least, missing);
    }
    return least;
}

bool GuideProgress::isTakable(const TeamInfo& team, const FieldGuideData& entry) {
    if (entry.disabled || entry.week != team.getFieldGuideWeeks()) return false;
    if (!entry.specialreward)
        return team.isFieldGuideCompleted(entry.id) && !team.isFieldGuideElementRewarded(entry.id);
    int32_t needed = 0, completed = 0;
    // Completing enough of the others is not enough: their rewards must have been taken too.
    return team.tryGetFieldGuideCompletedCount(entry.type, entry.week, needed, completed) &&
           team.getFieldGuideElementRewardedCount(entry.type) >= needed &&
           !team.isFieldGuideSpecialRewarded(entry.id);
}

void GuideProgress::take(TeamInfo& team, const FieldGuideData& entry) {
    FieldGuideInfo& guide = team.fieldGuideInfo;
    auto row = guide.GetSchema(entry.id);
    // An entry without a row gets one with no counts, so that the reward can be noted in it.
    if (!row) row = guide.UpdateSchema(entry.id, entry.type, entry.week, {});
    row->rewarded = true;
    entry.specialreward ? team.applyFieldGuideSpecialRewarded(entry.id)
                        : team.applyFieldGuideElementRewarded(entry.id);
}

} // namespace game
