#pragma once

#include <cstdint>
#include <vector>

#include "core/generic/Enum.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/rewards/RewardType.h"

namespace game {

// Between which amounts a kind of points may lie.
class PointRangeData : public CSVTableData, public IData<RewardType> {
public:
    GAME_NESTED_ENUM(Kind, TotalMin, TotalMax, DailyMin, DailyMax)

    // -1 for a limit that the row leaves open. Only the last ones can be.
    int64_t GetValue(Kind kind) const;
    int64_t GetTotalMin() const { return GetValue(Kind::TotalMin); }
    int64_t GetTotalMax() const { return GetValue(Kind::TotalMax); }
    int64_t GetDailyMin() const { return GetValue(Kind::DailyMin); }
    int64_t GetDailyMax() const { return GetValue(Kind::DailyMax); }
    bool HasValue(Kind kind) const;

    RewardType GetId() const override { return rewardType_; }
    void SetId(RewardType value) override { rewardType_ = value; }
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter& writer) const override;
    void sync(ISynchronizer& s) override;

private:
    RewardType rewardType_ = RewardType::None;
    std::vector<int64_t> list_; // by Kind
};

// The amounts that are allowed in all and for one day. Points without a row have no limits.
class PointRangeTable : public DataTable<PointRangeData, RewardType> {
public:
    using Kind = PointRangeData::Kind;

    // An amount of each of the main kinds of points.
    struct PointValue {
        int64_t Gold = 0;
        int64_t Crystal = 0;
        int64_t Mileage = 0;
        int64_t Topaz = 0;
        int64_t WarpPoint = 0;
        int64_t ArenaPoint = 0;
        int64_t SkyLight = 0;

        void Reset() { *this = {}; }
        bool operator==(const PointValue&) const = default;
    };

    // -1 for a limit that is not there.
    int64_t GetValue(RewardType type, Kind kind) const;
    int64_t GetTotalMin(RewardType type) const { return GetValue(type, Kind::TotalMin); }
    int64_t GetTotalMax(RewardType type) const { return GetValue(type, Kind::TotalMax); }
    int64_t GetDailyMin(RewardType type) const { return GetValue(type, Kind::DailyMin); }
    int64_t GetDailyMax(RewardType type) const { return GetValue(type, Kind::DailyMax); }

    // False, and zeros, without limits of that sort. A minimum alone comes with the largest maximum.
    bool TryGetValue(RewardType type, bool daily, int64_t& min, int64_t& max) const;

    // Whether the value lies between its limits, or has none.
    bool IsValidValue(RewardType type, int64_t value, bool daily) const;
    bool IsValidTotalValue(RewardType type, int64_t value) const { return IsValidValue(type, value, false); }
    bool IsValidDailyValue(RewardType type, int64_t value) const { return IsValidValue(type, value, true); }
};

} // namespace game
