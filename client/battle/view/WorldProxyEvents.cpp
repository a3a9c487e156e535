// What the world tells, shown by the views.
#include "battle/projectiles/Projectile.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/skills/Skill.h"
#include "battle/states/MonsterState.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/EffectMgr.h"
#include "client/battle/presentation/effects/EffectTable.h"
#include "client/battle/presentation/projectiles/ProjectileProxy.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/HeroNews.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/WindowManager.h"
#include "core/log/Logger.h"
#include "data/characters/ChrData.h"
#include "data/field/FieldData.h"
#include "data/skills/operations/SkillOperation.h"
#include "state/rewards/RewardInfo.h"
#include "sync/INetMsgSession.h"

namespace game {

// Passes on what the simulation reports to the views, the hero's news and the interface. The proxy
// subscribes in two ways: as a callback object, whose overrides are below, and with a lambda for
// each single event, which forwards to a private method or acts at once. Handlers look up the
// fighter's view and leave it out when there is none; what concerns only the hero is tested apart
// by isHero. Projectiles have a list of their own, which grows on creation and is cleaned when one
// is destroyed.
void WorldProxy::listen() {
    BattleWorldEvents& events = world().events;
    events.addEventCallback(viewOf<IWorldEventCallback>(this));
    // Who is stopped in a wall or in water has been put beside it.
    events.onMonsterStop.add(
        [this](Monster& monster, const Vector3&) { onMonsterStop(monster, monster.getPos()); });
    events.onMonsterRide.add([this](Monster& monster, const Text& vehicleId) {
        if (Combatant* const view = findCombatant(monster)) view->rideOn(vehicleId);
    });
    events.onMonsterMoveStarted.add([this](Monster& monster) {
        if (isHero(&monster)) heroNews.moves();
    });
    events.onDotChanged.add([this](Monster& monster) {
        if (Combatant* const view = findCombatant(monster)) view->onDotChanged();
    });
    events.onOperateStarted.add([this](OperateType operateType, Monster& monster, Entity* targetEntity,
                                       float duration, int32_t questId, int32_t taskIdx) {
        onOperateStarted(operateType, monster, targetEntity, duration, questId, taskIdx);
    });
    events.onOperateEnded.add(
        [this](OperateType operateType, Monster& monster, Entity* targetEntity, bool finished) {
            onOperateEnded(operateType, monster, targetEntity, finished);
        });
    // The new unit arrives here only as its info, not as an entity, so the effect is placed by
    // position, with no body, and credited to the summoner.
    events.onSummonMonster.add([this](Monster& summoner, const std::shared_ptr<MonsterInfo>&, Skill& skill,
                                      const SkillOperation& oper, const SkillSummonOpData&,
                                      const Vector3& pos, int32_t) {
        EffectMgr::SpawnEffect(EffectId(skill.getEffPath(oper), Text("summon")), pos, nullptr,
                               summoner.getUid(), isHero(&summoner));
    });
    // Spawn data and the optional vector are dropped; the views take what they need from the
    // entity.
    events.onEntityAdded.add([this](Entity& entity, float delay, bool spawned, const SpawnData*,
                                    const Maybe<Vec3>&) { onEntityAdded(entity, delay, spawned); });
    events.onEntityRemoved.add([this](Entity& entity) { onEntityRemoved(entity); });
    events.onArrivedToNpc.add([this](Monster& monster, const std::string& npcid) {
        if (isHero(&monster)) onArrivedToNpc(npcid);
    });
    events.onSetMainTarget.add([this](Monster& monster, uint64_t targetId) {
        if (isHero(&monster)) onSetMainTarget(targetId);
    });
    events.onSkillDeactivated.add([this](Monster& monster, Skill& skill, int32_t, bool terminated) {
        onSkillDeactivated(monster, skill, terminated);
    });
}

// --- Moves ---

void WorldProxy::onMonsterStop(const Monster& monster, const Vector3& pos) {
    Combatant* const view = findCombatant(monster);
    // A dead view is left where it lies, yet the hero's stop is still news, even without a view.
    if (view && !view->isDead()) view->stop(pos);
    if (isHero(&monster)) heroNews.stops();
}
void WorldProxy::onMonsterWarp(MonsterWarpType warpType, Monster& monster, const Vector3& targetPos,
                               float height, float duration, float speed) {
    if (Combatant* const view = findCombatant(monster)) {
        view->warp(warpType, targetPos, height, duration, speed);
    }
}

// --- Life ---

// Also called for units that die here without a hit, since the server says so.
void WorldProxy::onMonsterDie(Monster& monster, const DamageInfo&, Monster*) {
    if (Combatant* const view = findCombatant(monster)) view->dead(nullptr, false, false);
    // For others the matter ends with their view. The hero's death also ends his active quest,
    // before the news goes out.
    if (!isHero(&monster)) return;
    QuestManager::instance().DeactivateQuest();
    heroNews.dies();
}
void WorldProxy::onMonsterRevive(Monster& monster) {
    if (Combatant* const view = findCombatant(monster)) view->revive(true);
}

// The windows are invalidated even while there is no main interface.
static void refreshHero() {
    if (IMainUI::instance) IMainUI::instance->refreshHero();
    WindowManager::Invalidate();
}
void WorldProxy::onMonsterStateAdd(Monster& monster, MonsterState& added) {
    Combatant* const view = findCombatant(monster);
    // A dead view takes on no new state, while onMonsterStateRemove passes removals on to dead
    // views as well, so what they had can still go.
    if (view && !view->isDead()) view->addState(added, added.showBufText());
    if (isHero(&monster)) refreshHero();
    // Told whoever got the state, with or without a view.
    BattleController::fightersChanged();
}
void WorldProxy::onMonsterStateRemove(Monster& monster, const MonsterStates& removeds) {
    if (Combatant* const view = findCombatant(monster)) view->removeState(removeds);
    if (isHero(&monster)) refreshHero();
}

// --- Whom the player looks at ---

void WorldProxy::onSetMainTarget(uint64_t targetId) {
    IBattleUI* const ui = IBattleUI::instance;
    if (!ui) return;
    // Both 0 and an id that the world does not know give null, and setMainTarget is then called
    // with null.
    Monster* const target = targetId == 0 ? nullptr : world().findMonster(targetId);
    // Only ever sets the boss target: when the hero turns from a boss to a lesser monster, the
    // boss stays in the interface.
    if (target && target->boss() && !CurrentBattle::isInField()) ui->setBossTarget(*target);
    ui->setMainTarget(target);
}

// --- Skills ---

void WorldProxy::onSkillDeactivated(const Monster& monster, Skill& skill, bool terminated) {
    Combatant* const view = findCombatant(monster);
    // Returns before the news too, so a cancelled skill of the hero is reported only while he has
    // a view.
    if (!view) return;
    if (isHero(&monster)) heroNews.skillCanceled(skill);
    view->cancelSkill(skill, terminated);
}

// Points into the operation's own data and not to a copy, so the result must not outlive the
// operation.
static const CameraShake* shakeOf(const Maybe<CameraShake>& shake) {
    return shake.present() ? &shake.get() : nullptr;
}

void WorldProxy::onExecuteOperation(Skill& skill, const SkillOperation& oper, Monster& self,
                                    const Monsters& targets, const Vector3& rangePivotPos) {
    const Combatant* const view = findCombatant(self);
    // The explosion appears at the pivot even when the caster has no view; it then merely gets no
    // body.
    EffectMgr::SpawnEffect(EffectId(skill.getEffPath(oper), Text("explosion")), rangePivotPos,
                           view ? view->character() : nullptr, self.getUid(), isHero(&self));
    const auto isTheHero = [this](const Monster* each) { return isHero(each); };
    BattleCamera* const camera = BattleCamera::instance();
    // The camera belongs to the player, so it shakes only when the hero acts or is among the
    // targets.
    if (!camera || !(isHero(&self) || std::ranges::any_of(targets, isTheHero))) return;
    // The shake for a hit comes first but needs a target. With both shakes set and no targets, the
    // general one below is used; with neither, nothing moves.
    if (const CameraShake* const onHit = shakeOf(oper.cameraShakeOnHit); onHit && !targets.empty()) {
        camera->shake(&self, {targets.begin(), targets.end()}, onHit);
    } else if (const CameraShake* const shake = shakeOf(oper.cameraShake)) {
        camera->shake(&self, shake);
    }
}

void WorldProxy::onExecuteOperationByProjectile(const SkillOperation& oper, Monster& self,
                                                const SkillTarget& target, Projectile&) {
    const Monster* const hit = target.getMonster(self.world);
    const CameraShake* const shake = shakeOf(oper.cameraShakeOnHit);
    // The target may name no monster, and then nothing shakes. Unlike onExecuteOperation there is
    // no falling back on cameraShake.
    if (!hit || !shake || !(isHero(&self) || isHero(hit)) || !BattleCamera::instance()) return;
    BattleCamera::instance()->shake(&self, hit, shake);
}

// One of the two parts is enough to make a line; an effect that was not found is none.
static bool isLine(const EffectData* effect) {
    return effect && !(effect->lineEffectData.eff1.isEmpty() && effect->lineEffectData.eff2.isEmpty());
}

// Shows how a skill hits one of its targets.
void WorldProxy::onExecuteOperationEffectToTarget(Monster& self, Skill& skill, const SkillOperation& oper,
                                                  int32_t, int32_t, Monster& tarMob) {
    Combatant* const view = findCombatant(tarMob);
    Character* const body = view ? view->character() : nullptr;
    if (!body) return;
    const bool damages = oper.damageOp.present();
    // Free means that the body plays nothing or just its idle sequence, so that turning it does
    // not spoil another animation.
    const bool isFree = body->CurSequence().empty() || body->CurSequence() == body->idleSeq;
    // The target turns to whoever hurt it, unless it hit itself, is busy, cannot be pushed or has
    // no speed to move with.
    if (&self != &tarMob && damages && isFree && body->chrData.isPushable && tarMob.getMoveSpeed() > 0) {
        view->lookPos(self.getPos());
    }
    const Combatant* const attacker = findCombatant(self);
    // An attacker without a view or a body is replaced by the target's own body, so source is not
    // null from here on.
    Character* const source = attacker && attacker->character() ? attacker->character() : body;
    const bool isMine = self.teamId() == myTeamId || isHero(&self);
    // Effects of the player's team and those of bosses share one flag, so effectSkip treats a
    // boss's hit like one of his own.
    if (EffectSpawner::effectSkip(source->starterId(), isMine || self.boss(), nullptr)) return;
    if (damages && tarMob.hasShield()) return; // it shows that by itself
    const EffectId hit(skill.getEffPath(oper), Text("hit"));
    if (&self == &tarMob && isLine(EffectTable::findEffectData(hit))) return; // it would lead nowhere
    view->SpawnEffect(hit, source);
}

// --- Projectiles ---

void WorldProxy::onProjectileCreated(Projectile& projectile) {
    // Release has already emptied the list, so a view made now would not be destroyed with the
    // others.
    if (released_) return;
    projectileProxies_.emplace_back(ProjectileProxy::createProjectile(*this, projectile, monsterParent_));
}
template <class Action>
void WorldProxy::forProjectile(const Projectile& projectile, Action action) {
    // Runs over a copy, because an action may change the list, and growing or erasing a vector
    // invalidates the iterators of a loop over it. Views are matched by the projectile's address;
    // one that has let go of its projectile no longer matches.
    for (const auto& view : std::vector(projectileProxies_)) {
        if (view && view->projectile() == &projectile) action(*view);
    }
}
void WorldProxy::onProjectileFired(Projectile& projectile) {
    forProjectile(projectile, [](ProjectileProxy& view) { view.onFired(); });
}
void WorldProxy::onProjectileEvent(Projectile& projectile, std::string_view evt,
                                   const ProjectileEventArg& arg) {
    forProjectile(projectile, [&](ProjectileProxy& view) { view.onEvent(evt, arg); });
}
void WorldProxy::onProjectileDestroyed(Projectile& projectile, bool hit) {
    forProjectile(projectile, [hit](ProjectileProxy& view) { view.destroy(hit); });
    // Has to follow the destroy above: it drops the entries that read as none and the views that
    // no longer have a projectile. A view that still holds its projectile stays in the list.
    std::erase_if(projectileProxies_, [](const auto& view) { return !view || !view->projectile(); });
}
void WorldProxy::destroyAllProjectile() {
    // The list is emptied first, so whatever destroy sets off finds no views of projectiles left.
    for (const auto& view : std::exchange(projectileProxies_, {})) {
        if (view) view->destroy(false);
    }
}

// --- What the battle controller tells ---

void WorldProxy::onBattleEnd(int32_t, bool) {
    // Only the projectiles go at the end of the battle. The fighters stay to be seen, without
    // their effects, until Release or their own removal.
    destroyAllProjectile();
    for (const auto& [uid, view] : combatants_) {
        if (view) view->removeAllEffects();
    }
}
void WorldProxy::onRewardDrop(const RewardInfo& reward, uint64_t deadId, bool isFieldBoss) {
    Combatant* const view = findCombatant(deadId);
    // Coins need both a view of the dead and gold above 0. The points are read only if there is a
    // view, and must then be set.
    if (view && reward.points->Get(RewardType::Gold) > 0) view->SpawnEffect(EtcEffId::rewardcoin);
    // Does not depend on the view, so the reward is news even when the dead boss has already left
    // the directory.
    if (isFieldBoss) heroNews.fieldBossRewards(reward);
}
void WorldProxy::onMonsterLevelUp(const Monster& monster) {
    if (Combatant* const view = findCombatant(monster)) view->SpawnEffect(EtcEffId::levelup);
}

// --- Errors ---

static std::string describe(const std::exception& e, std::string_view msg) {
    // An empty message leaves out its whole line, as happens for the inner exception in onError.
    return format("{0}\n", std::string(e.what())) + (msg.empty() ? "" : format("Msg: {0}\n", msg)) +
           format("StackTrace: {0}\n", stackTraceOf(e));
}
void WorldProxy::onError(Entity& entity, const std::exception& e, std::string_view msg) {
    const auto session = entity.getClient();
    // An entity without a client is logged under session 0.
    const uint32_t sessionIdx = session ? session->sessionIdx() : 0;
    std::string text = format("BattleState {0} {1}\n", simul_.id(), simul_.getBattleType()) +
                       format("entityType:{0} entityId:{1} sessionIdx:{2}\n", entity.entityType(),
                              entity.getUid(), sessionIdx) +
                       "Exception: " + describe(e, msg) + "\n";
    // rethrow_if_nested does nothing when e carries no other exception; otherwise the inner one
    // lands in a handler below. Just one level is added to the text: an exception nested in the
    // inner one is not described.
    try {
        std::rethrow_if_nested(e);
    } catch (const std::exception& inner) {
        text += "\nInnerException: " + describe(inner, "") + "\n";
    } catch (...) {
    }
    // Written once at the end, so the outer and the inner exception stand together in one entry.
    Logger::Error(text, sessionIdx);
}

} // namespace game
