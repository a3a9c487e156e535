// How a combatant is made and what it looks like.
#include "client/battle/view/Combatant.h"

#include "battle/skills/Skill.h"
#include "client/app/options/OptionManager.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/huds/CombatantChatBalloonTrigger.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/huds/HUDVisibleManager.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/BattleHooks.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/Vehicle.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/indicators/PathIndicator.h"
#include "client/battle/view/indicators/TargetCircleEffect.h"
#include "client/battle/view/stage/SceneObjectHolder.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/MonsterDescTool.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/log/Logger.h"
#include "data/characters/ChrData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/items/models/PartType.h"
#include "data/pets/VehicleData.h"
#include "data/states/MonsterStateTable.h"
#include "engine/animation/Tween.h"
#include "engine/templates/Templates.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED_RECORD(TweenData, duration, easeType, pathType, wpsList)
AUTHORED(Combatant, Component, tweenData)

Combatant::Combatant() = default;
Combatant::~Combatant() = default;

// Sets worldProxy_ before init(), because init() builds the body through createModel(), which
// reads the scene parameters from it.
Combatant* Combatant::create(Monster& monster, WorldProxy& worldProxy, bool myChr, SceneObject* parent) {
    auto* const made = Templates::make<Combatant>("Misc/Combatant", parent);
    made->worldProxy_ = &worldProxy;
    made->init(monster, myChr);
    return made;
}

// Ends the looks of all states. While the unit was out of sight it may have lost some; those that it still
// has begin anew.
static void stopLooksOfStates(Character& body) {
    for (const MonsterStateData* const each : Data::MonsterStateTable()->GetAll()) {
        if (!each->rendererEffect.empty()) body.stopRendererEffect(each->rendererEffect.get());
    }
}

// Runs for a fresh view and again on a living one, so it must bear repetition: the hud and path
// indicator are made once and kept, the body is refreshed or replaced, and states are added anew.
// When the unit has no info it stops early, with unit, uid and team set but no looks built.
void Combatant::init(Monster& monster, bool myChr) {
    monster_ = &monster;
    uid = monster.getUid();
    setMyTeam(myChr);
    if (!monster.getInfo()) return Logger::Warning("monsterInfo or monster is null");
    object()->name = format("[{0}][{1}]", monster.getInfo()->raceType.ToString(), uid);
    if (isDead_ && !monster.IsDead()) standUp();
    // Target rings refer to a bone of the present body, which createModel() below may delete, so
    // they must be gone before it runs.
    letGo();
    if (Character* const body = character()) {
        stopLooksOfStates(*body);
        if (!monster.isHarvesting()) { // its work may have ended in the same way
            body->RemoveEquipment(PartType::Harvest);
            body->showWeapons(true);
        }
    }
    createModel();
    createAliveEffects();
    stop(monster.getPos()); // new data ends no leap that goes on
    pos_ = stopPos_;
    place(pos_);
    setRot(monster.getRot());
    InvalidateTimeScale();
    if (hud_) {
        hud_->Invalidate();
    } else if (monster.monsterType() != MonsterType::Gate) {
        hud_ = CombatantHud::create(*this);
    }
    CombatantChatBalloonTrigger::AddTo(*this);
    if (myChr && monster.isPlayer() && !pathIndicator_) pathIndicator_ = PathIndicator::create(*this);
    // Walks a copy, so a change to the unit's own list while addState() runs cannot break the
    // loop.
    for (const auto& state : std::vector(monster.getAllState())) addState(*state, false);
    onDotChanged();
}

