#pragma once

#include <cstdint>
#include <string>

#include "core/assets/AssetPath.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class MonsterInfo;

// What a kind of family relation gives both sides.
class FamilyData : public CSVTableData, public IData<int32_t> {
public:
    // The buffs as a text about the relation names them.
    struct RequireSkill {
        MonsterAbilityType abilityType{}; // of the last one
        std::vector<SkillBuffUnit> units;
    };

    int32_t id = 0;
    TexturePath relationicon;
    List<SkillBuffUnit> buffs; // at most 2

    RequireSkill GetRequireInfo() const;
    // Empty for no relation.
    static std::string MakeId(const Text& relationType) { return relationType; }
    // A row that has only the icon.
    FamilyData Clone() const;

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class FamilyTable : public DataTable<FamilyData, int32_t> {
public:
    // Gives the unit the buffs of these relations, of each as often as it is named.
    void ApplyStaticBuffs(MonsterInfo& monsterInfo, const List<int32_t>& familyBuffs) const;
};

} // namespace game
