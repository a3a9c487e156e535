/*
 * Reads the traits of a state kind from CSV cells and syncs them by name. The cells are read in
 * the order of the columns, which differs from the order in sync.
 */
#include "data/states/MonsterStateTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool MonsterStateData::cells(CSVCells& c) {
    c(type);
    // A line of type None is refused before its other cells are read.
    if (type == MonsterStateType::None) return false;
    c(icon);
    c(abnormal);
    c(stopAttack);
    c(stopSkill);
    c(stopMove);
    c(pauseAni);
    c(removeOnDeath);
    c(rendererEffect);
    return true;
}

void MonsterStateData::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("abnormal", abnormal);
    s.sync("stopAttack", stopAttack);
    s.sync("stopSkill", stopSkill);
    s.sync("stopMove", stopMove);
    s.sync("pauseAni", pauseAni);
    s.sync("icon", icon);
    s.sync("rendererEffect", rendererEffect);
    s.sync("removeOnDeath", removeOnDeath);
}

} // namespace game
