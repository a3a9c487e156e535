#include "client/battle/control/HeroController.h"

#include <algorithm>

#include "battle/actions/MoveToTargetAction.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/WayOut.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/PetProxy.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/indicators/TargetCircleEffect.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/loot/AutoFeedManager.h"
#include "client/net/session/HeroNews.h"
#include "client/net/session/Session.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "core/math/PlaneGeometry.h"
#include "core/time/GameTime.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "data/pets/VehicleTable.h"
#include "messages/battle/Movement.h"
#include "messages/pets/Vehicles.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/companions/MountStrength.h"

namespace game {

// --- Its life ---

HeroController* HeroController::current() {
    return IBattleUI::instance ? IBattleUI::instance->heroController() : nullptr;
}

static bool areIn(const WorldProxy& world, const HeroController::MonsterSpawns& spawns) {
    const auto& points = *world.fieldData().npcs;
    return std::ranges::all_of(*spawns,
                               [&](const auto& each) { return std::ranges::count(points, each) > 0; });
}
// Whether the field has anything of what he has chosen to collect. Without a choice he takes whatever comes.
static bool growsIn(const WorldProxy& world, const HeroController::CollectFilter& isChosen) {
    return !isChosen || std::ranges::any_of(world.npcs().all(), [&](const auto& npc) {
        return npc.second && isChosen(*npc.second);
    });
}

HeroController::HeroController(Monster& hero, WorldProxy& worldProxy, SkillUseHandler& useHandler,
                               const AutoPlay& autoPlay)
    : AutoAction(autoPlay.action),
      AutoActiveSkill(autoPlay.activeSkill),
      hero_(&hero),
      worldProxy_(&worldProxy),
      useHandler_(&useHandler),
      mainTargetCircle_(BattleResourcePool::allocTargetCircle("target")),
      friendCircle_(BattleResourcePool::allocTargetCircle("player")),
      choice_(autoPlay.choice) {
    showTargetCircle(nullptr);
    if (choice_.monsterSpawns.empty() || !areIn(worldProxy, choice_.monsterSpawns))
        ClearAutoBattleMonsterSpawns();
    if (AutoAction == AutoActionType::Collect && !growsIn(worldProxy, choice_.filterAutoCollect))
        AutoAction = AutoActionType::None; // he would stand there
    if (AutoAction == AutoActionType::Battle) resumeChores(autoPlay);
    hero.onRevive = [this] {
        Behave(nullptr);
        ResetAutoAction();
    };
    useHandler.onMoveTo = [this](bool autoBattle) {
        if (autoBattle != (AutoAction == AutoActionType::Battle))
            setAutoAction(autoBattle ? AutoActionType::Battle : AutoActionType::None);
    };
}

void HeroController::clear() {
    if (!useHandler_) return;
    if (Monster* const hero = hero_) hero->onRevive = nullptr;
    useHandler_->onMoveTo = nullptr;
    hero_ = nullptr;
    worldProxy_ = nullptr;
    useHandler_ = nullptr;
    TargetedAttack = false;
    BattleResourcePool::poolResource(mainTargetCircle_);
    BattleResourcePool::poolResource(friendCircle_);
    ResetAutoAction();
    ClearAutoBattleMonsterSpawns();
    if (AutoFeedManager* const feeder = AutoFeedManager::Instance) feeder->StopAutoFeed();
    autoBattleOver();
}

// --- A frame ---

// Whose connection was lost. The hero waits there for the player to be back: the server would refuse what he
// did by himself, and so end the way or the quest that he is on.
static Ref<WorldProxy> lostBattle;
[[maybe_unused]] static const int hearsOfLostLines =
    GameClient::connectionLost.add([] { lostBattle = WorldProxy::instance(); });

bool HeroController::isReady() const {
    const GameClient* const client = GameClient::Instance;
    return client && client->isOnline() && worldProxy_ && worldProxy_ != lostBattle;
}

void HeroController::Tick() {
    if (!isReady()) return;
    if (worldProxy_->simul().isPaused()) {
        notPausedElapsed_ = 0;
        const Monster* const target = hero_ ? hero_->mainTarget() : nullptr;
        const bool hasFallen = !target || target->IsDead() || target->isServerDead;
        if (hasFallen) showTargetCircle(nullptr); // the last one of a battle that is won
        return;
    }
    if ((notPausedElapsed_ += BattleTime::deltaTime()) < 0.5f) return;
    Monster* const hero = hero_;
    showTargetCircle(hero ? hero->mainTarget() : nullptr);
    if (hero && hero->IsDead() && behaviour_) Behave(nullptr);
    if ((behaviourUpdateDelay_ -= BattleTime::deltaTime()) <= 0 && hero) {
        updateBehaviour(*hero);
        behaviourUpdateDelay_ = 0.1f;
    }
    QuestManager::instance().Tick();
    if (!hero) return;
    if (!hero->mainTarget()) TargetedAttack = false;
    useHandler_->tellPlaceAfterFight(*hero);
    rideOnLongWays(*hero);
    if (!staysNearCenter(*hero)) return;
    if (AutoAction == AutoActionType::Battle) findAutoBattleTarget(*hero);
    if (AutoAction == AutoActionType::Collect) findAutoCollectTarget(*hero);
    thinkSkills(*hero);
}

static void showCircle(const Pooled& ring, const Combatant* under) {
    auto* const circle = ring ? ring->get<TargetCircleEffect>() : nullptr;
    if (!circle) return;
    circle->target = under ? under->object() : nullptr;
    circle->OnShow(under != nullptr);
}

void HeroController::showTargetCircle(const Monster* target) {
    const Combatant* const view = target && !target->IsDead() ? worldProxy_->findCombatant(*target) : nullptr;
    const bool isEnemy = view && worldProxy_->isEnemy(*view);
    showCircle(mainTargetCircle_, isEnemy ? view : nullptr);
    showCircle(friendCircle_, isEnemy ? nullptr : view);
}

// --- What he does by himself ---

void HeroController::updateBehaviour(Monster& hero) {
    using Status = HeroBehaviour::Status;
    if (const auto now = behaviour_) {
        if (!now->started()) {
            if (!now->checkIdle(hero)) return;
            now->start(hero, *useHandler_, *this);
        }
        const Status result = now->update(hero, *useHandler_);
        if (result != Status::Processing && now == behaviour_) {
            now->stop(&hero, *useHandler_);
            behaviour_ = nullptr;
            if (now->onFinished) now->onFinished(result == Status::Completed);
        }
    }
    updateSkills(hero);
}

void HeroController::updateSkills(Monster& hero) {
    using Status = HeroBehaviour::Status;
    const Status own =
        useSkillBehaviour_.IsActive() ? useSkillBehaviour_.update(hero, *useHandler_) : Status::Processing;
    if (own != Status::Processing) {
        useSkillBehaviour_.stop(&hero, *useHandler_);
        if (own == Status::Failed) dropSkill();
        useSkillBehaviour_.Clear();
    }
    if (!useSkillBehaviourPet_.IsActive()) return;
    Monster* const pet = GetPet();
    if (pet && useSkillBehaviourPet_.update(*pet, *useHandler_) == Status::Processing) return;
    useSkillBehaviourPet_.stop(pet, *useHandler_);
    useSkillBehaviourPet_.Clear();
}

void HeroController::Behave(std::shared_ptr<HeroBehaviour> behaviour) {
    if (!useHandler_) return;
    if (useSkillBehaviour_.IsActive()) useSkillBehaviour_.stop(hero_, *useHandler_);
    dropSkill();
    useSkillBehaviourPet_.Clear();
    const auto last = std::exchange(behaviour_, std::move(behaviour));
    if (last) last->stop(hero_, *useHandler_);
    behaviourUpdateDelay_ = 0.3f;
    if (behaviour_ && !behaviour_->autoAttack()) { // else he would fight on instead
        TargetedAttack = false;
        if (AutoAction == AutoActionType::Battle) ResetAutoAction();
    }
    QuestManager::instance().OnHeroBehave(behaviour_.get());
    if (behaviour_ && IBattleUI::instance) IBattleUI::instance->showAutoMove();
}

void HeroController::moveTo(const std::string& fieldId, const Vector3& pos, float distance, bool searchEnemy,
                            std::function<void(bool completed)> onReachToNpc) {
    TargetedAttack = false;
    const auto onMoveToField = [self = Ref(this)] {
        if (self) self->ResetAutoAction();
    };
    Behave(std::make_shared<MoveToBehaviour>(fieldId, pos, distance, searchEnemy, onMoveToField,
                                             std::move(onReachToNpc)));
}

void HeroController::StopMoveHero() {
    Monster* const hero = hero_;
    if (!hero) return;
    if (hero->isMoving()) useHandler_->stopMove(*hero);
    Behave(nullptr);
}
void HeroController::stopOperateAction() {
    if (Monster* const hero = hero_) hero->stopOperateAction();
}

// --- Skills ---

Monster* HeroController::GetPet() const {
    const PetProxy* const pet = worldProxy_ ? worldProxy_->heroPet() : nullptr;
    return pet ? pet->monster() : nullptr;
}

void HeroController::thinkSkills(Monster& hero) {
    const bool attackSkill =
        AutoAction == AutoActionType::Battle || TargetedAttack || (behaviour_ && behaviour_->autoAttack());
    thinkSkill(hero, hero.mainTarget(), attackSkill);
    Monster* const pet = GetPet();
    if (!pet) return;
    pet->SetMainTarget(attackSkill ? hero.mainTarget() : nullptr);
    thinkSkill(*pet, hero.mainTarget(), attackSkill);
}

void HeroController::thinkSkill(Monster& monster, Monster* target, bool attackSkill) {
    if (Paused || !monster.isIdle(true) || hero_->isMovingDesired()) return;
    if (attackSkill && (!target || hasSelectedSkill(monster) || !monster.isEnemy(target))) return;
    if (AutoActiveSkill && GameTime::GetGameTick() > activeSkillPossibleTick_) {
        int32_t skillType = 0;
        SkillTarget on;
        if (monster.getAvailableActiveSkill(target, attackSkill, skillType, on, this)) {
            const auto way = attackSkill ? nullptr : behaviour_; // a heal does not end it
            SelectSkill(monster, skillType, on);
            if (way) behaviour_ = way;
        }
    }
    if (!attackSkill || hasSelectedSkill(monster)) return;
    Skill* const attack = monster.getDefaultSkill(monster.ComboNum());
    if (!attack || !monster.canUseSkill() || !monster.canSelectSkill(*attack)) return;
    const SkillTarget on = attack->updateSkillTarget(monster, target);
    if (!on.IsNone()) SelectSkill(monster, attack->getSkillType(), on);
}

// The player has put it into a quick slot, and not on hold there.
bool HeroController::Check(Monster& monster, int32_t skillType) {
    return monster.isPet() || ShortcutSlotDataMgr::IsSkillAutoEnabled(skillType, -1);
}

void HeroController::SelectSkill(Monster& monster, int32_t skillType, const SkillTarget& target) {
    const Skill* const skill = monster.findSkill(skillType);
    if (!skill) return;
    if (!monster.isPet()) dropSkill();
    UseSkillBehaviour& use = monster.isPet() ? useSkillBehaviourPet_ : useSkillBehaviour_;
    use.Set(skillRunId_.Alloc(monster.world.isServer), *skill, target);
    if (const auto now = behaviour_) now->OnSkillRun();
    CancelTaskFindNextTarget();
}

// The hero does something else before he has come near enough to use a skill.
void HeroController::dropSkill() {
    const Monster* const hero = hero_;
    const bool waits = hero && useSkillBehaviour_.IsActive();
    const Skill* const skill = waits ? hero->findSkill(useSkillBehaviour_.skillType()) : nullptr;
    useSkillBehaviour_.Clear();
    if (skill) heroNews.skillCanceled(*skill);
}

bool HeroController::hasSelectedSkill(const Monster& monster) const {
    return monster.hasSelectedSkill() ||
           (monster.isPet() ? useSkillBehaviourPet_ : useSkillBehaviour_).IsActive();
}

// --- His vehicle ---

// Whoever fights with players is thrown off again at once. He walks for a moment before he tries it again.
void HeroController::rideOnLongWays(Monster& hero) {
    mountPause_ -= BattleTime::deltaTime();
    const bool mayRide = !behaviour_ || behaviour_->canRideVehicle();
    if (!mayRide || !hero.isMovingToTarget() || hero.mainTarget()) return;
    if (hero.isRiding() || hero.isInBattle()) return;
    if (hero.getRemainDist() <= Data::BattleParameter()->autoVehicleDist) return;
    if (mountPause_ > 0) return;
    rideVehicle(true);
    if (hero.isRiding()) mountPause_ = 5;
}

void HeroController::rideVehicle(bool shouldRide) {
    Monster* const hero = hero_;
    const TeamInfo* const team = Session::getTeamInfo();
    if (!hero || !team || !worldProxy_->fieldData().isVehicleRidable()) return;
    const auto vehicle = shouldRide ? team->findVehicle(team->team.selectedVehicleId) : nullptr;
    const bool isKnown = vehicle && Data::VehicleTable()->Get(vehicle->type.get());
    if (shouldRide ? !isKnown : !hero->isRiding()) return;
    if (vehicle && !MountStrength::mayBeRidden(*vehicle)) return;
    NetMsg::RideVehicle request;
    request.vehicleId = vehicle ? vehicle->Id : 0;
    NetMsgExtension::Request(request);
    hero->rideOn(vehicle ? vehicle->type : Text());
}

// --- The stick ---

void HeroController::moveDir(const Vector3& direction, float deltaTime) {
    constexpr float MinMoveDirInterval = 0.25f; // seconds between two turns of the stick that count
    Monster* const hero = hero_;
    const int8_t idx = MathHelper::DirToDirIdx(direction);
    moveDirElapsed_ += deltaTime;
    if (!hero || idx == moveDirIdx_ || (idx >= 0 && moveDirElapsed_ <= MinMoveDirInterval)) return;
    TargetedAttack = false;
    if (idx >= 0) {
        hero->moveToTargetAction->stop(); // without an order, which would also stop what begins here
        Behave(nullptr);
        CancelTaskFindNextTarget();
    }
    hero->setPos(wayOut(hero->world, hero->getPos()));
    NetMsg::MoveState request;
    request.monsterUid = hero->getUid();
    request.dirIdx = idx;
    request.pos = Vec3{hero->getPos().x, hero->getPos().y, hero->getPos().z};
    request.riding = hero->isRiding();
    NetMsgExtension::Request(std::move(request));
    hero->setMoveDir(idx);
    moveDirElapsed_ = 0;
    moveDirIdx_ = idx;
}

} // namespace game
