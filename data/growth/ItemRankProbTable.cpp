/*
 * Holds probabilities by rank and grade for each id, with a fallback row for ids that the table
 * lacks. Set takes the id from a line, and Add files a line's probabilities in a list indexed by
 * rank. The fallback is looked up once after loading, so GetOrDefault depends on OnPostLoadData
 * having run.
 */
#include "data/growth/ItemRankProbTable.h"

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t largestRank = 30000; // the most entries that a list has in the table pack
}

void ItemRankProbData::Line::sync(ISynchronizer& s) {
    s.sync("probsByGrade", probsByGrade);
}

bool ItemRankProbData::Set(CSVLineReader& reader) {
    id = reader.Next();
    return !id.empty();
}

void ItemRankProbData::Add(CSVLineReader& reader) {
    // Skips the first cell, which Set reads as the id.
    reader.Next();
    const int32_t rank = reader.ParseInt();
    if (rank == 0) return;
    // The rank is an index into the list, so 29999 is the highest that fits into 30000 entries.
    // Others are logged and their line is dropped.
    if (rank < 0 || rank >= largestRank) {
        Logger::Error(format("[ItemRankProbTable] {0} has no place for rank {1}", id, rank));
        return;
    }
    Line line = {reader.ParseMulti(GradeUtil::SupportedItemGradeCount, [&] { return reader.ParseFloat(); })};
    ContainerExtention::Set(lines, rank, std::move(line));
}

void ItemRankProbData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("lines", lines);
}

float ItemRankProbData::CalcProb(int32_t rank, GradeType grade, float multiple) const {
    const Maybe<Line>& line = ContainerExtention::GetClamp(lines, rank);
    // The result is not capped: 0.4 with a multiple of 3 gives 1.2.
    return GradeUtil::GetValue(line->probsByGrade, grade) * multiple;
}

void ItemRankProbTable::OnPostLoadData(bool loadFromTable) {
    // Looked up again after each load, since the pointer refers to a row of the table.
    defaultData_ = Get("default");
    DataTable::OnPostLoadData(loadFromTable);
}

const ItemRankProbData* ItemRankProbTable::GetOrDefault(std::string_view probId) const {
    const ItemRankProbData* const data = Get(probId);
    // Still null when the table has no "default" row either, so callers must check.
    return data ? data : defaultData_;
}

} // namespace game
