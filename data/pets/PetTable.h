#pragma once

#include "data/pets/GroupedTable.h"
#include "data/pets/PetData.h"

namespace game {

class MonsterInfo;
class PetSchemaBase;

class PetTable : public GroupedTable<PetData> {
public:
    // Whether an exchange can give another pet: one of the same grade is in some group.
    bool IsReboughtable(const PetSchemaBase& pet) const;
    // Gives the owner what its selected pet does for it. No pet does nothing, like one without a row.
    static void ApplyStaticBuffs(MonsterInfo& monsterInfo, const PetSchemaBase* pet);
};

} // namespace game
