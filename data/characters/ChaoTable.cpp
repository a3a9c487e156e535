/*
 * Turns a count of kills into a step, and a step into its reset time and penalty. OnPostLoadData
 * lists the rows by killCount for the search in GetCalcChaoStep; the other lookups go by the
 * step's number and do not need that list.
 */
#include "data/characters/ChaoTable.h"

#include <algorithm>

#include "data/csv/CSVLineReader.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ChaoData::Set(CSVLineReader& reader) {
    chaoGrade = reader.ParseInt();
    killCount = reader.ParseInt();
    resetTime = reader.ParseUInt();
    damagedProb = reader.ParseFloat();
    color = reader.ParseString("ffffff");
    return chaoGrade != 0;
}

void ChaoData::sync(ISynchronizer& s) {
    s.sync("chaoGrade", chaoGrade);
    s.sync("deathCount", killCount);
    s.sync("restrictPkFieldTime", resetTime);
    s.sync("damagedProb", damagedProb);
    s.sync("color", color);
}

bool ChaoTable::IsChaotic(const MonsterInfo& info) {
    return info.chaoGrade >= ChaoGrade::Step_2 && info.chaoGrade <= ChaoGrade::Step_5;
}

ChaoGrade ChaoTable::GetCalcChaoStep(int32_t killCount) const {
    if (killCount < 1 || list_.empty()) return ChaoGrade::None;
    // Takes the first row whose limit is not below the count. With limits 5 and 10, 5 kills give
    // the first step and 6 the second; 11 lie beyond both and stay in the last.
    const auto found = std::ranges::lower_bound(list_, killCount, {}, &ChaoData::killCount);
    return ChaoGrade{(found == list_.end() ? list_.back() : *found)->chaoGrade};
}

uint32_t ChaoTable::GetCalcChaoReleaseTime(ChaoGrade step) const {
    const ChaoData* const data = Get(static_cast<int32_t>(step));
    return data ? data->resetTime : 0;
}

float ChaoTable::CalcChaoPenalty(ChaoGrade step) const {
    const ChaoData* const data = Get(static_cast<int32_t>(step));
    return data ? data->damagedProb : 0;
}

void ChaoTable::OnPostLoadData(bool) {
    // The list holds pointers to the table's rows, so it has to be refilled whenever they are
    // loaded.
    list_.assign(GetAll().begin(), GetAll().end());
    std::ranges::stable_sort(list_, {}, &ChaoData::killCount);
}

} // namespace game
