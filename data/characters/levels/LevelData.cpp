/*
 * Holds an experience curve and answers how much a level takes, how much all levels up to one
 * take, and how far a total leads. A curve spans several CSV lines: Set reads its id, then Add
 * takes one line per level, and Write gives back the same layout. Level n sits at index n - 1 of
 * expLines.
 */
#include "data/characters/levels/LevelData.h"

#include <algorithm>

#include "core/containers/ContainerExtention.h"
#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t largestLevel = 30000; // the most entries that a list has in the table pack
}

int64_t ExpLine::Get(GradeType grade) const {
    // Grade values 0 and 1 both give index 0, and 2 gives index 1.
    return ContainerExtention::Get(exps, std::max(static_cast<int32_t>(grade) - 1, 0));
}

void ExpLine::sync(ISynchronizer& s) {
    s.sync("exps", exps);
}

int64_t LevelData::GetReqExp(int32_t level, GradeType grade) const {
    // The check for an empty curve must come first, as clamp needs an upper bound of at least 1.
    return expLines.empty() ? 0 : expLines[std::clamp(level, 1, GetMaxLevel()) - 1].Get(grade);
}

int64_t LevelData::GetTotalExp(int32_t level, GradeType grade) const {
    int64_t total = 0;
    for (int32_t i = 0; i < std::min(level, GetMaxLevel()); ++i) total += expLines[i].Get(grade);
    return total;
}

LevelData::Progress LevelData::GetProgress(int64_t totalexp, GradeType grade) const {
    Progress progress{0, totalexp};
    for (const ExpLine& line : expLines) {
        const int64_t required = line.Get(grade);
        // Meeting the requirement exactly completes the level: with levels of 100 and 200, a total
        // of 100 gives completed 1 and rest 0, and 350 gives completed 2 and rest 50.
        if (progress.rest < required) break;
        progress.rest -= required;
        ++progress.completed;
    }
    return progress;
}

bool LevelData::Set(CSVLineReader& reader) {
    id = reader.Next();
    return !id.empty();
}

void LevelData::Add(CSVLineReader& reader) {
    // Skips the id column, which Write leaves blank on level lines. The values that follow end at
    // the first 0.
    reader.Next();
    const int32_t level = reader.ParseInt();
    ExpLine line;
    while (const int64_t exp = reader.ParseLong()) line.exps.push_back(exp);
    // Lines without values are passed over before the level is checked, so blank lines do not
    // throw.
    if (line.exps.empty()) return;
    if (level < 1 || level > largestLevel) {
        throw ArgumentException(format("The curve {0} has no place for level {1}", id, level));
    }
    // Grows only, so lines may come in any order. A level that no line fills has no values and
    // takes 0 experience.
    if (level > GetMaxLevel()) expLines.resize(level);
    expLines[level - 1] = std::move(line);
}

void LevelData::Write(CSVWriter& writer) const {
    writer.ParseString(id);
    for (int32_t level = 1; level <= GetMaxLevel(); ++level) {
        writer.NextLine();
        writer.AddComma(1);
        writer.ParseInt(level);
        for (const int64_t exp : expLines[level - 1].exps) writer.ParseLong(exp);
    }
}

void LevelData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("expLines", expLines);
}

} // namespace game
