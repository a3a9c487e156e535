/*
 * Shows a pet and settles in each frame which of two places leads. In Idle, onLateFrame walks the
 * view after its owner's view and writes the result into the unit. Once the unit runs to a target,
 * the state becomes MoveToAttack and onFrame copies the unit's place into the view instead. A
 * skill whose sequence starts leads to Attack, which ends when the body plays another sequence.
 * create sets the world and the team before init, which reads both. destroy and onDestroy both go
 * through leaveMonster, and a second pass finds nothing left to do.
 */
#include "client/battle/view/PetProxy.h"

#include "battle/simulation/BattleSimulation.h"
#include "battle/skills/Skill.h"
#include "battle/world/NavPath.h"
#include "battle/world/WayOut.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/huds/PetHud.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/texts/PetDescTool.h"
#include "core/math/PlaneGeometry.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/pets/PetTable.h"
#include "data/skills/SkillData.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(PetProxy, Component)

PetProxy* PetProxy::create(Monster& monster, WorldProxy& worldProxy, SceneObject* parent, bool isMyPet) {
    const MonsterInfo& info = *monster.getInfo();
    auto* const made =
        SceneObject::create(format("[{0}]{1}", info.raceType.ToString(), info.Id), parent)->add<PetProxy>();
    made->worldProxy_ = &worldProxy;
    made->setMyTeam(isMyPet);
    made->init(monster);
    return made;
}

void PetProxy::init(Monster& monster) {
    // A death routine still waiting out its second would otherwise hide the new body and the HUD.
    dying_.stop();
    monster_ = &monster;
    const MonsterInfo& info = *monster.getInfo();
    petdata_ = Data::PetTable()->Get(info.raceType.ToString());
    // Only the view is shifted; the unit gets the view's place when keepNearOwner first takes a
    // step.
    setPos(monster.getPos() + Vector3(2, 0, 0));
    setCharacter(
        Character::create(isMyTeam(), false, monster.getUid(), info.raceType, *info.items, object(), "idle"));
    createAliveEffects();
    if (!hud_) hud_ = HudBase<>::create<PetHud>(*this, ResourcePath("Ui/Combat/PetHud"));
    SetHudVisible(!worldProxy_->simul().isPaused());
    // Set directly, so that setMoving(false) within changeState sees no change and leaves the new
    // body's sequences alone.
    moving_ = false;
    changeState(StateType::Idle);
}

void PetProxy::createAliveEffects() {
    Character* const body = character();
    // Effect numbers come from the spawner of one body, so those of an earlier body are dropped
    // before new ones are stored.
    aliveEffects_.clear();
    if (!body) return;
    aliveEffects_ = body->effectSpawner.PlayAll(*body, body, body->starterId(),
                                                EffectPath::createAlive(body->chrData.id));
}
void PetProxy::removeAliveEffects() {
    // The list is emptied first: a second call destroys nothing, and without a body the numbers
    // are just dropped.
    for (const int32_t effect : std::exchange(aliveEffects_, {})) {
        if (character()) character()->effectSpawner.destroy(effect, EffectSpawner::Stop::Stop);
    }
}

// --- Who it is ---

uint64_t PetProxy::getUid() const {
    return monster_ ? monster_->getUid() : 0;
}
std::string PetProxy::getName() const {
    if (!monster_) return {};
    const MonsterInfo& info = *monster_->getInfo();
    return PetDescTool::buildCustomName(info.petName, info.teamName);
}
void PetProxy::onNameChanged(const std::string& name) {
    if (monster_) monster_->getInfo()->petName = name;
    if (hud_) hud_->Invalidate();
}
void PetProxy::SetHudVisible(bool active) {
    if (hud_) hud_->setShouldShow(active);
}
Vector3 PetProxy::getHudAddPos() const {
    const Character* const body = character();
    // The height grows with the model: a scale of 1.5 and a height of 2 give 3.
    return {0, body ? body->model->localScale().x * body->chrData.hudHeight() : 0, 0};
}

// Looked up on demand and then kept. While no view of the owner is found, each call tries again.
Combatant* PetProxy::owner() const {
    if (!owner_ && monster_ && worldProxy_) owner_ = worldProxy_->findCombatant(monster_->ownerId());
    return owner_;
}
bool PetProxy::shootsForMyTeam() const {
    return owner() && owner()->isMyTeam();
}
uint64_t PetProxy::myId() const {
    return owner() ? owner()->getUid() : 0;
}
SceneObject* PetProxy::rightHandBone() const {
    SceneObject* const hand = character() ? character()->rightHandBone() : nullptr;
    return hand ? hand : object();
}
IEffectTarget* PetProxy::effectTarget() {
    return character();
}
Quaternion PetProxy::rotation() const {
    return character() ? character()->getRotation() : object()->rotation();
}

// --- Where it is ---

void PetProxy::setPos(const Vector3& pos) {
    pos_ = pos;
    // Only the scene object gets the height of the ground; pos_ stays flat, so that it can be
    // compared with and written to the unit.
    object()->setPosition(StayOnGround::on(pos));
}
void PetProxy::setRot(float angle) {
    look(MathHelper::RotateVector(Vector3::forward, angle));
}
void PetProxy::standAt(const Vector3& pos, float angle) {
    if (monster_) monster_->stopMove(pos);
    setPos(pos);
    setRot(angle);
    if (character() && petdata_ && petdata_->windowPos.present())
        character()->model->setLocalPosition(petdata_->windowPos->ToVector3());
}
void PetProxy::look(const Vector3& direction) {
    if (character()) character()->look(direction);
}

