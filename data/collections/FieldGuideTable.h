#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemType.h"

namespace game {

// To kill monsters or to get items. MaxCount is the number of types.
GAME_ENUM(FieldGuideType, Hunt, Acquisition, MaxCount)

// A target of an entry.
class FieldGuideThumbnail {
public:
    Text tid;          // a race or an item type, by name
    int32_t count = 0; // how many it takes
    ItemType itemType = ItemType::None;
};

// An entry of the field guide.
class FieldGuideData : public IData<int32_t> {
public:
    int32_t id = 0;
    int32_t week = 0; // from 1
    FieldGuideType type = FieldGuideType::Hunt;
    bool specialreward = false; // it stands for the reward of all others of its type and week
    std::vector<FieldGuideThumbnail> thumbnails;

    // From the counts of its targets; missing ones are 0.
    bool IsCompleted(std::span<const int32_t> counts) const;

    int32_t GetId() const override { return id; }
    void sync(ISynchronizer& s) override;
};

class FieldGuideTable : public DataTable<FieldGuideData, int32_t> {
public:
    // Without special entries.
    std::vector<const FieldGuideData*> getByWeek(FieldGuideType type, int32_t week) const;
};

} // namespace game
