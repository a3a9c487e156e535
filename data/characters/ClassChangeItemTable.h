#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/GradeType.h"
#include "data/rewards/RewardType.h"

namespace game {

class ItemSchema;

// The factors of one property of items, from its first value on.
class ClassChangeItemData : public CSVTableData, public IData<std::string> {
public:
    static constexpr int32_t ValueCount = 100;

    std::string key;
    std::vector<float> values;

    std::string GetId() const override { return key; }
    void SetId(std::string value) override { key = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

// The prices of taking one's items along when a character changes its class. A factor that the table lacks
// is 1.
class ClassChangeItemTable : public DataTable<ClassChangeItemData, std::string> {
public:
    float GetValue(std::string_view key) const { return factor(key, 1); }
    float GetRankValue(std::string_view key, int32_t rank) const { return factor(key, rank); }
    float GetGradeValue(std::string_view key, GradeType grade) const {
        return factor(key, static_cast<int32_t>(grade));
    }
    float GetStrValue(std::string_view key, int32_t strengthen) const { return factor(key, strengthen); }

    // The most items in one change.
    int32_t GetMaxCount() const;
    static constexpr RewardType GetPriceType() { return RewardType::Crystal; }
    // Both end at the largest int32.
    int32_t GetPrice(int32_t rank, GradeType grade, int32_t str) const;
    int32_t GetTotalPrice(const List<std::shared_ptr<ItemSchema>>& items) const;

private:
    float factor(std::string_view key, int32_t number) const;
};

} // namespace game
