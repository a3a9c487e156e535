/*
 * Joins the player's controls to his hero: stick, keys, taps and buttons become calls on the hero
 * controller, and the hero's state comes back to gauges, tabs and skill buttons. onCreate wires
 * the controls and the news once. init then hands over hero, world, skill handler and controller,
 * and begin sets up what depends on the field; clear lets go of these four, which stay null until
 * the next init. Events arrive through heroNews, while onFrame steers the hero and watches what
 * has to be compared frame by frame.
 */
#include "client/hud/control/HeroControlWidget.h"

#include <algorithm>
#include <utility>

#include "battle/params/BattleParam.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillManager.h"
#include "client/app/reports/ErrorReportModule.h"
#include "client/battle/control/ClickEffect.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/huds/HPBarWidget.h"
#include "client/battle/huds/NpcChatBalloonTrigger.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/indicators/PathIndicator.h"
#include "client/hud/ExpGainWidget.h"
#include "client/hud/MainUI.h"
#include "client/hud/control/HarvestWidget.h"
#include "client/hud/shortcuts/ShortcutItemWidget.h"
#include "client/hud/states/CombatantStateHudWidget.h"
#include "client/hud/targets/PickedPlayerHUD.h"
#include "client/hud/targets/TargetSelectWidget.h"
#include "client/hud/tutorials/TutorialOverlayWindow.h"
#include "client/inventory/feeding/AutoFeedingWidget.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/HeroNews.h"
#include "client/net/session/Session.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/texts/QuestDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Attention.h"
#include "client/ui/windows/WindowManager.h"
#include "client/widgets/HeroPortraitWidget.h"
#include "client/widgets/marks/ChaoMarkWidget.h"
#include "core/log/Logger.h"
#include "core/math/PlaneGeometry.h"
#include "core/math/ToInteger.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/characters/presets/PresetInfo.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "data/skills/SkillData.h"
#include "data/states/MonsterStateType.h"
#include "engine/device/Input.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Presses.h"
#include "engine/ui/TextInput.h"
#include "messages/pets/Pets.h"
#include "records/units/MonsterInfo.h"
#include "state/companions/MountStrength.h"

