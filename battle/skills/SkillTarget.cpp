/*
 * Holds an aim as plain values and finds the live unit from them on demand. Only the values pass
 * through toInfo and sync; link_ is a cache that getMonster fills from the uid, which is why it is
 * mutable.
 */
#include "battle/skills/SkillTarget.h"

#include "battle/monsters/Monster.h"
#include "battle/monsters/MonsterLink.h"
#include "battle/world/BattleWorld.h"
#include "sync/ISynchronizer.h"

namespace game {

const SkillTarget SkillTarget::None;

SkillTarget::SkillTarget(Monster* monster) {
    if (!monster) return;
    type = Type::Monster;
    monsterUid = monster->getUid();
    pos = monster->getPos();
    link_ = monster->getLink();
}

SkillTarget::SkillTarget(const SkillTargetInfo& info)
    : type(info.type), monsterUid(info.monsterUid), npcId(info.npcId), pos(info.pos) {}

SkillTargetInfo SkillTarget::toInfo() const {
    SkillTargetInfo info;
    info.type = type;
    info.monsterUid = monsterUid;
    info.npcId = npcId;
    info.pos = pos;
    return info;
}

Monster* SkillTarget::getMonster(const BattleWorld& world) const {
    // A failed search is not remembered, so the next call asks the world again.
    if (!link_ && monsterUid != 0) link_ = world.findMonsterLink(monsterUid);
    return link_ ? link_->monster : nullptr;
}

Vector3 SkillTarget::getPos(const BattleWorld& world) const {
    // When the unit is gone, the place stored with the aim serves instead.
    const Monster* const monster = hasMonster() ? getMonster(world) : nullptr;
    return monster ? monster->getPos() : pos;
}

std::string SkillTarget::ToString() const {
    switch (type) {
        case Type::Monster:
            return format("{0} {1}", type, monsterUid);
        case Type::Npc:
            return format("{0} {1}", type, npcId);
        case Type::Pos:
            return format("{0} {1}", type, pos);
        default:
            return format("{0}", type);
    }
}

void SkillTarget::sync(ISynchronizer& s) {
    // Goes first, because it decides which fields follow for a reader.
    s.syncenum("type", type);
    if (type == Type::Monster) s.sync("monsterUid", monsterUid);
    if (type == Type::Monster || type == Type::Pos || type == Type::Npc) s.sync("pos", pos);
    if (type == Type::Npc) s.sync("npcId", npcId);
    // getMonster does not compare the uid with a link it holds, so an old link would keep giving
    // the former unit.
    if (s.reading()) link_ = nullptr;
}

} // namespace game
