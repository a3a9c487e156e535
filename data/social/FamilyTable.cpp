/*
 * Reads family relations from CSV cells or a synchronizer and adds the buffs of given relations to
 * a unit.
 */
#include "data/social/FamilyTable.h"

#include "data/csv/CSVCells.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

FamilyData::RequireSkill FamilyData::GetRequireInfo() const {
    RequireSkill info{.units = buffs};
    // Without buffs there is no last one to ask, and abilityType keeps its zero value.
    if (!buffs.empty()) info.abilityType = buffs->back().abilityType;
    return info;
}

FamilyData FamilyData::Clone() const {
    FamilyData copy;
    copy.relationicon = relationicon;
    return copy;
}

bool FamilyData::cells(CSVCells& c) {
    c(id);
    c(relationicon);
    // An ability and its amount take two cells, and ZeroPoint is passed along for reading the
    // amount.
    c.multi(buffs, 2, [&](SkillBuffUnit& buff) {
        c(buff.abilityType);
        c(buff.amount, Amount::ZeroPoint);
        return !buff.empty();
    });
    return true;
}

void FamilyData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("relationicon", relationicon);
    s.sync("buffs", buffs);
}

void FamilyTable::ApplyStaticBuffs(MonsterInfo& monsterInfo, const List<int32_t>& familyBuffs) const {
    for (const int32_t id : familyBuffs) {
        // An id that the table lacks is passed over, and the remaining ones still count.
        if (const FamilyData* const family = Get(id)) monsterInfo.addStaticBufs(family->buffs);
    }
}

} // namespace game
