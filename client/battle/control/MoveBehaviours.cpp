/*
 * Leads the hero to a place, a unit or another field, one order at a time. Each call of action()
 * looks at where he is now and answers Processing while he is under way, Completed or Failed at
 * the end. For a goal in another field it looks up the next field on the way, walks to the warp
 * point there and starts the change once he is near; leaving_ then holds the battle he leaves, so
 * that no second change begins. WalkBehaviour does this for its subclasses, which give the goal by
 * fieldId() and GetTargetPos() and decide in arrived() whether reaching it is the end.
 */
#include "client/battle/control/MoveBehaviours.h"

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "client/app/log/MYLOG.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/stores/PartyManager.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"

namespace game {

template <class... Args>
static void log(const std::string& text, const Args&... args) {
    MYLOG::Log("HeroBehaviour", text, args...);
}

static float usualDist() {
    return Data::BattleParameter()->NpcMoveToDist2;
}

// --- WaitForFieldBehaviour ---

HeroBehaviour::Status WaitForFieldBehaviour::action(Monster& hero, SkillUseHandler&, bool) {
    const FieldData& now = hero.world.fieldData;
    const FieldData* const wanted = Data::FieldTable()->Get(fieldId_);
    // Open fields stand for each other here: waiting for one of them ends in whichever he comes
    // to, while a dungeon must be the very one. An id that the table does not know is treated like
    // an open field.
    const bool isThere = now.id == fieldId_ || (now.isField() && (!wanted || wanted->isField()));
    return isThere ? Status::Completed : Status::Processing;
}

// --- MoveToFieldBehaviour ---

std::optional<Vector3> MoveToFieldBehaviour::wayTo(const Monster&) {
    // There is no way to show until doMoveToField() has found the warp point, and none at all with
    // warp_, which does not look for one.
    return warpPoint_ ? std::optional(warpPoint_->pos) : std::nullopt;
}

// The first idle call notes the field he starts in and gives the order. Later calls compare: any
// other field than that one completes it, so on the way from A over B to C it ends in B.
HeroBehaviour::Status MoveToFieldBehaviour::action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) {
    if (!isIdle) return Status::Processing;
    const std::string now = hero.world.fieldData.id;
    const bool isThere = now == goalFieldId_; // an earlier order may have led him
    if (isThere || (!startFieldId_.empty() && startFieldId_ != now)) return Status::Completed;
    // The change has begun but the old battle is still there. Going on would start the change once
    // more with each idle call.
    if (leaving_) return Status::Processing;
    if (opensMenu(goalFieldId_)) return Status::Failed;
    if (warp_) {
        // Noted before he leaves, as the check above knows only by this that he has come to
        // another field.
        startFieldId_ = now;
        leaving_ = WorldProxy::instance();
        log("moveToField(warp) " + goalFieldId_);
        FieldBattleSceneParam::WarpToBattle(goalFieldId_, true, npcId_);
        return Status::Processing;
    }
    if (doMoveToField(hero, useHandler)) return Status::Processing;
    Toast::ShowMsg(Toast::Key("questfailed.notreachablefield"));
    return Status::Failed;
}

// Gives one order towards the goal: a walk to the warp point, or the change of field if he already
// stands near it. The walk ends without the change; the next idle call comes here again, finds him
// near and starts it. False means that no way is known.
bool MoveToFieldBehaviour::doMoveToField(Monster& hero, SkillUseHandler& useHandler) {
    const FieldData& now = hero.world.fieldData;
    startFieldId_ = now.id;
    std::string next;
    if (!getNextFieldIdCache(now, goalFieldId_, next)) {
        log("moveToField [{0}] failed", goalFieldId_);
        return false;
    }
    warpPoint_ = now.findWarpPointIn(next);
    if (!warpPoint_) return false;
    if (MathHelper::IsNear2d(hero.getPos(), warpPoint_->pos, usualDist())) {
        log("moveToField {0}", warpPoint_->arg);
        leaving_ = WorldProxy::instance();
        GlobalRoutine::Get(FieldBattleSceneParam::GoToBattleCheck(warpPoint_->arg));
    } else {
        log("movingToWarpPoint {0}:{1}", warpPoint_->id, warpPoint_->arg);
        useHandler.moveTo(hero, warpPoint_->pos, usualDist(), false);
    }
    return true;
}

// --- WalkBehaviour ---