void Combatant::createModel() {
    Monster& monster = *monster_;
    const RaceType& race = monster.getInfo()->raceType;
    const auto items = worldProxy_->sceneParam->GetOverrideItems(isMyTeam(), monster);
    // Three cases: a body of another race is destroyed here and built anew below, one of the same
    // race gets the current items through Refresh(), and without a body one is created.
    if (character() && character()->chrData.id != race) destroyAppearance();
    if (character()) {
        character()->Refresh(items);
    } else {
        const char* const idle = monster.getActiveSkills().empty() ? "LobbyAni_stand" : "idle";
        setCharacter(Character::create(isMyTeam(), monster.boss(), uid, race, items, object(), idle));
        if (Character* const body = character()) {
            body->SetMoveSeq("move", 30);
            body->onWorn = [this] { onBodyChanged(); };
            // onWorn is set after create() has returned, so a body that was complete by then has
            // not reported through it. Without this call it would get no picking target until its
            // next change.
            if (body->hasBody()) onBodyChanged(); // it was there at once
        }
    }
    // A unit that has fallen or gone is not shown again just because new data arrives.
    if (!isDeadDone_ && !isDisappeared_) showBody(true);
    InvalidateAlpha();
}

void Combatant::SetPathData(std::shared_ptr<const IPathData> pathData) {
    if (pathIndicator_) pathIndicator_->SetPathData(std::move(pathData));
}
std::shared_ptr<const IPathData> Combatant::pathData() const {
    return pathIndicator_ ? pathIndicator_->pathData() : nullptr;
}

// The touch box is measured from the renderers, so it is set again when the body changes. Views on
// the player's own side get none.
void Combatant::onBodyChanged() {
    if (!isMyTeam()) addPickingTarget();
    InvalidateAlpha();
}

// Lets go of what is tied to the body first; setCharacter(nullptr) comes last because it deletes
// the Character.
void Combatant::destroyAppearance() {
    if (CurrentTweener_) CurrentTweener_->stop(); // somebody else gets the body
    stateEffects_.forget();
    aliveEffects_.clear();
    sheepEff_.reset();
    setCharacter(nullptr);
}

const ChrData* Combatant::chrdata() const {
    const Monster* const monster = monster_;
    return monster ? monster->getInfo()->data() : nullptr;
}

// --- Its name ---

std::string Combatant::getName() const {
    // The name is picked in this order: empty without a unit, the spawn's dispName if it has one,
    // the team name of a player, else one built from the unit's info.
    const Monster* const monster = monster_;
    if (!monster) return {};
    const MonsterInfo& info = *monster->getInfo();
    const SpawnInfoData* const spawn =
        info.spawnInfoId.empty() ? nullptr : Data::SpawnInfoTable()->Get(info.spawnInfoId.get());
    if (spawn && !spawn->dispName.empty()) return MonsterDescTool::BuildName(spawn->dispName);
    return monster->isPlayer() ? monster->teamName().get() : MonsterDescTool::BuildName(info);
}
bool Combatant::isUser() const {
    return worldProxy_ && worldProxy_->isHero(uid);
}
// On a mount the height comes from the vehicle's data. Otherwise it is the model's scale times
// hudHeight(): a scale of 1.5 and a height of 2 give 3. The x scale is used for the height, which
// fits evenly scaled models.
Vector3 Combatant::getAddPos() const {
    if (vehicle_) return {0, vehicle_->data().hudHeight, 0};
    return {0, character() ? character()->model->localScale().x * character()->chrData.hudHeight() : 0, 0};
}
Vector3 Combatant::centerPos() const {
    return character() ? character()->model->position() + character()->bodyCenter() : Vector3::zero;
}

// --- Whether it is seen ---

bool Combatant::IsPlayerActive() const {
    const Monster* const monster = monster_;
    if (!monster || (isMyTeam() && monster->isDynamicSpawn())) return true;
    // What is neither player, pet nor dynamic spawn ignores the option. The player's own character
    // does not pass here; showBody() exempts it through isUser().
    if (!monster->isPlayer() && !monster->isPet() && !monster->isDynamicSpawn()) return true;
    return !OptionManager::IsHidePlayer(&worldProxy_->fieldData());
}

