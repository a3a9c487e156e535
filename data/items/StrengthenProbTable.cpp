/*
 * Reads, writes and synchronizes rows of weights, and draws a strengthen level or a number of
 * option slots from them. The position of a weight in its list is the result that it stands for.
 */
#include "data/items/StrengthenProbTable.h"

#include <algorithm>

#include "core/containers/ContainerAggregates.h"
#include "core/random/MersenneTwister.h"
#include "core/random/RandomSelector.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool StrengthenProbData::Set(CSVLineReader& reader) {
    id = reader.Next();
    if (id.empty()) return false;
    for (List<float>& weights : slotNums) weights = reader.ParseFloatList();
    // The weights have no count in front: the first negative value ends them, with -1 as the
    // fallback. A weight of 0 is kept, so later levels do not move down.
    for (float weight; (weight = reader.ParseFloat(-1)) >= 0;) probs.push_back(weight);
    return true;
}

void StrengthenProbData::Write(CSVWriter& writer) const {
    writer.ParseString(id);
    for (const List<float>& weights : slotNums) writer.ParseFloatList(weights);
    for (const float weight : probs) writer.ParseFloat(weight);
}

void StrengthenProbData::sync(ISynchronizer& s) {
    s.sync("id", id);
    for (List<float>& weights : slotNums) s.sync("slotNums", weights);
    s.sync("probs", probs);
}

uint8_t StrengthenProbData::PickStrengthen(MersenneTwister& random) const {
    float rest = random.Next(0.0f, ContainerExtention::Sum(probs));
    for (std::size_t level = 0; level < probs.size(); ++level) {
        // With weights 50, 30, 20 and a draw of 60, level 0 fails and leaves 10, which is below
        // 30, so the level is 1.
        if (rest < probs[level]) return static_cast<uint8_t>(level);
        rest -= probs[level];
    }
    // Reached when there are no weights, or when rounding leaves a rest that no level takes.
    return 0;
}

OptionSlotNum StrengthenProbData::PickOptionSlotNum(MersenneTwister& /*random*/, GradeType grade) const {
    // A negative index from the selector counts as no slots.
    return OptionSlotNum{std::max(RandomSelector::select(GradeUtil::GetValue(slotNums, grade)), 0)};
}

} // namespace game
