// Views come and go with the entities of the world.
#include "battle/entities/BossMark.h"
#include "battle/params/BattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/app/options/OptionManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/huds/HUDVisibleManager.h"
#include "client/battle/huds/PetHud.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/BattleHooks.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/PetProxy.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/entities/AreaProxies.h"
#include "client/battle/view/entities/ChaosProxy.h"
#include "client/battle/view/entities/FlagProxy.h"
#include "client/battle/view/entities/SkyLightTowerProxy.h"
#include "client/battle/view/entities/StormProxy.h"
#include "client/battle/view/entities/TempObejctProxy.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/field/grass/MakeTerrainMesh.h"
#include "client/field/npcs/EventShopProxy.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/triggers/FieldTriggerManager.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/HeroNews.h"
#include "client/net/session/Session.h"
#include "client/net/stores/FriendList.h"
#include "client/news/GameGuides.h"
#include "core/log/StepTime.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/pets/VehicleData.h"
#include "data/skills/SkillTable.h"

namespace game {

// Makes a view when an entity enters the world and destroys it when the entity leaves. Monsters
// divide into pets and fighters, whose views are kept in maps by uid, while views of other kinds
// are found again only through the proxy set on their entity. A new fighter's view is created,
// registered, spawned, given its mount and then set as the monster's proxy; the hero goes on to
// the camera and the interface. The scene parameter is told last, both on entering and on leaving.
// After Release neither entry point does anything.
void WorldProxy::onEntityAdded(Entity& entity, float delay, bool spawned) {
    if (released_) return;
    if (Monster* const monster = entity.asMonster()) {
        enterMonster(*monster, delay, spawned);
    } else {
        enterOther(entity, spawned);
    }
    sceneParam->onEntityAdded(entity);
}

void WorldProxy::onEntityRemoved(Entity& entity) {
    if (released_) return;
    const uint64_t uid = entity.getUid();
    Ref<ClientProxy> view;
    if (const Monster* const monster = entity.asMonster()) {
        // The view must be looked up before the entries go, since afterwards the maps no longer
        // know it.
        view = monster->isPet() ? Ref<ClientProxy>(findPetProxyByUid(uid)) : findCombatant(uid);
        pets_.remove(uid);
        combatants_.remove(uid);
        // This map is keyed by team id, not by uid, so it needs a removal of its own.
        if (monster->isPlayer()) playersByTeamId_.remove(monster->teamId());
    } else {
        view = viewOfOther(entity);
    }
    if (view) view->destroy();
    sceneParam->onEntityRemoved(entity);
}

// --- Those who fight ---

// How somebody comes into the world now: as his summoning shows it, else as all of his kind.
static EffectId appearanceOf(const Monster& monster) {
    if (monster.isDynamicSpawn()) {
        const SkillData* const skill = Data::SkillTable()->Get(monster.GetSummonSkill());
        const SkillOperation* const oper = skill ? skill->oper0.get() : nullptr;
        // The skill, its first operation or the effect may be missing; an id that reads as none
        // falls through to the appearance by kind below.
        const EffectId summon(oper ? skill->getEffPath(*oper) : EffectPath(), Text("summon"));
        if (summon) return summon;
    }
    // Asked before boss(), so a player gets appearpc in either case.
    if (monster.isPlayer()) return EtcEffId::appearpc;
    return monster.boss() ? EtcEffId::appearboss : EtcEffId::appearmob;
}

void WorldProxy::enterMonster(Monster& monster, float delay, bool spawned) {
    if (monster.isPet()) return enterPet(monster);
    const bool isHisOwn = isHero(&monster), mine = monster.teamId() == myTeamId;
    // The hero is not near himself, and without a session there is no friend list to tell.
    if (monster.isPlayer() && !isHisOwn && Session::HasInstance()) {
        Session::instance()->friendList->AddNearBy(monster.getUid());
    }
    Combatant* view = findCombatant(monster);
    // A monster can be announced while its view still exists. That view is then set up anew and
    // keeps its entries, without a second spawn.
    if (view) {
        view->init(monster, mine);
    } else {
        view = Combatant::create(monster, *this, mine, groupOf(monster));
        registerCombatant(monster, *view);
        // Comes after the registration, so a lookup made during the spawn already finds the view.
        // A unit that was there before, with spawned false, gets no appearance effect.
        view->spawn(delay, true, spawned ? appearanceOf(monster) : EffectId::Null, spawned);
    }
    // Also called without a mount, with an empty id, so that a reused view hears of it when the
    // monster no longer rides.
    view->rideOn(monster.vehicle ? Text(monster.vehicle->id) : Text());
    monster.setProxy(viewOf<IMonsterProxy>(view));
    // A unit may enter the world dead; its view is brought into that state here, with other flags
    // than onMonsterDie uses for a death in view.
    if (monster.IsDead()) view->dead(nullptr, true, false);
    // The hero leaves here, so this method neither adds him to the minimap nor plays the respawn
    // sound for him.
    if (isHisOwn) return enterHero(monster, *view);
    if (IBattleUI* const ui = IBattleUI::instance) {
        if (monster.boss() && !world().isField()) ui->setBossTarget(monster);
        ui->addToMinimap(monster);
    }
    if (spawned && !monster.IsDead()) SoundPlayer::PlaySfx3D("monster_respawn", monster.getPos());
}
void WorldProxy::registerCombatant(const Monster& monster, Combatant& view) {
    if (isHero(&monster)) hero_ = &view;
    // Assignment replaces an older entry, so the newest view of a uid or a team is the one found.
    combatants_[monster.getUid()] = &view;
    if (monster.isPlayer()) playersByTeamId_[monster.teamId()] = &view;
}
SceneObject* WorldProxy::groupOf(const Monster& monster) const {
    // Goes by side and not by kind: a monster of team 0 lands below "players", a player with
    // another flag below "monsters".
    return monster.teamFlag == 0 ? playerParent_ : monsterParent_;
}

// Runs at each announcement of the hero, also when his view was reused. Scene, interface,
// triggers, camera and terrain mesh may each be absent, and the rest still happens.
void WorldProxy::enterHero(Monster& monster, Combatant& view) {
    StepTime::check("SceneLoader.Time", "heroEntered");
    BattleHooks::heroEntered(monster);
    if (BattleScene* const scene = BattleScene::instance()) scene->setSceneLoaded(0);
    if (IBattleUI::instance) IBattleUI::instance->setHero(monster);
    if (triggerMgr_) view.SetPathData(triggerMgr_->pathData());
    if (BattleCamera* const camera = BattleCamera::instance()) {
        // The target is set before the updates start, so the first of them already has the hero to
        // follow.
        camera->SetMainTarget(&view);
        camera->startUpdate(true);
    }
    if (MakeTerrainMesh::instance) MakeTerrainMesh::instance->ApplyDistanceReference();
    // A hero who enters dead is reported to the scene parameter as a death; the entry sound is for
    // a living one, and only in the field.
    if (monster.IsDead()) {
        sceneParam->onMonsterDie(monster, 0);
    } else if (world().isField()) {
        SoundPlayer::PlaySfx("field_entry");
    }
}

void WorldProxy::enterPet(Monster& monster) {
    PetProxy* view = findPetProxyByUid(monster.getUid());
    if (view) {
        view->init(monster);
    } else {
        view = PetProxy::create(monster, *this, groupOf(monster), monster.teamId() == myTeamId);
        registerPet(monster, *view);
    }
    monster.setProxy(viewOf<IMonsterProxy>(view));
    // Relies on registerPet having set heroPet_ just above; otherwise the option that hides other
    // players would hide the hero's own pet too.
    const bool isSeen = view == heroPet_ || !OptionManager::IsHidePlayer(&fieldData());
    if (view->character()) view->character()->showModel(isSeen);
    if (view->Hud() && HUDVisibleManager::Instance) HUDVisibleManager::Instance->subscribe(view->Hud());
}
void WorldProxy::registerPet(const Monster& monster, PetProxy& view) {
    // isMyPet reads the monster through the view, so the view must have its monster before it is
    // registered.
    if (isMyPet(&view)) heroPet_ = &view;
    pets_[monster.getUid()] = &view;
}

// --- Everything else ---

ClientProxy* WorldProxy::viewOfOther(const Entity& entity) {
    // Null also when the entity has no proxy or one that is no ClientProxy, so callers test the
    // result.
    return entity.isMonster() ? nullptr : dynamic_cast<ClientProxy*>(entity.getProxy<IEntityProxy>().get());
}

// The proxy set here is how onEntityRemoved and Release find the view again. The view is
// dereferenced, so it must not be null.
template <class View>
static View& attach(Entity& entity, View* view) {
    entity.setProxy(viewOf<IEntityProxy>(view));
    return *view;
}

void WorldProxy::enterChaos(Chaos& chaos, bool spawned) {
    attach(chaos, ChaosProxy::create(chaos, *this));
    if (spawned) SoundPlayer::PlaySfx("chaos_gate");
}
void WorldProxy::enterStartArea(StartArea& startArea) {
    attach(startArea, StartAreaProxy::create(startArea, *this));
}
void WorldProxy::enterTempObject(TempObject& tempObject) {
    attach(tempObject, TempObejctProxy::create(tempObject, tempObjectParent_, *this));
}
void WorldProxy::enterFlag(Flag& flag) {
    attach(flag, FlagProxy::create(flag, monsterParent_, *this));
}
void WorldProxy::enterFlagGoalArea(FlagGoalArea& flagGoalArea) {
    attach(flagGoalArea, FlagGoalAreaProxy::create(flagGoalArea, *this));
}
void WorldProxy::enterEventShop(EventShop& eventShop, bool spawned) {
    // attach runs first, as the argument, so the shop already has its view when the NPCs take it
    // in.
    npcs_->AddEventShopProxy(attach(eventShop, EventShopProxy::create(eventShop, *npcs_)));
    if (spawned) SoundPlayer::PlaySfx(EventShopProxy::SOUND_FX_SPAWN_EFFECT);
}
void WorldProxy::enterStorm(Storm& storm) {
    attach(storm, StormProxy::create(storm, *this));
}
void WorldProxy::enterSkyLightTower(SkyLightTower& tower) {
    attach(tower, SkyLightTowerProxy::create(tower, *this));
}

void WorldProxy::enterOther(Entity& entity, bool spawned) {
    // A cast to a reference throws std::bad_cast on a mismatch, so entityType and the class of the
    // entity must agree in each case.
    switch (entity.entityType()) {
        case EntityType::Chaos:
            return enterChaos(dynamic_cast<Chaos&>(entity), spawned);
        case EntityType::BossMark: {
            const BossMark& mark = dynamic_cast<BossMark&>(entity);
            if (BattleScene* const scene = BattleScene::instance()) {
                // A mark gets no view, only this notice. Its values are passed by copy, so the
                // routine does not need the mark while it waits.
                scene->start(showBossSpawnNotify(mark.bossType, mark.area, mark.spawnTime, mark.isFieldBoss));
            }
            return;
        }
        case EntityType::StartArea:
            return enterStartArea(dynamic_cast<StartArea&>(entity));
        case EntityType::TempObject:
            return enterTempObject(dynamic_cast<TempObject&>(entity));
        case EntityType::Flag:
            return enterFlag(dynamic_cast<Flag&>(entity));
        case EntityType::FlagGoalArea:
            return enterFlagGoalArea(dynamic_cast<FlagGoalArea&>(entity));
        case EntityType::EventShop:
            return enterEventShop(dynamic_cast<EventShop&>(entity), spawned);
        case EntityType::Storm:
            return enterStorm(dynamic_cast<Storm&>(entity));
        case EntityType::SkyLightTower:
            return enterSkyLightTower(dynamic_cast<SkyLightTower&>(entity));
        default:; // nobody sees it
    }
}

// Tells of the boss once its area is reached, unless it has been there for some time by then.
Routine WorldProxy::showBossSpawnNotify(RaceType bossType, int32_t area, uint32_t spawnTime,
                                        bool isFieldBoss) {
    // The proxy may be gone by the time the wait ends; the Ref then reads as none, whereas the
    // bare pointer would dangle.
    const Ref<WorldProxy> self = this;
    const auto isReached = [area] {
        const BattleParam* const param = CurrentBattle::param();
        // Without battle parameters the wait ends at once instead of going on for ever.
        return !param || param->CurArea() >= area;
    };
    co_await until(isReached);
    constexpr int64_t isNews = 9;                                       // seconds
    // The sum is made in 64 bits and cannot wrap. With spawnTime 1000 the boss is news up to 1009
    // and old from 1010; a clock that lies behind the server's just makes it count as news.
    const bool isOld = TimeUtil::GetCurrentUSec() > spawnTime + isNews; // the server's clock may be ahead
    if (!self || self->released_ || isOld) co_return;
    // A boss in the open field that is no field boss passes without a word.
    if (isFieldBoss || !CurrentBattle::isInField()) heroNews.bossComes(bossType, isFieldBoss);
    if (isFieldBoss) GameGuides::met(GameGuideType::FieldBoss, false);
}

} // namespace game
