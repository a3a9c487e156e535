// The directory of the battle, its life, and who is what to the hero.
#include "client/battle/view/WorldProxy.h"

#include <algorithm>
#include <limits>

#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/presentation/projectiles/ProjectileProxy.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/PetProxy.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/triggers/FieldTriggerManager.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WindowManager.h"
#include "data/field/FieldData.h"

namespace game {

// Sets up and tears down the directory of views for one battle, and answers searches in it and
// questions of how a unit stands to the hero. The constructor publishes the instance, begins
// CurrentBattle, subscribes to the world and then sets up the triggers; Release raises a flag
// before it destroys anything. Searches by id go through viewIn, those by a condition through
// firstOf, and both give null when nothing fits. Enmity and relation are judged from the monster
// that CurrentBattle holds as hero, so without one they read as false and Neutral.
static std::vector<uint64_t> companyOf(const FieldData& field) {
    std::vector<uint64_t> ids;
    if (!field.isQuestDungeon()) return ids;
    for (const auto& spawn : field.spawns) {
        // Team 0 is also the side that groupOf puts below "players", so in a quest's dungeon such
        // a spawn counts as company.
        if (spawn->teamFlag == 0) ids.push_back(spawn->monsterUid);
    }
    return ids;
}

// Null when the scene parameter does not sit below a BattleStage; loadTriggers then makes no
// trigger manager.
static SceneObject* stageOf(const BattleSceneParam& sceneParam) {
    const auto* const stage = sceneParam.object()->getInParents<BattleStage>();
    return stage ? stage->object() : nullptr;
}

WorldProxy::WorldProxy(uint64_t myTeamId, BattleSceneParam& sceneParam, BattleSimulation& simul,
                       SceneObject* parent)
    : myTeamId(myTeamId),
      sceneParam(&sceneParam),
      myTeamFlag(sceneParam.battleType() == BattleType::GlobalMoba ? sceneParam.myTeamFlag() : 0),
      simul_(simul),
      companyIds_(companyOf(simul.world().fieldData)),
      playerParent_(SceneObject::create("players", parent)),
      monsterParent_(SceneObject::create("monsters", parent)),
      tempObjectParent_(SceneObject::create("tempObject", parent)),
      npcs_(std::make_unique<FieldNpcs>(simul.world().fieldData, stageOf(sceneParam), parent)) {
    // findNearestMonster is static and reaches the views through this pointer; a later proxy takes
    // the place of an earlier one.
    instance_ = this;
    CurrentBattle::begin(simul, myTeamId);
    listen();
    loadTriggers(parent);
    WindowManager::RegisterWindowCheck(this, CheckWindowAvailable);
}
WorldProxy::~WorldProxy() {
    CurrentBattle::end(simul_);
}

void WorldProxy::loadTriggers(SceneObject* parent) {
    const SceneObject* const stage = stageOf(*sceneParam);
    if (!stage) return;
    const auto settings = stage->allInTree<FieldSettingTrigger>(true);
    // triggerMgr_ stays null here, which is why Release and enterHero test it.
    if (settings.empty()) return;
    triggerMgr_ = SceneObject::create("triggerManager", parent)->add<FieldTriggerManager>();
    triggerMgr_->Init(*this, settings);
}

void WorldProxy::Release(bool rebooting) {
    // From here on onEntityAdded, onEntityRemoved and onProjectileCreated return at once, so the
    // teardown brings no new views and no second destroy from those events.
    released_ = true;
    CurrentBattle::end(simul_);
    destroyAllProjectile();
    playersByTeamId_.clear();
    // The map is emptied before the first view is destroyed, so a lookup made meanwhile finds
    // nothing and a removal cannot disturb this loop.
    for (const auto& [uid, view] : std::exchange(combatants_, {})) {
        if (view) view->destroy();
    }
    for (const auto& [uid, view] : std::exchange(pets_, {})) {
        if (view) view->destroy();
    }
    // Views of other entities are in no map; they are reached through the proxy that attach set,
    // so the world must still hold its entities here.
    for (Entity& entity : world().getEntities()) {
        if (ClientProxy* const view = viewOfOther(entity)) view->destroy();
    }
    npcs_->release(rebooting);
    if (triggerMgr_) triggerMgr_->object()->destroy();
    WindowManager::UnRegisterWindowCheck(this);
}

// Where players fight for a rank, nobody shops.
bool WorldProxy::CheckWindowAvailable(const ComponentType& window) {
    const BattleType type = CurrentBattle::getBattleType();
    const bool isRanked =
        type == BattleType::CastleBattle || type == BattleType::GuildPvP || type == BattleType::Arena;
    // In an Arena, StoreWindow gets the toast and false, while another window still gets true.
    if (window.name != "StoreWindow" || !isRanked) return true;
    Toast::ShowMsg(LocalStringMgr::getString("toasts", "store.show_fail"));
    return false;
}

// --- The battle ---

BattleWorld& WorldProxy::world() const {
    return simul_.world();
}
const FieldData& WorldProxy::fieldData() const {
    return world().fieldData;
}

// --- The hero ---

bool WorldProxy::isHero(const Entity* entity) const {
    return entity && isHero(entity->getUid());
}
bool WorldProxy::isMyPet(const PetProxy* pet) const {
    const Monster* const monster = pet ? pet->monster() : nullptr;
    return monster && monster->teamId() == myTeamId;
}
bool WorldProxy::isEnemy(const Combatant& combatant) const {
    const Monster* const hero = CurrentBattle::hero();
    return hero && hero->isEnemy(combatant.monster());
}
bool WorldProxy::IsCompany(const Entity& entity) const {
    // The list dates from construction and is empty outside a quest's dungeon.
    return std::ranges::find(companyIds_, entity.getUid()) != companyIds_.end();
}
Relation WorldProxy::getRelationWithHero(Entity& entity) const {
    const Monster* const hero = CurrentBattle::hero();
    const Monster* const monster = entity.asMonster();
    return hero && monster ? fieldData().getRelation(*hero, *monster) : Relation::Neutral;
}
bool WorldProxy::GetHudTypeSub(const Monster& monster, HudTypeSub& hudTypeSub) const {
    return sceneParam->GetHudTypeSub(monster, hudTypeSub);
}

// --- Who is there ---

template <class Views>
static auto* viewIn(const Views& views, uint64_t id) {
    // Null covers two cases: the id is unknown, or its entry is there but the view behind it is
    // gone.
    const auto* const found = views.find(id);
    return found ? found->get() : nullptr;
}
Combatant* WorldProxy::findCombatant(uint64_t uid) const {
    return viewIn(combatants_, uid);
}
Combatant* WorldProxy::findCombatant(const Monster& monster) const {
    return viewIn(combatants_, monster.getUid());
}
Combatant* WorldProxy::findPlayerByTeamId(uint64_t teamId) const {
    return viewIn(playersByTeamId_, teamId);
}
PetProxy* WorldProxy::findPetProxyByUid(uint64_t uid) const {
    return viewIn(pets_, uid);
}

// Stops at the first match. The condition is asked only of views that still have a monster, so it
// needs no null checks.
template <class Wanted>
static Combatant* firstOf(const WorldProxy::Combatants& combatants, Wanted wanted) {
    for (const auto& [uid, view] : combatants) {
        const Monster* const monster = view ? view->monster() : nullptr;
        if (monster && wanted(*view, *monster)) return view;
    }
    return nullptr;
}
Combatant* WorldProxy::firstMemberOfTeam(int32_t team) const {
    return firstOf(combatants_, [team](const Combatant& view, const Monster& monster) {
        return monster.teamFlag == team && !view.isDead();
    });
}
// Gives the first to have come, not the nearest: with range 10 and monsters 8 and 3 away, the one
// at 8 wins if it came earlier. A distance of exactly the range still counts.
Combatant* WorldProxy::findMonsterInRange(const Vector3& pivot, float range) const {
    return firstOf(combatants_, [&](const Combatant& view, const Monster& monster) {
        return !monster.isPlayer() && !monster.isPet() && (view.getPos() - pivot).magnitude() <= range;
    });
}

Combatant* WorldProxy::findNearestMonster(const Vector3& pivot) {
    Combatant* found = nullptr;
    if (!CurrentBattle::hero()) return found;
    float nearest = std::numeric_limits<float>::max();
    for (const auto& [uid, view] : instance_->combatants_) {
        if (!view || !instance_->isEnemy(*view)) continue;
        // Squares keep the order and spare the root: distances 3 and 5 compare as 9 and 25. On a
        // tie the earlier view stays.
        const float distance = (view->getPos() - pivot).sqrMagnitude();
        if (distance >= nearest) continue;
        nearest = distance;
        found = view;
    }
    return found;
}

void WorldProxy::destroyAllCombatants(const std::function<bool(Combatant& combatant)>& predicate) {
    // Runs over a copy because matches leave combatants_ on the way; uid refers into that copy and
    // stays valid after the removal.
    for (const auto& [uid, view] : Combatants(combatants_)) {
        if (!view || !predicate(*view)) continue;
        combatants_.remove(uid);
        view->destroy();
    }
}

} // namespace game
