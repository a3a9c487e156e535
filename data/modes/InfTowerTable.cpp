/*
 * Reads the stages of the tower from CSV cells, nested as stage, waves and spawns. A line makes
 * one wave, whose spawns stand side by side, and a group of 0 ends them.
 */
#include "data/modes/InfTowerTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool InfTowerSpawn::cells(CSVCells& c) {
    c(group);
    if (group == 0) return false;
    c(count);
    c(level);
    c(classPrefix);
    // The buffs come last, behind the fixed cells of the spawn.
    SkillBuffUnit::pair(c, buffs);
    return true;
}

void InfTowerSpawn::sync(ISynchronizer& s) {
    s.sync("group", group);
    s.sync("count", count);
    s.sync("level", level);
    s.sync("classPrefix", classPrefix);
    s.sync("buffs", buffs);
}

void InfTowerWave::cells(CSVCells& c) {
    c.rest(spawns, [&](InfTowerSpawn& spawn) { return spawn.cells(c); });
}

void InfTowerWave::sync(ISynchronizer& s) {
    s.sync("spawns", spawns);
}

bool InfTowerData::cells(CSVCells& c) {
    c(stage);
    if (stage < 1) return false;
    c(reward);
    c.lines(waves);
    return true;
}

void InfTowerData::sync(ISynchronizer& s) {
    s.sync("stage", stage);
    s.sync("reward", reward);
    // The waves go under the name "spawns", not that of their member.
    s.sync("spawns", waves);
}

} // namespace game
