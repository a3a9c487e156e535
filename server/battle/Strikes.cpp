/*
 * Judges whether a skill may be used on a target, and keeps account of how busy and how warlike a
 * player has been lately. The account holds a tick for each unit until which it is occupied, and
 * the battle in which the player last began something. It belongs to the character, so it outlasts
 * a battle until forgetBattle clears the battle's id; the ticks stay.
 */
#include "server/battle/Strikes.h"

#include <algorithm>
#include <map>

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "core/math/PlaneGeometry.h"
#include "core/time/GameTime.h"
#include "data/field/Relation.h"
#include "data/skills/SkillData.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "server/battle/FieldBattle.h"

namespace game {

// Areas find their targets by themselves, but what flies to a unit hits it.
static bool isMeantFor(Monster& unit, const Skill& skill, const Monster& aim) {
    const SkillData& row = skill.getData();
    // These two types name one particular unit, so neither validity nor relation is asked.
    if (row.targetType == MonsterSkillTargetType::Self) return &aim == &unit;
    if (row.targetType == MonsterSkillTargetType::Owner) return &aim == unit.owner();
    if (!skill.isValidTarget(aim)) return false;
    const Relation relation = unit.getRelation(&aim);
    switch (row.applyType) {
        case MonsterSkillApplyType::Enemy:
            return relation == Relation::Enemy;
        case MonsterSkillApplyType::Friend:
            // Neutral units pass here, whereas the last return turns them away for skills that
            // apply to all.
            return relation != Relation::Enemy;
        case MonsterSkillApplyType::All:
            break;
    }
    return relation != Relation::Neutral;
}

static bool isNear(Monster& unit, const Skill& skill, const SkillTarget& target) {
    constexpr float patience = 3; // metres: what runs away may be that far ahead of what its hunter sees
    constexpr float leash = 25;   // metres: nobody sends his pet across the field
    const Monster* const owner = unit.owner();
    // The leash is checked first, so it binds a pet even when its skill has no limit of distance.
    if (owner && MathHelper::CalcDist2D(owner->getPos(), unit.getPos()) > leash) return false;
    const float reach = skill.getData().maxDist;
    float missing = 0;
    // A negative maxDist means no limit. With a maxDist of 2 the target may be 5 metres away.
    return reach < 0 || unit.isTargetInDist(unit.getPos(), target, reach + patience, missing);
}

bool Strikes::canReach(Monster& unit, const Skill& skill, const SkillTarget& target) {
    // A target without a monster, such as a place, has just its distance checked.
    if (target.hasMonster()) {
        const Monster* const aim = target.getMonster(unit.world);
        if (!aim || !isMeantFor(unit, skill, *aim)) return false;
    }
    return isNear(unit, skill, target);
}

bool Strikes::comesTooLate(Monster& unit, const Skill& skill, const SkillTarget& target) {
    const Monster* const aim = target.hasMonster() ? target.getMonster(unit.world) : nullptr;
    // The target has died before the strike arrived, though it was an enemy within reach. Dead
    // players are excepted.
    return aim && aim->IsDead() && !aim->isPlayer() && unit.getRelation(aim) == Relation::Enemy &&
           isNear(unit, skill, target);
}

namespace {

struct Work {
    std::map<uint64_t, int64_t> until; // the game ticks at which each of his units is free
    uint64_t battle = 0;               // the last one in which he has begun anything
    int64_t gathersUntil = 0;          // the game tick
};
const CharacterState<Work> work("strikes");

} // namespace

float Strikes::secondsBusy(const Player& player, const Monster& unit) {
    constexpr float patience = 0.5f; // seconds
    // A unit without an entry gets one with tick 0, which counts as free.
    const int64_t ahead = work.of(player).until[unit.getUid()] - GameTime::GetGameTick();
    // A unit occupied for 2 more seconds is reported as busy for 1.5, one with 0.3 left as free.
    return std::max(GameTime::ticksToSec(ahead) - patience, 0.0f);
}

void Strikes::begin(const Player& player, const Monster& unit, const Skill& skill) {
    const float speed = unit.getActionSpeed(), seconds = skill.getData().postActionDelay;
    const float pace = player.battle->simulation.frameController->getTimeScale();
    work.of(player).battle = player.battle->simulation.id();
    int64_t& until = work.of(player).until[unit.getUid()];
    // Delays add up, so strikes that come early do not shorten the total: with 0.4 seconds left, a
    // delay of 1 makes 1.4. Time that has already passed earns no credit. A delay of 1 at action
    // speed 2 and time scale 0.5 lasts 1 second.
    until = std::max(until, GameTime::GetGameTick()) +
            GameTime::secToTicks((speed > 0 ? seconds / speed : seconds) / pace);
}

void Strikes::countLate(const Player& player, const Monster& unit) {
    work.of(player).battle = player.battle->simulation.id();
    int64_t& until = work.of(player).until[unit.getUid()];
    // The strike counts as fighting from now on, but adds no delay of its own.
    until = std::max(until, GameTime::GetGameTick()); // he is free to strike at the next one
}

bool Strikes::hasFoughtLately(const Player& player, float seconds) {
    const int64_t since = GameTime::GetGameTick() - GameTime::secToTicks(seconds);
    // The ticks mark the end of a strike's delay, so the seconds are counted from there and not
    // from its beginning.
    return std::ranges::any_of(work.of(player).until, [=](const auto& each) { return each.second > since; });
}

void Strikes::gather(const Player& player, float seconds) {
    // This replaces the former tick even if that was later, so a call with 0 ends the gathering at
    // once.
    work.of(player).gathersUntil = GameTime::tickIn(seconds);
}
bool Strikes::isIdle(const Player& player, float seconds) {
    const int64_t since = GameTime::GetGameTick() - GameTime::secToTicks(seconds);
    // Both fighting and gathering must have ended at least that many seconds ago.
    return !hasFoughtLately(player, seconds) && work.of(player).gathersUntil <= since;
}
bool Strikes::hasFoughtHere(const Player& player) {
    return player.battle && work.of(player).battle == player.battle->simulation.id();
}
bool Strikes::hasFoughtIn(const FieldBattle& battle, GameServer& server, uint64_t teamId) {
    // The account is asked first, so the state is not looked up for a team that is not there.
    return server.accounts.isThere(teamId) && work.of(server, teamId).battle == battle.simulation.id();
}
void Strikes::forgetBattle(const Player& player) {
    work.of(player).battle = 0;
}

} // namespace game
