/*
 * Reads the penalties by number of deaths and finds the one for a given count. The load hook
 * derives the highest count and the longest time from the rows, and Find relies on that highest
 * count, so it has to run before any search.
 */
#include "data/characters/PkDeathPenaltyTable.h"

#include <algorithm>

#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

Maybe<PriceInfo> readPrice(CSVLineReader& reader) {
    const RewardType type = reader.ParseEnum(RewardType::None);
    // The amount is read even when the type is None, so that the next price starts at its own
    // cell.
    const int32_t amount = reader.ParseInt();
    if (type == RewardType::None) return {};
    return PriceInfo(type, amount);
}

} // namespace

bool PkDeathPenaltyData::Set(CSVLineReader& reader) {
    deathCount = reader.ParseInt();
    regenFieldId = reader.ParseString();
    restrictPkFieldTime = reader.ParseInt();
    resetPrice = readPrice(reader);
    enterPrice = readPrice(reader);
    return deathCount != 0;
}

void PkDeathPenaltyData::sync(ISynchronizer& s) {
    s.sync("deathCount", deathCount);
    s.sync("regenFieldId", regenFieldId);
    s.sync("restrictPkFieldTime", restrictPkFieldTime);
    s.sync("resetPrice", resetPrice);
    s.sync("enterPrice", enterPrice);
}

const PkDeathPenaltyData* PkDeathPenaltyTable::Find(int32_t pkDeathCount) const {
    // With rows up to 5, a count of 8 gets row 5. A count of 0 matches no line that Set accepts.
    return Get(std::min(MaxPkDeathCount, pkDeathCount));
}

void PkDeathPenaltyTable::OnPostLoadData(bool) {
    // Starting again from 0 lets a reload lower both values, and keeps negative times out of the
    // maximum.
    PenaltyResetTime = 0;
    MaxPkDeathCount = 0;
    for (const PkDeathPenaltyData* penalty : GetAll()) {
        PenaltyResetTime = std::max(PenaltyResetTime, static_cast<float>(penalty->restrictPkFieldTime));
        MaxPkDeathCount = std::max(MaxPkDeathCount, penalty->deathCount);
    }
}

} // namespace game
