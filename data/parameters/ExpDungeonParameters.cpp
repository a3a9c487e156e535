/*
 * Chooses a dungeon's difficulty by its number and passes the dungeon settings to a synchronizer.
 * An empty list is answered with a placeholder, which only the non-const path also stores.
 */
#include "data/parameters/ExpDungeonParameters.h"

#include <algorithm>
#include <utility>

#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Lives as long as the program because getDifficulty hands out a reference to it.
const DungeonDifficulty outOfReach = {0, 999999};

} // namespace

void DungeonDifficulty::sync(ISynchronizer& s) {
    s.sync("idx", idx);
    s.sync("recommendedBattlePower", recommendedBattlePower);
}

void DungeonTicket::sync(ISynchronizer& s) {
    s.sync("resetPrice", resetPrice);
    s.sync("maxNum", maxNum);
}

const DungeonDifficulty& DungeonParamWithDifficulty::getDifficulty(int32_t idx) const {
    if (difficuties.empty()) return outOfReach;
    const auto found = std::ranges::find(difficuties, idx, &DungeonDifficulty::idx);
    return found == difficuties.end() ? difficuties[0] : *found;
}

const DungeonDifficulty& DungeonParamWithDifficulty::getDifficulty(int32_t idx) {
    addMissingDifficulty();
    // Without as_const this call would pick the non-const overload again and never end.
    return std::as_const(*this).getDifficulty(idx);
}

void DungeonParamWithDifficulty::addMissingDifficulty() {
    if (difficuties.empty()) difficuties.edit().push_back(outOfReach);
}

void DungeonParamWithDifficulty::sync(ISynchronizer& s) {
    s.sync("difficuties", difficuties);
}

void ExpDungeonParameters::sync(ISynchronizer& s) {
    // This sync hides the one of the base, so the difficulties have to be passed on explicitly.
    DungeonParamWithDifficulty::sync(s);
    s.sync("tickets", tickets);
}

} // namespace game
