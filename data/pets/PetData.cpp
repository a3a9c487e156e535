/*
 * Lists the members of a pet row twice, in column order for CSV and by key for the synchronizer,
 * so a new member that both should carry has to go into both lists.
 */
#include "data/pets/PetData.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool PetData::cells(CSVCells& c) {
    c(id);
    // A row without an id ends here, before any other member is touched.
    if (id.empty()) return false;
    c(raceType);
    c(grade, GradeType::C);
    c(groups);
    c(icon);
    c(windowPos, Vec3::zero);
    c(windowScale, Vec3::one);
    c(followMin, 2);
    c(followMax, 2);
    c(search, 1);
    // MaxCount lies past the last column, so PetSkillLevelData::GetValue gives ZeroPoint for it.
    c(petSkillLevelType, PetSkillLevelType::MaxCount);
    c(durability, 1);
    c(favoriteFood);
    c(intimacy, 1);
    c(intimacyDecSpeed, 1);
    c(sellPriceType, RewardType::Topaz);
    c(sellPrice);
    c(combineProb);
    c(rebuyProb);
    return true;
}

void PetData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("raceType", raceType);
    s.syncenum("grade", grade);
    s.sync("groups", groups);
    s.sync("icon", icon);
    s.sync("windowPos", windowPos);
    s.sync("windowScale", windowScale);
    s.sync("followMin", followMin);
    s.sync("followMax", followMax);
    s.sync("search", search);
    s.syncenum("petSkillLevelType", petSkillLevelType);
    s.sync("durability", durability);
    s.syncenum("favoriteFood", favoriteFood);
    s.sync("intimacy", intimacy);
    s.sync("intimacyDecSpeed", intimacyDecSpeed);
    s.syncenum("sellPriceType", sellPriceType);
    s.sync("sellPrice", sellPrice);
    s.sync("combineProb", combineProb);
    s.sync("rebuyProb", rebuyProb);
}

} // namespace game
