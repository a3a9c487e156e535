#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/containers/Dictionary.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/IData.h"
#include "data/pets/PetBuffInfo.h"

namespace game {

class MonsterInfo;

// The base of the rows that say what a kind of pet or vehicle does for its owner, by ability level. The key
// is the kind.
//
// A line below the first one holds each level. The first line of a level counts.
class CompanionAbilityData : public CSVTableDataMultiLine, public IData<std::string> {
public:
    std::string id;
    int32_t finalLevel = 0; // the highest one, 0 for none
    Dictionary<int32_t, PetAbilityUnit> abilityDic;

    // The level, or the highest one in place of a level that is not there. Null without any.
    const PetAbilityUnit* getData(int32_t level) const;

    // What counts for a companion of that level. The curve of LevelTable, like the number of levels here, is
    // the most that a level counts.
    const PetAbilityUnit* unitAt(std::string_view curve, int32_t level) const;

    // Gives that to the owner.
    void ApplyStaticBuffs(MonsterInfo& owner, std::string_view curve, int32_t level) const;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter& writer) const override;

protected:
    void syncAs(const char* unitsKey, ISynchronizer& s);

private:
    void addUnit(CSVCells& c);
};

} // namespace game
