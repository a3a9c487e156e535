#pragma once

#include <memory>
#include <string_view>

#include "core/text/LanguageType.h"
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
    virtual void SetFromRawData(std::unique_ptr<IData<>> row) = 0;
};

// A table whose rows have a `SetNation(language)`, which drops their texts in all other languages. Of several
// rows with a key the last one stays.
template <class DataType, class KeyType>
class LocalTable : public DataTable<DataType, KeyType>, public ILocalTableBase {
public:
    void SetFromRawData(std::unique_ptr<IData<>> row) override {
        if (auto* const data = dynamic_cast<DataType*>(row.get())) {
            data->SetNation(nation);
            this->Remove(data->GetId());
        }
        this->Add(std::move(row));
    }
};

} // namespace game
