#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/containers/Dictionary.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/LocalTable.h"

namespace game {

// The texts of one subject. It is made of LocalStringRawData and has no lines of its own.
class LocalStringCategory : public CSVTableData, public IData<std::string> {
public:
    std::string categoryName;
    Dictionary<std::string, std::string> values; // by their keys, which are in lower case

    // The text under exactly this key, or null.
    const std::string* GetString(std::string_view key) const { return values.find(key); }
    // Replaces the text that is there. The key may have any case.
    void Add(std::string_view key, std::string val);
    std::vector<std::pair<std::string, std::string>> GetAllStrings() const;
    std::vector<std::string> GetAllKeys() const;
    // The first key with exactly that text. False, and an empty key, when there is none.
    bool FindKeyByValue(std::string_view value, std::string& key) const;

    std::string GetId() const override { return categoryName; }
    void SetId(std::string id) override { categoryName = std::move(id); }
    void sync(ISynchronizer& s) override;
};

// All texts that players read, in one language, by category and key.
class LocalStringTable : public DataTable<LocalStringCategory, std::string>, public ILocalTableBase {
public:
    // Null when there is none and none is to be made.
    LocalStringCategory* GetCategory(std::string_view categoryName, bool create = false);
    // Adds the texts of a LocalStringRawData, in place of those with the same keys.
    void SetFromRawData(std::unique_ptr<CSVTableData> csvData) override;
};

} // namespace game
