// How a combatant comes, what it looks like, how it dies and lives again.
#include "client/battle/view/Combatant.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/control/CombatantHud.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/WorldProxy.h"
#include "core/text/Format.h"
#include "data/characters/ChrData.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(Combatant, Component)

Combatant* Combatant::create(Monster& monster, WorldProxy& worldProxy, bool myChr, SceneObject* parent) {
    auto* const made = SceneObject::create("combatant", parent)->add<Combatant>();
    made->worldProxy_ = &worldProxy;
    made->init(monster, myChr);
    return made;
}

void Combatant::init(Monster& monster, bool myChr) {
    monster_ = &monster;
    uid = monster.getUid();
    setMyTeam(myChr);
    isDeadDone_ = false;
    object()->name = format("[{0}][{1}]", monster.getInfo()->raceType.ToString(), uid);
    createModel();
    setPos(monster.getPos());
    setRot(monster.getRot());
    InvalidateTimeScale();
    if (hud_) {
        hud_->Invalidate();
    } else {
        hud_ = CombatantHud::create(*this);
    }
}

void Combatant::createModel() {
    Monster& monster = *monster_;
    const RaceType& race = monster.getInfo()->raceType;
    const auto items = worldProxy_->sceneParam->GetOverrideItems(isMyTeam(), monster);
    if (character() && character()->chrData.id == race) return character()->Refresh(items);
    setCharacter(Character::create(isMyTeam(), monster.boss(), uid, race, items, object(), "idle"));
    if (character()) character()->SetMoveSeq("move", 30);
}

std::string Combatant::getName() const {
    const Monster* const monster = monster_;
    if (!monster) return {};
    if (monster->isPlayer()) return monster->teamName();
    const std::string race = monster->getInfo()->raceType.ToString();
    const Text name = LocalStringMgr::getString("characternames", race, true);
    return name.present() ? name.get() : race;
}
bool Combatant::isUser() const {
    return worldProxy_ && worldProxy_->isHero(uid);
}
Vector3 Combatant::getAddPos() const {
    return {0, character() ? character()->chrData.hudHeight() : 0, 0};
}

// --- Appearance ---

void Combatant::spawn(float delay, bool inBattle, const EffectId& effId, bool spawned) {
    if (hud_) hud_->activate(true);
    if (spawned || !inBattle) {
        SpawnEffect(effId);
    } else if (delay > 0) {
        startForLife(appearAfter(delay, effId));
    } else if (character()) {
        character()->makeAniRandomize();
    }
}
Routine Combatant::appearAfter(float delay, EffectId effId) {
    hide();
    co_await seconds(delay);
    show();
    SpawnEffect(effId);
}

void Combatant::hide() {
    if (hud_) hud_->activate(false);
    if (character()) character()->showModel(false);
}
void Combatant::show() {
    if (hud_) hud_->activate(true);
    if (character()) character()->showModel(true);
}

// --- Death ---

void Combatant::dead(ClientProxy*, bool immediate, bool blowaway) {
    if (std::exchange(isDead_, true)) return;
    if (hud_) hud_->activate(false);
    if (Character* const body = character()) {
        body->setMoving(false);
        body->idleSeq = blowaway && body->HasSequence("die2") ? "die2" : "die1"; // in which it remains
        body->StartSequence(body->idleSeq, 100);
    }
    if (immediate) {
        isDeadDone_ = true;
        if (!isUser()) hide();
    } else {
        dying_ = startForLife(doDead());
    }
}
Routine Combatant::doDead() {
    co_await seconds(3);
    isDeadDone_ = true;
    if (!isUser()) hide();
}

void Combatant::revive(bool inBattle) {
    dying_.stop();
    isDead_ = isDeadDone_ = reserveDead_ = false;
    if (character()) {
        character()->idleSeq = "idle";
        character()->StopSequence("", true, EffectSpawner::Stop::Immeidiate);
    }
    show();
    if (Monster* const monster = monster_) init(*monster, isMyTeam());
    spawn(0, inBattle, EtcEffId::appearpc, false);
}

// --- The end ---

void Combatant::destroy() {
    if (std::exchange(destroyed_, true)) return;
    leaveMonster();
    setCharacter(nullptr);
    leaveScene();
}
// Also when the scene goes, with the simulation still there.
void Combatant::onDestroy() {
    leaveMonster();
}
void Combatant::leaveMonster() {
    if (Monster* const monster = monster_) monster->setProxy(nullProxy<IMonsterProxy>());
    monster_ = {};
    if (hud_) hud_->destroy();
    hud_ = nullptr;
}

} // namespace game
