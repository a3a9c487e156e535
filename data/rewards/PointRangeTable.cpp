/*
 * Holds the limits of each kind of points as a list whose positions are the values of Kind, and
 * checks amounts against them. The table finds the row of a kind and asks HasValue before it
 * trusts a limit, so a short list means open limits and a missing row means none.
 */
#include "data/rewards/PointRangeTable.h"

#include <limits>

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool PointRangeData::HasValue(Kind kind) const {
    const auto index = static_cast<int32_t>(kind);
    return index >= 0 && index < std::ssize(list_);
}

int64_t PointRangeData::GetValue(Kind kind) const {
    return HasValue(kind) ? list_[static_cast<int32_t>(kind)] : -1;
}

bool PointRangeData::Set(CSVLineReader& reader) {
    rewardType_ = reader.ParseEnum(RewardType::None);
    list_.clear();
    if (rewardType_ == RewardType::None) return false;
    // The first cell that reads as -1 ends the list, so -1 cannot be a limit and no limit can be
    // left out before a later one.
    for (int64_t value; (value = reader.ParseLong(-1)) != -1;) list_.push_back(value);
    return true;
}

void PointRangeData::Write(CSVWriter& writer) const {
    writer.ParseEnum(rewardType_);
    for (const int64_t value : list_) writer.ParseLong(value);
}

void PointRangeData::sync(ISynchronizer& s) {
    s.syncenum("rewardType", rewardType_);
    s.sync("list", list_);
}

int64_t PointRangeTable::GetValue(RewardType type, Kind kind) const {
    const PointRangeData* const row = Get(type);
    return row ? row->GetValue(kind) : -1;
}

bool PointRangeTable::TryGetValue(RewardType type, bool daily, int64_t& min, int64_t& max) const {
    const Kind minKind = daily ? Kind::DailyMin : Kind::TotalMin;
    const Kind maxKind = daily ? Kind::DailyMax : Kind::TotalMax;
    const PointRangeData* const row = Get(type);
    min = max = 0;
    if (!row || !row->HasValue(minKind)) return false;
    min = row->GetValue(minKind);
    // With the values 0, 1000 and 5 the daily minimum is 5 and the daily maximum is the largest
    // int64_t. With 0 and 1000 alone there is no daily minimum, so the daily limits are refused
    // above.
    max = row->HasValue(maxKind) ? row->GetValue(maxKind) : std::numeric_limits<int64_t>::max();
    return true;
}

bool PointRangeTable::IsValidValue(RewardType type, int64_t value, bool daily) const {
    int64_t min = 0;
    int64_t max = 0;
    return !TryGetValue(type, daily, min, max) || (min <= value && value <= max);
}

} // namespace game
