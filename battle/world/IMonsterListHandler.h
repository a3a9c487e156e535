#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/math/Vector3.h"
#include "core/values/RaceType.h"

namespace game {

class BattleWorld;
class Monster;
class PerfCounter;

// Finds units of a battle by where they are. The host brings its own; this one finds nobody.
//
// The lists append to outResult until it holds maxTargets units. A checker passes the units that the caller
// wants. Relations are those to `self`.
class IMonsterListHandler {
public:
    using Checker = std::function<bool(Monster&)>;
    using Monsters = std::vector<Monster*>;

    virtual ~IMonsterListHandler() = default;

    // Of the given races, or of any when there are none. Null for nobody; a negative distance has no limit.
    virtual Monster* getNearestEnemy(Monster& /*self*/, float /*maxDist*/, const List<RaceType>& /*races*/) {
        return nullptr;
    }
    // Friends and enemies.
    virtual int32_t getCountOfMonsterInRange(Monster& /*member*/, const Checker&, const Vector3& /*pos*/,
                                             float /*range*/) {
        return 0;
    }
    virtual void getEnemyListInRange(Monster& /*self*/, const Checker&, const Vector3& /*pos*/,
                                     float /*range*/, Monsters& /*outResult*/, int32_t /*maxTargets*/,
                                     Monster* /*firstAdd*/) {}
    virtual void getFriendListInRange(Monster& /*self*/, const Checker&, const Vector3& /*pos*/,
                                      float /*range*/, Monsters& /*outResult*/, int32_t /*maxTargets*/,
                                      Monster* /*firstAdd*/) {}
    // Enemies or else friends, up to half the angle, in degrees, on either side of dir.
    virtual void getListInArc(bool /*enemy*/, Monster& /*self*/, const Checker&, const Vector3& /*pos*/,
                              const Vector3& /*dir*/, float /*range*/, float /*angle*/,
                              Monsters& /*outResult*/, int32_t /*maxTargets*/, Monster* /*firstAdd*/) {}
    // The box is height long in the direction dir. pos is its middle, or else the middle of its near end.
    virtual void getEnemyListInBox(Monster& /*self*/, const Checker&, const Vector3& /*pos*/,
                                   const Vector3& /*dir*/, float /*width*/, float /*height*/,
                                   Monsters& /*outResult*/, int32_t /*maxTargets*/, Monster* /*firstAdd*/,
                                   bool /*pivotIsCenter*/) {}
    virtual void getFriendListInBox(Monster& /*self*/, const Checker&, const Vector3& /*pos*/,
                                    const Vector3& /*dir*/, float /*width*/, float /*height*/,
                                    Monsters& /*outResult*/, int32_t /*maxTargets*/, Monster* /*firstAdd*/,
                                    bool /*pivotIsCenter*/) {}
    // Enemies or else friends, by the field's own rule. A distance of 0 or less has no limit.
    virtual void getAllMonsterList(const Vector3& /*mypos*/, Monster& /*self*/, float /*maxdist*/,
                                   bool /*enemy*/, Monsters& /*outResult*/, int32_t /*maxTargets*/) {}
    virtual void getAllMonsterList(Monster& /*self*/, const Checker&, float /*maxdist*/, bool /*enemy*/,
                                   Monsters& /*outResult*/, int32_t /*maxTargets*/) {}
    // All that are farther away.
    virtual void getAllMonsterListOutside(const Checker&, const Vector3& /*mypos*/, float /*maxdist*/,
                                          Monsters& /*outResult*/, int32_t /*maxTargets*/) {}
    // The best one by distance and direction, or null.
    virtual Monster* getMonsterByDistDir(Monster& /*self*/, const Vector3& /*dir*/, const Checker&,
                                         float /*maxdist*/, bool /*isEnemy*/) {
        return nullptr;
    }

    // Comes first in each frame. True when it has done all of it: then the world updates and removes nobody.
    virtual bool update(float /*deltaTime*/, int64_t /*now*/, PerfCounter&, BattleWorld&) { return false; }
};

} // namespace game