WalkBehaviour::WalkBehaviour(float distToTarget, bool searchEnemy, std::function<void()> onMoveToField)
    : distToTarget_(distToTarget > 0 ? distToTarget : usualDist()),
      searchEnemy_(searchEnemy),
      onMoveToField_(std::move(onMoveToField)) {}

// Gives an order only when the hero is idle, so a walk that is under way is not disturbed. Field
// and place of the goal are asked anew each time, since somebody who is followed moves on; a walk
// through several fields is thus a row of single steps, each found from where he stands.
HeroBehaviour::Status WalkBehaviour::action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) {
    if (!isIdle) return Status::Processing;
    const std::string now = hero.world.fieldData.id, goal = fieldId();
    // Holds until the battle that he leaves is gone. In the next field the reference is empty
    // again and the walk goes on from there.
    if (leaving_) return Status::Processing;
    if (goal != now) {
        if (opensMenu(goal)) return Status::Failed;
        if (doMoveToField(hero, useHandler, goal)) return Status::Processing;
        // Whoever set out in the last field and has come to a battle since does not ask for a way.
        if (hero.world.fieldData.isField()) Toast::ShowMsg(hint("follow.noway"));
        return Status::Failed;
    }
    Vector3 target;
    if (!GetTargetPos(hero, target)) return Status::Failed;
    // Measured in the plane, so a difference in height does not keep him from arriving. What
    // arrived() answers makes the difference between walking somewhere once and following.
    if (MathHelper::IsNear2d(hero.getPos(), target, distToTarget_)) return arrived();
    doMoveTo(hero, useHandler, target);
    return Status::Processing;
}

void WalkBehaviour::doMoveTo(Monster& hero, SkillUseHandler& useHandler, const Vector3& targetPos) const {
    useHandler.moveTo(hero, targetPos, distToTarget_, searchEnemy_);
}

// Takes him one field further: to the warp point of the next field on the way, or through it when
// he is near enough. False if there is no next field or this one has no warp point to it; then no
// order has been given.
bool WalkBehaviour::doMoveToField(Monster& hero, SkillUseHandler& useHandler, const std::string& goal) {
    log("moveToField");
    const FieldData& now = hero.world.fieldData;
    std::string next;
    if (!getNextFieldIdCache(now, goal, next)) {
        log("moveToField [{0}] failed", goal);
        return false;
    }
    const NpcPointData* const warpPoint = now.findWarpPointIn(next);
    if (!warpPoint) {
        log("moveToField [{0}] finding a warppoint failed", goal);
        return false;
    }
    // Called only when a way has been found, and before the order. It comes for the walk to the
    // portal and again for the change itself, so whoever listens must bear several calls for one
    // field.
    if (onMoveToField_) onMoveToField_();
    // The same distance serves for the walk and for this check. If the walk could end farther away
    // than the check allows, he would be sent to the portal again and again.
    if (MathHelper::IsNear2d(hero.getPos(), warpPoint->pos, distToTarget_)) {
        leaving_ = WorldProxy::instance();
        GlobalRoutine::Get(FieldBattleSceneParam::GoToBattleCheck(next));
    } else {
        doMoveTo(hero, useHandler, warpPoint->pos);
    }
    return true;
}

// Makes the same choice as action(), but gives no orders: the place itself in its own field,
// otherwise the portal to the next field. None if the target is gone, no way is known, or the goal
// is empty because nobody knows where the followed one is.
std::optional<Vector3> WalkBehaviour::wayTo(const Monster& hero) {
    const FieldData& now = hero.world.fieldData;
    const std::string goal = fieldId();
    if (goal == now.id) {
        Vector3 place;
        return GetTargetPos(hero, place) ? std::optional(place) : std::nullopt;
    }
    std::string next;
    const bool isKnown = !goal.empty() && getNextFieldIdCache(now, goal, next);
    const NpcPointData* const portal = isKnown ? now.findWarpPointIn(next) : nullptr;
    return portal ? std::optional(portal->pos) : std::nullopt;
}

bool WalkBehaviour::findEntityPos(const Monster& hero, uint64_t entityId, Vector3& pos) {
    const Entity* const entity = hero.world.findEntity(entityId);
    // A missing entity gives zero, which could also be a real place. Callers must go by the
    // result, not by the position.
    pos = entity ? reachable(hero, entity->getPos()) : Vector3::zero;
    return entity;
}
Vector3 WalkBehaviour::reachable(const Monster& hero, const Vector3& pos) {
    return hero.world.getNearestMovablePosFromImmovable(pos, hero.getPos());
}

