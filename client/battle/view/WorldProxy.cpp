// The directory of the battle, and the views that come and go with its units.
#include "client/battle/view/WorldProxy.h"

#include "battle/params/BattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/projectiles/ProjectileProxy.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/BattleScene.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/PetProxy.h"
#include "data/field/FieldData.h"
#include "data/pets/VehicleData.h"

namespace game {

WorldProxy::WorldProxy(uint64_t myTeamId, BattleSceneParam& sceneParam, BattleSimulation& simul,
                       SceneObject* parent)
    : myTeamId(myTeamId), sceneParam(&sceneParam), simul_(simul) {
    instance_ = this;
    playerParent_ = SceneObject::create("players", parent);
    monsterParent_ = SceneObject::create("monsters", parent);
    listen();
}
WorldProxy::~WorldProxy() = default;

void WorldProxy::Release(bool) {
    released_ = true;
    destroyAllProjectile();
    for (const auto& [uid, view] : std::exchange(combatants_, {})) {
        if (view) view->destroy();
    }
    for (const auto& [uid, view] : std::exchange(pets_, {})) {
        if (view) view->destroy();
    }
}

// --- The battle ---

BattleWorld& WorldProxy::world() const {
    return simul_.world();
}
const FieldData& WorldProxy::fieldData() const {
    return world().fieldData;
}

Monster* WorldProxy::heroMonster() {
    return hasBattle() ? instance_->world().findMonster(instance_->myTeamId) : nullptr;
}
const BattleParam* WorldProxy::battleParam() {
    return hasBattle() ? instance_->simul_.param.get() : nullptr;
}
const FieldData* WorldProxy::getFieldData() {
    return hasBattle() ? &instance_->fieldData() : nullptr;
}
std::string WorldProxy::getFieldId() {
    return hasBattle() ? std::string(getFieldData()->id) : std::string();
}
uint64_t WorldProxy::getBattleStateId() {
    return battleParam() ? battleParam()->id : 0;
}

// --- Who is there ---

Combatant* WorldProxy::findCombatant(uint64_t uid) const {
    const auto found = combatants_.find(uid);
    return found == combatants_.end() ? nullptr : found->second.get();
}
Combatant* WorldProxy::findCombatant(const Monster& monster) const {
    return findCombatant(monster.getUid());
}
PetProxy* WorldProxy::findPetProxyByUid(uint64_t uid) const {
    const auto found = pets_.find(uid);
    return found == pets_.end() ? nullptr : found->second.get();
}

// --- They come and go ---

void WorldProxy::onEntityAdded(Entity& entity, float delay, bool spawned) {
    if (released_) return;
    if (Monster* const monster = entity.asMonster()) enterMonster(*monster, delay, spawned);
    sceneParam->onEntityAdded(entity);
}

void WorldProxy::enterMonster(Monster& monster, float delay, bool spawned) {
    if (monster.isPet()) return enterPet(monster);
    const bool mine = monster.teamId() == myTeamId;
    Combatant* view = findCombatant(monster);
    if (view) {
        view->init(monster, mine);
    } else {
        view =
            Combatant::create(monster, *this, mine, monster.teamFlag == 0 ? playerParent_ : monsterParent_);
        combatants_[monster.getUid()] = view;
        const EffectId& appearance = monster.isPlayer() ? EtcEffId::appearpc
                                     : monster.boss()   ? EtcEffId::appearboss
                                                        : EtcEffId::appearmob;
        view->spawn(delay, true, spawned ? appearance : EffectId::Null, spawned);
    }
    view->rideOn(monster.vehicle ? Text(monster.vehicle->id) : Text());
    monster.setProxy(viewOf<IMonsterProxy>(view));
    if (monster.IsDead()) view->dead(nullptr, true, false);
    if (isHero(monster.getUid())) enterHero(monster, *view);
}

void WorldProxy::enterPet(Monster& monster) {
    PetProxy* view = findPetProxyByUid(monster.getUid());
    if (view) {
        view->init(monster);
    } else {
        view = PetProxy::create(monster, *this, playerParent_, monster.teamId() == myTeamId);
        pets_[monster.getUid()] = view;
    }
    monster.setProxy(viewOf<IMonsterProxy>(view));
}

void WorldProxy::enterHero(Monster& monster, Combatant& view) {
    hero_ = &view;
    if (BattleScene* const scene = BattleScene::instance()) scene->setSceneLoaded(0);
    if (IBattleUI::instance) IBattleUI::instance->setHero(monster);
    if (BattleCamera* const camera = BattleCamera::instance()) {
        camera->SetMainTarget(&view);
        camera->startUpdate(true);
    }
    if (monster.IsDead()) sceneParam->onMonsterDie(monster, 0);
}

void WorldProxy::onEntityRemoved(Entity& entity) {
    if (released_) return;
    const auto found = combatants_.find(entity.getUid());
    if (found != combatants_.end()) {
        const Ref<Combatant> view = found->second;
        combatants_.erase(found);
        if (view) view->destroy();
    }
    if (PetProxy* const pet = findPetProxyByUid(entity.getUid())) {
        pets_.erase(entity.getUid());
        pet->destroy();
    }
    sceneParam->onEntityRemoved(entity);
}

// --- Projectiles ---

void WorldProxy::onProjectileFired(Projectile& projectile) {
    if (released_) return;
    projectileProxies_.emplace_back(ProjectileProxy::createProjectile(projectile, monsterParent_));
}
void WorldProxy::onProjectileDestroyed(Projectile& projectile, bool hit) {
    std::erase_if(projectileProxies_, [&](const Ref<ProjectileProxy>& view) {
        if (view && view->projectile() != &projectile) return false;
        if (view) view->destroy(hit);
        return true;
    });
}
void WorldProxy::destroyAllProjectile() {
    for (const auto& view : std::exchange(projectileProxies_, {})) {
        if (view) view->destroy(false);
    }
}

} // namespace game
