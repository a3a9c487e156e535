// How the hero fights and collects by himself, when the player has chosen auto play.
#include "battle/monsters/IBrain.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/huds/OperateBtn.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/net/loot/AutoFeedManager.h"
#include "client/net/session/CurrentBattle.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldData.h"

namespace game {

HeroController::AutoPlay HeroController::autoPlay() const {
    AutoPlay now;
    now.action = AutoAction;
    now.activeSkill = AutoActiveSkill;
    now.choice = choice_;
    if (const AutoFeedManager* const feeder = AutoFeedManager::Instance) now.feeding = feeder->GetSetting();
    return now;
}

void HeroController::setAutoAction(AutoActionType action, bool autoSkill) {
    if (action == AutoActionType::None || (AutoAction != AutoActionType::None && AutoAction != action)) {
        CancelTaskFindNextTarget();
    }
    tempPrevAutoAction_ = std::exchange(AutoAction, action);
    AutoActiveSkill = autoSkill;
    if (action != AutoActionType::Battle) choice_.applyAutoFixedCenterPos = false;
    Monster* const hero = hero_;
    if (IBrain* const brain = hero ? hero->getBrain() : nullptr) brain->stopPartyFollow();
    onAutoActionStateChanged(action);
}

void HeroController::findNextTarget(Routine search) {
    findsNextTarget_ = true;
    nextTargetTask_ = GlobalRoutine::Get(std::move(search));
}
void HeroController::CancelTaskFindNextTarget() {
    findsNextTarget_ = false;
    nextTargetTask_.Destroy();
}

// --- Auto battle ---

void HeroController::findAutoBattleTarget(Monster& hero) {
    constexpr float patience = 2; // seconds without an enemy until he looks elsewhere
    if (hero.isMovingDesired() || hero.isEnemy(hero.mainTarget())) return;
    if (Monster* const enemy = hero.findNearestEnemy(choice_.monsterRaceTypes)) {
        CancelTaskFindNextTarget();
        // Ends the walk that he was on, which he would finish before he strikes.
        if (dynamic_cast<const MoveToBehaviour*>(behaviour_.get())) Behave(nullptr);
        if (hero.isMoving()) useHandler_->stopMove(hero);
        hero.SetMainTarget(enemy);
        return;
    }
    const bool staysHere = worldProxy_->fieldData().isQuestDungeon() || choice_.applyAutoFixedCenterPos;
    if (staysHere || findsNextTarget_) return;
    const bool hasCollected = tempPrevAutoAction_ == AutoActionType::Collect;
    if (hasCollected) tempPrevAutoAction_ = AutoActionType::None;
    findNextTarget(waitAndFindNextAutoBattleTarget(hasCollected ? 0.01f : patience));
}

// Leads him to another place with enemies. Without one he waits here, until an enemy comes or the player
// wants something else.
Routine HeroController::waitAndFindNextAutoBattleTarget(float delay) {
    co_await seconds(delay);
    const Monster* const hero = hero_;
    Vector3 pos;
    if (!hero || !findNearSpawnsPos(*hero, pos)) co_return;
    moveTo(CurrentBattle::getFieldId(), pos, 0.1f, true, [self = Ref(this)](bool) {
        if (self) self->CancelTaskFindNextTarget();
    });
}

// Finds a place in the nearest of the chosen areas, however near that is.
bool HeroController::findNearSpawnsPos(const Monster& hero, Vector3& pos) const {
    const NpcPointData* nearest = nullptr;
    const auto way = [&](const NpcPointData& spawn) { return Vector3::Distance(spawn.pos, hero.getPos()); };
    for (const auto& spawn : choice_.monsterSpawns) {
        if (!nearest || way(*spawn) < way(*nearest)) nearest = spawn.get();
    }
    if (!nearest) return false;
    pos = hero.world.getEndOfMovablePos(nearest->pos, MathHelper::getRandomPoint(nearest->pos, 3));
    return true;
}

void HeroController::ApplyAutoBattleMonsterSpawns(MonsterSpawns spawns, bool useFixedCenterPos) {
    choice_.monsterSpawns = std::move(spawns);
    if (!choice_.monsterSpawns.present()) return;
    choice_.monsterRaceTypes = {};
    for (const auto& spawn : choice_.monsterSpawns) choice_.monsterRaceTypes.edit().push_back(spawn->race);
    Monster* const hero = hero_;
    choice_.applyAutoFixedCenterPos = useFixedCenterPos && !choice_.monsterSpawns.empty() && hero;
    if (!choice_.applyAutoFixedCenterPos) return;
    const bool hasEnemy = hero->findNearestEnemy(choice_.monsterRaceTypes);
    if (hasEnemy || !findNearSpawnsPos(*hero, choice_.autoFixedCenterPos)) {
        choice_.autoFixedCenterPos = hero->getPos();
    }
}
void HeroController::ClearAutoBattleMonsterSpawns() {
    choice_.monsterSpawns = {};
    choice_.monsterRaceTypes = {};
    choice_.applyAutoFixedCenterPos = false;
}

// What the player has chosen beside the areas ends with each auto battle, also when he only walks back to his
// place or has lost the line.
void HeroController::resumeChores(const AutoPlay& before) const {
    if (choice_.monsterSpawns.empty()) return;
    if (before.feeding && AutoFeedManager::Instance)
        AutoFeedManager::Instance->StartAutoFeed(*before.feeding);
    autoBattleBegun();
}

// False while he is on his way back to where auto battle shall stay.
bool HeroController::staysNearCenter(Monster& hero) {
    const bool isNear = Vector3::Distance(hero.getPos(), choice_.autoFixedCenterPos) <= hero.getSight();
    if (!choice_.applyAutoFixedCenterPos || isNear) return true;
    if (behaviour_) return false;
    if (findsNextTarget_ || TargetedAttack || !hero.isIdle(true)) return true;
    returnCenterPos();
    return false;
}

// Leads the hero back without fighting. Then auto battle goes on as before.
void HeroController::returnCenterPos() {
    const AutoPlay before = autoPlay();
    ResetAutoAction();
    const auto arrived = [before](bool completed) {
        HeroController* const hero = current(); // a new one when the line was lost on the way
        if (!hero || !completed) return;
        hero->resumeChores(before);
        hero->setAutoAction(AutoActionType::Battle, true);
        hero->choice_.applyAutoFixedCenterPos = true;
        hero->CancelTaskFindNextTarget();
    };
    moveTo(CurrentBattle::getFieldId(), choice_.autoFixedCenterPos, 0.1f, false, arrived);
}

// --- Auto collect ---

// Whoever has arrived where the player has sent him does first what he came for.
void HeroController::findAutoCollectTarget(const Monster& hero) {
    if (behaviour_ || hero.isMovingDesired() || worldProxy_->fieldData().isQuestDungeon() || findsNextTarget_)
        return;
    findNextTarget(waitAndFindNextAutoCollectTarget(0.2f, 1));
}

Routine HeroController::waitAndFindNextAutoCollectTarget(float preDelay, float postDelay) {
    co_await seconds(preDelay);
    if (hero_ && collectNearest(*hero_)) {
        co_await seconds(postDelay);
        co_await until([this] { return !hero_ || hero_->isIdle(true); });
    }
    findsNextTarget_ = false;
}

// Sends the hero to the nearest thing that he may gather. False when there is none.
bool HeroController::collectNearest(const Monster& hero) {
    if (behaviour_) return false; // the player has sent him somewhere
    const auto yields = [](NpcType type) {
        return type == NpcType::Resource || type == NpcType::FishingPoint;
    };
    return OperateBtn::PerformOperations(&hero, yields, [this](const ClientProxy& place) {
        return place.isOperatable() && (!choice_.filterAutoCollect || choice_.filterAutoCollect(place));
    });
}

} // namespace game
