#include "client/battle/control/HeroController.h"

#include "battle/simulation/BattleSimulation.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillManager.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/TargetCircleEffect.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/NetMsgExtension.h"
#include "core/math/PlaneGeometry.h"
#include "core/time/GameTime.h"
#include "messages/battle/Movement.h"

namespace game {

namespace {

constexpr float MinMoveDirInterval = 0.25f; // seconds between two turns of the stick that count
constexpr float minWayToSpawns = 10;        // metres: nearer ones are in sight
constexpr float patience = 2;               // seconds without an enemy until he looks elsewhere

} // namespace

HeroController::HeroController(Monster& hero, WorldProxy& worldProxy, SkillUseHandler& useHandler)
    : hero_(&hero),
      worldProxy_(&worldProxy),
      useHandler_(useHandler),
      mainTargetCircle_(BattleResourcePool::allocTargetCircle("target")) {
    hero.onRevive = [this] {
        Behave(nullptr);
        ResetAutoAction();
    };
    useHandler.onMoveTo = [this](bool autoBattle) {
        if (autoBattle != (AutoAction == AutoActionType::Battle))
            setAutoAction(autoBattle ? AutoActionType::Battle : AutoActionType::None);
    };
}
HeroController::~HeroController() {
    BattleResourcePool::poolResource(mainTargetCircle_);
    if (Monster* const hero = hero_) hero->onRevive = nullptr;
    useHandler_.onMoveTo = nullptr;
}

void HeroController::Tick() {
    Monster* const hero = hero_;
    if (!hero || !worldProxy_) return;
    if (worldProxy_->simul().isPaused()) {
        notPausedElapsed_ = 0;
        return;
    }
    if ((notPausedElapsed_ += BattleTime::deltaTime()) < 0.5f) return;
    showTargetCircle(hero->mainTarget());
    if (hero->IsDead() && behaviour_) Behave(nullptr);
    if ((behaviourUpdateDelay_ -= BattleTime::deltaTime()) <= 0) {
        updateBehaviour(*hero);
        behaviourUpdateDelay_ = 0.1f;
    }
    if (hero->IsDead()) return;
    if (!hero->mainTarget()) TargetedAttack = false;
    if (AutoAction == AutoActionType::Battle) findAutoBattleTarget(*hero);
    thinkSkill(
        *hero, hero->mainTarget(),
        AutoAction == AutoActionType::Battle || TargetedAttack || (behaviour_ && behaviour_->autoAttack()));
}

void HeroController::showTargetCircle(const Monster* target) {
    if (!mainTargetCircle_) return;
    Combatant* const view = target && !target->IsDead() ? worldProxy_->findCombatant(*target) : nullptr;
    auto* const circle = mainTargetCircle_->get<TargetCircleEffect>();
    circle->target = view ? view->object() : nullptr;
    circle->OnShow(view != nullptr);
}

// --- What he does by himself ---

void HeroController::updateBehaviour(Monster& hero) {
    using Status = HeroBehaviour::Status;
    if (behaviour_) {
        if (!behaviour_->started()) {
            if (!behaviour_->checkIdle(hero)) return;
            behaviour_->start(hero, useHandler_, *this);
        }
        const Status result = behaviour_->update(hero, useHandler_);
        if (result != Status::Processing && behaviour_) endBehaviour(hero, result == Status::Completed);
    }
    if (useSkillBehaviour_.IsActive() && useSkillBehaviour_.update(hero, useHandler_) != Status::Processing) {
        useSkillBehaviour_.Clear();
    }
}

void HeroController::endBehaviour(Monster& hero, bool completed) {
    const auto ended = std::move(behaviour_);
    ended->stop(&hero, useHandler_);
    if (ended->onFinished) ended->onFinished(completed);
}

void HeroController::Behave(std::unique_ptr<HeroBehaviour> behaviour) {
    useSkillBehaviour_.Clear();
    if (behaviour_) behaviour_->stop(hero_, useHandler_);
    behaviour_ = std::move(behaviour);
    behaviourUpdateDelay_ = 0.3f;
}

void HeroController::setAutoAction(AutoActionType action) {
    AutoAction = action;
    onAutoActionStateChanged(action);
}

// --- Enemies ---

void HeroController::findAutoBattleTarget(Monster& hero) {
    if (hero.isMovingDesired() || (hero.mainTarget() && hero.isEnemy(hero.mainTarget()))) return;
    if (Monster* const enemy = hero.findNearestEnemy()) {
        searched_ = 0;
        if (behaviour_ && behaviour_->autoAttack()) Behave(nullptr); // or he walks on before he strikes
        if (hero.isMoving()) useHandler_.stopMove(hero);
        useHandler_.SetMainTarget(hero, enemy);
    } else if (!behaviour_ && (searched_ += BattleTime::deltaTime()) > patience) {
        searched_ = 0;
        findNextAutoBattleTarget(hero);
    }
}

void HeroController::findNextAutoBattleTarget(const Monster& hero) {
    const NpcPointData* nearest = nullptr;
    const auto way = [&](const NpcPointData& spawn) {
        return MathHelper::CalcDist2D(spawn.pos, hero.getPos());
    };
    for (const auto& spawn : monsterSpawns_) {
        if (way(*spawn) > minWayToSpawns && (!nearest || way(*spawn) < way(*nearest))) nearest = spawn.get();
    }
    if (nearest) Behave(std::make_unique<MoveToBehaviour>(nearest->pos, 0.5f, true));
}

// --- Skills ---

void HeroController::thinkSkill(Monster& monster, Monster* target, bool attackSkill) {
    if (!monster.isIdle(true) || monster.isMovingDesired()) return;
    if (attackSkill && (!target || hasSelectedSkill(monster) || !monster.isEnemy(target))) return;
    if (AutoActiveSkill && GameTime::GetGameTick() > activeSkillPossibleTick_) {
        int32_t skillType = 0;
        SkillTarget on;
        if (monster.getAvailableActiveSkill(target, attackSkill, skillType, on, this)) {
            SelectSkill(monster, skillType, on);
        }
    }
    if (!attackSkill || hasSelectedSkill(monster)) return;
    Skill* const attack = monster.skillMgr->getDefaultSkill(monster.ComboNum());
    if (!attack || !monster.canUseSkill() || !monster.canSelectSkill(*attack)) return;
    const SkillTarget on = attack->updateSkillTarget(monster, target);
    if (!on.IsNone()) SelectSkill(monster, attack->getSkillType(), on);
}

bool HeroController::Check(Monster&, int32_t) {
    return true;
}

void HeroController::SelectSkill(Monster& monster, int32_t skillType, const SkillTarget& target) {
    const Skill* const skill = monster.findSkill(skillType);
    if (!skill) return;
    useSkillBehaviour_.Set(skillRunId_.Alloc(), *skill, target);
    if (behaviour_ && !behaviour_->OnSkillRun()) behaviour_ = nullptr;
}

bool HeroController::hasSelectedSkill(const Monster& monster) const {
    return monster.hasSelectedSkill() || useSkillBehaviour_.IsActive();
}

// --- The stick ---

void HeroController::moveDir(const Vector3& direction, float deltaTime) {
    Monster* const hero = hero_;
    const int8_t idx = MathHelper::DirToDirIdx(direction);
    moveDirElapsed_ += deltaTime;
    if (!hero || idx == moveDirIdx_ || (idx >= 0 && moveDirElapsed_ <= MinMoveDirInterval)) return;
    TargetedAttack = false;
    if (idx >= 0) Behave(nullptr);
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
