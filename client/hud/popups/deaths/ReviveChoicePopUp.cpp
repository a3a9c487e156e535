/*
 * Offers the places where the hero can revive and carries out the choice, made by a button or by
 * the end of the countdown. Show decides which buttons fit: a field offers its arrival point and
 * revival on the spot, elsewhere there is the way out, and a field that is too hard adds a
 * recommended one. Revival for crystals first asks about the price, then compares the player's
 * crystals with it, and only then asks the server. The other choices go through OnRevive, except
 * for plainly leaving a dungeon, which sends no revive request from here.
 */
#include "client/hud/popups/deaths/ReviveChoicePopUp.h"

#include <utility>

#include "battle/monsters/Monster.h"
#include "client/assets/text/LabelLocalFormat.h"
#include "client/battle/control/quests/AutoDailyQuest.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/WorldProxy.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/HeroNews.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldData.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/SettingsTable.h"

namespace game {

AUTHORED(ReviveChoicePopUp, RevivePopUp, btnStartRevive, btnImmediateRevive, optional(reviveCostUI),
         btnReviveInField, optional(btnReviveRecommendedField))
AUTHORED(DieQuestDungeonPopUp, ReviveChoicePopUp, NPC_dead, PC_dead)

static int32_t priceHere() {
    return Data::LoadedTable<SettingsTable>().crystalToReviveHere;
}
static bool isInQuestDungeon() {
    const FieldData* const field = CurrentBattle::getFieldData();
    return field && field->isQuestDungeon();
}
static void leaveDungeon(bool moveToRecommendedField) {
    // The hero is handed on to the scene change, so without him nothing happens.
    Monster* const hero = CurrentBattle::hero();
    if (!hero) return;
    FieldBattleSceneParam::LeaveQuestDungeon(
        "", *hero, [=] { TutorialMgr::onQuestDungeonFailed(moveToRecommendedField); });
}

// Whether its monsters are far stronger than he is.
static bool isFieldTooHard(const Monster& hero) {
    if (ContentLocks::get().isLock(ContentLockType::MoveToRecommendedFieldAfterRevive, true)) return false;
    const int32_t strongest = AutoDailyQuest::GetCurrentFieldGroupIdMax(!isInQuestDungeon());
    const int32_t gap = Data::LoadedTable<GameParameters>().levelAndgroupIdIntervalToGoRecommendedField;
    // With an interval of 10 and a strongest group of 45, a hero of level 35 is sent on, since 45
    // - 35 reaches 10; one of level 36 is not.
    return strongest - hero.Level() >= gap;
}

void ReviveChoicePopUp::onCreate() {
    // A new death starts without the mark, which otherwise lasts through every Show.
    listen(heroNews.dies, [this] { killedByPlayer_ = false; });
    onClick(btnStartRevive, [this] { OnRevive(); });
    onClick(btnImmediateRevive, [this] { processImmediateRevive(); });
    onClick(btnReviveRecommendedField, [this] { OnReviveAndMoveRecommendedField(); });
    onClick(btnReviveInField, [this] {
        leaveDungeon(false);
        DoClose();
    });
}

void ReviveChoicePopUp::Show() {
    Monster* const hero = CurrentBattle::hero();
    const bool isInField = CurrentBattle::isInField();
    immediateRevive_ = false;
    // The hero's flag is cleared as it is read. A second Show for the same death finds it false,
    // and killedByPlayer_ still knows.
    if (hero && std::exchange(hero->killedByPlayer, false)) killedByPlayer_ = true;
    goRecommendedField_ = hero && isFieldTooHard(*hero) && !killedByPlayer_; // players are no reason to leave
    GUIHelper::setInt(reviveCostUI, priceHere());
    // Stays hidden until SetRemainTime starts a countdown.
    EngineHelper::setActive(formatter, false);
    EngineHelper::setActive(btnReviveInField, !isInField);
    EngineHelper::setActive(btnStartRevive, isInField);
    EngineHelper::setActive(btnImmediateRevive, isInField && mayReviveImmediately());
    EngineHelper::setActive(btnReviveRecommendedField,
                            goRecommendedField_ && (isInField || isInQuestDungeon()));
    RevivePopUp::Show();
}

// Takes back its question about the price: the hero lives, or is elsewhere after a lost connection.
void ReviveChoicePopUp::onDisable() {
    if (question_) MessageWindow::CloseWnd();
    RevivePopUp::onDisable();
}

void DieQuestDungeonPopUp::Show(Monster& deadMonster) {
    const WorldProxy* const world = WorldProxy::instance();
    // Without a world the fallen one counts as somebody other than the hero.
    const bool isPlayerDie = world && world->isHero(&deadMonster);
    PC_dead->object()->setActive(isPlayerDie);
    NPC_dead->object()->setActive(!isPlayerDie);
    if (!isPlayerDie) GUIHelper::setFormat(NPC_dead, MonsterDescTool::BuildName(deadMonster));
    Show();
}

// --- By itself ---

void ReviveChoicePopUp::reviveByItself() {
    // Does nothing when revival for crystals is already under way, so that no second, ordinary
    // request follows it.
    if (!immediateRevive_) goRecommendedField_ ? OnReviveAndMoveRecommendedField() : OnRevive();
}
void ReviveChoicePopUp::showRemainTime(int32_t sec) {
    const char* const key = goRecommendedField_ ? "diepopup.txt (2)" : "diepopup.txt (1)";
    GUIHelper::setText(formatter, textOf("MainUI", key, {sec}));
}
void ReviveChoicePopUp::onUnanswered() {
    // Cleared before the base class restarts the countdown, whose end would otherwise do nothing
    // in reviveByItself.
    immediateRevive_ = false;
    RevivePopUp::onUnanswered();
}

// --- By the player ---

void ReviveChoicePopUp::OnRevive() {
    // While an answer is awaited the choice is kept too, so a countdown started after a failure
    // still leads to the same place.
    if (waitReviveReponse()) return;
    RevivePopUp::OnRevive();
    goRecommendedField_ = false; // should he be asked again, he stays with his choice
}

void ReviveChoicePopUp::OnReviveAndMoveRecommendedField() {
    // Asked once, before leaving, so that both steps below go by the same answer even if leaving
    // changes the field.
    const bool leaves = isInQuestDungeon();
    if (leaves) leaveDungeon(true);
    OnRevive();
    if (leaves) DoClose();
}

void ReviveChoicePopUp::processImmediateRevive() {
    // The countdown must not revive him elsewhere while he reads the question. It is not resumed
    // when he says no; he then has to press a button.
    stopCountdown();
    EngineHelper::setActive(formatter, false);
    if (waitReviveReponse()) return;
    const auto answered = [self = Ref(this)](MessageWindowResultType answer) {
        // The pop-up may have been closed or destroyed while the question was open.
        if (self && self->isActive() && answer == MessageWindowResultType::Yes) self->onPaid();
    };
    question_ = MessageWindow::ShowYesNo("revivecost.request", answered, {priceHere()});
}

void ReviveChoicePopUp::onPaid() {
    // With a price of 30, a player with exactly 30 crystals goes on, and one with 29 is asked
    // whether he wants to go to the shop. Nothing is deducted here.
    if (mine().getPoint(RewardType::Crystal) >= priceHere()) {
        immediateRevive_ = true;
        return ask(true);
    }
    const auto answered = [self = Ref(this)](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        // Closes only if the shop could be opened; otherwise the player keeps his choices.
        if (ButtonHandler::DoGoToShop(StoreMenuCategory::Crystal, nullptr) && self) self->DoClose();
    };
    question_ = MessageWindow::ShowYesNo("insufficient_crystal", answered);
}

} // namespace game
