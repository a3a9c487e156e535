#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/math/Vector3.h"

namespace game {

class BattleWorld;
class ISynchronizer;
class Monster;
class NpcPointData;

// The target of a skill or a movement, as messages carry it.
class SkillTargetInfo {
public:
    GAME_NESTED_ENUM(Type, None, Monster, Pos, Npc, RandomEnemy = 100)

    Type type = Type::None;
    uint64_t monsterUid = 0; // 0 for none
    Text npcId;
    Vector3 pos;

    SkillTargetInfo() = default;
    explicit SkillTargetInfo(const Vector3& pos);
    SkillTargetInfo(uint64_t monsterUid, const Vector3& pos);
    explicit SkillTargetInfo(const NpcPointData& npc);

    // The unit, or null.
    Monster* getMonster(const BattleWorld& world) const;

    void sync(ISynchronizer& s);
};

} // namespace game
