/*
 * Hands the data of several dungeon kinds to a synchronizer. Each method here lets FieldData::sync
 * go first and then adds the members of its own class, with enums going through syncenum. A member
 * added to one of these classes travels only once it has a line here.
 */
#include "data/field/kinds/DungeonData.h"

#include "data/items/ItemType.h"
#include "sync/ISynchronizer.h"

namespace game {

void NormalDungeonData::sync(ISynchronizer& s) {
    FieldData::sync(s);
    s.sync("recommendedLevel", recommendedLevel);
}

void BossDungeonData::sync(ISynchronizer& s) {
    FieldData::sync(s);
    // Travels as data of the field, since GetContentType gives Battle_BossDungeon for all of them.
    s.syncenum("contentType", contentType);
    s.syncenum("dayOfWeek", dayOfWeek);
    s.sync("limitLevels", limitLevels);
    s.syncenum("achievementType", achievementType);
}

void InfTowerDungeonData::sync(ISynchronizer& s) {
    FieldData::sync(s);
    s.sync("idx", idx);
    s.sync("battlePowerRecommended", battlePowerRecommended);
    s.sync("limitTime", limitTime);
    s.sync("recommendedLevel", recommendedLevel);
}

void DailyDungeonData::sync(ISynchronizer& s) {
    FieldData::sync(s);
    s.syncenum("day", day);
}

void ResourceDungeonData::sync(ISynchronizer& s) {
    FieldData::sync(s);
    s.sync("difficulty", difficulty);
    s.syncenum("job", job);
}

void ChaosDungeonData::sync(ISynchronizer& s) {
    FieldData::sync(s);
    s.syncenum("ticketType", ticketType);
    s.sync("limitLevel", limitLevel);
    s.sync("spawnCount", spawnCount);
    s.sync("durationInSec", durationInSec);
}

} // namespace game
