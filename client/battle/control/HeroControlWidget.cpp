/*
 * Turns the player's input into orders for the hero and shows his health, mana and level. init
 * binds the widget to a monster and its controller, and clear lets go of them, so the methods
 * check for null before they act. In each frame onFrame refreshes the gauges and passes the
 * direction of stick or keys to HeroController, which does the actual moving. Taps, skills and
 * buttons change the target or the auto play there, and the button's style follows through
 * onAutoActionStateChanged.
 */
#include "client/battle/control/HeroControlWidget.h"

#include "battle/skills/Skill.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/control/huds/NpcChatBalloonTrigger.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/WorldProxy.h"
#include "client/hud/states/CombatantStateHudWidget.h"
#include "client/hud/targets/PickedPlayerHUD.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldData.h"
#include "data/skills/SkillData.h"
#include "engine/device/Input.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(HeroControlWidget, WidgetBase, hpGauge, mpGauge, tmp_level, stateHud, pickHUD, joystick, autoBattle,
         heroSkillBtns)

void HeroControlWidget::onCreate() {
    joystick->onTabCallback = [this] { OnBgClick(); };
    GUIHelper::AddButtonHandler(autoBattle, [this] { toggleAutoBattle(); });
}

void HeroControlWidget::init(Monster& monster, WorldProxy& worldProxy, SkillUseHandler& useHandler,
                             HeroController& heroController) {
    monster_ = &monster;
    worldProxy_ = &worldProxy;
    useHandler_ = &useHandler;
    for (const auto& button : heroSkillBtns) button->init(monster, *this);
    stateHud->init(monster);
    // init may come again with another monster but the same controller; a second listener would
    // then be added for nothing.
    if (std::exchange(heroController_, &heroController) == &heroController) return;
    // Holds the widget by Ref, as the controller may still report when the widget is gone.
    heroController.onAutoActionStateChanged.add([self = Ref(this)](HeroController::AutoActionType action) {
        const bool isOn = action == HeroController::AutoActionType::Battle;
        if (self) self->autoBattle->object()->get<Image>()->style = isOn ? "main" : "button";
    });
}

void HeroControlWidget::clear() {
    joystick->Cancel();
    heroController_ = nullptr;
    useHandler_ = nullptr;
    worldProxy_ = nullptr;
    monster_ = nullptr;
    stateHud->clear();
    pickHUD->close();
}

void HeroControlWidget::onFrame() {
    WidgetBase::onFrame();
    const Combatant* const hero = worldProxy_ ? worldProxy_->hero() : nullptr;
    // Runs before the checks below. Without a hero it passes a place far away, so that no trigger
    // finds him near.
    NpcChatBalloonTrigger::UpdateTriggers(hero ? hero->getPos() : Vector3(-1e8f, 0, -1e8f));
    const Monster* const monster = monster_;
    if (!monster || !heroController_) return;
    hpGauge->setQuietly(monster->getCurHpRatio());
    mpGauge->setQuietly(monster->getCurMpRatio());
    tmp_level->setText(format("Lv {0}", monster->Level()));
    // Also called with a zero direction, which is how the controller learns that the stick was let
    // go.
    heroController_->moveDir(getPadDir(), BattleTime::deltaTime());
}

// --- What the player does ---

Vector3 HeroControlWidget::getPadDir() const {
    // Keys replace the stick on their axis. Of two opposite keys the later line wins: down over
    // up, right over left.
    const auto held = [](Key a, Key b) { return Input::isHeld(a) || Input::isHeld(b); };
    Vector3 dir = joystick->GetInputDirection();
    if (held(Key::w, Key::up)) dir.z = 1;
    if (held(Key::s, Key::down)) dir.z = -1;
    if (held(Key::a, Key::left)) dir.x = -1;
    if (held(Key::d, Key::right)) dir.x = 1;
    // Compares squares, so the dead zone reaches to a length of 0.5: (0.3, 0.3) gives 0.18 and is
    // dropped, (0.4, 0.4) gives 0.32 and counts.
    if (dir.sqrMagnitude() < 0.25f) return {};
    BattleCamera* const camera = BattleCamera::instance();
    // Turns the direction from the screen into the world. A camera angle of 90 leaves it
    // unchanged.
    return camera ? MathHelper::RotateVector(dir, camera->GetDafaultViewConfig().angle - 90) : dir;
}

void HeroControlWidget::OnBgClick() {
    Monster* const hero = monster_;
    if (!hero || hero->IsDead()) return;
    // Must be read before OnPicking, which may change the main target. A first tap on an enemy
    // finds another target here and merely selects; the next finds the same one and attacks.
    const Monster* const before = hero->mainTarget();
    if (!pickHUD->OnPicking()) return;
    Monster* const target = hero->mainTarget(); // the second tap attacks
    heroController_->TargetedAttack = target && target == before && hero->isEnemy(target);
}

// Whether he gets there or not.
void HeroControlWidget::moveTo(const std::string& fieldId, const Vector3& pos, float dist,
                               std::function<void(bool completed)> onFinished) {
    if (!heroController_) return;
    // Auto play ends first, or it could lead him elsewhere during the walk.
    heroController_->ResetAutoAction();
    heroController_->moveTo(fieldId, pos, dist, false, std::move(onFinished));
}

