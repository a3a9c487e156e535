/*
 * Drives what the player sees during each kind of dungeon. The init methods run the common
 * DungeonUI part first and then set the starting state from the simulation's field or hide what is
 * not needed yet. Clocks are refreshed in onFrame from a limit kept or looked up by the interface,
 * so a changed limit shows with the next frame. Other methods are called from outside when a
 * stage, a ranking, a lesson or the watched fighter changes.
 */
#include "client/modes/dungeons/DungeonUIs.h"

#include <utility>

#include "battle/params/GlobalFieldBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/scenes/LeaveQuestion.h"
#include "client/battle/view/Combatant.h"
#include "client/ui/windows/Window.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/parameters/GameParameters.h"
#include "messages/dungeons/InfTower.h"

namespace game {

AUTHORED(NormalDungeonUI, DungeonUI)
AUTHORED(DailyDungeonUI, DungeonUI)
AUTHORED(DatingDungeonUI, DungeonUI)
AUTHORED(ExpDungeonUI, DungeonUI, timer, tmp_areaLabel)
AUTHORED(ChaosDungeonUI, DungeonUI, timer)
AUTHORED(BossDungeonUI, DungeonUI, timer, watching, watchingName)
AUTHORED(InfTowerUI, DungeonUI, timer, enterEff, clearEff, tmp_enterStage, tmp_clearStage, tmp_curStage,
         watching, tmp_watching)
AUTHORED(ResourceDungeonUI, DungeonUI, icon_miner, icon_gardener, icon_fishing)
AUTHORED(GlobalFieldUI, DungeonUI, playTimer, damageRankWidget)
AUTHORED(TutorialDungeonUI, DungeonUI, dlg, text)

// --- Experience ---

void ExpDungeonUI::setArea(int32_t area, int32_t areaNum) {
    tmp_areaLabel->setText(format("{0}/{1}", area, areaNum));
}
void ExpDungeonUI::onFrame() {
    showTimeLeft(*timer, GameTime::secToTicks(duration));
}

// --- Chaos ---

void ChaosDungeonUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    const FieldInfoData* const info = Data::FieldInfoTable()->Get(simulation.world().fieldData.id);
    // The field's own duration wins if it is above zero. A field without an entry, or with 0 in
    // it, gets the usual duration from the game parameters.
    const float seconds = info ? info->duration : 0;
    const auto usual = static_cast<float>(Data::GameParameters()->chaosDungeonDefaultDuration);
    durationInTick_ = GameTime::secToTicks(seconds > 0 ? seconds : usual);
}
void ChaosDungeonUI::onFrame() {
    showTimeLeft(*timer, durationInTick_);
}

// --- Boss ---

void BossDungeonUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    watching->setActive(false);
    // The battle begins with the timer hidden, by the same switch that hides it at the end of an
    // area.
    setAreaEnd();
}
void BossDungeonUI::onWatchingChanged(Combatant* combatant) {
    // Null means that nobody is watched. The name then keeps its old text, unseen because its
    // holder is hidden.
    watching->setActive(combatant);
    if (combatant) watchingName->setText(combatant->getName());
}

// --- The infinite tower ---

constexpr float stageSeconds = 3;

static void showStage(PopUpBase& popUp, Label* label, int32_t stage) {
    // The number is written before the pop-up opens, so that it does not appear with that of an
    // earlier stage.
    GUIHelper::setFormat(label, stage);
    popUp.DoShow();
    popUp.Close(stageSeconds);
}

void InfTowerUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    for (SceneObject* const each : {enterEff->object(), clearEff->object(), watching.get()})
        each->setActive(false);
}
void InfTowerUI::SetStageAndLimitTime(float limitTime, int32_t stage) {
    // Only kept here; onFrame hands it to the timer. Until the first call the limit is 0.
    limitTime_ = limitTime;
    GUIHelper::setFormat(tmp_curStage, stage);
}
void InfTowerUI::ShowStageStartEff(int32_t stage) {
    // The lasting stage label moves on together with the pop-up. Clearing a stage leaves it alone,
    // so it names the cleared stage until the next one is announced.
    GUIHelper::setFormat(tmp_curStage, stage);
    showStage(*enterEff, tmp_enterStage, stage);
}
void InfTowerUI::ShowStageClearEff(int32_t stage) {
    showStage(*clearEff, tmp_clearStage, stage);
}
void InfTowerUI::OnExit() {
    // The callback captures nothing, so it does not need this interface to exist when the answer
    // comes.
    LeaveQuestion::ask("confirm_exit_dungeon", [] { NetMsgExtension::Request(NetMsg::InfTower_Exit()); });
}
void InfTowerUI::onWatchingChanged(Combatant* combatant) {
    watching->setActive(combatant);
    if (combatant) tmp_watching->setText(combatant->getName());
}
void InfTowerUI::onFrame() {
    showTimeLeft(*timer, GameTime::secToTicks(limitTime_));
}

// --- Others ---

void ResourceDungeonUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    const auto* const field = dynamic_cast<const ResourceDungeonData*>(&simulation.world().fieldData);
    // In a field of another kind the cast gives null and the job is None, which leaves the three
    // icons off.
    const JobType job = field ? field->job : JobType::None;
    icon_miner->setActive(job == JobType::Mining);
    icon_gardener->setActive(job == JobType::Herbalism);
    icon_fishing->setActive(job == JobType::Fishing);
}

void GlobalFieldUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    damageRankWidget->object()->setActive(false);
}
void GlobalFieldUI::onFrame() {
    // Looked up anew in each frame. Without a simulation, or with a battle of another kind, it is
    // null and the timer is hidden.
    const auto* const param =
        simul() ? dynamic_cast<const GlobalFieldBattleParam*>(simul()->param.get()) : nullptr;
    // A default DateTimeOffset stands for no time limit.
    const bool hasLimit = param && param->limitTimeUtc != DateTimeOffset();
    playTimer->object()->setActive(hasLimit);
    if (!hasLimit) return;
    const uint32_t limit = TimeUtil::ToUSec(param->limitTimeUtc);
    playTimer->SetRemainTimeUntil(limit);
    // The exchange stores the new state and returns the old one, so the way back is taken only in
    // the frame where the limit is reached. The frame before has false and false, this one true
    // and false, later ones true and true. Without the old state, GoBackToField would be called in
    // every frame after the end.
    const bool wasClosed = std::exchange(isClosed_, TimeUtil::Now() >= param->limitTimeUtc);
    if (isClosed_ && !wasClosed) FieldBattleSceneParam::GoBackToField();
}
void GlobalFieldUI::showRanking(const DamageRanks& ranks) {
    // An empty ranking hides the widget again, but is still passed on, so no old ranks are kept
    // for the next showing.
    damageRankWidget->object()->setActive(!ranks.empty());
    damageRankWidget->Set(ranks);
}

void TutorialDungeonUI::SetTutorialText(const std::string& category, const std::string& id) {
    // The box stays open until ClearTutorialText; a further text simply replaces the one in it.
    dlg->setActive(true);
    text->setText(textOf(category, id));
}

} // namespace game
