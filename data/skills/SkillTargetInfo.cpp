/*
 * Makes skill targets from a place, a unit or an NPC and finds the unit again in a world. The unit
 * is held by its uid, not by pointer, so it is looked up at each call.
 */
#include "data/skills/SkillTargetInfo.h"

#include "battle/world/BattleWorld.h"
#include "data/field/points/NpcPointData.h"
#include "sync/ISynchronizer.h"

namespace game {

SkillTargetInfo::SkillTargetInfo(const Vector3& pos) : type(Type::Pos), pos(pos) {}

SkillTargetInfo::SkillTargetInfo(uint64_t monsterUid, const Vector3& pos)
    : type(Type::Monster), monsterUid(monsterUid), pos(pos) {}

SkillTargetInfo::SkillTargetInfo(const NpcPointData& npc) : type(Type::Npc), npcId(npc.id), pos(npc.pos) {}

Monster* SkillTargetInfo::getMonster(const BattleWorld& world) const {
    // A uid of 0 stands for no unit and needs no look-up.
    return monsterUid == 0 ? nullptr : world.findMonster(monsterUid);
}

void SkillTargetInfo::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("monsterUid", monsterUid);
    s.sync("npcId", npcId);
    s.sync("pos", pos);
}

} // namespace game
