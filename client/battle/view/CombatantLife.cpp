// How a combatant appears, rides, dies, lives again and goes.
#include "battle/world/BattleWorld.h"
#include "client/app/log/MYLOG.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/skills/SkillTargetingEffect.h"
#include "client/battle/huds/ChatBalloon.h"
#include "client/battle/huds/CombatantChatBalloonTrigger.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/BattleConstant.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/Vehicle.h"
#include "client/battle/view/WorldProxy.h"
#include "data/characters/ChrData.h"
#include "data/field/FieldData.h"
#include "data/pets/VehicleData.h"

namespace game {

// --- It appears ---

void Combatant::spawn(float delay, bool inBattle, const EffectId& effId, bool spawned) {
    if (hud_) hud_->activate(true);
    // Here the body is left as it is and just the effect is played. The other two branches also
    // place the body, show it and restart its animation.
    if (spawned || !inBattle) {
        SpawnEffect(effId);
    } else if (delay > 0) {
        startForLife(appearAfter(delay, effId));
    } else {
        appearHere(effId);
    }
}
// The effect id is taken by value: the routine goes on after the caller has returned, when a
// reference could point to nothing.
Routine Combatant::appearAfter(float delay, EffectId effId) {
    if (const Monster* const monster = monster_) setPos(monster->getPos());
    showBody(false);
    co_await seconds(delay);
    appearHere(effId);
}
void Combatant::appearHere(const EffectId& effId) {
    // The position is read again, since the unit may have moved during the delay.
    if (const Monster* const monster = monster_) setPos(monster->getPos());
    showBody(true);
    startAgain();
    SpawnEffect(effId);
}

// Begins its animation anew. When it only stands there, that begins at a random place: a crowd would breathe
// as one.
void Combatant::startAgain() {
    Character* const body = character();
    if (!body) return;
    // Name and priority are read before the stop, because afterwards the body could no longer tell
    // what it was playing.
    const std::string name = body->CurSequence();
    const int32_t priority = body->curSeqPriority();
    body->StopSequence("", false, EffectSpawner::Stop::Immeidiate);
    if (name.empty() || name == body->idleSeq) {
        body->StartIdleSequence(false);
        body->makeAniRandomize();
    } else {
        body->StartSequence(name, priority);
    }
}

void Combatant::appear() {
    // Clearing the flag also calls off a delayed disappearance: disappearAfter looks at it once
    // its time is up.
    isDisappeared_ = false;
    if (const Monster* const monster = monster_) setPos(monster->getPos());
    InvalidateAlpha();
    show();
}
bool Combatant::disappear(float delay) {
    letGo();
    for (auto* const each : object()->allInTree<SkinnedRenderer>()) each->updatesOffScreen = true;
    // False means that there was no visible body to take away. isDisappeared_ is left alone then.
    if (!character() || !character()->model->activeSelf()) return false;
    if (delay > 0) {
        startForLife(disappearAfter(delay));
    } else {
        hide();
    }
    isDisappeared_ = true;
    return true;
}
Routine Combatant::disappearAfter(float delay) {
    co_await seconds(delay);
    if (isDisappeared_) hide();
}

void Combatant::hide() {
    if (hud_) hud_->activate(false);
    showBody(false);
}
void Combatant::show() {
    if (hud_) hud_->activate(true);
    showBody(true);
}

// --- It rides ---

void Combatant::rideOn(const Text& vehicleId) {
    // On foot the current id is empty, so a request to get off ends here without an effect. That
    // lets hits and skills call this every time. In an arena nobody mounts or dismounts.
    const std::string_view current = vehicle_ ? std::string_view(vehicle_->id()) : std::string_view();
    if (worldProxy_->fieldData().type == BattleType::Arena || std::string_view(vehicleId) == current) return;
    SpawnEffect(EtcEffId::ride);
    if (vehicle_) vehicle_->destroy();
    // Must be null before the unit is told, because the unit may call this method again from its
    // own rideOn. The inner call then starts from a clean state, and one without an id returns at
    // the first check.
    vehicle_ = nullptr;
    if (Monster* const monster = monster_) monster->rideOn(vehicleId);
    if (vehicle_) return; // the unit has told of it, and all is done
    InvalidateTimeScale();
    // A hidden unit gets no visible mount, although the unit itself has been told that it rides.
    if (vehicleId.empty() || isHidden()) {
        dismount();
    } else {
        mount(vehicleId);
    }
    setAniMoving(moving());
}

void Combatant::dismount() {
    Character* const body = character();
    if (body && !isDead_) { // who falls off dead lies there
        body->idleSeq = "idle";
        body->StartIdleSequence(false);
    }
    lookAsUnit();
    BattleCamera* const camera = isUser() ? BattleCamera::instance() : nullptr;
    if (camera) camera->vehicleLinkOffset = 0;
}

void Combatant::mount(const Text& vehicleId) {
    Character* const body = character();
    if (body) body->StopSequence("move", false, EffectSpawner::Stop::Immeidiate);
    // Turns the body first, so that the rotation read below, with which the mount is created, is
    // the unit's own.
    lookAsUnit();
    const Quaternion rotation = body ? body->model->localRotation() : Quaternion::identity;
    // The callback copies isUser instead of holding the combatant, so it can run later without
    // needing it. Only the player's own mount moves the camera, and one without a link bone gives
    // an offset of 0.
    vehicle_ = Vehicle::create(vehicleId, object(), rotation, false, [isUser = isUser()](Vehicle& mount) {
        if (!isUser || !BattleCamera::instance()) return;
        BattleCamera::instance()->vehicleLinkOffset = mount.linkBone() ? mount.data().hudHeight : 0;
    });
    if (body && vehicle_) {
        // While it rides, the sitting animation is its idle one, so it returns to that whenever it
        // idles. dismount sets "idle" again.
        body->idleSeq = vehicle_->data().rideani;
        body->StartIdleSequence(false);
    }
    showBody(true);
}

// --- It dies ---

void Combatant::dead(ClientProxy*, bool immediate, bool blowaway) {
    // The first death counts; later calls do not start the fall again. The routine is kept in
    // dying_ so that a revival can break it off.
    if (isDead_) return;
    letGo();
    dying_ = startForLife(doDead(immediate, blowaway));
}

// In open fields there would soon be too many bodies. Only the player's own stays.
bool Combatant::leavesNoBody() const {
    return worldProxy_->world().isField() && !isUser();
}

// Plays its fall. False when it has no animation for that.
static bool playFall(Character& body, bool blowaway) {
    // A unit that is blown away but has no "die2" falls with "die1".
    const char* const fall = blowaway && body.HasSequence("die2") ? "die2" : "die1";
    body.StartSequence(fall, 100);
    body.idleSeq.clear();                                                         // it stays as it fell
    return body.hasBody() ? body.getAniLength(fall) > 0 : body.HasSequence(fall); // it may still come
}

Routine Combatant::doDead(bool immediate, bool blowaway) {
    auto* const speech = object()->get<CombatantChatBalloonTrigger>();
    if (speech && !immediate) speech->onDead();
    stopBeingSheep();
    // Set before the first wait, so that from now on onFrame no longer follows the unit and new
    // states leave the body alone.
    isDead_ = true;
    bool hasFall = false;
    if (Character* const body = character()) {
        body->effectSpawner.destroyAll(EffectSpawner::Stop::Stop);
        stateEffects_.forget();
        setAniMoving(false);
        hasFall = playFall(*body, blowaway);
        removeAliveEffects();
    }
    // Nothing to wait for: the end state is set at once. A body without a fall would be left
    // standing, so it is hidden even where bodies may stay.
    if (immediate || !hasFall) {
        if (character()) character()->rendererGroup.ShowShadow(false);
        if (!hasFall || leavesNoBody()) hide();
        isDeadDone_ = true;
        co_return;
    }
    co_await seconds(BattleConstant::DeadDelay);
    if (!isUser()) {
        selectCombatant(false);
        playRendererEffect("dead");
    }
    if (character()) character()->rendererGroup.ShowShadow(false);
    if (hud_) hud_->setEnabled(false);
    // Fades the name over one second of battle time: with frames of 0.25 the alpha goes 0.75, 0.5,
    // 0.25, 0. hud_ is checked in each round because leaveMonster can clear it between frames.
    for (float alpha = 1; hud_ && alpha > 0; co_await nextFrame()) {
        alpha = std::max(alpha - BattleTime::deltaTime(), 0.0f);
        hud_->setNameAlpha(alpha);
    }
    co_await seconds(1);
    if (leavesNoBody()) hide();
    isDeadDone_ = true;
}

// --- It lives again ---

void Combatant::standUp() {
    // Comes first: a doDead that still waits would otherwise go on and hide the living body.
    stopDying();
    if (Character* const body = character()) {
        body->stopRendererEffect("dead");
        body->StopSequence("", true, EffectSpawner::Stop::Immeidiate);
        body->idleSeq = "idle";
    }
    // reserveDead_ goes too, or the next hit, however light, would end in dead again.
    isDead_ = isDeadDone_ = reserveDead_ = false;
    show();
}
void Combatant::revive(bool inBattle) {
    // Has to come before spawn, whose steps are meant for a unit that is no longer dead. With a
    // delay of 0, spawn in battle shows the body at once.
    standUp();
    if (Monster* const monster = monster_) init(*monster, isMyTeam());
    playRendererEffect("revive");
    spawn(0, inBattle, EtcEffId::appearpc, false);
    MYLOG::Log("Combatant", "revive end " + object()->name);
}

// --- The end ---

void Combatant::destroy() {
    // A second call does nothing. After the first the unit, HUD and balloon have been given up.
    if (std::exchange(destroyed_, true)) return;
    leaveMonster();
    if (vehicle_) vehicle_->destroy();
    selectCombatant(false);
    destroyAppearance();
    for (const auto& [skillType, area] : targetingEffects_) {
        if (area) area->object()->destroy();
    }
    leaveScene();
}
// Also runs when the scene is destroyed while the simulation goes on.
void Combatant::onDestroy() {
    leaveMonster();
}
void Combatant::leaveMonster() {
    Monster* const monster = monster_;
    if (monster && IBattleUI::instance) IBattleUI::instance->removeFromMinimap(*monster);
    // Another combatant may have become the unit's proxy by now, and that link must not be cut.
    if (monster && monster->getProxy<IMonsterProxy>().get() == this) {
        monster->setProxy(nullProxy<IMonsterProxy>());
    }
    // From here on the methods that check monster_ find no unit and leave it alone. A second run,
    // from onDestroy after destroy, finds everything cleared.
    monster_ = {};
    ClearTargetCircle();
    if (hud_) hud_->destroy();
    hud_ = {};
    if (baloon_) baloon_->destroy();
    baloon_ = {};
}

} // namespace game
