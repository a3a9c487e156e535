/*
 * Syncs a pet's fields and answers from its table row whether it can be exchanged and how well it
 * searches. Without a row the answers are false and 0.
 */
#include "records/team/pets/PetSchemaBase.h"

#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/pets/PetTable.h"
#include "data/pets/PetUpgradeTable.h"
#include "sync/ISynchronizer.h"

namespace game {

void PetSchemaBase::doSync(ISynchronizer& s) {
    s.sync("type", type);
    s.sync("level", level);
    s.sync("exp", exp);
    s.sync("searchEndTime", searchEndTime);
    s.sync("customName", customName);
    s.sync("periodEndTime", periodEndTime);
    s.sync("flag", flag);
    // Reading may have changed the type, so the row cached for the old one is dropped and the next
    // data() looks it up again.
    if (s.reading()) data_ = {};
}

const PetData* PetSchemaBase::data() const {
    return data_.Get(type.get(), Data::GetTable<PetTable>());
}

bool PetSchemaBase::IsRebuyable() const {
    const PetData* const row = data();
    return row && hasPrice(RewardItem::Type::Pet, row->grade);
}

bool PetSchemaBase::isSearchingFinished() const {
    // isSearching comes first because an end time of 0 would otherwise count as long past.
    return isSearching() && TimeUtil::GetCurrentUSec() >= searchEndTime;
}

float PetSchemaBase::calcSearch() const {
    const PetData* const row = data();
    // GetLevel gives 10 for every pet, so the rate does not follow the level field.
    return row ? Data::LoadedTable<PetUpgradeTable>().getAbilityRateByLevel(GetLevel()) * row->search : 0;
}

std::string PetSchemaBase::ToString() const {
    return format("{0} {1}", Id, type);
}

} // namespace game
