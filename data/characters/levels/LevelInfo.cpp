/*
 * Sets an experience total together with the level that it reaches on the named curve of the
 * loaded LevelTable, without a grade, so that the two agree.
 */
#include "data/characters/levels/LevelInfo.h"

#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "sync/ISynchronizer.h"

namespace game {

void LevelInfo::SetExp(int32_t exp, std::string_view expType) {
    this->exp = exp;
    level = Data::LoadedTable<LevelTable>().GetLevel(expType, exp, GradeType::None);
}

void LevelInfo::sync(ISynchronizer& s) {
    s.sync("level", level);
    s.sync("exp", exp);
}

} // namespace game
