/*
 * Holds what a fighting unit is and ties its parts together: description, abilities, states,
 * skills, health and targets. A new description passes through setInfo, buildSkills and
 * refreshParameter in this order, because passive skills can alter the abilities from which the
 * maxima and speeds are taken; health is set last. Owner and targets are kept as uids and looked
 * up in the world at each use, so one that has left reads as null. Questions about states and
 * skills go on to stateManager and skillMgr.
 */
#include "battle/monsters/Monster.h"

#include <algorithm>

#include "battle/actions/MoveByPadAction.h"
#include "battle/actions/MoveToTargetAction.h"
#include "battle/actions/OperateAction.h"
#include "battle/actions/RetreatAction.h"
#include "battle/actions/ReviveAction.h"
#include "battle/actions/SkillAction.h"
#include "battle/actions/WarpAction.h"
#include "battle/entities/IMonsterProxy.h"
#include "battle/monsters/IAggro.h"
#include "battle/monsters/IBrain.h"
#include "battle/monsters/KeptAlive.h"
#include "battle/monsters/MonsterLink.h"
#include "battle/monsters/MonsterTypeUtil.h"
#include "battle/projectiles/RelativePos.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/MonsterShield.h"
#include "battle/states/StateManager.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/RectBoundCollider.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/ids/Uid.h"
#include "core/log/Logger.h"
#include "core/math/MathHelper.h"
#include "core/math/ToInteger.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/characters/ChrData.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "data/pets/VehicleData.h"
#include "data/states/MonsterStateTable.h"
#include "records/units/MonsterInfo.h"
#include "records/units/MonsterType.h"

