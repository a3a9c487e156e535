/*
 * Looks up the revision data of an ability, with null when the table is not there to ask.
 */
#include "battle/abilities/MonsterAbilityReviseHelper.h"

#include "data/abilities/AbilityReviseTable.h"
#include "data/framework/Data.h"

namespace game {

const AbilityReviseData* MonsterAbilityReviseHelper::Get(MonsterAbilityType type) {
    const AbilityReviseTable* const table = Data::GetTable<AbilityReviseTable>();
    return table ? table->Find(type) : nullptr;
}

} // namespace game
