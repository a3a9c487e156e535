/*
 * Decides who fights in a battle, how units answer a hit and what a killed one earns. Monsters
 * from spawn points, from single spawn data and from summoning skills get a Fighter as their
 * brain; players' characters and pets get none, and that difference decides who reacts to hits
 * here. The constructor connects hits, passive skills and summons of the world to these rules. A
 * unit from a spawn point keeps the point's uid, by which its rewards are found after its death.
 * Pets that leave alive are remembered, so that they return in the same condition.
 */
#include "server/battle/BattleRules.h"

#include <algorithm>

#include "battle/monsters/IAggro.h"
#include "battle/monsters/MonsterGenerator.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillManager.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/ids/Uid.h"
#include "core/math/ToInteger.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/levels/MonsterLevelExpTable.h"
#include "data/field/FieldData.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "data/skills/operations/SkillSummonOpData.h"
#include "records/team/pets/PetSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/battle/Fighter.h"
#include "server/battle/Health.h"
#include "server/battle/Turns.h"
#include "server/subjects/Tiredness.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"
#include "state/rewards/RewardInfoHelper.h"

namespace game {

namespace {

// The spawn group is added to it, so group 3 fights as party 1003. Units that belong to no group
// share party 1000.
constexpr uint64_t firstMonsterParty = 1000;
constexpr uint64_t monsterGuild = 1000; // guilds tell their enemies by it, and players may have none
// The shifts are done before the |, so the numbers begin 8388608 above the lowest one of this
// kind.
constexpr uint64_t firstUid = uint64_t{Uid::AI} << 25 | 1 << 23; // of no player's character

} // namespace

// Passes hits on to the rules. It holds a reference to them, so they must not move or go away
// while the world still raises events.
class BattleRules::Listener : public IWorldEventCallback {
public:
    explicit Listener(BattleRules& rules) : rules_(rules) {}