namespace game {

// --- Its life ---

Monster::Monster(BattleWorld& world)
    : Entity(world),
      stateManager(std::make_unique<StateManager>(*this)),
      skillMgr(std::make_unique<SkillManager>(*this)),
      reviveAction(std::make_shared<ReviveAction>(*this)),
      retreatAction(std::make_shared<RetreatAction>(*this)),
      warpAction(std::make_shared<WarpAction>(*this)),
      skillAction(std::make_shared<SkillAction>(*this)),
      moveByPadAction(std::make_shared<MoveByPadAction>(*this)),
      moveToTargetAction(std::make_shared<MoveToTargetAction>(*this)),
      operateAction(std::make_shared<OperateAction>(*this)) {
    setProxy(nullProxy<IMonsterProxy>());
}

Monster::~Monster() {
    // For a unit that goes without onRemovedFromWorld, or whose link was asked for after it:
    // holders of the link must not keep a pointer to a dead object.
    if (link_) link_->Destroy();
}

bool Monster::init(std::shared_ptr<MonsterInfo> info, int32_t team, const Vector3& pos, float rot) {
    setInfo(std::move(info));
    teamFlag = team;
    initPosRot(pos, rot);
    comboNum_ = 0;
    buildSkills();
    // Only now are the maxima known, with the passive skills counted in.
    setCurHp(maxHp_);
    setCurMp(maxMp_);
    return true;
}

// Both units share one description. Team, HP and MP are taken over, but not states, owner or
// targets. The other init fills up the health first, so the copied values have to be set after it.
bool Monster::init(const Monster& other, const Vector3& pos, float rot) {
    init(other.info_, other.teamFlag, pos, rot);
    setCurHp(other.curHp_);
    setCurMp(other.curMp_);
    return true;
}

// Gives a unit what it had before its maxima were worked out anew, as far as they allow.
static void keepHealth(Monster& unit, float hp, float mp) {
    // With 900 HP before and a new maximum of 800 it gets 800; with a new maximum of 1000 it stays
    // at 900 and is not healed.
    unit.setCurHp(std::min(hp, unit.getMaxHp()));
    unit.setCurMp(std::min(mp, unit.getMaxMp()));
}

void Monster::resetInfo(std::shared_ptr<MonsterInfo> info) {
    // Read before the passive skills stop, as their end may lower both.
    const float hp = curHp_, mp = curMp_;
    {
        // Covers the whole exchange. The guard in startStaticPassives lies within this one and
        // puts back the true that it found, so the unit stays immortal until this block ends.
        const KeptAlive meanwhile(*this);
        // Holding the old description keeps its address from being used again, so the comparison
        // below can't take a newer one for it.
        const std::shared_ptr<MonsterInfo> before = info_;
        skillMgr->deactivateStaticPassiveSkill();
        if (info_ == before) { // else whoever heard of that has given it a newer one
            setInfo(std::move(info));
            // The states outlast the exchange. Their buffs have to be in the abilities before
            // buildSkills takes the maxima from these.
            abilities.addMutableBuffDebuff(getAllState());
            buildSkills();
        }
    }
    // Runs also when a newer description has won: the health from before this call is then fitted
    // to the maxima of that one.
    keepHealth(*this, hp, mp);
    dieWithoutHp();
}

void Monster::reset(const Vector3& pos) {
    const float hp = curHp_, mp = curMp_;
    setPos(pos);
    // The passive skills end before the abilities are worked out anew, and buildSkills starts them
    // again on the fresh values.
    skillMgr->deactivateStaticPassiveSkill();
    abilities.applyAndCalcAll();
    clearActionDelay();
    clearMoveDelay();
    buildSkills();
    setCurHp(hp);
    setCurMp(mp);
}

void Monster::setInfo(std::shared_ptr<MonsterInfo> info) {
    info_ = std::move(info);
    // chrData finds its row through info_, so the description has to be stored first.
    radius_ = chrData().radius2();
    abilities.Init(info_);
}

void Monster::buildSkills() {
    if (!skillMgr->resetInfo()) {
        // Not fatal: the unit goes on with the skills that could be resolved.
        Logger::Error(format("{0} has skills that are unknown here", ToString()));
    }
    startStaticPassives();
    refreshParameter();
}

void Monster::startStaticPassives() {
    const KeptAlive meanwhile(*this);
    skillMgr->executeStaticPassiveSkill();
}

// Leaves curHp_ and curMp_ alone, even if they now exceed the maxima, so fitting them is up to the
// caller. Speeds given by SetMoveSpeed or SetAttackSpeed are overwritten.
void Monster::refreshParameter() {
    maxHp_ = abilities.getMaxHp();
    maxMp_ = static_cast<float>(abilities.getMaxMp());
    moveSpd_ = BattleParameter::calcMoveSpeed(abilities);
    attackSpd_ = BattleParameter::calcAttackSpeed(abilities);
    globalSkillCooltimeTick_ = Data::LoadedTable<BattleParameter>().globalSkillCooltimeTick();
    // The vehicle's speed replaces the unit's own, so what speeds up its walking does not count
    // while it rides. A vehicle of speed 6 with an increase of 0.5 gives 6 * 1.5 = 9.
    if (vehicle) {
        moveSpd_ =
            vehicle->moveSpeed * (1 + abilities.getAbility(MonsterAbilityType::VehicleAbilityIncrease));
    }
    // Several states may take more than all of it. Nobody walks or strikes backwards.
    moveSpd_ = std::max(moveSpd_, 0.0f);
    attackSpd_ = std::max(attackSpd_, 0.0f);
}

// --- Who it is ---

uint64_t Monster::getUid() const {
    return info_->Id;
}

uint64_t Monster::teamId() const {
    return info_->teamId;
}

const Text& Monster::teamName() const {
    return info_->teamName;
}

int32_t Monster::Level() const {
    return info_->level;
}

int32_t Monster::Nation() const {
    return info_->nation;
}

MonsterType Monster::monsterType() const {
    return info_->monsterType;
}

bool Monster::isPlayer() const {
    // A pet or summoned unit has an owner and so is no player, whatever its description says.
    return owner_ == 0 && !info_->isAI();
}

bool Monster::isPet() const {
    return monsterType() == MonsterType::Pet;
}

bool Monster::boss() const {
    return Uid::IsBoss(getUid());
}

std::string Monster::ToString() const {
    return format("[Monster] {0}:{1} {2}", getUid(), info_->raceType,
                  owner_ ? "ownedBy:" + toText(owner_) : "");
}

Monster* Monster::owner() const {
    // Looked up anew at each call: null once the owner has left the world, while owner_ keeps its
    // uid.
    return owner_ == 0 ? nullptr : world.findMonster(owner_);
}

void Monster::setOwner(const Monster* owner) {
    owner_ = owner ? owner->getUid() : 0;
}

// Looks only one step up: what a player's pet has summoned does not count, as its owner is the
// pet.
bool Monster::IsPlayerOrOwnedByPlayer() const {
    if (isPlayer()) return true;
    const Monster* const own = owner();
    return own && own->isPlayer();
}

uint64_t Monster::getGuildId() const {
    const Monster* const own = owner();
    // Falls back to the unit's own description while the owner is not in the world.
    return (own ? own : this)->info_->guildId;
}

uint64_t Monster::getPartyId() const {
    const Monster* const own = owner();
    return (own ? own : this)->info_->partyId;
}

EntitySyncRange Monster::syncRange() const {
    return MonsterTypeUtil::GetSyncRange(monsterType(), teamFlag);
}

bool Monster::controlOwner_Skill() const {
    // The server decides on the skills of all units, a client on those of players' characters.
    return world.isServer || isPlayer();
}

bool Monster::controlOwner_Move() const {
    // Exactly one side moves a unit: the client a player's character, the server all others. For a
    // player the server gets true != true, which is false, and a client false != true, which is
    // true.
    return world.isServer != isPlayer();
}

const ChrData& Monster::chrData() const {
    static const ChrData none;
    const ChrData* const row = info_->data();
    return row ? *row : none;
}

float Monster::getSight() const {
    return chrData().sight;
}

Vector3 Monster::getCenterPos() const {
    // Three tenths of the HUD height above its position: 0.6 for a height of 2.
    return getPos() + Vector3::up * (0.3f * chrData().hudHeight());
}

bool Monster::isPushable() const {
    return chrData().isPushable;
}

float Monster::getGlobalSkillDelay() const {
    return chrData().globalSkillDelay;
}

float Monster::getActionSpeed() const {
    return BattleParameter::calcActionSpeed(attackSpd_);
}

float Monster::getHelpRange() const {
    if (isPlayer() || !brain_) return 0;
    const float ofBrain = brain_->getHelpRange();
    // 0 is a valid answer of the brain and means no help; only a negative one falls back to the
    // race's range.
    return ofBrain >= 0 ? ofBrain : chrData().helpRange;
}

const std::shared_ptr<MonsterLink>& Monster::getLink() {
    // Made at the first request and then shared by all who ask, until the unit leaves the world.
    if (!link_) link_ = std::make_shared<MonsterLink>(MonsterLink{this});
    return link_;
}

// Keeps the last place and rotation for those who still hold the link. The pointer is cleared
// last, since the values are read through it, and a second call changes nothing.
void MonsterLink::Destroy() {
    if (!monster) return;
    lastPos = monster->getPos();
    lastCenter = monster->getCenterPos();
    lastRot = monster->getRot();
    monster = nullptr;
}

std::shared_ptr<RelativePos> Monster::hitEffectPos() {
    const auto proxy = getProxy<IMonsterProxy>();
    return std::make_shared<RelativePos>(world, this, proxy ? proxy->getHitEffectPos() : Vector3::zero);
}

BattleWorldEvents& Monster::events() const {
    return world.events;
}

// --- Friends, enemies and targets ---

int32_t Monster::getEnemyTeamFlag() const {
    return MonsterTeamFlagType::getEnemy(teamFlag);
}

Relation Monster::getRelation(const Monster* other) const {
    // Comes before the checks for pets and charm: a pet, or a charmed unit, is still its own
    // friend.
    if (other == this) return Relation::Friend;
    if (!other || other->isPet()) return Relation::Neutral;
    const Relation relation = world.fieldData.getRelation(*this, *other);
    // Charm swaps friend and enemy in the eyes of the charmed unit, and neutral stays neutral. How
    // others see that unit is not changed here, so the relation need not be the same in both
    // directions.
    if (relation == Relation::Neutral || !checkState(MonsterStateType::Charm)) return relation;
    return relation == Relation::Friend ? Relation::Enemy : Relation::Friend;
}

bool Monster::isEnemy(const Monster* unit) const {
    return getRelation(unit) == Relation::Enemy;
}

bool Monster::isInvalidTarget(bool includeDisappear) const {
    // includeDisappear lifts only the check for Disappear; a unit under CheatHide stays out of
    // reach either way.
    return isPet() || IsDead() || shouldDespawn() || teamFlag == MonsterTeamFlagType::Observer ||
           (!includeDisappear && checkState(MonsterStateType::Disappear)) ||
           checkState(MonsterStateType::CheatHide);
}

// Takes the uid by reference and clears it once either unit is dead or the target is gone. A
// target that is revived later is thus not taken up again by itself. No event tells of this.
Monster* Monster::livingTarget(uint64_t& uid) const {
    if (uid == 0) return nullptr;
    Monster* const unit = world.findMonster(uid);
    if (unit && !IsDead() && !unit->IsDead()) return unit;
    uid = 0;
    return nullptr;
}

Monster* Monster::mainTarget() {
    return livingTarget(mainTarget_);
}

Monster* Monster::prevTarget() {
    return livingTarget(prevTarget_);
}

void Monster::SetMainTarget(const Monster* unit) {
    // A pet is ignored and the present target stays, whereas null clears it.
    if (unit && unit->isPet()) return;
    SetMainTarget(unit ? unit->getUid() : 0);
}

void Monster::SetMainTarget(uint64_t uid) {
    // A dead unit gets no target, and an unknown or dead one counts as none.
    const Monster* const unit = uid == 0 || IsDead() ? nullptr : world.findMonster(uid);
    // Happens even if the target stays the same: setting 7 while 7 is the main target makes 7 the
    // previous one as well. The event below is also raised each time.
    prevTarget_ = mainTarget_;
    mainTarget_ = unit && !unit->IsDead() ? uid : 0;
    if (mainTarget_ != 0 && brain_) brain_->ClearSkipCount();
    events().fireSetMainTarget(*this, mainTarget_);
}

Monster* Monster::findNearestEnemy(const List<RaceType>& raceTypes) {
    const float sight = getSight();
    // A unit without sight finds nobody, and the world is not searched.
    return sight <= 0 ? nullptr : world.monsterList().getNearestEnemy(*this, sight, raceTypes);
}

bool Monster::GetNearestEnemy(Monster*& unit, const List<RaceType>& raceTypes) {
    unit = findNearestEnemy(raceTypes);
    return unit != nullptr;
}

IAggro& Monster::aggro() const {
    // The shared instance can serve many units, as it holds no data of its own.
    return aggro_ ? *aggro_ : NullAggro::Instance;
}

// --- Health ---

float Monster::getCurHpRatio() const {
    return MathHelper::Clamp01(curHp_ / maxHp_);
}

float Monster::getCurMpRatio() const {
    // The check of the maximum avoids a division by zero for units without mana.
    return IsDead() || maxMp_ <= 0 ? 0 : MathHelper::Clamp01(curMp_ / maxMp_);
}

void Monster::getCurHpRatio(float& hp, float& none, float& magical, float& physical) const {
    getCurHpValue(hp, none, magical, physical);
    hp = getCurHpRatio();
    // Unlike the HP ratio these are not clamped: shields of 1200 on a maximum of 1000 give 1.2.
    for (float* const shield : {&none, &magical, &physical}) *shield /= maxHp_;
}

void Monster::getCurHpValue(float& hp, float& none, float& magical, float& physical) const {
    hp = curHp_;
    none = magical = physical = 0;
    // Several shields of one type add up. Each type other than Physical and Magic is counted under
    // none.
    for (const auto& state : getAllState()) {
        const MonsterShield* const shield = state->Shield();
        if (!shield) continue;
        float& sum = shield->shieldType == ShieldType::Physical ? physical
                     : shield->shieldType == ShieldType::Magic  ? magical
                                                                : none;
        sum += shield->hp;
    }
}

// --- States ---

const std::vector<std::shared_ptr<MonsterState>>& Monster::getAllState() const {
    return stateManager->getAllState();
}

MonsterState* Monster::getState(MonsterStateType type) const {
    return stateManager->getState(type);
}

bool Monster::checkState(MonsterStateType type) const {
    return stateManager->checkState(type);
}

void Monster::removeState(MonsterStateType type) {
    stateManager->removeState(type);
}

// --- Skills ---

Skill* Monster::findSkill(int32_t skillType) const {
    return skillMgr->findSkill(skillType);
}

bool Monster::selectAndExecuteReactionSkill(MonsterSkillTriggerType trigger, Monster* invoker,
                                            AttributeType attr) {
    return skillMgr->selectAndExecuteReactionSkill(trigger, invoker, attr);
}

void Monster::forcedStopSkill(int32_t skillType, int32_t skillRunId) {
    skillMgr->Stop(skillType, skillRunId);
}

void Monster::forcedStopSkillAll() {
    skillMgr->StopAll();
}

const std::vector<std::shared_ptr<Skill>>& Monster::getActiveSkills() const {
    return skillMgr->getActiveSkills();
}

Skill* Monster::getDefaultSkill(int32_t num) const {
    return skillMgr->getDefaultSkill(num);
}

const std::vector<std::shared_ptr<Projectile>>& Monster::getProjectiles() const {
    return skillMgr->getProjectiles();
}

bool Monster::isProjectileAlive(const Projectile& projectile) const {
    return skillMgr->isProjectileAlive(projectile);
}

int32_t Monster::getDefaultSkillNum() const {
    return skillMgr->getDefaultSkillNum();
}

// --- As a part of the world ---

void Monster::onBattleStart() {
    if (brain_) brain_->stopPartyFollow();
}

void Monster::onBattleEnd() {
    // Taken before any state ends, as this may lower the HP together with their maximum.
    const float hp = curHp_, mp = curMp_;
    stateManager->removeAllAbnormalState(RemoveStateReason::BattleEnd);
    if (const Monster* const pet = world.findMyPet(getUid()))
        stateManager->removeStateByCaster(pet->getUid());
    // Reads the health anew, after the states are gone, and so can't restore by itself what they
    // took along.
    reset(getPos());
    // What its passive skills add goes and comes again, and potions have just given what was left in them.
    if (didDead_) return;
    // With 900 before, 700 now and a maximum of 1000 it returns to 900. If it has 950 by now, it
    // keeps them.
    setCurHp(std::max(curHp_, std::min(hp, maxHp_)));
    setCurMp(std::max(curMp_, std::min(mp, maxMp_)));
}

void Monster::onAreaPrepared() {
    if (brain_) brain_->onAreaPrepared();
    stopMove(getPos());
    unselectSkill();
}

void Monster::onRemovedFromWorld() {
    skillMgr->StopAll();
    skillMgr->DestroyAllProjectiles();
    if (isPet()) {
        // The owner loses the states that its pet has put on it.
        if (const Monster* const own = owner()) own->stateManager->removeStateByCaster(getUid());
    }
    brain_ = nullptr;
    // Done while the unit still has its place in the world, which the link then remembers.
    if (link_) link_->Destroy();
    // If the unit is asked for a link again, it makes a new one; the old one stays ended for its
    // holders.
    link_ = nullptr;
    Entity::onRemovedFromWorld();
}

bool Monster::shouldDespawn() const {
    return shouldDespawn_ || Entity::shouldDespawn();
}

uint32_t Monster::getDespawnTime() const {
    if (spawnKeepDuration_ < 0) return 0;
    // The duration is what remains, so it counts from now: 30 seconds left at 1000 give 1030.
    return TimeUtil::GetCurrentUSec() + toInteger<uint32_t>(spawnKeepDuration_);
}

std::shared_ptr<const IDynamicCollider> Monster::collider() const {
    return collision_;
}

void Monster::SetCollision(int32_t centerX, int32_t centerY, int32_t sizeX, int32_t sizeY) {
    // A new object each time: whoever still holds the former collider keeps it unchanged.
    collision_ = std::make_shared<RectBoundCollider>(GridPos{centerX, centerY}, GridPos{sizeX, sizeY}, true);
}

void Monster::clearCollider() {
    collision_ = nullptr;
}

void Monster::addCmd(std::shared_ptr<Cmd> cmd) {
    if (cmd) cmds_.push_back(std::move(cmd));
}

void Monster::setDir(const Vector3& dir) {
    // A brain can hold the direction, and the call then has no effect. Units without one turn
    // freely.
    if (!brain_ || brain_->isRotatable()) Entity::setDir(dir);
}

} // namespace game
