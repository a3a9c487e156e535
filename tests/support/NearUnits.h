/*
 * Finds units near a place by walking through every entity of the world, without an index. The
 * searches differ in the condition they hand to find(), which itself sees to the relation and the
 * limit. Results are appended to the caller's list, so whatever is in it already counts towards
 * maxTargets.
 */
#pragma once

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/Relation.h"

namespace game {

// A plain search for the units of a test's battle, in the order of their uids.
class NearUnits : public IMonsterListHandler {
public:
    explicit NearUnits(const BattleWorld& world) : world_(world) {}

    void getEnemyListInRange(Monster& self, const Checker& checker, const Vector3& pos, float range,
                             Monsters& outResult, int32_t maxTargets, Monster* firstAdd) override {
        // This unit comes first, whatever its distance, its relation or the checker says. The
        // search then passes over it, so it is not listed twice. With an empty list and maxTargets
        // 3, two more can follow.
        if (firstAdd) outResult.push_back(firstAdd);
        find(self, Relation::Enemy, outResult, maxTargets, [&](Monster& unit) {
            return &unit != firstAdd && !MathHelper::IsFarFrom(unit.getPos(), pos, range) && checker(unit);
        });
    }
    void getFriendListInRange(Monster& self, const Checker& checker, const Vector3& pos, float range,
                              Monsters& outResult, int32_t maxTargets, Monster*) override {
        find(self, Relation::Friend, outResult, maxTargets, [&](Monster& unit) {
            return !MathHelper::IsFarFrom(unit.getPos(), pos, range) && checker(unit);
        });
    }
    void getEnemyListInBox(Monster& self, const Checker& checker, const Vector3& pos, const Vector3& dir,
                           float width, float height, Monsters& outResult, int32_t maxTargets, Monster*,
                           bool pivotIsCenter) override {
        find(self, Relation::Enemy, outResult, maxTargets, [&](Monster& unit) {
            return MathHelper::pointInObb(dir, unit.getPos(), pos, width, height, 0, pivotIsCenter) &&
                   checker(unit);
        });
    }
    void getAllMonsterList(const Vector3& mypos, Monster& self, float maxdist, bool enemy,
                           Monsters& outResult, int32_t maxTargets) override {
        // A maxdist of 0 or less means no limit, so every unit of the relation counts.
        find(self, enemy ? Relation::Enemy : Relation::Friend, outResult, maxTargets, [&](Monster& unit) {
            return maxdist <= 0 || !MathHelper::IsFarFrom(unit.getPos(), mypos, maxdist);
        });
    }

private:
    // Does not leave out self: whether it is among its own friends is up to getRelation().
    template <class Wanted>
    void find(Monster& self, Relation relation, Monsters& units, int32_t maxTargets, Wanted wanted) const {
        for (Entity& entity : world_.getEntities()) {
            Monster* const unit = entity.asMonster();
            // Checked before each addition, so a full list ends the walk and a limit of 0 adds
            // nothing. Those left out are the later entities, not the farther ones.
            if (std::ssize(units) >= maxTargets) return;
            if (unit && self.getRelation(unit) == relation && wanted(*unit)) units.push_back(unit);
        }
    }

    const BattleWorld& world_;
};

} // namespace game
