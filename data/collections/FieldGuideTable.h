#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemType.h"
#include "data/rewards/RewardType.h"

namespace game {

// To kill monsters or to get items. MaxCount is the number of types.
GAME_ENUM(FieldGuideType, Hunt, Acquisition, MaxCount)

// A target of an entry.
class FieldGuideThumbnail {
public:
    Text tid;          // a race or an item type, by name
    int32_t count = 0; // how many it takes
    ItemType itemType = ItemType::None;

    // The table calls it for items. Logs an error when there is no such type.
    void ConvertItemType();
    bool checkItemType(ItemType type) const { return itemType == type; }

    void sync(ISynchronizer& s);
};

class FieldGuideReward {
public:
    bool isPointType = false; // else an item
    Text kind;                // a RewardType or an item type, by name
    int32_t count = 0;

    // The table calls it. Logs an error when there is no such type.
    void convertKind();
    // None for a reward of the other kind.
    RewardType GetPointType() const { return pointType_; }
    ItemType GetItemType() const { return itemType_; }

    void sync(ISynchronizer& s);

private:
    RewardType pointType_ = RewardType::None;
    ItemType itemType_ = ItemType::None;
};

// An entry of the field guide.
class FieldGuideData : public CSVTableData, public IData<int32_t> {
public:
    static constexpr int32_t THUMBNAIL_COUNT = 5; // targets at most

    int32_t id = 0;
    int32_t week = 0;      // from 1
    bool disabled = false; // no list has it
    FieldGuideType type = FieldGuideType::Hunt;
    // It stands for the reward of all others of its type and week, which takes so many of them.
    bool specialreward = false;
    int32_t specialrewardcollectcutline = 0;
    std::vector<FieldGuideThumbnail> thumbnails;
    std::vector<FieldGuideReward> rewards;

    // From the counts of its targets; missing ones are 0.
    bool IsCompleted(std::span<const int32_t> counts) const;

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// Its lists have neither special nor disabled entries.
class FieldGuideTable : public DataTable<FieldGuideData, int32_t> {
public:
    using Rows = std::vector<const FieldGuideData*>;
    // An entry's id and the place of one of its targets.
    using Positions = std::vector<std::pair<int32_t, int32_t>>;

    const Rows& get(FieldGuideType type) const { return entriesOf(type).ordinary; }
    Rows getByWeek(FieldGuideType type, int32_t week) const;
    const FieldGuideData* getSpecialReward(FieldGuideType type, int32_t week) const; // or null
    // Where a target counts, a race or item type by name; null for nowhere.
    const Positions* GetPositionIndices(FieldGuideType type, std::string_view tid) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    struct Entries {
        Rows ordinary;
        Rows special;
        Dictionary<std::string, Positions> positions;
    };
    const Entries& entriesOf(FieldGuideType type) const;

    std::map<FieldGuideType, Entries> entries_;
};

} // namespace game