void HeroControlWidget::moveToNpc(ClientProxy& proxy) {
    if (!heroController_) return;
    // Handed to the behaviour instead of being called here, so the behaviour decides when auto
    // play ends.
    const auto stopAutoPlay = [self = Ref(this)] {
        if (self && self->heroController_) self->heroController_->ResetAutoAction();
    };
    // The thing may vanish during the walk, hence the Ref. How the walk ended is not looked at:
    // operateAfterWalk runs in either case.
    const auto arrived = [self = Ref(this), view = Ref(&proxy)](bool) {
        if (self) self->startForLife(self->operateAfterWalk(view));
    };
    heroController_->Behave(std::make_shared<MoveToBehaviour>(WorldProxy::getFieldId(), proxy.getUid(),
                                                              proxy.operateDist(), stopAutoPlay, arrived));
}
Routine HeroControlWidget::operateAfterWalk(Ref<ClientProxy> proxy) {
    // A frame later it shows whether another behaviour has begun; then the hero follows that one
    // and leaves the thing alone.
    co_await nextFrame();
    if (proxy && heroController_ && !HeroController::getBehaviour()) OnOperateByWorldevent(*proxy);
}
void HeroControlWidget::OnOperateByWorldevent(ClientProxy& proxy) {
    Monster* const hero = monster_;
    if (hero && useHandler_) proxy.operate(*hero, *useHandler_, 0, 0);
}

void HeroControlWidget::rideVehicle(bool on) {
    const Monster* const hero = monster_;
    // Getting off is bound to the same conditions as getting on: alive and able to move.
    if (hero && !hero->IsDead() && hero->canMove()) heroController_->rideVehicle(on);
}

void HeroControlWidget::toggleAutoBattle() {
    using Action = HeroController::AutoActionType;
    if (!heroController_) return;
    QuestManager::instance().DeactivateQuest(); // it would take over again
    heroController_->stopOperateAction();
    // Ends a walk that is still under way, which would otherwise compete with auto battle.
    heroController_->Behave(nullptr);
    // Gathers the monster areas of the whole field, so auto battle may wander between them and
    // picks its enemies by their races.
    HeroController::MonsterSpawns spawns;
    for (const auto& each : worldProxy_->fieldData().npcs) {
        if (each->npcType == NpcType::MonsterSpawnArea) spawns.edit().push_back(each);
    }
    // Comes before setAutoAction, so that the areas are in place when auto battle starts. With
    // false he is not tied to one spot.
    heroController_->ApplyAutoBattleMonsterSpawns(std::move(spawns), false);
    // A toggle just for battle: from auto collect it goes to battle, not to none.
    heroController_->setAutoAction(heroController_->AutoAction == Action::Battle ? Action::None
                                                                                 : Action::Battle);
}

bool HeroControlWidget::useSkill(Skill& skill) {
    Monster* const hero = monster_;
    if (!heroController_ || !hero || hero->IsDead()) return false;
    const float maxDist = skill.getData().maxDist;
    SkillTarget on = skill.findSkillTarget(*hero, maxDist, getPadDir());
    // Without a target he aims straight ahead, a little short of the full range: a maxDist of 10
    // gives 9, and a maxDist of 1 gives the least distance, 0.5.
    if (on.IsNone()) on = SkillTarget(hero->getPos() + hero->getDirection() * std::max(maxDist - 1, 0.5f));
    Monster* const enemy = on.getMonster(hero->world);
    // A target that the player already has is kept, even if the skill hits another enemy.
    if (enemy && !hero->mainTarget() && hero->isEnemy(enemy)) hero->SetMainTarget(enemy);
    if (skill.getData().IsDamageSkill()) heroController_->TargetedAttack = true;
    heroController_->SelectSkill(*hero, skill.getSkillType(), on);
    // True says that the skill was passed to the controller, not that it has been used.
    return true;
}

// --- What happens to the hero ---

void HeroControlWidget::stopMove() {
    // A zero direction is the same as a stick let go.
    if (heroController_) heroController_->moveDir({}, 0);
}

void HeroControlWidget::onHeroTakeDamage(Monster* attacker) {
    Monster* const hero = monster_;
    // Strikes back just when idle, so a hit does not break off a walk or a skill.
    if (!heroController_ || !hero || !attacker || hero->IsDead() || !hero->isIdle(true)) return;
    // The attacker becomes the target only if there is none yet; otherwise the hero attacks the
    // one he has.
    if (!hero->mainTarget() && hero->isEnemy(attacker)) hero->SetMainTarget(attacker);
    heroController_->TargetedAttack = true;
}

void HeroControlWidget::onHeroDied() {
    // Cancelled even without a controller, so that a finger still on the stick does not steer him
    // later.
    joystick->Cancel();
    if (!heroController_) return;
    // Both are needed: the first ends the current behaviour, the second the auto play that could
    // begin a new one.
    heroController_->Behave(nullptr);
    heroController_->ResetAutoAction();
}

} // namespace game
