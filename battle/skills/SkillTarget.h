#pragma once

#include <memory>

#include "data/skills/SkillTargetInfo.h"

namespace game {

struct MonsterLink;

// What a skill, a movement or a projectile aims at: a unit, a place, an NPC or nothing.
class SkillTarget {
public:
    using Type = SkillTargetInfo::Type;

    static const SkillTarget None;

    Type type = Type::None;
    uint64_t monsterUid = 0; // 0 for none
    Text npcId;
    Vector3 pos; // where the unit was when this was made

    SkillTarget() = default;
    // Null gives none.
    explicit SkillTarget(Monster* monster);
    explicit SkillTarget(Monster& monster) : SkillTarget(&monster) {}
    explicit SkillTarget(const Vector3& pos) : type(Type::Pos), pos(pos) {}
    explicit SkillTarget(const SkillTargetInfo& info);
    SkillTargetInfo toInfo() const;

    bool IsNone() const { return type == Type::None; }
    bool hasMonster() const { return type == Type::Monster; }
    uint64_t getMonsterUid() const { return monsterUid; }

    // The unit, or null when the world lacks it. Once found it is remembered, and null from when it leaves.
    Monster* getMonster(const BattleWorld& world) const;
    // Where the unit is now, or the stored place.
    Vector3 getPos(const BattleWorld& world) const;

    // "Monster 7", "Pos (1.0, 0.0, 2.0)"
    std::string ToString() const;

    void sync(ISynchronizer& s);

private:
    mutable std::shared_ptr<MonsterLink> link_;
};

} // namespace game