void Combatant::showBody(bool show) {
    hasBody_ = show;
    letBeSeen(isUser() || IsPlayerActive());
}
// The argument leaves hasBody_ alone, so a unit without a body to show stays unseen whatever is
// passed. While sheepEff_ exists it is shown in place of the real body.
void Combatant::letBeSeen(bool may) {
    const bool isSeen = may && hasBody_;
    if (character()) character()->showModel(isSeen && !sheepEff_);
    if (sheepEff_) sheepEff_->showModel(isSeen);
    if (vehicle_) vehicle_->showModel(isSeen);
}

void Combatant::InvalidateAlpha() {
    const Monster* const monster = monster_;
    if (isDead_ || isDisappeared_ || !monster || !character()) return;
    const bool isObserver = monster->teamFlag == MonsterTeamFlagType::Observer;
    const bool isInvisible = isObserver || monster->checkState(MonsterStateType::Disappear) ||
                             monster->checkState(MonsterStateType::CheatHide);
    // Under Disappear or CheatHide an own unit is drawn at 0.5 and another's at 0; an Observer is
    // at 0 on either side.
    setAlpha(!isInvisible ? 1 : isMyTeam() && !isObserver ? 0.5f : 0);
    character()->rendererGroup.ShowShadow(!isInvisible);
    character()->ActiveWeaponEffect(!isInvisible);
    // Disappear alone does not count as hidden, so it changes the alpha above without bringing the
    // hud up to date below.
    if (character()->isHidden() == isHidden()) return;
    character()->setHidden(isHidden());
    if (hud_ && HUDVisibleManager::Instance) HUDVisibleManager::Instance->subscribe(hud_); // its name, too
}
void Combatant::setAlpha(float alpha) {
    if (character()) character()->rendererGroup.SetAlpha(alpha);
}
float Combatant::getAlpha() const {
    return character() ? character()->rendererGroup.GetAlpha() : 1;
}
void Combatant::selectCombatant(bool select) {
    if (!character()) return;
    if (select) {
        character()->playRendererEffect("selected", "_HIGHLIGHT_MODE");
    } else {
        character()->stopRendererEffect("selected", "_HIGHLIGHT_MODE");
    }
}

// --- Rings on the ground ---

void Combatant::createTargetCircle() {
    const Monster* const monster = monster_;
    const bool isAlly = monster && monster->teamFlag == worldProxy_->sceneParam->myTeamFlag();
    // An ally is whoever shares the player's team flag, which is a different test from isMyTeam().
    // An AI ally gets the same ring as the user; without a unit the choice falls to "enemy",
    // unless it is the user.
    const bool isMe = isUser() || (isAlly && monster->getInfo()->isAI());
    SceneObject* const circle = addTargetCircle(isMe ? "me" : isAlly ? "player" : "enemy");
    if (circle) circle->get<TargetCircleEffect>()->showAlways = isMe;
}
void Combatant::ShowTargetCircle(bool show) {
    // A missing ring is made even when show is false. The call then goes to everything attached,
    // not just to rings.
    if (!hasTargetCircle()) createTargetCircle();
    for (const Pooled& each : attachedList_) {
        if (each) each->get<IAttached>()->OnShow(show);
    }
}
SceneObject* Combatant::addTargetCircle(const std::string& circleType) {
    const Pooled circle = character() ? BattleResourcePool::allocTargetCircle(circleType) : Pooled();
    if (!circle) return nullptr;
    // Whatever enters this list must carry an IAttached, since ShowTargetCircle() and letGo() call
    // it unchecked. Both skip empty entries.
    attachedList_.push_back(circle);
    circle->get<TargetCircleEffect>()->target = character()->CenterBone();
    if (SceneObjectHolder::Instance) circle->setParent(SceneObjectHolder::Instance->tr);
    circle->setActive(false);
    return circle;
}
bool Combatant::hasTargetCircle() const {
    return std::ranges::any_of(attachedList_,
                               [](const Pooled& each) { return each && each->get<TargetCircleEffect>(); });
}
// Removes rings and entries that are already empty; other attachments stay. Unlike letGo(), it
// hands rings to the pool itself, without OnDisapear().
void Combatant::ClearTargetCircle() {
    std::erase_if(attachedList_, [](Pooled& each) {
        if (each && !each->get<TargetCircleEffect>()) return false;
        BattleResourcePool::poolResource(each);
        return true;
    });
}
void Combatant::letGo() {
    // The list is emptied before the calls, so an OnDisapear() that turns back to this combatant
    // finds nothing attached and cannot disturb the loop.
    for (const Pooled& each : std::exchange(attachedList_, {})) {
        if (each) each->get<IAttached>()->OnDisapear(*this);
    }
}

