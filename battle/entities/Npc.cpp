/*
 * Ties an NPC to its point in the field's data.
 */
#include "battle/entities/Npc.h"

#include "battle/world/BattleWorld.h"
#include "data/field/points/NpcPointData.h"
#include "sync/ISynchronizer.h"

namespace game {

Npc::Npc(BattleWorld& world) : Entity(world) {
    setProxy(nullProxy<IEntityProxy>());
}

Npc::Npc(BattleWorld& world, const NpcPointData& point) : Npc(world) {
    uid_ = point.uid();
    point_ = &point;
}

void Npc::sync(ISynchronizer& s) {
    Entity::sync(s);
    s.sync("_uid", uid_);
    // The uid alone is enough to find the point again, since a pointer means nothing in another
    // process.
    if (s.reading()) point_ = world.findNpcData(uid_);
}

} // namespace game
