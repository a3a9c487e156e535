#pragma once

#include "core/containers/Dictionary.h"
#include "data/abilities/AbilityValueSet.h"
#include "data/abilities/MonsterAbilityType.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"

namespace game {

// What the rows of AbilityLevelValueTable and AbilityTierValueTable have in common.
class AbilityGradeValueData : public CSVTableDataMultiLine, public IData<MonsterAbilityType> {
public:
    MonsterAbilityType abilType = MonsterAbilityType::None;
    Dictionary<int32_t, AbilityValueSet> valuesByGrade; // by GradeType

    // A grade without values has those of GradeType::None. 0 past the end of the values.
    float GetValue(GradeType grade, int32_t index) const;

    MonsterAbilityType GetId() const override { return abilType; }
    void SetId(MonsterAbilityType value) override { abilType = value; }
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;

protected:
    // The number of values that a line has for each grade.
    explicit AbilityGradeValueData(int32_t valueCount) : valueCount_(valueCount) {}

private:
    void addValues(CSVLineReader& reader);

    int32_t valueCount_;
};

// The base of the two tables.
template <class Row>
class AbilityGradeValueTable : public DataTable<Row, MonsterAbilityType> {
public:
    // 0 for an ability without a row.
    float getValue(MonsterAbilityType abilityType, GradeType grade, int32_t index) const {
        const Row* const row = this->Get(abilityType);
        return row ? row->GetValue(grade, index) : 0;
    }
};

} // namespace game
