/*
 * Decides whether a gained item, pet or vehicle is worth a message, and passes the thresholds for
 * that through a synchronizer. The three overloads share one template and differ only in the
 * threshold they hand it, so a rule changed there applies to all of them.
 */
#include "data/parameters/SystemMsgConfigs.h"

#include "data/items/ItemData.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Whether it reaches the grade and has no end.
template <class Schema>
bool reaches(const Schema* gain, GradeType grade) {
    // The order matters: the pointer and then its table row are tested before the grade is read
    // through them. A grade equal to the threshold is enough, and the comparison relies on
    // GradeType listing its grades in ascending order.
    return gain && gain->data() && gain->data()->grade >= grade && !IPeriodItemUtil::hasPeriod(*gain);
}

} // namespace

bool SystemMsgConfig::IsGoodEnough(const ItemSchema* item) const {
    return reaches(item, ItemGrade);
}

bool SystemMsgConfig::IsGoodEnough(const PetSchema* pet) const {
    return reaches(pet, PetGrade);
}

bool SystemMsgConfig::IsGoodEnough(const VehicleSchema* vehicle) const {
    return reaches(vehicle, VehicleGrade);
}

void SystemMsgConfig::sync(ISynchronizer& s) {
    s.syncenum("ItemGrade", ItemGrade);
    s.syncenum("PetGrade", PetGrade);
    s.syncenum("VehicleGrade", VehicleGrade);
}

// The combine and defaultConfig entries each carry three grades of their own, so one kind of gain
// can have different thresholds in the two.
void SystemMsgConfigs::sync(ISynchronizer& s) {
    s.sync("ItemStrengthen", ItemStrengthen);
    s.sync("InfTowerScore", InfTowerScore);
    s.sync("combine", combine);
    s.sync("defaultConfig", defaultConfig);
    s.sync("collection", collection);
}

} // namespace game
