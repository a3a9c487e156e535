/*
 * Keeps the field guide's entries by type, with special rewards apart from ordinary ones, and
 * finds them by week or by target. Names stay text until OnPostLoadData turns them into item and
 * reward types and fills the lists, so it has to run before the lookups. A target's place within
 * its entry links the positions that GetPositionIndices finds with the counts given to
 * IsCompleted.
 */
#include "data/collections/FieldGuideTable.h"

#include <algorithm>

#include "core/containers/ContainerExtention.h"
#include "core/log/Logger.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

void FieldGuideThumbnail::ConvertItemType() {
    itemType = ItemType::None;
    if (!EnumUtil<ItemType>::TryParse(tid, true, itemType)) {
        Logger::Error(*tid + " is Not Exist ItemType!!!! FieldGuideTable Error!");
    }
}

void FieldGuideThumbnail::sync(ISynchronizer& s) {
    s.sync("tid", tid);
    s.sync("count", count);
}

// One of the two types is looked up and the other stays None. Both are reset first, so nothing is
// left over from an earlier call.
void FieldGuideReward::convertKind() {
    pointType_ = RewardType::None;
    itemType_ = ItemType::None;
    if (isPointType && !EnumUtil<RewardType>::TryParse(kind, true, pointType_)) {
        pointType_ = RewardType::None; // TryParse leaves 0, which is experience
        Logger::Error(*kind + " is Not Exist Point RewardType!!!! FieldGuideTable Error!");
    }
    if (!isPointType && !EnumUtil<ItemType>::TryParse(kind, true, itemType_)) {
        Logger::Error(*kind + " is Not Exist Item type!!!! FieldGuideTable Error!");
    }
}

void FieldGuideReward::sync(ISynchronizer& s) {
    s.sync("isPointType", isPointType);
    s.sync("kind", kind);
    s.sync("count", count);
}

// Counts are matched to targets by place, and the first that falls short decides. An entry without
// targets counts as completed.
bool FieldGuideData::IsCompleted(std::span<const int32_t> counts) const {
    int32_t target = 0;
    for (const FieldGuideThumbnail& thumbnail : thumbnails) {
        if (ContainerExtention::Get(counts, target++) < thumbnail.count) return false;
    }
    return true;
}

bool FieldGuideData::cells(CSVCells& c) {
    c(id);
    if (id == 0) return false;
    c(week);
    c(disabled);
    c(type);
    c(specialreward);
    c(specialrewardcollectcutline);
    c.multi(thumbnails, THUMBNAIL_COUNT, [&](FieldGuideThumbnail& target) {
        c(target.tid);
        c(target.count);
        return !target.tid.empty() && target.count != 0;
    });
    c.rest(rewards, [&](FieldGuideReward& reward) {
        c(reward.isPointType);
        c(reward.kind);
        c(reward.count);
        return !reward.kind.empty() && reward.count != 0;
    });
    return true;
}

void FieldGuideData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("week", week);
    s.sync("disabled", disabled);
    s.syncenum("type", type);
    s.sync("specialreward", specialreward);
    s.sync("specialrewardcollectcutline", specialrewardcollectcutline);
    s.sync("thumbnails", thumbnails);
    s.sync("rewards", rewards);
}

// The shared empty entry gives callers a lasting reference for types without rows and spares them
// a null check.
const FieldGuideTable::Entries& FieldGuideTable::entriesOf(FieldGuideType type) const {
    static const Entries none;
    const auto found = entries_.find(type);
    return found == entries_.end() ? none : found->second;
}

FieldGuideTable::Rows FieldGuideTable::getByWeek(FieldGuideType type, int32_t week) const {
    // Works on a copy, so that erasing leaves the table's own list whole.
    Rows entries = get(type);
    std::erase_if(entries, [&](const FieldGuideData* entry) { return entry->week != week; });
    return entries;
}

const FieldGuideData* FieldGuideTable::getSpecialReward(FieldGuideType type, int32_t week) const {
    const Rows& entries = entriesOf(type).special;
    const auto found = std::ranges::find(entries, week, &FieldGuideData::week);
    return found == entries.end() ? nullptr : *found;
}

const FieldGuideTable::Positions* FieldGuideTable::GetPositionIndices(FieldGuideType type,
                                                                      std::string_view tid) const {
    return entriesOf(type).positions.find(tid);
}

void FieldGuideTable::OnPostLoadData(bool) {
    entries_.clear();
    for (FieldGuideData* entry : datas) {
        // Stands before the test for disabled rows, so their rewards are converted too, though no
        // list here holds them.
        for (FieldGuideReward& reward : entry->rewards) reward.convertKind();
        if (entry->disabled) continue;
        // Targets of other types are not looked up as item names.
        if (entry->type == FieldGuideType::Acquisition) {
            for (FieldGuideThumbnail& target : entry->thumbnails) target.ConvertItemType();
        }
        Entries& entries = entries_[entry->type];
        (entry->specialreward ? entries.special : entries.ordinary).push_back(entry);
        // Special rewards add no target positions. In an ordinary entry, the third target of entry
        // 12 is stored as (12, 2), and a target named in several entries collects a pair from
        // each.
        if (entry->specialreward) continue;
        int32_t place = 0;
        for (const FieldGuideThumbnail& target : entry->thumbnails) {
            entries.positions[target.tid].emplace_back(entry->id, place++);
        }
    }
}

} // namespace game
