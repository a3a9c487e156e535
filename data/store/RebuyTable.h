#pragma once

#include <cstdint>
#include <string>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/GradeType.h"
#include "data/rewards/RewardItem.h"
#include "data/rewards/RewardType.h"

namespace game {

// The price at which what the store gave can be exchanged for another draw.
class RebuyData : public CSVTableData, public IData<std::string> {
public:
    Text type; // the name of a RewardItem::Type
    GradeType grade = GradeType::None;
    int32_t rebuyCount = 0; // the first, second ... exchange of the same result
    RewardType rebuyPriceType = RewardType::None;
    int32_t rebuyPrice = 0;

    static std::string BuildKey(std::string_view type, GradeType grade, int32_t rebuyCount);

    std::string GetId() const override { return BuildKey(type, grade, rebuyCount); }
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class RebuyTable : public DataTable<RebuyData, std::string> {
public:
    const RebuyData* Find(RewardItem::Type type, GradeType grade, int32_t rebuyCount) const;
    // At most 10.
    int32_t GetMaxRebuyCount(RewardItem::Type type, GradeType grade) const;
};

} // namespace game
