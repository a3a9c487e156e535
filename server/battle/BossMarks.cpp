/*
 * Adds a mark to the world when the boss of a spawn point appears and takes it away when that boss
 * goes. The world's events start both, but the changes themselves are handed to battle_.later. A
 * map from boss to mark ties the two together.
 */
#include "server/battle/BossMarks.h"

#include "battle/entities/BossMark.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "data/field/points/SpawnPointData.h"
#include "server/battle/FieldBattle.h"

namespace game {

BossMarks::BossMarks(FieldBattle& battle) : battle_(battle) {
    battle.world().events.onEntityAdded.add(
        [this](Entity& entity, float, bool spawned, const SpawnData*, const Maybe<Vec3>&) {
            const Monster* const unit = entity.asMonster();
            const SpawnPointData* const point = unit ? battle_.rules.pointOf(*unit) : nullptr;
            if (!point || !BattleRules::isForBoss(*point)) return;
            // In dungeons every boss is announced, even if it was there from the beginning.
            const bool isNew = spawned || !battle_.world().fieldData.isField();
            // Passes the uid and not the pointer, because the unit may be dead or gone when this
            // runs. mark looks it up again.
            battle_.later([this, uid = unit->getUid(), isNew] { mark(uid, isNew); });
        });
    battle.world().events.onEntityRemoved.add([this](Entity& entity) {
        if (const Monster* const unit = entity.asMonster()) gone(*unit);
    });
}

void BossMarks::mark(uint64_t boss, bool isNew) {
    BattleWorld& world = battle_.world();
    Monster* const unit = world.findMonster(boss);
    if (!unit || unit->IsDead()) return;
    // pointOf cannot be null here: the listener has let through only units with a boss's point.
    const auto mark = std::make_shared<BossMark>(world, *unit, world.fieldData.isField(),
                                                 battle_.rules.pointOf(*unit)->area,
                                                 isNew ? TimeUtil::GetCurrentUSec() : 0);
    marks_[boss] = mark->getUid();
    world.addEntity(mark);
}

void BossMarks::gone(const Monster& unit) {
    const auto found = marks_.find(unit.getUid());
    if (found == marks_.end()) return;
    // The entry goes at once, so a second call for the same boss, on its death and then on its
    // removal, finds nothing.
    battle_.later([this, mark = found->second] { battle_.world().removeEntity(mark); });
    marks_.erase(found);
}

} // namespace game
