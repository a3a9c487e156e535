#pragma once

#include <memory>
#include <string_view>

#include "core/text/LanguageType.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// What makes a table of one language from source files that have all of them.
class ILocalTableBase {
public:
    virtual ~ILocalTableBase() = default;

    LanguageType nation = LanguageType::None; // whose texts the table keeps

    // Runs before the rows of a file.
    virtual void OnStartSetFromRawData(std::string_view /*csvPath*/) {}
    // Takes what was read from a file. Throws for a row of another table.
    virtual void SetFromRawData(std::unique_ptr<CSVTableData> csvData) = 0;
};

// A table whose rows have a `SetNation(language)`, which drops their texts in all other languages. Of several
// rows with a key the last one stays.
template <class DataType, class KeyType>
class LocalTable : public DataTable<DataType, KeyType>, public ILocalTableBase {
public:
    void SetFromRawData(std::unique_ptr<CSVTableData> csvData) override {
        auto* const row = dynamic_cast<DataType*>(csvData.get());
        if (!row) this->throwWrongRow();
        csvData.release();
        std::unique_ptr<DataType> data(row);
        data->SetNation(nation);
        this->Remove(data->GetId());
        this->Add(std::move(data));
    }
};

} // namespace game
