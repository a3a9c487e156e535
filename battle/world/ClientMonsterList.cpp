/*
 * Finds units by walking the world's whole list and testing them one by one, with no index to keep
 * up to date. A search is put together from a shape, a test for who is wanted and an action, and
 * forUnits runs the three. fill collects until the list has its number, and fillArea adds a rule
 * for lists that are full already. The results are plain pointers to units that the world owns, so
 * they are not for keeping across frames.
 */
#include "battle/world/ClientMonsterList.h"

#include <algorithm>
#include <limits>

#include "battle/world/BattleWorld.h"
#include "battle/world/DistDirEval.h"
#include "core/math/OrientedBox.h"
#include "core/math/PlaneGeometry.h"
#include "core/pools/ListPooled.h"
#include "data/field/FieldData.h"
#include "data/field/Relation.h"
#include "data/states/MonsterStateType.h"
#include "records/units/MonsterInfo.h"

namespace game {

namespace {

// The shapes. All of them are tested before anything else about a unit: few units are inside.

auto inCircle(const Vector3& pos, float range) {
    // The square turns down far units without a root: with radius 1 and range 4, a unit 6 away
    // stops at 36 against 25.025, while one 5.001 away passes and fails the exact test. That one
    // also refuses a negative reach, whose square is positive.
    return [=](const Monster& unit) {
        constexpr float rounding = 1.001f; // squares differ from what is asked by less
        const float reach = unit.getRadius() + range;
        const Vector3 way = unit.getPos() - pos;
        return way.sqrMagnitude() <= reach * reach * rounding && way.magnitude() <= reach;
    };
}

auto inArc(const Vector3& pos, const Vector3& dir, float range, float angle) {
    return [=, near = inCircle(pos, range)](const Monster& unit) {
        // The radius helps with the distance only; the angle is that of the unit's centre. With an
        // angle of 90, a centre 50 degrees off dir is out, however large the unit.
        return near(unit) && MathHelper::Abs(MathHelper::CalcAngle2D(dir, unit.getPos() - pos)) <= angle / 2;
    };
}

auto inBox(const Vector3& pos, const Vector3& dir, float width, float height, bool pivotIsCenter) {
    return [box = OrientedBox(dir, pos, width, height, pivotIsCenter)](const Monster& unit) {
        return box.contains(unit.getPos(), unit.getRadius());
    };
}

bool isNear2d(const Vector3& pos, const Monster& unit, float maxDist) {
    // Measures to the unit's edge: a unit of radius 2 at distance 11 is near for a maxDist of 10.
    return MathHelper::CalcDist2D(pos, unit.getPos()) - unit.getRadius() <= maxDist;
}

auto within(const Vector3& pos, float maxdist) {
    return [=](const Monster& unit) { return maxdist <= 0 || isNear2d(pos, unit, maxdist); };
}

// Whom the caller wants.

auto wanted(Monster& self, Relation relation, const IMonsterListHandler::Checker& checker) {
    // Holds self and checker by reference, so it must not outlive the search it is made for. The
    // checker runs only for units of the right relation.
    return [&self, relation, &checker](Monster& unit) {
        return self.getRelation(&unit) == relation && checker(unit);
    };
}

Relation side(bool enemy) {
    return enemy ? Relation::Enemy : Relation::Friend;
}

} // namespace

template <class InArea, class IsWanted, class Action>
void ClientMonsterList::forUnits(InArea inArea, IsWanted isWanted, Action action) const {
    for (Entity& entity : world_.getEntities()) {
        Monster* const unit = entity.asMonster();
        if (!unit || !inArea(*unit) || unit->isInvalidTarget() || !isWanted(*unit)) continue;
        if (!action(*unit)) return;
    }
}

template <class InArea, class IsWanted>
void ClientMonsterList::fill(Monsters& units, int32_t maxTargets, InArea inArea, IsWanted isWanted) const {
    forUnits(inArea, isWanted, [&](Monster& unit) {
        units.push_back(&unit);
        // Asked after the unit is in, so even a full list gets one. maxTargets counts what was
        // there before: with 3 and one unit in the list, two more come.
        return std::ssize(units) < maxTargets;
    });
}

// Into a full list only the first unit that is wanted may still come, wherever others are.
template <class InArea, class IsWanted>
void ClientMonsterList::fillArea(Monsters& units, int32_t maxTargets, InArea inArea,
                                 IsWanted isWanted) const {
    if (std::ssize(units) < maxTargets) return fill(units, maxTargets, inArea, isWanted);
    const auto anywhere = [](const Monster&) { return true; };
    // The area is tested only in the action, and the walk ends with the first wanted unit. If unit
    // 5 is wanted but outside, and unit 8 is wanted and inside, nothing is added.
    forUnits(anywhere, isWanted, [&](Monster& unit) {
        if (inArea(unit)) units.push_back(&unit);
        return false;
    });
}

// --- One unit ---

Monster* ClientMonsterList::getNearestEnemy(Monster& self, float maxDist, const List<RaceType>& races) {
    if (maxDist == 0) return nullptr;
    Monster* nearest = nullptr;
    float best = maxDist > 0 ? maxDist * maxDist : std::numeric_limits<float>::max();
    const Vector3 pos = self.getPos();
    const auto distance = [&](const Monster& unit) { return MathHelper::CalcDist2DSq(unit.getPos(), pos); };
    const auto isWanted = [&](const Monster& unit) {
        return self.isEnemy(&unit) &&
               (races.empty() || std::ranges::find(races, unit.getInfo()->raceType) != races.end());
    };
    // best shrinks as nearer units turn up: with maxDist 10 it starts at 100, and an enemy at 6
    // lowers it to 36. Distances run between centres here, without the radius. At equal distance
    // the lower uid stays, and a unit at exactly maxDist is not found.
    forUnits([&](const Monster& unit) { return distance(unit) < best; }, isWanted,
             [&](Monster& unit) {
                 nearest = &unit;
                 best = distance(unit);
                 return true;
             });
    return nearest;
}

Monster* ClientMonsterList::getMonsterByDistDir(Monster& self, const Vector3& dir, const Checker& checker,
                                                float maxdist, bool isEnemy) {
    constexpr int32_t maxCandidates = 20;
    ListPooled<Monster*> candidates;
    // These are the first 20 by uid, not the nearest 20. Sealed enemies go only afterwards and so
    // use up places: 4 of them among the 20 leave 16 to choose from.
    getAllMonsterList(self, checker, maxdist, isEnemy, candidates.GetList(), maxCandidates);
    if (isEnemy) {
        std::erase_if(candidates.GetList(),
                      [](const Monster* unit) { return unit->checkState(MonsterStateType::Seal); });
    }
    DistDirEval eval;
    eval.dir = dir;
    eval.basis = self.getPos();
    // Weighs direction against distance: with 10, a unit 8 straight ahead scores 8 - 10 = -2 and
    // one 3 away at a right angle scores 3, so the farther one is better. With 0 only distance
    // counts.
    eval.maxDist = maxdist;
    return ContainerExtention::SelectOneOrderBy(candidates.GetList(), eval);
}

// --- Areas ---

int32_t ClientMonsterList::getCountOfMonsterInRange(Monster& member, const Checker& checker,
                                                    const Vector3& pos, float range) {
    int32_t count = 0;
    const auto isWanted = [&](Monster& unit) {
        return member.getRelation(&unit) != Relation::Neutral && checker(unit);
    };
    // The count is above zero after each step, so the walk goes on to its end and nothing caps the
    // number.
    forUnits(inCircle(pos, range), isWanted, [&](Monster&) { return ++count > 0; });
    return count;
}

void ClientMonsterList::getEnemyListInRange(Monster& self, const Checker& checker, const Vector3& pos,
                                            float range, Monsters& outResult, int32_t maxTargets, Monster*) {
    fillArea(outResult, maxTargets, inCircle(pos, range), wanted(self, Relation::Enemy, checker));
}

void ClientMonsterList::getFriendListInRange(Monster& self, const Checker& checker, const Vector3& pos,
                                             float range, Monsters& outResult, int32_t maxTargets, Monster*) {
    fillArea(outResult, maxTargets, inCircle(pos, range), wanted(self, Relation::Friend, checker));
}

void ClientMonsterList::getListInArc(bool enemy, Monster& self, const Checker& checker, const Vector3& pos,
                                     const Vector3& dir, float range, float angle, Monsters& outResult,
                                     int32_t maxTargets, Monster*) {
    fillArea(outResult, maxTargets, inArc(pos, dir, range, angle), wanted(self, side(enemy), checker));
}

void ClientMonsterList::getEnemyListInBox(Monster& self, const Checker& checker, const Vector3& pos,
                                          const Vector3& dir, float width, float height, Monsters& outResult,
                                          int32_t maxTargets, Monster*, bool pivotIsCenter) {
    fillArea(outResult, maxTargets, inBox(pos, dir, width, height, pivotIsCenter),
             wanted(self, Relation::Enemy, checker));
}

void ClientMonsterList::getFriendListInBox(Monster& self, const Checker& checker, const Vector3& pos,
                                           const Vector3& dir, float width, float height, Monsters& outResult,
                                           int32_t maxTargets, Monster*, bool pivotIsCenter) {
    fillArea(outResult, maxTargets, inBox(pos, dir, width, height, pivotIsCenter),
             wanted(self, Relation::Friend, checker));
}

void ClientMonsterList::getAllMonsterList(const Vector3& mypos, Monster& self, float maxdist, bool enemy,
                                          Monsters& outResult, int32_t maxTargets) {
    fill(outResult, maxTargets, within(mypos, maxdist),
         [&](const Monster& unit) { return world_.fieldData.getRelation(self, unit) == side(enemy); });
}

void ClientMonsterList::getAllMonsterList(Monster& self, const Checker& checker, float maxdist, bool enemy,
                                          Monsters& outResult, int32_t maxTargets) {
    fill(outResult, maxTargets, within(self.getPos(), maxdist), wanted(self, side(enemy), checker));
}

void ClientMonsterList::getAllMonsterListOutside(const Checker& checker, const Vector3& mypos, float maxdist,
                                                 Monsters& outResult, int32_t maxTargets) {
    // Uses isNear2d without within, so a maxdist of 0 is a real limit here. No relation is asked
    // for: the checker alone decides.
    fill(
        outResult, maxTargets, [&](const Monster& unit) { return !isNear2d(mypos, unit, maxdist); }, checker);
}

} // namespace game
