/*
 * Finds the price of a repeated exchange by a text key joined from type, grade and count. Rows and
 * lookups build their key with the same function, so a change to its layout reaches both.
 */
#include "data/store/RebuyTable.h"

#include "core/text/Format.h"
#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

std::string RebuyData::BuildKey(std::string_view type, GradeType grade, int32_t rebuyCount) {
    return format("{0}_{1}_{2}", type, grade, rebuyCount);
}

bool RebuyData::Set(CSVLineReader& reader) {
    type = reader.ParseString();
    grade = reader.ParseEnum(GradeType::None);
    rebuyCount = reader.ParseInt();
    rebuyPriceType = reader.ParseEnum(RewardType::None);
    rebuyPrice = reader.ParseInt();
    return true;
}

void RebuyData::sync(ISynchronizer& s) {
    s.sync("type", type);
    s.syncenum("grade", grade);
    s.sync("rebuyCount", rebuyCount);
    s.syncenum("rebuyPriceType", rebuyPriceType);
    s.sync("rebuyPrice", rebuyPrice);
}

const RebuyData* RebuyTable::Find(RewardItem::Type type, GradeType grade, int32_t rebuyCount) const {
    // Rows hold the type as text, so the enum's name must match the CSV spelling exactly.
    return Get(RebuyData::BuildKey(EnumUtil<RewardItem::Type>::ToString(type), grade, rebuyCount));
}

int32_t RebuyTable::GetMaxRebuyCount(RewardItem::Type type, GradeType grade) const {
    int32_t count = 0;
    while (count < 10 && Find(type, grade, count + 1)) ++count;
    // Counting stops at the first gap: rows for 1, 2 and 4 give 2.
    return count;
}

} // namespace game
