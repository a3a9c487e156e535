// How a battle ends: the hero falls and may live again, or watches others; somebody wins, and the result
// shows.
#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/params/DungeonBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/scenes/KnownResult.h"
#include "client/battle/scenes/LeaveQuestion.h"
#include "client/battle/view/BattleConstant.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/PetProxy.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/stores/MailStock.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/IMainUI.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/math/PlaneGeometry.h"
#include "messages/battle/Deaths.h"

namespace game {

// --- The beginning ---

void BattleSceneParam::hideUntilStart() {
    if (simul_->IsStarted()) return;
    for (const auto& [uid, view] : worldProxy()->combatants()) {
        if (view) view->disappear(0);
    }
}

// --- The hero falls ---

void BattleSceneParam::onHeroDied(Monster& monster, DeathPopUp popUp, const std::string& soundID,
                                  float delaySeconds) {
    if (!worldProxy() || !worldProxy()->isHero(&monster)) return;
    QuestManager::instance().DeactivateQuest();
    if (IBattleUI::instance) IBattleUI::instance->releaseStick();
    showDiePopUp(popUp, monster, soundID, delaySeconds);
}

// The same death may be reported twice.
void BattleSceneParam::showDiePopUp(DeathPopUp popUp, Monster& dead, const std::string& soundID,
                                    float delaySeconds) {
    // diePopUp_ covers the seconds of delay, when no window is there yet, and isDeathShown the
    // time after that. Both must be asked, or a repeated report would play the sound and start the
    // wait again.
    if (diePopUp_ || !IBattleUI::instance || IBattleUI::instance->isDeathShown()) return;
    if (!soundID.empty()) SoundPlayer::PlaySfx(soundID);
    diePopUp_ = C(doShowDiePopUp(popUp, &dead, delaySeconds));
}

// The dead unit is held as a UnitLink, not as a bare pointer, because it may leave the world
// during the delay.
Routine BattleSceneParam::doShowDiePopUp(DeathPopUp popUp, UnitLink dead, float delaySeconds) {
    co_await seconds(delaySeconds);
    // What was true before the wait is asked again: the unit may be gone, alive or about to
    // revive, and the interface may have been closed or may show a death already.
    if (!dead || !dead->IsDead() || dead->isReviving() || !IBattleUI::instance ||
        IBattleUI::instance->isDeathShown())
        co_return;
    if (MessageWindow::isMessageWindowActive()) MessageWindow::CloseWnd();
    IBattleUI::instance->showDeath(popUp, *dead);
}

void BattleSceneParam::checkDeadHero() {
    Monster* const hero = CurrentBattle::hero();
    // Goes through the virtual onMonsterDie, so each kind of battle reacts as if the hero had
    // fallen just now. The 0 stands for an unknown killer.
    if (hero && hero->IsDead()) onMonsterDie(*hero, 0);
}

void BattleSceneParam::onMonsterRevive(Monster& monster) {
    if (!worldProxy() || !worldProxy()->isHero(&monster)) return;
    // A pop-up still in its delay is stopped here, and one that is already open is hidden below.
    diePopUp_.stop();
    if (IBattleUI::instance) {
        IBattleUI::instance->hideDeath();
        IBattleUI::instance->showControls(true);
    }
    if (watching_) {
        setWatching(nullptr);
        // This has to follow setWatching(nullptr), which also takes the camera's target away. In
        // the other order the camera would be left with nobody.
        if (BattleCamera* const camera = BattleCamera::instance()) camera->SetMainTarget(hero());
    }
    if (IMainUI::instance) IMainUI::instance->invalidateMainMenu();
    moveToRecommendedFieldAfterRevive = false;
}

// --- He watches others ---

void BattleSceneParam::hideFallenHero(const Monster& monster) {
    if (!worldProxy() || !worldProxy()->isHero(&monster)) return;
    QuestManager::instance().DeactivateQuest();
    // onMonsterRevive gives the controls back.
    if (IBattleUI::instance) IBattleUI::instance->showControls(false);
}

bool BattleSceneParam::isMainTarget(const Monster& monster) {
    const BattleCamera* const camera = BattleCamera::instance();
    return camera && camera->isMainTarget(&monster);
}

void BattleSceneParam::setWatching(Combatant* combatant) {
    if (BattleCamera* const camera = BattleCamera::instance()) camera->SetMainTarget(combatant);
    // watchOtherPlayer reads this to decide whether somebody new is needed, so a change of target
    // by the camera alone would go unnoticed there.
    watching_ = combatant;
    if (DungeonUI* const ui = getUI()) ui->onWatchingChanged(combatant);
}

void BattleSceneParam::watchNext(const std::function<bool(const Monster&)>& suits) {
    Combatant* next = nullptr;
    // The loop runs to the end, so the last unit that qualifies is taken. Of A, B and C, all on
    // side 0, with B dead, the choice is C. Units without a view are passed over, as the camera
    // could not follow them.
    for (Entity& entity : simul_->world().getEntities()) {
        const Monster* const monster = entity.asMonster();
        if (!monster || monster->teamFlag != 0 || monster->IsDead() || !suits(*monster)) continue;
        if (Combatant* const view = worldProxy()->findCombatant(*monster)) next = view;
    }
    if (next) setWatching(next);
}

Routine BattleSceneParam::watchOtherPlayer(std::function<bool(const Monster&)> suits) {
    co_await seconds(BattleConstant::DeadDelay);
    for (;;) {
        // Asks for isDeadDone and not just for death, so the camera stays with a falling unit
        // until that is over. The check comes once a second and the loop has no end of its own:
        // whoever starts it has to stop it.
        if (!watching_ || watching_->isDeadDone()) watchNext(suits);
        co_await seconds(1);
    }
}

// --- The result ---

Combatant* BattleSceneParam::hero() {
    return WorldProxy::instance() ? WorldProxy::instance()->getHero() : nullptr;
}

void BattleSceneParam::takeReward(const std::shared_ptr<RewardInfo>& reward, bool rewardMailSent,
                                  bool showGetItem) {
    // A reward that was sent by mail is not applied to the session here; the mail status is just
    // fetched anew.
    if (rewardMailSent) return MailStock::refreshMailStatus();
    if (Session::HasInstance()) Session::instance()->applyReward(reward.get(), {.showGetItem = showGetItem});
}

static void hideRisingTexts() {
    SceneObject* const texts = IMainUI::instance ? IMainUI::instance->hudTextRoot() : nullptr;
    if (texts) texts->setActive(false);
}

void BattleSceneParam::endFight() {
    KnownResult::isThere = true; // some battles of guilds show no more than this
    if (Combatant* const view = hero()) view->rideOn({});
    hideRisingTexts();
}

// Whether a fallen hero gets up for the result of such a battle when it is won.
static bool revivesWinner(BattleType type) {
    return type == BattleType::GuildRaid || type == BattleType::BossDungeon || type == BattleType::WorldBoss;
}

void BattleSceneParam::setResult(Combatant* hero, bool win, std::function<void()> callback) {
    KnownResult::isThere = true;
    LeaveQuestion::close();
    if (hero) hero->SetPathData(nullptr);
    const Monster* const monster = hero ? hero->monster() : nullptr;
    // Either sign of death is enough, the simulation's own or the one set for the server's word.
    const bool hasFallen = monster && (monster->IsDead() || monster->isServerDead);
    if (hasFallen && win && revivesWinner(battleType())) {
        // The answer is not awaited. The result goes on at once, and setCombatantPosition revives
        // the view by itself when the stage has a place for the victory.
        NetMsgExtension::Request(NetMsg::Revive());
    }
    C(doSetResult(hero, win, std::move(callback)));
}

// The hero is held by Ref because several waits lie ahead in which his view may be destroyed. A
// null hero is allowed from the start.
Routine BattleSceneParam::doSetResult(Ref<Combatant> hero, bool win, std::function<void()> callback) {
    const auto* const dungeon = dynamic_cast<const DungeonBattleParam*>(battleParam());
    const bool isInField = battleParam()->IsDungeon();
    // The side is read before the first wait, while the hero is most likely still there. Without
    // him the battle's own myTeamFlag decides. On a defeat the winner is the enemy of that side.
    const int32_t mySide = hero && hero->monster() ? hero->monster()->teamFlag : myTeamFlag();
    const int32_t winTeamFlag = win ? mySide : MonsterTeamFlagType::getEnemy(mySide);
    simul_->pause(-1);
    // Where IsDungeon() is true, the timed waits and hideInterface are left out, so the player
    // keeps his interface. The area's end, the pose and the dialogue still take place.
    if (!isInField) co_await seconds(BattleConstant::DeadDelay);
    if (dungeon) {
        // Builds the notice that the server would send, so that the last area closes by the same
        // path as the others. The false tells doEndArea that it did not come from the server.
        NetMsg::AreaEndedNotify notify;
        notify.area = dungeon->curArea;
        notify.winTeamFlag = winTeamFlag;
        co_await endArea(notify, false);
    }
    if (!isInField) co_await seconds(1);
    // Comes after endArea, so doEnd of a derived class finds the last area closed.
    end(winTeamFlag);
    if (!isInField) hideInterface();
    const bool isThere = hero && hero->monster(); // he may have left in this very frame
    if (battleParam()->showVictorySeq() && isThere) pose(*hero, win);
    if (!isInField) co_await seconds(BattleConstant::GameOverDelay);
    if (win && !postDungeonDlg.empty()) co_await playDialog(postDungeonDlg, false); // the main menu is hidden
    // Last of all, so a result window opened by the callback does not cover the pose or the
    // dialogue. It is called after a defeat as well.
    if (callback) callback();
}

void BattleSceneParam::end(int32_t winTeamFlag) {
    simul_->setResult(winTeamFlag);
    doEnd(winTeamFlag);
}

void BattleSceneParam::hideInterface() {
    if (IBattleUI::instance) IBattleUI::instance->setHUD(false);
    if (IMainUI* const ui = IMainUI::instance) {
        ui->hideMainMenu();
        ui->SetChatWindowActive(false);
    }
    hideRisingTexts();
}

// --- The hero before the camera ---

void BattleSceneParam::pose(Combatant& hero, bool win) const {
    if (victory) setCombatantPosition(hero, *victory);
    // Compared by address, so the hero alone stays in the view.
    worldProxy()->destroyAllCombatants([&](const Combatant& each) { return &each != &hero; });
    // A hero without a model gets one now. The pointer is asked for again below because there may
    // still be none.
    if (!hero.character()) hero.createModel();
    hero.setAlpha(1);
    if (Character* const body = hero.character()) {
        body->rendererGroup.ShowShadow(true);
        // The loop for idling is changed before the running sequence is stopped, so the body does
        // not fall back to its ordinary idle one.
        body->idleSeq = win ? "victory_loop" : "defeat_loop";
        body->StopSequence({}, true, EffectSpawner::Stop::Immeidiate);
        body->StartSequence(win ? "victory" : "defeat", 30);
    }
    // setResult does not call endFight, so the hero is also taken off his mount here.
    hero.rideOn({});
}

// An offset for a unit at angle 0, turned along with the hero: at angle 0 the pet stands at pos +
// (-1.2, 0, -1.8), and at other angles it keeps the same place relative to him.
constexpr Vector3 besideHim(-1.2f, 0, -1.8f);

// Moves a combatant and his pet to where they stand for the result.
void BattleSceneParam::setCombatantPosition(Combatant& combatant, SceneObject& place) const {
    const Vector3 pos = place.position();
    // The marker in the scene and a combatant count their angles a quarter turn apart: a marker at
    // 30 degrees makes the hero stand at 120.
    const float angle = place.rotation().eulerAngles().y + 90;
    combatant.revive(true);
    // The simulated monster and its view are both stopped at the new place, so neither goes on
    // with a movement from the fight.
    if (Monster* const monster = combatant.monster()) monster->stopMove(pos);
    combatant.stop(pos);
    combatant.setPos(pos);
    combatant.setRot(angle);
    combatant.ClearTargetCircle();
    PetProxy* const pet = worldProxy()->heroPet();
    // There is one pet to look at, the hero's. For another combatant it stays where it is.
    if (pet && pet->owner() == &combatant)
        pet->standAt(pos + MathHelper::RotateVector(besideHim, angle), angle);
    if (BattleCamera* const camera = BattleCamera::instance()) camera->setVictoryTarget(&place);
}

// --- Its window ---

bool BattleSceneParam::isFreeForResult() {
    const auto* const menu = WindowManager::get("MainMenuWindow", false);
    const auto& open = CloseBtn::getWindowList();
    // An opened main menu is enough, whatever else is open. Otherwise the list must be empty or
    // hold the menu alone. One other window and no menu gives false, and the result waits.
    return (menu && menu->isOpened()) || open.empty() || (open.size() == 1 && open[0] == menu);
}

} // namespace game
