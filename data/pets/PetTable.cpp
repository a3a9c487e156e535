/*
 * Links a pet record to its rows: the grade decides whether it can be exchanged, its kind and
 * level which buffs the owner gets.
 */
#include "data/pets/PetTable.h"

#include "data/framework/Data.h"
#include "data/pets/PetAbilityTable.h"
#include "records/team/pets/PetSchemaBase.h"

namespace game {

bool PetTable::IsReboughtable(const PetSchemaBase& pet) const {
    return hasOtherOfGrade(pet.data());
}

void PetTable::ApplyStaticBuffs(MonsterInfo& monsterInfo, const PetSchemaBase* pet) {
    const PetAbilityTable* const abilities = Data::PetAbilityTable();
    const PetData* const data = pet ? pet->data() : nullptr;
    // A missing pet, row or table ends as null here, so a non-null ability also means that `pet`
    // can be used below.
    const PetAbilityData* const ability = data && abilities ? abilities->Get(data->id) : nullptr;
    if (ability) ability->ApplyStaticBuffs(monsterInfo, "pet", pet->GetLevel());
}

} // namespace game
