/*
 * Prices the items that a character takes along. A price is the product of the factors for rank,
 * grade and strengthening, and the total is the sum over the items. The factors come from rows
 * found by key, through one shared lookup.
 */
#include "data/characters/ClassChangeItemTable.h"

#include <algorithm>
#include <limits>

#include "core/containers/ContainerExtention.h"
#include "core/math/ToInteger.h"
#include "data/csv/CSVLineReader.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t highestPrice = std::numeric_limits<int32_t>::max();
}

bool ClassChangeItemData::Set(CSVLineReader& reader) {
    key = reader.Next();
    values = reader.ParseMulti(ValueCount, [&] { return reader.ParseFloat(); });
    return true;
}

void ClassChangeItemData::sync(ISynchronizer& s) {
    s.sync("key", key);
    s.sync("values", values);
}

float ClassChangeItemTable::factor(std::string_view key, int32_t number) const {
    const ClassChangeItemData* const data = Get(key);
    // Numbers count from 1, so number 3 reads values[2]. The fallback of 1 leaves a product
    // unchanged.
    return data ? ContainerExtention::Get(data->values, number - 1, 1.0f) : 1;
}

int32_t ClassChangeItemTable::GetMaxCount() const {
    // Without a "MaxCount" row the fallback factor makes this 1.
    return toInteger<int32_t>(GetValue("MaxCount"));
}

int32_t ClassChangeItemTable::GetPrice(int32_t rank, GradeType grade, int32_t str) const {
    const float price = GetRankValue("Rank", rank) * GetGradeValue("Grade", grade) * GetStrValue("Str", str);
    // The comparison needs double: as a float, 2147483647 rounds up to 2147483648, which no longer
    // fits the result.
    return toInteger<int32_t>(std::min<double>(price, highestPrice));
}

int32_t ClassChangeItemTable::GetTotalPrice(const List<std::shared_ptr<ItemSchema>>& items) const {
    // Two items at the highest price already exceed int32, so the sum is kept in 64 bits and
    // capped at the end.
    int64_t total = 0;
    for (const auto& item : items) {
        const ItemData* const data = item->data();
        // An item without data adds nothing to the total.
        if (data) total += GetPrice(data->rank, data->grade, item->strengthen);
    }
    return static_cast<int32_t>(std::min<int64_t>(total, highestPrice));
}

} // namespace game
