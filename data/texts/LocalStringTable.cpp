/*
 * Keeps the player's texts in one language, by category and key. SetFromRawData takes the texts of
 * the table's nation out of a raw category in all languages and puts them into a category that
 * GetCategory finds or makes. A category can also be synced as a count followed by pairs of key
 * and text.
 */
#include "data/texts/LocalStringTable.h"

#include "core/generic/Exception.h"
#include "core/text/TextUtil.h"
#include "data/texts/LocalStringRawData.h"
#include "sync/ISynchronizer.h"

namespace game {

void LocalStringCategory::Add(std::string_view key, std::string val) {
    // Keys are folded here but not in GetString, which therefore finds a text only by its
    // lower-case key.
    values[toLower(key)] = std::move(val);
}

std::vector<std::pair<std::string, std::string>> LocalStringCategory::GetAllStrings() const {
    return {values.begin(), values.end()};
}

std::vector<std::string> LocalStringCategory::GetAllKeys() const {
    std::vector<std::string> keys;
    for (const auto& [key, text] : values) keys.push_back(key);
    return keys;
}

// Goes through the texts one by one, so its cost grows with the category.
bool LocalStringCategory::FindKeyByValue(std::string_view value, std::string& key) const {
    key.clear();
    for (const auto& [each, text] : values) {
        if (text != value) continue;
        key = each;
        return true;
    }
    return false;
}

void LocalStringCategory::sync(ISynchronizer& s) {
    auto count = static_cast<int32_t>(values.size());
    s.sync("name", categoryName);
    s.sync("count", count);
    if (!s.reading()) {
        for (auto& [key, text] : values) {
            s.sync("key", key);
            s.sync("val", text);
        }
        return;
    }
    // The count is checked before the old texts are cleared, so a negative one leaves them in
    // place, though the name is already replaced.
    if (count < 0) throw FormatException("Invalid Count");
    values.clear();
    for (int32_t i = 0; i < count; ++i) {
        Text key, text;
        s.sync("key", key);
        s.sync("val", text);
        // Keys are stored as they arrive, without folding. A repeated key overwrites its text, so
        // a count of 3 with one repeat leaves two entries.
        values[std::move(key.edit())] = std::move(text.edit());
    }
}

LocalStringCategory* LocalStringTable::GetCategory(std::string_view categoryName, bool create) {
    LocalStringCategory* const category = datas.find(categoryName);
    if (category || !create) return category;
    auto added = std::make_unique<LocalStringCategory>();
    added->categoryName = categoryName;
    Add(std::move(added));
    // The pointer was moved into the table, so the category is looked up again.
    return datas.find(categoryName);
}

void LocalStringTable::SetFromRawData(std::unique_ptr<CSVTableData> csvData) {
    const auto* const raw = dynamic_cast<const LocalStringRawData*>(csvData.get());
    if (!raw) throwWrongRow();
    LocalStringCategory& category = *GetCategory(raw->name, true);
    // A text that lacks this language arrives empty and still replaces the one that is there.
    for (const auto& [key, unit] : raw->units) category.Add(key, unit.getString(nation));
}

} // namespace game
