#pragma once

#include <cstdint>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/rewards/PriceInfo.h"

namespace game {

// What a character has to bear whom other characters killed that often.
class PkDeathPenaltyData : public CSVTableData, public IData<int32_t> {
public:
    int32_t deathCount = 0;
    Text regenFieldId;               // where the character revives, empty for no such penalty
    int32_t restrictPkFieldTime = 0; // seconds without such fields; less than 0 for no such penalty
    Maybe<PriceInfo> resetPrice;     // forgets the deaths, absent when not offered
    Maybe<PriceInfo> enterPrice;     // opens a field all the same, absent when not offered

    int32_t GetId() const override { return deathCount; }
    void SetId(int32_t value) override { deathCount = value; }
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class PkDeathPenaltyTable : public DataTable<PkDeathPenaltyData, int32_t> {
public:
    float PenaltyResetTime = 0; // seconds after which all deaths are forgotten: the longest penalty
    int32_t MaxPkDeathCount = 0;

    // The last row serves all higher counts. Null for a count without a row.
    const PkDeathPenaltyData* Find(int32_t pkDeathCount) const;

    void OnPostLoadData(bool loadFromTable) override;
};

} // namespace game
