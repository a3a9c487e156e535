/*
 * Records where a boss is, with its type and times, at the moment the mark is made. These are
 * copies, so later changes to the boss do not reach the mark. sync() carries them to the readers,
 * but not the link to the boss.
 */
#include "battle/entities/BossMark.h"

#include "battle/monsters/Monster.h"
#include "core/ids/Uid.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

BossMark::BossMark(BattleWorld& world) : Entity(world) {
    setProxy(nullProxy<IEntityProxy>());
}

BossMark::BossMark(BattleWorld& world, Monster& boss, bool isFieldBoss, int32_t area, uint32_t spawnTime)
    : BossMark(world) {
    uid_ = Uid::genMon(Uid::BossMark);
    bossType = boss.getInfo()->raceType;
    this->spawnTime = spawnTime;
    despawnTime = boss.getDespawnTime();
    this->area = area;
    this->isFieldBoss = isFieldBoss;
    spawnInfoId = boss.getInfo()->spawnInfoId;
    this->boss = boss.getLink();
    // Sets the place directly, without the locks and the event of setPos().
    initPosRot(boss.getPos(), 0);
}

void BossMark::sync(ISynchronizer& s) {
    Entity::sync(s);
    s.sync("uid", uid_);
    s.sync("bossType", bossType);
    s.sync("spawnTime", spawnTime);
    s.sync("despawnTime", despawnTime);
    s.sync("area", area);
    s.sync("isFieldBoss", isFieldBoss);
    s.sync("spawnInfoId", spawnInfoId);
}

} // namespace game
