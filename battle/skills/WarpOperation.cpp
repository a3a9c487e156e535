/*
 * Works out where a warp takes a unit and how long it lasts, without moving anyone: the result is
 * a WarpInfo for the caller. procWarpOp first checks the chance of success, then picks the
 * function for the warp type. Null means no warp, be it for a failed chance, a unit that can't be
 * pushed, a pull that is already close enough or the type None. The goals differ in what limits
 * them: a teleport asks getEndOfMovablePos, push and pull ask getCollidingPos, and a dash minds
 * only the bounds of the world.
 */
#include "battle/monsters/Monster.h"
#include "battle/skills/OperationSteps.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"
#include "core/pools/Recycled.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/framework/Data.h"
#include "data/skills/WarpInfo.h"
#include "data/skills/operations/SkillWarpOpData.h"
#include "data/states/MonsterStateType.h"

// Operations that move units.
namespace game {

namespace {

using Warp = std::shared_ptr<WarpInfo>;

constexpr float atOnce = 0.001f; // seconds: a warp needs some

// Height is left out, so units standing at different heights are not driven up or down.
Vector3 groundDirection(const Vector3& from, const Vector3& to) {
    const Vector3 way = to - from;
    return Vector3(way.x, 0, way.z).GetNormalized();
}

Vector3 insideWorld(const BattleWorld& world, Vector3 pos) {
    if (!world.isValidPosInWorld(pos)) world.clipPosInWorld(pos);
    return pos;
}

Warp warpTo(const SkillWarpOpData& warpOp, const Vector3& pos, float duration, float speed) {
    return recycled<WarpInfo>(warpOp, pos, warpOp.height, duration, speed);
}

// Moves somebody to the near side of the destination.
Warp procTeleport(const Monster& mover, const Vector3& destination, const SkillWarpOpData& warpOp) {
    // With the mover at x 10, the destination at x 0 and a dist of 2, the goal is x 2.
    const Vector3 goal = destination + (mover.getPos() - destination).GetNormalized() * warpOp.dist;
    return warpTo(warpOp, mover.world.getEndOfMovablePos(mover.getPos(), goal), warpOp.duration,
                  warpOp.speed);
}

Warp procPush(const Monster& mover, const Vector3& from, const SkillWarpOpData& warpOp) {
    if (!mover.isPushable()) return nullptr;
    const Vector3 pos = mover.getPos();
    const Vector3 goal = insideWorld(mover.world, pos + groundDirection(from, pos) * warpOp.dist);
    // A dist of 6 in 0.3 seconds gives 20. The full dist counts even when a collision cuts the way
    // short, and a duration of 0 gives 0 instead of a division by it.
    const float speed = warpOp.duration == 0 ? 0 : MathHelper::Abs(warpOp.dist / warpOp.duration);
    return warpTo(warpOp, mover.world.getCollidingPos(pos, goal), warpOp.duration, speed);
}

// Up to a distance from the puller.
Warp procPull(const Monster& mover, const Vector3& puller, const SkillWarpOpData& warpOp) {
    if (!mover.isPushable()) return nullptr;
    const Vector3 pos = mover.getPos();
    const float gap = MathHelper::CalcDist2D(puller, pos);
    // Whoever is nearer than dist stays put, or the pull would drive it outwards.
    if (gap < warpOp.dist) return nullptr;
    const Vector3 goal = insideWorld(mover.world, puller + groundDirection(puller, pos) * warpOp.dist);
    // Only the way beyond dist takes time: a gap of 8, a dist of 2 and a speed of 12 make 0.5
    // seconds.
    const float duration = warpOp.speed > 0 ? (gap - warpOp.dist) / warpOp.speed : atOnce;
    return warpTo(warpOp, mover.world.getCollidingPos(pos, goal), duration, warpOp.speed);
}

// Through everything, and backwards with a negative distance. It may end in a wall, from where units walk
// out.
Warp procDash(const Monster& mover, const Vector3& towards, float dist, const SkillWarpOpData& warpOp) {
    const Vector3 goal = mover.getPos() + groundDirection(mover.getPos(), towards) * dist;
    return warpTo(warpOp, insideWorld(mover.world, goal), warpOp.duration, warpOp.speed);
}

} // namespace

Warp OperationSteps::procWarpOp(const Skill& skill, int32_t& randomIdx, const Monster& mover,
                                const Vector3& point, const SkillWarpOpData& warpOp) {
    const Monster& body = skill.body();
    const float chance = Data::LoadedTable<AbilityCalcParameter>().calcCCSuccessRate(
        &mover == &body, 1, MonsterStateType::None, body, mover);
    if (!checkChance(chance, randomIdx)) return nullptr;
    switch (warpOp.warpType) {
        case MonsterWarpType::Teleport:
            return procTeleport(mover, point, warpOp);
        case MonsterWarpType::Push:
            return procPush(mover, point, warpOp);
        case MonsterWarpType::Pull:
            return procPull(mover, point, warpOp);
        case MonsterWarpType::Dash:
            return procDash(mover, point, warpOp.dist, warpOp);
        case MonsterWarpType::BackDash:
            // The sign turns the dash around: from x 0 with the point at x 5 and a dist of 3, the
            // goal is x -3.
            return procDash(mover, point, -warpOp.dist, warpOp);
        case MonsterWarpType::None:
            break;
    }
    return nullptr;
}

} // namespace game
