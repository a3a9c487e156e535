/*
 * Flattens a reward into a list of elements that each hold one thing, and answers questions about
 * such an element whatever its kind. The getters test the pointers in turn and fall back to None
 * or 0, so callers needn't check the kind first.
 */
#include "client/store/results/StoreResultElem.h"

#include "data/items/ItemData.h"
#include "data/parameters/SystemMsgConfigs.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game {

std::vector<StoreResultElem> StoreResultElem::of(const RewardInfo& reward) {
    std::vector<StoreResultElem> all;
    // The member pointer says which field of the new element to fill, so one loop serves all
    // kinds. Null entries are skipped, and the order of the calls below is the order of the
    // result.
    const auto add = [&](const auto& list, auto StoreResultElem::*place) {
        for (const auto& each : list) {
            if (each) all.emplace_back().*place = each;
        }
    };
    add(reward.vehicles, &StoreResultElem::vehicle);
    add(reward.pets, &StoreResultElem::pet);
    add(reward.items, &StoreResultElem::item);
    add(reward.materials, &StoreResultElem::material);
    std::vector<std::shared_ptr<PointElem>> points;
    for (const PointElem& each : *reward.points->vals) points.push_back(std::make_shared<PointElem>(each));
    // Crystals from cash purchases are summed into a single point element: 100 and 50 become one
    // of 150, and a sum of 0 adds none.
    int64_t crystals = 0;
    for (const CashPurchaseInfo& each : reward.cashPurchaseds) crystals += each.crystal;
    if (crystals > 0) points.push_back(std::make_shared<PointElem>(RewardType::Crystal, crystals));
    add(points, &StoreResultElem::point);
    return all;
}

RewardItem::Type StoreResultElem::Type() const {
    using enum RewardItem::Type;
    return item ? Item : pet ? Pet : vehicle ? Vehicle : None;
}

uint64_t StoreResultElem::Id() const {
    return item ? item->Id : pet ? pet->Id : vehicle ? vehicle->Id : 0;
}

GradeType StoreResultElem::Grade() const {
    // An id without a row in the data counts as GradeType::None.
    const auto gradeOf = [](const auto* row) { return row ? row->grade : GradeType::None; };
    if (item) return gradeOf(item->data());
    if (pet) return gradeOf(pet->data());
    return vehicle ? gradeOf(vehicle->data()) : GradeType::None;
}

bool StoreResultElem::NeedSystemMsg(const SystemMsgConfig& config) const {
    return (item && config.IsGoodEnough(item.get())) || (pet && config.IsGoodEnough(pet.get())) ||
           (vehicle && config.IsGoodEnough(vehicle.get()));
}

} // namespace game
