/*
 * Keeps the cooldowns of a unit and measures whether targets are in reach. addCooltime and
 * setCooltime write through putCooltime, which stores the end as an absolute time, so nothing has
 * to be counted down. getCooltime also derives from these entries the global cooldown that holds
 * back all skills. The distance checks tell, besides yes or no, how far there is still to go.
 */
#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/skills/SkillManager.h"
#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/skills/SkillData.h"

// When a unit can use a skill, which one it uses and how far that reaches.
namespace game {

namespace {

constexpr float cooltimeReduceForTests = 1'000'000; // a reduction above it means a second for every skill
constexpr int64_t serverTolerance = GameTime::TicksPerSec * 3 / 2; // for the way from the client

} // namespace

// --- Cooldowns ---

void Monster::addCooltime(int32_t type, float time, bool applyReduceCooltime) {
    if (applyReduceCooltime) {
        float uncapped = 0;
        const float reduced =
            abilities.GetAbilityWithOriginValue(MonsterAbilityType::CooltimeReduce, uncapped);
        // A reduction of 0.3 turns 10 seconds into 7. The clamp keeps the time from falling below
        // 0, and a negative reduction from lengthening it.
        time = uncapped > cooltimeReduceForTests ? 1 : MathHelper::Clamp01(1 - reduced) * time;
    }
    const int64_t length = GameTime::secToTicks(time);
    putCooltime(type, length, length);
}

void Monster::setCooltime(int32_t skillType, int64_t cooltimeRemainTick, int64_t cooltimeTotalTick) {
    if (cooltimeRemainTick > 0) {
        putCooltime(skillType, cooltimeRemainTick, cooltimeTotalTick);
    } else {
        // Without its entry, this use of the skill no longer counts for the global cooldown
        // either.
        std::erase_if(cooltimes_, [&](const Cooltime& cooltime) { return cooltime.type == skillType; });
    }
}

void Monster::putCooltime(int32_t type, int64_t remainTick, int64_t totalTick) {
    auto cooltime = std::ranges::find(cooltimes_, type, &Cooltime::type);
    // insert can move the entries, so only the iterator it returns is good from here on. An
    // existing entry is overwritten; times do not add up.
    if (cooltime == cooltimes_.end()) cooltime = cooltimes_.insert(cooltime, {type});
    cooltime->endTick = TimeUtil::NowTicks() + remainTick;
    cooltime->totalTick = totalTick;
}

const Monster::Cooltime* Monster::getCooltime(int32_t type) const {
    const auto found = std::ranges::find(cooltimes_, type, &Cooltime::type);
    return found == cooltimes_.end() ? nullptr : &*found;
}

// Gives the longer of the global cooldown and the skill's own. The outputs are filled in even when
// the result is false.
bool Monster::getCooltime(int32_t type, int64_t& remainTick, int64_t& totalTick) const {
    remainTick = 0;
    totalTick = GameTime::TicksPerSec;
    if (cooltimes_.empty()) return false;
    const int64_t now = TimeUtil::NowTicks();
    const auto longest = [&](int64_t remain, int64_t total) {
        if (remain <= remainTick) return;
        remainTick = remain;
        totalTick = total;
    };
    for (const Cooltime& cooltime : cooltimes_) {
        // An entry of 10 seconds with 9.6 left began 0.4 seconds ago, so a global cooldown of 1
        // second has 0.6 to go. Entries that have run out count too, as a skill's own cooldown may
        // be shorter than the global one.
        const int64_t elapsed = cooltime.totalTick - (cooltime.endTick - now);
        longest(globalSkillCooltimeTick_ - elapsed, globalSkillCooltimeTick_);
    }
    if (const Cooltime* const own = getCooltime(type)) longest(own->endTick - now, own->totalTick);
    // On the server a skill counts as ready while up to 1.5 seconds remain; elsewhere nothing may
    // remain.
    return remainTick > (world.isServer ? serverTolerance : 0) && totalTick > 0;
}

void Monster::setReqMana(int32_t skillType, const Amount& reqMana) {
    if (Skill* const skill = findSkill(skillType)) skill->setData(skill->getData().withMana(reqMana));
}

// --- Distances ---

bool Monster::isTargetPosInDist(const Vector3& basePos, const Vector3& targetPos, float maxDist,
                                float& remainDist) {
    // The comparison below is strict, so with 0 not even a unit right on the spot would be in
    // reach. A negative maxDist means no limit.
    if (maxDist == 0) maxDist = 0.01f;
    const float dist = MathHelper::CalcDist2D(basePos, targetPos);
    const bool inDist = maxDist < 0 || dist < maxDist;
    // At a distance of 12 with a maxDist of 10, 2 remain.
    remainDist = inDist ? 0 : dist - maxDist;
    return inDist;
}

// A missing or dead target counts as in reach, with nothing left to go. Otherwise the target's
// radius is added: radius 1 and maxDist 5 reach 6 from basePos to its centre.
bool Monster::isTargetInDist(const Vector3& basePos, const Monster* target, float maxDist,
                             float& remainDist) {
    remainDist = 0;
    return !target || target->IsDead() ||
           isTargetPosInDist(basePos, target->getPos(), target->getRadius() + maxDist, remainDist);
}

bool Monster::canLaunchSkillToTargetInCurPos(const Skill& skill, const Monster* target) const {
    float remainDist = 0;
    return isTargetInDist(getPos(), target, skill.getData().maxDist, remainDist);
}

// Tries dir itself and then five more directions, each turned by another 50 degrees, up to 250. If
// none gives a valid place, the last one is clipped into the world, so the search always ends with
// a position.
Vector3 Monster::getTargetPosTo(Vector3 dir, float len) const {
    constexpr int32_t attempts = 6;
    constexpr float turn = 50; // degrees
    dir.Normalize();
    for (int32_t i = 1;; ++i) {
        Vector3 pos = world.alignToGridPos(getPos() + dir * len);
        if (world.isValidPosInWorld(pos)) return pos;
        if (i == attempts) {
            world.clipPosInWorld(pos);
            return world.alignToGridPos(pos);
        }
        dir = MathHelper::RotateVector(dir, turn);
    }
}

} // namespace game
