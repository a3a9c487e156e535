/*
 * Answers questions about levels by looking up a curve and letting LevelData do the sums, and
 * moves teams from one curve to another. Most methods split a total into completed levels and a
 * rest; the current level is the one after the completed ones. Past the last level there is no
 * such next one, so each method treats that case on its own. The examples below use a curve whose
 * levels take 100, 200 and 300.
 */
#include "data/characters/levels/LevelTable.h"

#include <algorithm>

#include "core/math/ToInteger.h"
#include "records/team/TeamTable.h"

namespace game {

namespace {

std::string curveOf(const TeamTable& team) {
    // A team that names no curve counts as being on "monster".
    return team.expTableId.empty() ? "monster" : team.expTableId.get();
}

} // namespace

const LevelData& LevelTable::curve(std::string_view id) const {
    // Read once into a local, so that the check and the return use the same pointer even when
    // another thread changes the cache in between.
    const LevelData* const last = lastCurve_;
    if (last && last->id == id) return *last;
    // The cached row is compared by its real id, so an empty id is searched for as "default" each
    // time.
    const LevelData* const found = Get(id.empty() ? "default" : id);
    if (!found) throw ArgumentException("LevelTable has no curve " + std::string(id));
    lastCurve_ = found;
    return *found;
}

void LevelTable::OnPostLoadData(bool loadFromTable) {
    lastCurve_ = nullptr; // a patch may have taken it away
    DataTable::OnPostLoadData(loadFromTable);
}

int32_t LevelTable::GetLevel(std::string_view id, int64_t totalexp, GradeType grade) const {
    const LevelData& data = curve(id);
    // A total of 350 completes 2 levels and gives level 3; 600 completes all 3 and is held at
    // level 3 by the minimum.
    return std::min(data.GetProgress(totalexp, grade).completed + 1, data.GetMaxLevel());
}

float LevelTable::GetExpRate(std::string_view id, int64_t totalexp, GradeType grade) const {
    const LevelData& data = curve(id);
    const auto [completed, rest] = data.GetProgress(totalexp, grade);
    if (completed == data.GetMaxLevel()) return 1;
    // For 350 this is 50 / 300, about 0.17. Dividing as double keeps large totals precise until
    // the end.
    return static_cast<float>(static_cast<double>(rest) / data.GetReqExp(completed + 1, grade));
}

int64_t LevelTable::GetCurExp(std::string_view id, int64_t totalexp, GradeType grade) const {
    const LevelData& data = curve(id);
    const auto [completed, rest] = data.GetProgress(totalexp, grade);
    // Past the end the rest no longer contains the last level, so that is added back: 650 leaves
    // 50 and gives 350.
    return completed == data.GetMaxLevel() ? rest + data.GetReqExp(completed, grade) : rest;
}

void LevelTable::calcCurExp(std::string_view id, int64_t totalexp, GradeType grade, int64_t& curExp,
                            int64_t& maxExp) const {
    const LevelData& data = curve(id);
    const auto [completed, rest] = data.GetProgress(totalexp, grade);
    // Past the end completed + 1 lies outside the curve, and GetReqExp then gives the last level's
    // need, which also serves as curExp for a full bar.
    maxExp = data.GetReqExp(completed + 1, grade);
    curExp = completed == data.GetMaxLevel() ? maxExp : rest;
}

int64_t LevelTable::GetReqExp(std::string_view id, int32_t level, GradeType grade) const {
    return curve(id).GetReqExp(level, grade);
}

int64_t LevelTable::GetTotalExp(std::string_view id, int32_t level, GradeType grade) const {
    return curve(id).GetTotalExp(level, grade);
}

int64_t LevelTable::GetTotalExp(std::string_view id, int32_t level, float exprate, GradeType grade) const {
    const LevelData& data = curve(id);
    const int32_t reached = std::min(level, data.GetMaxLevel());
    const float gained = static_cast<float>(data.GetReqExp(reached, grade)) * exprate;
    // Level 3 with a rate of 0.5 gives 300 for the two levels before it plus 150, so 450.
    return data.GetTotalExp(reached - 1, grade) + toInteger<int64_t>(gained);
}

GainExpInfo LevelTable::applyGainExp(std::string_view id, int32_t maxLevel, int32_t curLevel, int64_t curExp,
                                     int64_t gainExp, GradeType grade) const {
    GainExpInfo result{.prevLevel = curLevel, .newExp = curExp, .newLevel = curLevel};
    // At the cap gainExp stays 0 and the curve is not even looked up.
    if (curLevel >= maxLevel) return result;
    const LevelData& data = curve(id);
    result.gainExp = gainExp;
    result.newExp += gainExp;
    // Still short of completing the current level, so the level stays and the search through the
    // curve is spared.
    if (result.newExp < data.GetTotalExp(curLevel, grade)) return result;
    result.newLevel = std::min(data.GetProgress(result.newExp, grade).completed + 1, data.GetMaxLevel());
    if (result.newLevel >= maxLevel) {
        result.newLevel = maxLevel;
        // Cuts the total to where the top level begins: with maxLevel 3, a total of 350 becomes
        // 300. gainExp still tells the full gain.
        result.newExp = data.GetTotalExp(std::min(maxLevel, data.GetMaxLevel()) - 1, grade);
    }
    result.isLevelUp = result.newLevel > curLevel;
    return result;
}

void LevelTable::SetLevel(std::string_view id, LevelInfo& levelInfo, int32_t level, GradeType grade) const {
    levelInfo.level = std::max(level, 1);
    levelInfo.exp = GetTotalExp(id, level, grade);
}

int64_t LevelTable::DoConvertExpOld(std::string_view savedExpTableId, std::string_view curExpTableId,
                                    int64_t exp) const {
    // Level and rate are taken on the saved curve and turned back into a total on the new one: 350
    // is level 3 with a sixth done, which makes about 700 on a curve that takes twice as much.
    const int32_t level = GetLevel(savedExpTableId, exp, GradeType::None);
    const float rate = GetExpRate(savedExpTableId, exp, GradeType::None);
    return GetTotalExp(curExpTableId, level, rate, GradeType::None);
}

bool LevelTable::CheckAndConvertExpOld(TeamTable& team, std::string_view curExpTableId) const {
    // A copy, as the team's own id is overwritten before the conversion uses this one.
    const std::string saved = curveOf(team);
    if (saved == curExpTableId) return false;
    team.expTableId = curExpTableId;
    const int64_t converted = DoConvertExpOld(saved, curExpTableId, team.exp);
    if (std::abs(converted - team.exp) >= 2) team.exp = converted; // less is a matter of rounding
    return true;
}

bool LevelTable::CheckAndConvertExpNew(TeamTable& team, std::string_view curExpTableId, int64_t expBackedUp,
                                       int64_t& expGainedAfterConverted) const {
    expGainedAfterConverted = 0;
    const std::string saved = curveOf(team);
    if (saved == curExpTableId) return false;
    if (saved == "monsterV2") {
        // Repeats the earlier conversion to learn where the team started on "monsterV2"; what lies
        // above that was gained since. If a backup of 350 had become 700 and the team now has 760,
        // the gain is 60 and the total becomes 410.
        expGainedAfterConverted = team.exp - DoConvertExpOld("monster", "monsterV2", expBackedUp);
        team.exp = expBackedUp + expGainedAfterConverted;
    }
    team.expTableId = curExpTableId;
    // The same total may reach another level on the new curve, so the level is worked out again.
    team.level = GetLevel(curExpTableId, team.exp, GradeType::None);
    return true;
}

} // namespace game
