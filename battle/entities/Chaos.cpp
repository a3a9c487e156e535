/*
 * Creates a chaos portal and syncs it. A reader receives the seconds that are left and counts down
 * from there in its own update(); the set of those who entered does not travel.
 */
#include "battle/entities/Chaos.h"

#include "core/ids/Uid.h"
#include "sync/ISynchronizer.h"

namespace game {

Chaos::Chaos(BattleWorld& world) : Entity(world) {
    setProxy(nullProxy<IEntityProxy>());
}

Chaos::Chaos(BattleWorld& world, Text dungeonId, float duration) : Chaos(world) {
    uid_ = Uid::genMon(Uid::Etc);
    this->dungeonId = std::move(dungeonId);
    remainTime = duration;
}

void Chaos::sync(ISynchronizer& s) {
    Entity::sync(s);
    s.sync("_uid", uid_);
    s.sync("remainTime", remainTime);
    s.sync("dungeonId", dungeonId);
}

} // namespace game
