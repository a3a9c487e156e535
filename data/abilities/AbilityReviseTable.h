#pragma once

#include <vector>

#include "data/abilities/MonsterAbilityType.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// A part of a revision curve, from one limit to the next.
class AbilityReviseSection {
public:
    float limit = 0;
    float accumedValue = 0; // the revised value at the limit
    float rate = 0;         // and its growth from there

    float Calc(float value) const { return accumedValue + (value - limit) * rate; }

    void sync(ISynchronizer& s);

    bool operator==(const AbilityReviseSection&) const = default;
};

// A curve that revises the value of one ability.
class AbilityReviseData : public CSVTableData, public IData<int32_t> {
public:
    int32_t type = 0; // a MonsterAbilityType
    // Ascending by limit. The first one leaves values as they are, and so does a curve without sections.
    List<AbilityReviseSection> sections;

    float Revise(float value) const { return FindSection(value).Calc(value); }
    // The section in which the value lies; the first one for values below it.
    const AbilityReviseSection& FindSection(float value) const;
    // Lets the curve grow at that rate from the limit on, which is above those before it.
    void AddSection(float limit, float rate);

    int32_t GetId() const override { return type; }
    void SetId(int32_t value) override { type = value; }
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class AbilityReviseTable : public DataTable<AbilityReviseData, int32_t> {
public:
    // Always null: no ability is revised at present, whatever the rows say.
    const AbilityReviseData* Find(MonsterAbilityType) const { return nullptr; }
};

} // namespace game
