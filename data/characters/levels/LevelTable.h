#pragma once

#include <atomic>
#include <string_view>

#include "data/characters/levels/GainExpInfo.h"
#include "data/characters/levels/LevelData.h"
#include "data/characters/levels/LevelInfo.h"
#include "data/framework/DataTable.h"

namespace game {

class TeamTable;

// Turns experience totals into levels. Everything that has a level follows a curve, named by its id:
// characters, jobs, guilds, pets and vehicles. Only pets and vehicles have a grade here.
//
// An empty id stands for the curve "default". Throws for a curve that the table lacks.
class LevelTable : public DataTable<LevelData, std::string> {
public:
    int32_t GetMaxLevel(std::string_view id) const { return curve(id).GetMaxLevel(); }
    // Never above the curve's last level.
    int32_t GetLevel(std::string_view id, int64_t totalexp, GradeType grade) const;
    // The part of the current level that is done, from 0 to 1; 1 past the last level.
    float GetExpRate(std::string_view id, int64_t totalexp, GradeType grade) const;
    float GetExpRate(int64_t totalexp, GradeType grade) const { return GetExpRate("", totalexp, grade); }
    // What was gained since the current level began. Goes on past the last level.
    int64_t GetCurExp(std::string_view id, int64_t totalexp, GradeType grade) const;
    // The same with what the level takes, for progress bars: full past the last level.
    void calcCurExp(std::string_view id, int64_t totalexp, GradeType grade, int64_t& curExp,
                    int64_t& maxExp) const;

    // What the level takes; levels outside the curve take the one at that end.
    int64_t GetReqExp(std::string_view id, int32_t level, GradeType grade) const;
    // The total at which the level is completed.
    int64_t GetTotalExp(std::string_view id, int32_t level, GradeType grade) const;
    // The total at which that part of the level is done.
    int64_t GetTotalExp(std::string_view id, int32_t level, float exprate, GradeType grade) const;

    // At maxLevel there is no further gain, and what leads beyond its beginning is lost.
    GainExpInfo applyGainExp(std::string_view id, int32_t maxLevel, int32_t curLevel, int64_t curExp,
                             int64_t gainExp, GradeType grade) const;

    // Gives the total at which the level is completed, and the level, at least 1.
    void SetLevel(std::string_view id, LevelInfo& levelInfo, int32_t level, GradeType grade) const;

    // A character's experience belongs to the curve that it names. These change over to another curve, and
    // tell whether it was another one.
    //
    // This keeps the level, and the part of it that is done.
    bool CheckAndConvertExpOld(TeamTable& team, std::string_view curExpTableId) const;
    int64_t DoConvertExpOld(std::string_view savedExpTableId, std::string_view curExpTableId,
                            int64_t exp) const;
    // This keeps the total, and takes back an earlier change from "monster" to "monsterV2": expBackedUp is
    // the total before it. Also gives what was gained since.
    bool CheckAndConvertExpNew(TeamTable& team, std::string_view curExpTableId, int64_t expBackedUp,
                               int64_t& expGainedAfterConverted) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    const LevelData& curve(std::string_view id) const;

    // Nearly all questions are about that of the characters: asking for it again takes no search.
    mutable std::atomic<const LevelData*> lastCurve_ = nullptr;
};

} // namespace game
