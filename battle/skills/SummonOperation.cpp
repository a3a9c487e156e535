/*
 * Works out who arrives by a summon and where, then passes each newcomer to fireSummonMonster;
 * nothing here puts a unit into the world itself. procSummonOp gets a description from describe,
 * adds the summoner's bonuses with strengthen and picks a spot around the target. world.summoning
 * is a stack of the skill ids whose arrivals are under way.
 */
#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/monsters/MonsterGenerator.h"
#include "battle/skills/OperationSteps.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "core/ids/Uid.h"
#include "core/math/PlaneGeometry.h"
#include "data/skills/SkillData.h"
#include "data/skills/operations/SkillSummonOpData.h"
#include "records/units/MonsterInfo.h"

// Operations that bring new units.
namespace game {

using enum MonsterAbilityType;

namespace {

// Null for a race that is unknown.
std::shared_ptr<MonsterInfo> describe(const Monster& summoner, const RaceType& race, int32_t level) {
    if (race != summoner.getInfo()->raceType) {
        return MonsterGenerator::generateSummon(summoner.teamId(), race, level, true);
    }
    auto twin = summoner.getInfo()->Clone();
    // The clone must not go on under the summoner's id.
    twin->Id = Uid::genMon(Uid::AI);
    twin->level = level;
    return twin;
}

void strengthen(MonsterInfo& info, const MonsterAbilityContext& summoner, const Amount& attackBuf) {
    const float hp = summoner.getAbility(IncreaseSummonHp);
    if (hp != 0) info.addStaticBufs(MaxHp, Amount::Rate(hp));
    // The hp bonus stands above this return, so it is given without an attackBuf too.
    if (attackBuf.val == 0) return;
    // Measured on the summoner and turned into fixed points: if calc gives 120, both attacks rise
    // by 120.
    const Amount attack = Amount::Point(attackBuf.calc(summoner.getAdaptedAttackPower()));
    info.addStaticBufs(PhysicalAttack, attack);
    info.addStaticBufs(MagicalAttack, attack);
}

} // namespace

void OperationSteps::procSummonOp(Skill& skill, Monster& summoner, const SkillTarget& target,
                                  const SkillOperation& operation, const SkillSummonOpData& summonOp) {
    BattleWorld& world = summoner.world;
    const std::shared_ptr<const SkillData> row = skill.holdData();
    // Who arrives may summon at once. By the same skill it brings nobody more: twins would never end.
    const std::string id = row->GetId();
    if (std::ranges::find(world.summoning, id) != world.summoning.end()) return;
    world.summoning.push_back(id);
    // Takes the id off again however the function is left. pop_back hits the right one because
    // nested summons end before this one.
    struct Arrival {
        ~Arrival() { summoning.pop_back(); }
        std::vector<std::string>& summoning;
    } const arrival{world.summoning};

    const int32_t level = summonOp.getSummonLevel(summoner.Level());
    int32_t place = 0;
    for (int32_t i = 0; i < summonOp.amount; ++i) {
        for (const RaceType& race : summonOp.raceTypes) {
            const std::shared_ptr<MonsterInfo> info = describe(summoner, race, level);
            if (!info) continue;
            strengthen(*info, summoner.abilities, summonOp.attackBuf);
            // place moves on only for those who arrive: two rounds of races A and B use spots 0 to
            // 3, but with B unknown A takes 0 and 1.
            const Vector3 offset =
                MathHelper::RotateVector(row->getRangePivotPos(place++), summoner.getRot());
            const Vector3 pos = world.getEndOfMovablePos(summoner.getPos(), target.getPos(world) + offset);
            summoner.events().fireSummonMonster(summoner, info, skill, operation, summonOp, pos,
                                                summoner.teamFlag);
        }
    }
}

} // namespace game