// --- As one who carries effects ---

float Combatant::radius() const {
    return character() ? character()->radius() : 1;
}
int32_t Combatant::layer() const {
    return character() ? character()->layer() : object()->layer;
}
float Combatant::effectSize() const {
    return character() ? character()->effectSize() : 1;
}
float Combatant::GetTimeRate() const {
    return character() ? character()->GetTimeRate() : 1;
}
bool Combatant::getSpawnArgs(const std::string& attachto, SpawnArgs& args) {
    return character() && character()->getSpawnArgs(attachto, args);
}
void Combatant::playRendererEffect(const std::string& name) {
    if (character()) character()->playRendererEffect(name);
}
void Combatant::stopRendererEffect(const std::string& name) {
    if (character()) character()->stopRendererEffect(name);
}
bool Combatant::isHidden() const {
    const Monster* const monster = monster_;
    return monster && (monster->teamFlag == MonsterTeamFlagType::Observer ||
                       monster->checkState(MonsterStateType::CheatHide));
}
bool Combatant::getEffectTargetPos(const std::string& targetPivot, Vector3& pos) const {
    return character() && character()->getEffectTargetPos(targetPivot, pos);
}

// --- As a shooter ---

bool Combatant::shootsForMyTeam() const {
    // A boss counts as well, whichever side it is on.
    return isMyTeam() || (monster_ && monster_->boss());
}
SceneObject* Combatant::rightHandBone() const {
    SceneObject* const hand = character() ? character()->rightHandBone() : nullptr;
    return hand ? hand : object();
}
Quaternion Combatant::rotation() const {
    return character() ? character()->getRotation() : object()->rotation();
}

// --- As something to touch ---

void Combatant::addPickingTarget() {
    if (!character()) return;
    SceneObject& model = *character()->model;
    Bounds box = character()->rendererGroup.CalcBoundBox();
    box.center -= model.position();
    // When the renderers have no extent, the box comes from the data: a height of 2 and a radius
    // of 0.5 give center (0, 1, 0) and extents (0.5, 1, 0.5). Extents are half sizes, hence the
    // doubling below to (1, 2, 1).
    if (box.extents == Vector3::zero) {
        const float height = character()->chrData.hudHeight(), radius = character()->radius();
        box = {{0, height / 2, 0}, {radius, height / 2, radius}};
    }
    PickingTarget::AddTo(model, box.center, box.extents * 2, *this);
}
std::string Combatant::getTagName() const {
    return format("Lv.{0} {1}", monster_ ? monster_->Level() : 0, getName());
}
PickingTarget::TargetType Combatant::getTargetType() const {
    return monster_ && monster_->isPlayer() ? PickingTarget::TargetType::Player
                                            : PickingTarget::TargetType::NPC;
}
bool Combatant::isValid() const {
    return monster_ && !monster_->isInvalidTarget();
}
void Combatant::onClick() {
    // The hook can take the tap for itself by returning true, and then no target is set here.
    // Otherwise this unit becomes the hero's main target, provided there are a hero and a battle
    // UI with a handler.
    if (monster_ && BattleHooks::takesTap && BattleHooks::takesTap(*monster_)) return;
    Monster* const hero = CurrentBattle::hero();
    SkillUseHandler* const handler = IBattleUI::instance ? IBattleUI::instance->skillUseHandler() : nullptr;
    if (hero && handler) handler->SetMainTarget(*hero, monster_);
}

} // namespace game