namespace game {

// What is not marked optional is used below without a test, so a template has to provide it. A new
// optional member needs a test before use or, like the joystick, a substitute made in onCreate.
AUTHORED(HeroControlWidget, WidgetBase, hpGauge, mpGauge, optional(tmp_mp), optional(expGauge),
         optional(tmp_exp), tmp_level, optional(expGain), vehicle, vehicleDisabled, autoBattle,
         optional(autoCollect), tabPK, peaceMode, skillPresetChange, imgSkillPresetChangeDisabled,
         optional(portrait), optional(chao), heroSkillBtns, optional(shortcutItemWidget), optional(joystick),
         harvest, stateHud, pickHUD, Btn_AutoTarget, optional(autoFeed))

// --- Its hero ---

void HeroControlWidget::onCreate() {
    // From here on there is a stick in any case, which begin, onFrame and onHeroDied rely on.
    if (!joystick) joystick = &SceneObject::create("joystick", object())->need<SingleJoystick>();
    joystick->onTabCallback = [this] { OnBgClick(); };
    joystick->onMovingTapEvent = [] { PathIndicator::SkipRefreshUpdateTime(); };
    // Ties a tab to a method of this widget. A tab that the template lacks is skipped, as can
    // happen with autoCollect.
    const auto onClick = [this](TabMenu* tab, void (HeroControlWidget::*action)()) {
        if (!tab) return;
        tab->callback = [this, action](TabMenu&) {
            (this->*action)();
            Presses::hasWaited(); // else the second tap of a double one would undo it
        };
    };
    onClick(vehicle, &HeroControlWidget::toggleVehicle);
    onClick(autoBattle, &HeroControlWidget::confirmAutoBattle);
    onClick(autoCollect, &HeroControlWidget::confirmAutoCollect);
    onClick(tabPK, &HeroControlWidget::OnPKMode);
    onClick(skillPresetChange, &HeroControlWidget::toggleChangeSkillPreset);
    GUIHelper::AddButtonHandler(vehicleDisabled, [] { Toast::ShowMsg(Toast::Key("vehicle.disabled")); });
    GUIHelper::AddButtonHandler(Btn_AutoTarget, [this] { AutoTargetEnemy(); });
    hearNews();
}

// This is done once and outlasts a change of heroes, so news can come while no hero is set.
// Handlers that need him or his controller test for that.
void HeroControlWidget::hearNews() {
    listen(heroNews.moves, [this] { onMoveStarted(); });
    listen(heroNews.stops, [this] { stopMove(); });
    listen(heroNews.dies, [this] { onHeroDied(); });
    listen(heroNews.hurt, [this](Monster* attacker) { onHeroTakeDamage(attacker); });
    listen(heroNews.skillExecuted,
           [this](const Skill& skill, const SkillTarget& target) { onSkillExecuted(skill, target); });
    listen(heroNews.skillCanceled, [this](const Skill& skill) { onSkillCanceled(skill); });
    listen(heroNews.taskDone, [this] { FinishedQuest(); });
    listen(heroNews.exp, [this](int64_t exp, float rate) {
        // A loss, or a change by nothing, is not announced as a gain.
        if (exp > 0) addExp(exp, rate);
    });
    listen(heroNews.points, [this](RewardType type, int64_t amount) { addPoint(type, amount); });
}

void HeroControlWidget::init(Monster& monster, WorldProxy& worldProxy, SkillUseHandler& useHandler,
                             HeroController& heroController) {
    monster_ = &monster;
    worldProxy_ = &worldProxy;
    useHandler_ = &useHandler;
    stateHud->init(monster);
    // Stores the new controller and compares it with the last one in a single step. begin adds a
    // handler to the controller, so a repeated init with the same one must only refresh, or each
    // change would be heard twice.
    if (std::exchange(heroController_, &heroController) != &heroController) begin(monster);
    refresh();
}

// The game tick from which on the character may change his skill set again.
static int64_t endOfWait(const TeamInfo& team) {
    const int64_t wait = TimeUtil::SecondsToTicks(SkillManager::skillPresetChangeCoolTime);
    const int64_t left = wait - (TimeUtil::Now() - team.skillPresetChangeTime);
    // A wait that is already over would give a negative rest. It counts as 0, so the end is the
    // present tick and a change is allowed at once.
    return GameTime::GetGameTick() + std::max(left, int64_t{0});
}

void HeroControlWidget::begin(Monster& monster) {
    // The handler stays with the controller, which may live longer than this widget; hence the Ref
    // and its test.
    heroController_->onAutoActionStateChanged.add([self = Ref(this)](Action action) {
        if (self) self->OnAutoActionStateChanged(action);
    });
    // The handler hears only of later changes, so the present action is applied by hand.
    // ApplyAutoBattle at the end of this method needs it too, as it compares with the tab.
    OnAutoActionStateChanged(heroController_->AutoAction);
    const FieldData& field = worldProxy_->fieldData();
    tabPK->object()->setActive(field.isPKArea());
    // Exactly one of the two is in sight: the tab where riding is allowed, otherwise the button
    // that tells why not.
    vehicle->object()->setActive(field.isVehicleRidable());
    vehicleDisabled->setActive(!field.isVehicleRidable());
    vehicle->setSelected(monster.isRiding());
    if (const TeamInfo* const team = Session::getTeamInfo()) {
        MountStrength::count(*team, nullptr, TimeUtil::NowTicks()); // nobody has ridden on the way here
        skillPresetChangeCooltimeEndTime_ = endOfWait(*team);       // also of the time before he signed in
    }
    if (shortcutItemWidget) shortcutItemWidget->Init();
    joystick->reset();
    // toggleVehicle takes an active harvest object for work in progress, so one left from before
    // would keep the hero from riding.
    harvest->object()->setActive(false);
    pickHUD->close();
    // Ends an auto battle that was brought along into a field that does not allow it.
    if (!field.IsAutoAttackEnabled()) ApplyAutoBattle(false);
}

// The order matters: the two resets reach the areas and the filter through heroController_, so
// they have to run before it becomes null.
void HeroControlWidget::clear() {
    onBattleEnd();
    resetAutoBattle();
    resetAutoCollect();
    joystick->Cancel();
    heroController_ = nullptr;
    useHandler_ = nullptr;
    worldProxy_ = nullptr;
    monster_ = nullptr;
    stateHud->clear();
    pickHUD->close();
}

uint64_t HeroControlWidget::getMonsterUid() const {
    const Monster* const hero = monster_;
    return hero ? hero->getUid() : 0;
}
const FieldData* HeroControlWidget::fieldData() const {
    return worldProxy_ ? &worldProxy_->fieldData() : nullptr;
}

// Notes that the hero has struck somebody or was struck by him. Null for nobody in particular.
void HeroControlWidget::noteFight(const Monster* opponent) {
    foughtAt_ = FrameLoop::time();
    // Players and pets have a time of their own, because isFighting holds on to them longer and
    // also during auto play.
    if (opponent && (opponent->isPlayer() || opponent->isPet())) foughtOthersAt_ = foughtAt_;
}

// A blow exchanged with a player at second 100 counts until 110, whatever the hero is doing. One
// with a monster counts until 105, and only while he does not play by himself; otherwise a long
// hunt would pass for one long fight.
bool HeroControlWidget::isFighting() const {
    constexpr double pause = 5, pauseOfHunters = 10; // seconds
    const bool playsByHimself = heroController_ && heroController_->AutoAction != Action::None;
    return FrameLoop::time() < foughtOthersAt_ + pauseOfHunters ||
           (!playsByHimself && FrameLoop::time() < foughtAt_ + pause);
}

// --- How he is ---

void HeroControlWidget::refresh() {
    DoInvalidate();
    refreshSkillBtns();
}
void HeroControlWidget::DoInvalidate() {
    setInfo();
    updateExp();
    stateHud->invalidate();
    UpdateAutoFeed(); // the one whom he feeds may be gone
}

void HeroControlWidget::setInfo() {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    const Monster* const hero = monster_;
    // A hero with presetInfo shows the race and level of that preset. For others, and while there
    // is no hero, those of the team are taken.
    const MonsterInfo* const lent = hero && hero->getInfo()->presetInfo ? hero->getInfo().get() : nullptr;
    if (portrait) portrait->Set(lent ? lent->raceType : team->raceType(), true);
    if (chao) chao->Set(team->getChaoGrade());
    GUIHelper::setLevel(tmp_level, lent ? lent->level : team->level());
}

void HeroControlWidget::refreshSkillBtns() {
    if (Monster* const hero = monster_) {
        // Only the buttons need a hero. The switch between the skill sets is brought up to date
        // without him too.
        for (const auto& button : heroSkillBtns) button->init(*hero, *this);
    }
    // The switch looks selected with set 0 and unselected with another one.
    skillPresetChange->setSelected(ShortcutSlotDataMgr::SkillPresetNumber() == 0);
    skillPresetChange->object()->setActive(ShortcutSlotDataMgr::SkillPresetUnlock().first);
}

void HeroControlWidget::updateExp() {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    if (expGauge) expGauge->setQuietly(team->expRate());
    GUIHelper::setPercent(tmp_exp, team->expRate(), 2);
}

void HeroControlWidget::onEnable() {
    joystick->object()->setActive(true);
}
void HeroControlWidget::onDisable() {
    // The stick goes out of sight here and can no longer bring the hero to a stand, so an empty
    // direction is sent for it.
    stopMove();
    if (joystick) joystick->object()->setActive(false);
}

// How much of the time between two changes of the skill set is left, from 0 to 1.
static float leftOfWait(int64_t endTick) {
    // At 20 ticks a second and a wait of 10 seconds, 50 ticks left are 2.5 seconds and give 0.25.
    // An end that has passed counts as 0, so the shade never gets a negative fill.
    const auto ticks = static_cast<double>(std::max(endTick - GameTime::GetGameTick(), int64_t{0}));
    return static_cast<float>(ticks / GameTime::TicksPerSec / SkillManager::skillPresetChangeCoolTime);
}

void HeroControlWidget::onFrame() {
    WidgetBase::onFrame();
    const Combatant* const view = worldProxy_ ? worldProxy_->getHero() : nullptr;
    // Without a hero in sight the triggers get a point far from everything, so that none takes him
    // to be near. It stands before the return below, because it has to happen without a hero too.
    NpcChatBalloonTrigger::UpdateTriggers(view ? view->getPos() : Vector3(-1e8f, 0, -1e8f));
    const Monster* const hero = monster_;
    // The test of the team info also covers followMount and keepPet, which use it without a test
    // of their own.
    if (!hero || !heroController_ || !Session::getTeamInfo()) return;
    updateDeadWindow(*hero);
    updateHpMp(*hero);
    updatePeace(*hero);
    // The strength is brought up to date first, since followMount decides by it whether the mount
    // is tired.
    MountStrength::count(*Session::getTeamInfo(), hero, TimeUtil::NowTicks());
    if (vehicle->selected() != hero->isRiding()) followMount(hero->isRiding());
    imgSkillPresetChangeDisabled->fill = leftOfWait(skillPresetChangeCooltimeEndTime_);
    heroController_->moveDir(getPadDir(), BattleTime::deltaTime());
    keepPet(*hero);
}

// The hero has mounted or dismounted without the player's doing.
void HeroControlWidget::followMount(bool isRiding) {
    vehicle->setSelected(isRiding);
    const TeamInfo& team = *Session::getTeamInfo();
    const auto mount = team.findVehicle(team.team.selectedVehicleId);
    // Only getting off a mount that is too weak to go on is explained; other reasons pass without
    // a message.
    if (!isRiding && mount && !MountStrength::mayBeRidden(*mount)) Toast::ShowMsg(hint("vehicle.tired"));
}

void HeroControlWidget::updateHpMp(const Monster& hero) {
    hpGauge->Set(&hero);
    const float rate = hero.getCurMpRatio(), most = hero.getMaxMp();
    // The gauge and its text are set only after a change. An exact comparison is enough, as it
    // only asks whether these are the same values as in the frame before.
    if (rate == mp_ && most == maxMp_) return;
    mp_ = rate;
    maxMp_ = most;
    mpGauge->setQuietly(rate);
    // The amount is worked out from the rate: 0.25 of at most 400 is shown as 100 of 400.
    GUIHelper::setRate(tmp_mp, toInteger<int64_t>(rate * most), toInteger<int64_t>(most));
}

void HeroControlWidget::updatePeace(const Monster& hero) {
    const bool attacksPlayers = hero.checkState(MonsterStateType::PK);
    // Here the answer to OnPKMode becomes visible: the tab takes over the hero's state once that
    // has changed. Where the field hides the tab it is left alone.
    if (tabPK->object()->activeSelf() && tabPK->selected() != attacksPlayers)
        tabPK->setSelected(attacksPlayers);
    peaceMode->setActive(hero.checkState(MonsterStateType::Peace));
}

// Reports a fault when a hero has been dead in a field for some seconds and no window asks him where to get
// up. While he is offered a lesson, that time does not run.
void HeroControlWidget::updateDeadWindow(const Monster& hero) {
    IBattleUI* const ui = IBattleUI::instance;
    const bool isTaught = MainUI::instance && MainUI::instance->popups->beginnerTutorialPopUp.isActive();
    if (!hero.IsDead() || hero.isReviving() || isTaught) {
        // The time starts anew whenever one of these holds, so only an unbroken stretch of more
        // than 5 seconds counts.
        deadTime_ = 0;
        return;
    }
    deadTime_ += FrameLoop::deltaTime();
    const BattleParam* const battle = CurrentBattle::param();
    if (deadTime_ <= 5 || !battle || !battle->IsField() || !ui || ui->isDeathShown()) return;
    ErrorReportModule::ReportAuto("죽음 버그!", "");
    Logger::Warning(format("죽음 버그! {0}", deadTime_));
    ui->showDeath(DeathPopUp::DieHelp, *monster_);
}

// Calls the pet that the player has chosen when it has been missing for some seconds.
void HeroControlWidget::keepPet(const Monster& hero) {
    constexpr float patience = 3;
    const auto& preset = hero.getInfo()->presetInfo;
    // The pet counts as missing only if one is chosen, the field allows pets, none is there and
    // the hero is not a preset one.
    const bool isMissing = !preset && Session::getTeamInfo()->team.selectedPetId != 0 &&
                           !worldProxy_->heroPet() && worldProxy_->fieldData().petAvailable();
    // A single frame in which nothing is missing sets the time back to 0, so a short gap while the
    // pet appears does not lead to a call.
    petLosingElapsedTime_ = isMissing ? petLosingElapsedTime_ + BattleTime::deltaTime() : 0;
    // The time goes on while the hero is dead, so a pet that has been missing long enough is
    // called in the first frame in which he lives again.
    if (petLosingElapsedTime_ <= patience || hero.IsDead()) return;
    // Starting anew before the request leaves more than 3 seconds between two calls if the pet
    // still does not come.
    petLosingElapsedTime_ = 0;
    NetMsgExtension::Request(NetMsg::RecallPet());
}

// --- What the player does ---

// The direction of the stick or, while they are held, of the keys. Keys do not count while the player types
// or is asked something.
static Vector3 followKeys(const SingleJoystick& joystick) {
    // The order down, up, right, left is what the indices 0 to 3 below stand for.
    constexpr std::pair<Key, Key> keys[] = {
        {Key::s, Key::down}, {Key::w, Key::up}, {Key::d, Key::right}, {Key::a, Key::left}};
    Vector3 stick = joystick.GetInputDirection();
    const auto held = [](const auto& key) { return Input::isHeld(key.first) || Input::isHeld(key.second); };
    const auto cameUp = [](const auto& key) { return Input::cameUp(key.first) || Input::cameUp(key.second); };
    if (TextInput::focused()) return stick;
    // This has to come before the question whether a key is held: after the last one is let go
    // none is, and the release would go unnoticed.
    if (std::ranges::any_of(keys, cameUp)) joystick.onMovingTapEvent();
    if (std::ranges::none_of(keys, held)) return stick;
    if (Attention::isAsked(WindowManager::getOverlay<TutorialOverlayWindow>(false))) return stick;
    // A held key replaces only its own axis; the other keeps what the stick gives. Of two opposite
    // keys the later line wins: s with w gives z = 1, and d with a gives x = -1.
    if (held(keys[0])) stick.z = -1;
    if (held(keys[1])) stick.z = 1;
    if (held(keys[2])) stick.x = 1;
    if (held(keys[3])) stick.x = -1;
    return stick;
}

Vector3 HeroControlWidget::getPadDir() const {
    constexpr float least = 0.5f; // of the stick's way, squared
    const Combatant* const view = worldProxy_ ? worldProxy_->getHero() : nullptr;
    if (!monster_ || (view && view->IsPlayingAnim(Combatant::AnimState::Emotion))) return {};
    Vector3 dir = followKeys(*joystick);
    // The limit is compared with the squared length: a stick pushed to 0.7 gives 0.49 and is
    // ignored, one at 0.8 gives 0.64 and moves the hero.
    if (dir.sqrMagnitude() < least) return {};
    // Two keys at once give (1, 1) with a length of about 1.41. Brought to length 1, a slanting
    // way is no faster than a straight one.
    if (!TextInput::focused()) dir = dir.GetNormalized();
    // Only a real push gets this far, so a light touch of the stick does not end the search for
    // the next target.
    if (heroController_) heroController_->CancelTaskFindNextTarget();
    BattleCamera* const camera = BattleCamera::instance();
    // At a camera angle of 90 the direction stays as it is, at 135 it is turned by 45 degrees.
    // Without a camera it goes out unturned.
    return camera ? MathHelper::RotateVector(dir, camera->GetDafaultViewConfig().angle - 90) : dir;
}

void HeroControlWidget::OnBgClick() {
    Monster* const hero = monster_;
    if (!hero || hero->IsDead()) return;
    // The target is noted before OnPicking, which may change it. Only the comparison of the two
    // tells a second tap from a first.
    const Monster* const before = hero->mainTarget();
    if (!pickHUD->OnPicking()) return groundTapped();
    if (!pickHUD->hasPickedFighter()) return;
    Monster* const target = hero->mainTarget(); // the second tap attacks
    // The first tap on an enemy finds another target in `before` and only selects him; the next
    // one finds the same and sets the attack going. Picking somebody who is no enemy ends it.
    heroController_->TargetedAttack = target && target == before && hero->isEnemy(target);
}

void HeroControlWidget::AutoTargetEnemy() {
    IBattleUI* const ui = IBattleUI::instance;
    // The list of the battle UI goes first, and if it is there its answer stands, even when it has
    // no enemy. The search around the hero serves only without a list.
    if (const auto* const list = ui ? ui->showTargets() : nullptr) return targetFrom(*list);
    const Combatant* const view = worldProxy_ ? worldProxy_->getHero() : nullptr;
    Combatant* const nearest = view ? WorldProxy::findNearestMonster(view->centerPos()) : nullptr;
    auto* const box = nearest ? nearest->object()->getInTree<PickingTarget>() : nullptr;
    if (box) pickHUD->Show({box});
}

// Targets the nearest enemy. Another press, while that is still the target, goes on to the second nearest.
void HeroControlWidget::targetFrom(const TargetSelectWidget& list) {
    Monster* const hero = monster_;
    Monster* target = list.GetNearestEnemy(0);
    if (!hero || !target) return;
    const bool isChosen = target == selectedMonster_ && target == hero->mainTarget();
    if (isChosen) target = list.GetNearestEnemy(1);
    // With A nearest and B second, the first press targets A and remembers him, the next targets B
    // and forgets, and a third starts again with A. If there is no second enemy, the main target
    // stays as it was.
    selectedMonster_ = isChosen ? nullptr : target;
    if (target) useHandler_->SetMainTarget(*hero, target);
}

// `onFinished` is called whether he gets there or not.
void HeroControlWidget::moveTo(const std::string& fieldId, const Vector3& pos, float dist,
                               std::function<void(bool completed)> onFinished) {
    if (!heroController_) return;
    // Auto play is ended before he sets out, as it would otherwise go on directing him on the way.
    heroController_->ResetAutoAction();
    heroController_->moveTo(fieldId, pos, dist, false, std::move(onFinished));
}

void HeroControlWidget::moveToNpc(ClientProxy& proxy) {
    if (!heroController_) return;
    const auto stopAutoPlay = [self = Ref(this)] {
        if (self && self->heroController_) self->heroController_->ResetAutoAction();
    };
    // The result of the walk is not looked at here; operateAfterWalk decides by what the hero is
    // doing then. The target may vanish on the way, so it is held by a Ref that can be tested.
    const auto arrived = [self = Ref(this), view = Ref(&proxy)](bool) {
        if (self) self->startForLife(self->operateAfterWalk(view));
    };
    const float operateDist = proxy.operateDist();
    // A target with an operating distance of 0 has none of its own, and the common one from the
    // battle parameters is taken.
    heroController_->Behave(std::make_shared<MoveToBehaviour>(
        CurrentBattle::getFieldId(), proxy.getUid(),
        operateDist == 0 ? Data::BattleParameter()->NpcMoveToDist2 : operateDist, stopAutoPlay, arrived));
    ClickEffect::show(proxy.getPos());
}
// One frame passes so that the finished walk can be put away. If there is a behaviour after that,
// the hero is busy with something else and the target is not operated.
Routine HeroControlWidget::operateAfterWalk(Ref<ClientProxy> proxy) {
    co_await nextFrame();
    if (proxy && heroController_ && !HeroController::getBehaviour()) OnOperateByWorldevent(*proxy);
}
void HeroControlWidget::OnOperateByWorldevent(ClientProxy& proxy) {
    Monster* const hero = monster_;
    if (hero && useHandler_) proxy.operate(*hero, *useHandler_, 0, 0);
}

bool HeroControlWidget::useSkill(const HeroSkillBtn& btn, const SkillTargetInfo& target) {
    Monster* const hero = monster_;
    if (!heroController_ || !hero || hero->IsDead()) return false;
    const Skill* const skill = hero->findSkill(btn.getSkillType());
    // A damage skill also starts the lasting attack on the target. Other skills leave that as it
    // was, so a heal neither starts nor ends a fight.
    if (skill && skill->getData().IsDamageSkill()) heroController_->TargetedAttack = true;
    // Aiming belongs to one button at a time, so the marks of the others go before this skill is
    // chosen.
    for (const auto& other : heroSkillBtns) {
        if (other != &btn) other->clearTargetingEff();
    }
    heroController_->SelectSkill(*hero, btn.getSkillType(), SkillTarget(target));
    return true;
}

// --- What happens to the hero ---

void HeroControlWidget::addExp(int64_t exp, float rate) {
    if (expGain) expGain->AddExp(exp, rate);
}
void HeroControlWidget::addPoint(RewardType type, int64_t amount) {
    if (expGain) expGain->AddPoint(type, amount);
}
void HeroControlWidget::FinishedQuest() {
    harvest->FinishedQuest();
}

void HeroControlWidget::stopMove() {
    if (heroController_) heroController_->moveDir({}, 0);
}

void HeroControlWidget::onMoveStarted() {
    for (const auto& button : heroSkillBtns) button->onMoveStarted();
}
void HeroControlWidget::onBattleEnd() {
    for (const auto& button : heroSkillBtns) button->onBattleEnd();
}
void HeroControlWidget::onSkillExecuted(const Skill& skill, const SkillTarget& target) {
    const Monster* const hero = monster_;
    // Only a damage skill counts as a blow. The target may have no monster, which noteFight takes
    // as nobody in particular.
    if (hero && skill.getData().IsDamageSkill()) noteFight(target.getMonster(hero->world));
    for (const auto& button : heroSkillBtns) button->onSkillExecuted(skill, target);
}
void HeroControlWidget::onSkillCanceled(const Skill& skill) {
    for (const auto& button : heroSkillBtns) button->onSkillCanceled(skill);
}

void HeroControlWidget::onHeroTakeDamage(Monster* attacker) {
    // Noted before the checks below, since being struck counts as fighting even where the hero
    // does not strike back.
    noteFight(attacker);
    Monster* const hero = monster_;
    if (!heroController_ || !hero || !attacker || hero->IsDead()) return;
    // worldProxy_ is set and cleared together with heroController_, so the test above covers it as
    // well.
    if (!worldProxy_->fieldData().IsAutoCounterAttackEnabled()) return;
    // A hero who is busy is not torn away from it; only an idle one strikes back.
    if (!hero->isIdle(true)) return;
    // A target that he already has is kept. The attacker takes that place only if it is free and
    // he is an enemy.
    if (!hero->mainTarget() && hero->isEnemy(attacker)) hero->SetMainTarget(attacker);
    heroController_->TargetedAttack = true;
}

// Stops what the hero was doing, but unlike clear() keeps him and his controller, as he may get up
// again. The stick is let go even without a controller, so that a finger still on it does not
// steer him later.
void HeroControlWidget::onHeroDied() {
    joystick->Cancel();
    if (!heroController_) return;
    heroController_->Behave(nullptr);
    resetAutoBattle();
    resetAutoCollect();
    heroController_->ResetAutoAction();
}

// Work without a quest passes an empty message, and the widget then names the work itself. A quest
// task for which no text is found shows no progress at all, and what was in sight is hidden as
// unfinished.
void HeroControlWidget::showHarvest(float harvestTime, const Entity& target, int32_t questId,
                                    int32_t taskIdx) {
    const std::string message = questId > 0 ? QuestDescTool::BuildTaskOperateMsg(questId, taskIdx).get() : "";
    if (questId > 0 && message.empty()) return harvest->hide(false, false);
    harvest->show(harvestTime, target, message);
}

} // namespace game
