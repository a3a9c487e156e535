/*
 * Loads named sets of weights and picks a strengthen level or a number of option slots by them.
 */
#include "data/growth/StrengthenProbTable.h"

#include <algorithm>

#include "core/containers/ContainerAggregates.h"
#include "core/random/MersenneTwister.h"
#include "core/random/RandomSelector.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool StrengthenProbData::cells(CSVCells& c) {
    c(id);
    if (id.empty()) return false;
    for (List<float>& weights : slotNums) c(weights);
    // The levels take the remaining cells of the line. A negative weight ends them, while a 0
    // stays in the list and keeps the levels after it at their own index.
    c.rest(probs, [&](float& weight) {
        c(weight, -1);
        return weight >= 0;
    });
    return true;
}

void StrengthenProbData::sync(ISynchronizer& s) {
    s.sync("id", id);
    for (List<float>& weights : slotNums) s.sync("slotNums", weights);
    s.sync("probs", probs);
}

uint8_t StrengthenProbData::PickStrengthen(MersenneTwister& random) const {
    const float place = random.Next(0.0f, ContainerExtention::Sum(probs));
    // The index of the picked weight is the level: with weights 70, 20 and 10, a place of 75 falls
    // on the second, which is level 1.
    const float* const picked = RandomSelector::elementAt(place, probs, std::identity());
    return picked ? static_cast<uint8_t>(picked - probs.data()) : 0;
}

OptionSlotNum StrengthenProbData::PickOptionSlotNum(MersenneTwister& /*random*/, GradeType grade) const {
    return OptionSlotNum{std::max(RandomSelector::select(GradeUtil::GetValue(slotNums, grade)), 0)};
}

} // namespace game
