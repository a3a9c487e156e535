#pragma once

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/LocalTable.h"
#include "data/texts/LocalStringSet.h"

namespace game {

// A row that gives a text to a number from 1 on.
class NumberedText : public CSVTableDataMultiLine, public IData<int32_t> {
public:
    int32_t id = 0;
    LocalStringSet msg;

    void SetNation(LanguageType nation) { msg.SetNation(nation); }

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool checkError() const override { return id != 0; }
};

} // namespace game