void PetProxy::setMoving(bool moving) {
    // The flag is stored even without a body. An unchanged value returns here, so calls in every
    // frame do not restart the sequence.
    if (std::exchange(moving_, moving) == moving || !character()) return;
    character()->StopSequence("move", false, EffectSpawner::Stop::Immeidiate);
    if (moving) character()->StartSequence("move", 10);
    character()->ResetPeacefulSeqTime();
}

// --- What it does ---

void PetProxy::changeState(StateType state) {
    curState_ = state;
    // Back in Idle, the pet sets out again only when its owner is beyond followMax.
    approaching_ = false;
    setMoving(state == StateType::MoveToAttack);
    // Must come after the skill's sequence has started, since onFrame takes any other current
    // sequence for the end of the attack.
    if (state == StateType::Attack) seq_ = character()->CurSequence();
}

void PetProxy::onFrame() {
    if (!character() || !monster_) return;
    if (curState_ == StateType::MoveToAttack) followUnit();
    if (curState_ == StateType::Attack && character()->CurSequence() != seq_) changeState(StateType::Idle);
    character()->update();
}
void PetProxy::onLateFrame() {
    const bool isThere = character() && character()->hasBody() && monster_ && owner();
    if (curState_ != StateType::Idle || !isThere) return;
    if (petdata_) keepNearOwner();
    if (!monster_->isMovingToTarget()) return;
    // Beside its owner it may have run into a wall, out of which no way leads.
    monster_->setPos(wayOut(monster_->world, monster_->getPos()));
    // Time held during an earlier run must not count towards this one.
    heldFor_ = 0;
    changeState(StateType::MoveToAttack);
}

// Two distances keep the pet from starting and stopping by turns. With followMin 2 and followMax 4
// it sets out beyond 4 and walks on until it is within 2; between them it goes on with what it was
// doing.
void PetProxy::keepNearOwner() {
    const Monster* const master = owner()->monster();
    if (!master) return;
    const Vector3 to = owner()->getPos(), way(to.x - pos_.x, 0, to.z - pos_.z);
    // Both are squares, so no root is needed.
    const float far = petdata_->followMax * petdata_->followMax, dist = way.sqrMagnitude();
    look(way);
    if (!approaching_) {
        approaching_ = dist > far;
        return setMoving(approaching_);
    }
    const Vector3 dir = way.GetNormalized();
    Vector3 next = pos_ + dir * (BattleTime::deltaTime() * master->getMoveSpeed());
    // A pet left far behind jumps. With followMax 4, far is 16 and the limit 48, about 6.9 units:
    // if it is beyond that before and after the step, it lands 4 units from its owner.
    if (dist > 3 * far && MathHelper::CalcDist2DSq(next, to) > 3 * far) next = to - dir * petdata_->followMax;
    setPos(next);
    monster_->setPos(next);
    if (dist >= petdata_->followMin * petdata_->followMin) return;
    approaching_ = false;
    setMoving(false);
}

// The way was found for the server's pet. A wall may stand between it and this one, which ran to its owner:
// who does not get on for a second goes on from the next point of the way.
void PetProxy::passWalls() {
    const Vector3 at = monster_->getPos();
    // Held means less than a quarter of a second's run away from heldAt_: at speed 4, less than 1
    // unit. A unit that cannot move does not count as held, and heldAt_ follows it.
    const bool isHeld =
        monster_->canMove() && MathHelper::CalcDist2D(at, heldAt_) < monster_->getMoveSpeed() / 4;
    heldFor_ = isHeld ? heldFor_ + BattleTime::deltaTime() : 0;
    if (!isHeld) heldAt_ = at;
    const NavPath& way = monster_->getPath();
    if (heldFor_ > 1 && !way.isArrived(monster_->getPathIdx()))
        monster_->setPos(way.Paths()[monster_->getPathIdx()]);
}

void PetProxy::followUnit() {
    if (!owner()) return;
    passWalls();
    // Read after passWalls, which may have put the unit further along its way.
    const Vector3 to = monster_->getPos();
    // Before setPos, as the direction is taken from the old place.
    look(to - pos_);
    setPos(to);
    if (!monster_->isMovingToTarget()) changeState(StateType::Idle);
}

void PetProxy::onMonsterSkillActivated(Monster& monster, Skill& skill, const SkillTarget& target) {
    Character* const body = character();
    if (!body) return;
    // A skill on the pet itself gives no direction, so it keeps the one it has.
    if (target.getMonster(monster.world) != &monster) look(target.getPos(monster.world) - pos_);
    const Text& seq = skill.getData().seq;
    // Without a sequence that really starts, the state stays as it is, for Attack ends only by a
    // change of sequence.
    if (!seq.empty() && body->StartSequence(seq, 30, {.playNow = true})) changeState(StateType::Attack);
}

// --- Its end ---

void PetProxy::onTakeDamage(Monster*, const DamageInfo&) {
    if (monster_ && monster_->IsDead()) dying_ = startForLife(die());
}
// Hides but does not destroy: init finds the HUD again when the pet comes back.
Routine PetProxy::die() {
    co_await seconds(1);
    removeAliveEffects();
    if (character()) character()->showModel(false);
    SetHudVisible(false);
}

void PetProxy::destroy() {
    leaveMonster();
    setCharacter(nullptr);
    leaveScene();
}
void PetProxy::leaveMonster() {
    // From here on the unit reports to an empty proxy instead of this view.
    if (monster_) monster_->setProxy(nullProxy<IMonsterProxy>());
    monster_ = {};
    if (hud_) hud_->destroy();
    hud_ = nullptr;
}

} // namespace game