    void onExecuteOperationProcToTarget(Monster& self, Skill&, const SkillOperation&, int32_t, int32_t,
                                        Monster& target, const OperationResult& result) override {
        // Operations without damage have no dmgInfo and anger nobody. A unit that hurts itself
        // must not become its own enemy.
        if (result.dmgInfo && &self != &target) rules_.wasHit(target, self);
    }

private:
    BattleRules& rules_;
};

BattleRules::BattleRules(BattleWorld& world) : world_(world), newUid_(firstUid) {
    for (const auto& point : world.fieldData.spawns) { // what counts on from a boss's uid is one as well
        // Raises the start to the highest uid in use, so that generated units do not take that of
        // a spawn point. Points at firstUid + 3 and firstUid + 9 leave newUid_ at firstUid + 9.
        if (!Uid::IsBoss(point->monsterUid)) newUid_ = std::max(newUid_, point->monsterUid);
    }
    world.setMonsterList(std::make_shared<Turns>(world));
    world.events.addEventCallback(std::make_shared<Listener>(*this));
    world.events.onPassiveTriggered.add(
        [this](Monster& unit, Skill& skill, const SkillTarget& target, Monster* invoker, bool on) {
            if (on) {
                // A passive skill takes its run id from the same counter that the Fighters are
                // given, so that runs of both kinds can be told apart.
                unit.skillMgr->executePassive(skill, target, ++skillRuns, invoker);
            } else {
                unit.skillMgr->deactivate(skill, true);
            }
        });
    world.events.onSummonMonster.add([this](Monster& summoner, const auto& info, Skill& skill,
                                            const SkillOperation&, const SkillSummonOpData& op,
                                            const Vector3& pos,
                                            int32_t) { summon(summoner, info, skill, op, pos); });
}

// --- Who fights ---

void BattleRules::addMonsters() {
    // Passing false puts the units exactly on their points, as those that were there from the
    // start.
    for (const auto& point : world_.fieldData.spawns) addMonster(*point, false);
}

void BattleRules::addMonsters(int32_t area) {
    for (const auto& point : world_.fieldData.spawns) {
        if (point->area == area) addMonster(*point, false);
    }
}

// A free place around; the place itself when luck finds none.
Vector3 BattleRules::somewhereAround(const Vector3& place, float range) const {
    constexpr int tries = 5;
    MersenneTwister& random = MersenneTwister::instance;
    for (int i = 0; i < tries && range > 0; ++i) {
        // Each axis is drawn between -range and range. With range 4, draws of 0.75 and 0.5 give an
        // offset of 2 and 0.
        const Vector3 pos =
            place + Vector3((2 * random.NextFloat() - 1) * range, 0, (2 * random.NextFloat() - 1) * range);
        // The draws fill a square, whose corners are too far away. With range 4, an offset of 3.6
        // on both axes is about 5.1 away and costs a try.
        const bool isNear = Vector3::Distance(pos, place) <= range;
        if (isNear && world_.getEndOfMovablePos(world_.convertToGridPos(place), world_.convertToGridPos(pos)))
            return pos;
    }
    return place;
}

// The unit takes the uid of its point, which pointOf needs later to find its reward. A point that
// is disabled or has no spawn data adds nothing.
void BattleRules::addMonster(const SpawnPointData& point, bool spawned) {
    const SpawnInfoData* const spawn = point.spawnInfoData();
    if (!spawn || point.spawnDisabled()) return;
    const Vector3 home = point.pos->ToVector3();
    place(MonsterGenerator::generateSpawn(0, point.monsterUid, *spawn, monsterLevel),
          static_cast<uint64_t>(spawn->groupId), *spawn, point.teamFlag,
          {spawned ? somewhereAround(home, spawn->spawnRange) : home, point.angle}, spawned);
}
// The unit gets a new uid and group 0. As no spawn point has that uid, createReward and
// createShare give nothing for it. The uid is returned even if no unit could be generated.
uint64_t BattleRules::addMonster(const ISpawnInfoData& spawn, int32_t level, const PosRot& where,
                                 int32_t side) {
    const uint64_t uid = newUid();
    place(MonsterGenerator::generateSpawn(0, uid, spawn, level), 0, spawn, side, where, true);
    return uid;
}

// The common end of both ways to add a monster. Without info nothing happens, and hasMonsters
// stays as it was.
void BattleRules::place(const std::shared_ptr<MonsterInfo>& info, uint64_t group, const ISpawnInfoData& spawn,
                        int32_t side, const PosRot& where, bool spawned) {
    if (!info) return;
    if (side == monsterSide) hasMonsters = true;
    info->addStaticBufs(*spawn.buffs);
    info->partyId = firstMonsterParty + group;
    info->guildId = monsterGuild;
    const auto unit = world_.createMonster(info, side, where.pos, where.rot, nullptr);
    // The brain is set before the unit enters the world, so that no event meets it without one.
    // wasHit and the news of moves would take it for a unit that a player controls.
    const auto brain = std::make_shared<Fighter>(*unit, skillRuns, spawn.helpRange);
    brain->sight = spawn.sightRange;
    // Home is where the unit really appears, which may be beside its spawn point, and the ranges
    // for pursuit and wandering go with that place. Outside fields no home is set.
    if (world_.fieldData.isField()) brain->home = {where.pos, spawn.pursuitRange, spawn.moveAroundRange};
    unit->setBrain(brain);
    world_.addEntity(unit, 0, spawned);
    // The state comes after the unit has been added, because it is told to clients at once and
    // they must know the unit by then.
    if (spawn.legacyState != MonsterStateType::None)
        unit->addLegacyState(newUid(), spawn.legacyState, true, {}, 0, nullptr);
}

Monster& BattleRules::addCharacter(const TeamInfo& team, const Vector3& pos, uint64_t party, int32_t side) {
    return addCharacter(team, team.CreateHero(), pos, party, side);
}
// Writes the party into the given hero, which must not be null. The pet comes last, since addPet
// looks for its owner in the world.
Monster& BattleRules::addCharacter(const TeamInfo& team, const std::shared_ptr<MonsterInfo>& hero,
                                   const Vector3& pos, uint64_t party, int32_t side) {
    hero->partyId = party;
    const auto unit = world_.createMonster(hero, side, pos, 0, nullptr);
    world_.addEntity(unit);
    addPet(team);
    return *unit;
}

// Can be called again whenever the choice of pet changes. The present pet is removed before the
// checks, so if no pet is selected or allowed, the old one is simply gone. The owner is looked up
// by the team's id, which is also the uid of his character.
void BattleRules::addPet(const TeamInfo& team) {
    removePet(team.Id());
    const auto pet = team.getSelectedPet();
    Monster* const owner = world_.findMonster(team.Id());
    if (!pet || !owner || owner->getInfo()->presetInfo || !world_.fieldData.petAvailable()) return;
    if (owner->teamFlag == MonsterTeamFlagType::Observer) return; // it would be everybody's enemy
    const auto info = MonsterGenerator::generatePet(team.Id(), team.Name(), pet.get());
    if (!info) return; // no table names its kind any more
    const auto unit = world_.createMonster(info, owner->teamFlag, owner->getPos(), 0, owner);
    // The record is taken out, so it is used once. It goes by the pet's own uid, so a player who
    // changes between two pets gets each back in its own condition.
    if (const auto before = petsAway_.extract(unit->getUid())) {
        // Health and cooldowns are restored before the pet is added, since its arrival is written
        // for clients at that moment.
        Health{before.mapped().hp, before.mapped().mp}.giveTo(*unit);
        unit->SetCooltimes(std::move(before.mapped().cooltimes));
    }
    world_.addEntity(unit); // its owner's client lets it run and fight
}

// A living pet that leaves at 30 percent HP is kept as 0.3, a share that still fits if its highest
// HP changes. A dead one leaves no record and returns as newly generated.
void BattleRules::removePet(uint64_t teamId) {
    const Monster* const pet = world_.findMyPet(teamId);
    if (!pet) return;
    if (!pet->IsDead())
        petsAway_[pet->getUid()] = {teamId, pet->getCurHpRatio(), pet->getCurMpRatio(), pet->GetCooltimes()};
    world_.removeEntity(pet->getUid());
}

void BattleRules::removePets(uint64_t teamId) {
    removePet(teamId);
    // Must follow removePet, which may just have made a record that has to go as well.
    std::erase_if(petsAway_, [=](const auto& pet) { return pet.second.owner == teamId; });
}

// The summoned unit shares party, guild and side with its summoner, so it fights for him, but it
// thinks for itself. It has no spawn point and so earns no reward.
void BattleRules::summon(Monster& summoner, const std::shared_ptr<MonsterInfo>& info, const Skill& skill,
                         const SkillSummonOpData& summon, const Vector3& pos) {
    info->Id = newUid(); // the one that it has tells the time of day
    info->partyId = summoner.getPartyId();
    info->guildId = summoner.getGuildId();
    const auto unit = world_.createMonster(info, summoner.teamFlag, pos, 0, nullptr);
    unit->setSummonSkill(skill.getData().GetId());
    unit->setSpawnKeepDuration(summon.keepTime);
    // The same delay is used for acting, moving and entering the world; change them together, or
    // the unit could act at another time than it appears.
    unit->setActionDelay(summon.spawnDelay);
    unit->setMoveDelay(summon.spawnDelay);
    unit->setBrain(std::make_shared<Fighter>(*unit, skillRuns));
    world_.addEntity(unit, summon.spawnDelay, true);
    onSummoned(summoner, *unit);
}

// --- What they do ---

// Makes the unit angry with its attacker, and calls others nearby to help. Units without a brain belong to
// players, who decide themselves. For a pet its owner is attacked.
void BattleRules::wasHit(Monster& unit, Monster& attacker) {
    if (!unit.getBrain()) return;
    Monster* const enemy = attacker.isPet() ? attacker.owner() : &attacker;
    unit.aggro().AddAggro(unit, enemy, AggroType::DamageTaken);
    if (unit.getHelpRange() <= 0) return;
    std::vector<Monster*> helpers;
    // Asks only units that the server controls and that have no target yet, so a call for help
    // does not draw anyone out of another fight.
    const auto isFree = [&](Monster& other) {
        return &other != &unit && other.getBrain() && !other.mainTarget();
    };
    world_.monsterList().getFriendListInRange(unit, isFree, unit.getPos(), unit.getHelpRange(), helpers, 10,
                                              nullptr);
    for (Monster* const helper : helpers) {
        // The helper is made angry directly and not through wasHit, so it does not call its own
        // neighbours and one hit cannot wake a whole field in a chain.
        helper->aggro().AddAggro(*helper, enemy, AggroType::Help);
        onHelp(*helper, unit);
    }
}

// --- What it earns ---

template <class Points>
static const SpawnPointData* findPoint(const Points& points, uint64_t monster) {
    // A template because the lists of spawn points and of field bosses hold different types. The
    // point still belongs to its list, and the caller gets a plain pointer or null.
    const auto found = std::ranges::find(points.begin(), points.end(), monster,
                                         [](const auto& point) { return point->monsterUid; });
    return found == points.end() ? nullptr : found->get();
}
// Ordinary points are searched first, then those of field bosses. Null means that the unit came
// from neither, as a summoned one does.
const SpawnPointData* BattleRules::pointOf(const Monster& unit) const {
    const SpawnPointData* const point = findPoint(world_.fieldData.spawns, unit.getUid());
    return point ? point : findPoint(world_.fieldData.fieldBosses, unit.getUid());
}
// A field boss counts by the type of its point, even if the boss flag is not set there.
bool BattleRules::isForBoss(const SpawnPointData& point) {
    return point.boss || dynamic_cast<const FieldBossPointData*>(&point);
}

// The bonus is calculated from the plain experience and added before tiredness lowers the sum.
// With 100 from the table, a bonus of 20 and a rate of 0.5, the result is 60.
static int64_t expOf(const Monster& killed, const ISpawnInfoData& spawn, const TeamInfo& team) {
    auto exp =
        static_cast<float>(Data::MonsterLevelExpTable()->getExp(killed.getInfo()->raceType, killed.Level()));
    if (spawn.bonusExp.present()) exp += spawn.bonusExp->calc(exp);
    return toInteger<int64_t>(exp * Tiredness::expRate(team.team));
}

std::unique_ptr<RewardInfo> BattleRules::createReward(const TeamInfo& team, const Monster& killed,
                                                      const Bonus& bonus) const {
    const SpawnPointData* const point = pointOf(killed);
    if (!point) return nullptr;
    // addMonster places nothing for a point without spawn data, so a unit that came that way has
    // it here.
    const ISpawnInfoData& spawn = *point->spawnInfoData();
    auto reward = RewardInfoCreator::createRewardInfo(MersenneTwister::instance, team, killed.Level(), bonus,
                                                      spawn.GetRewards(), expOf(killed, spawn, team));
    // The factor is 1 plus the bonus, so an expBonus of 0.5 becomes 1.5 and none leaves 1.
    RewardInfoHelper::renewExp(*reward, team, 1 + bonus.expBonus);
    return reward;
}

// Gives experience alone, without the other rewards of the spawn data, and null under the same
// condition as createReward.
std::unique_ptr<RewardInfo> BattleRules::createShare(const TeamInfo& team, const Monster& killed,
                                                     const Bonus& bonus) const {
    const SpawnPointData* const point = pointOf(killed);
    if (!point) return nullptr;
    const ISpawnInfoData& spawn = *point->spawnInfoData();
    const float exp = static_cast<float>(expOf(killed, spawn, team)) * spawn.partyExpRate;
    // The cast drops the fraction: 61 experience at a partyExpRate of 0.5 is 30.5, and 30 goes
    // into the share.
    auto reward = RewardInfoCreator::createPartyPointReward(team, killed.Level(), RewardType::Exp,
                                                            static_cast<int64_t>(exp), bonus);
    RewardInfoHelper::renewExp(*reward, team, 1 + bonus.expBonus);
    return reward;
}

} // namespace game
