/*
 * Draws how many option slots a crafted item gets from the chances of one row. The chances are
 * paired with optionGradeHeaders purely by position, both when a row is read and when it is drawn
 * from.
 */
#include "data/craft/CraftGradeProbTable.h"

#include "core/containers/RandomPicks.h"
#include "core/random/MersenneTwister.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool CraftGradeProbData::cells(CSVCells& c) {
    c(id);
    c.multi(probs, static_cast<int32_t>(optionGradeHeaders.size()));
    return id != 0;
}

void CraftGradeProbData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("probs", probs);
}

OptionSlotNum CraftGradeProbTable::GetRandomOptionSlotNum(MersenneTwister& random, int32_t type,
                                                          float multiple) const {
    const CraftGradeProbData* const row = Get(type);
    if (!row) return OptionSlotNum::Num1;
    auto prob = row->probs.begin();
    // Each call uses up one chance, so the n-th header tried gets the n-th entry of probs. With
    // probs {0.1, 0.2} and a multiple of 1.5, Num4 gets 0.15, Num3 gets 0.3, and the headers after
    // them get 0.
    return ContainerExtention::PickCascade(row->optionGradeHeaders, random, [&](OptionSlotNum) {
        return prob == row->probs.end() ? 0 : multiple * *prob++;
    });
}

} // namespace game