// --- MoveToBehaviour ---

MoveToBehaviour::MoveToBehaviour(std::string fieldId, uint64_t entityId, float dist,
                                 std::function<void()> onMoveToField, OnReach onReachToNpc)
    : WalkBehaviour(dist, false, std::move(onMoveToField)),
      fieldId_(std::move(fieldId)),
      entityId_(entityId) {
    // onFinished is a member of a base class, so it cannot stand in the initializer list.
    onFinished = std::move(onReachToNpc);
}
MoveToBehaviour::MoveToBehaviour(std::string fieldId, const Vector3& pos, float dist, bool searchEnemy,
                                 std::function<void()> onMoveToField, OnReach onReachToNpc)
    : WalkBehaviour(dist, searchEnemy, std::move(onMoveToField)), fieldId_(std::move(fieldId)), pos_(pos) {
    onFinished = std::move(onReachToNpc);
}

bool MoveToBehaviour::checkIdle(const Monster& hero) const {
    return !hero.isMovingDesired() && hero.isIdle(true);
}

void MoveToBehaviour::OnSkillRun() {
    HeroController::ClearBehaviour();
}

bool MoveToBehaviour::GetTargetPos(const Monster& hero, Vector3& targetPos) const {
    if (entityId_ == 0) {
        // Worked out anew with each call, as the nearest point depends on where the hero stands at
        // the moment.
        targetPos = reachable(hero, pos_);
    } else if (!findEntityPos(hero, entityId_, targetPos)) {
        log("targetEntity is not exist {0}.{1}", fieldId_, entityId_);
        return false;
    }
    return true;
}

// --- FollowBehaviour ---

FollowBehaviour::FollowBehaviour(uint64_t entityId, float dist, std::function<void()> onMoveToField,
                                 std::function<void(bool completed)> finished)
    : WalkBehaviour(dist, false, std::move(onMoveToField)), entityId_(entityId) {
    onFinished = std::move(finished);
}
FollowBehaviour::FollowBehaviour(const Vector3& pos, float dist, bool searchEnemy,
                                 std::function<void()> onMoveToField,
                                 std::function<void(bool completed)> finished)
    : WalkBehaviour(dist, searchEnemy, std::move(onMoveToField)), pos_(pos) {
    onFinished = std::move(finished);
}

bool FollowBehaviour::checkIdle(const Monster& hero) const {
    const WarpFieldPopUp* const warp = IBattleUI::instance ? IBattleUI::instance->warpFieldPopUp() : nullptr;
    // While the player is being asked about leaving the field, the hero does not count as idle,
    // even when he stands still.
    return !hero.isMovingDesired() && !(warp && warp->isActive()) && hero.isIdle(true);
}

// Null for whoever is not in the party, so callers need only one check.
static std::shared_ptr<NetMsg::PartyMemberState> stateOf(uint64_t member) {
    const PartyManager& party = PartyManager::instance();
    return party.IsMember(member) ? party.GetState(member) : nullptr;
}

// Without a party state the goal is taken to be in the current field. A member who is still
// loading into this same field gives an empty id, as his position there cannot be used yet; if he
// is loading into another one, its id is given and the hero can already set out.
std::string FollowBehaviour::fieldId() const {
    const auto state = stateOf(entityId_);
    const std::string here = CurrentBattle::getFieldId();
    if (!state) return here;
    const bool isLoading = state->battleStateId == 0; // his place is not known before he has arrived
    return isLoading && state->fieldId == here ? "" : state->fieldId.get();
}

HeroBehaviour::Status FollowBehaviour::action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) {
    // An empty id must not reach the walk: it would differ from the current field, no way to it
    // would be found, and following would end as failed instead of waiting.
    return fieldId().empty() ? Status::Processing : WalkBehaviour::action(hero, useHandler, isIdle);
}

bool FollowBehaviour::GetTargetPos(const Monster& hero, Vector3& targetPos) const {
    if (entityId_ == 0) {
        targetPos = reachable(hero, pos_);
    } else if (!findEntityPos(hero, entityId_, targetPos)) {
        // A party member may have no entity in this battle. The position in his party state then
        // replaces the zero that findEntityPos() has left, and it is used as it is, without a
        // search for the nearest reachable point.
        const auto state = stateOf(entityId_);
        if (!state) {
            log("targetEntity is not exist {0}.{1}", fieldId(), entityId_);
            return false;
        }
        targetPos = state->position();
    }
    return true;
}

} // namespace game
