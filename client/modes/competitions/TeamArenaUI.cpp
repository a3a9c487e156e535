/*
 * Drives the countdown, clock, score and result of a team arena. The countdown is a routine
 * started by ShowStart, while the clock is computed anew on each frame from the start tick, so
 * neither depends on the other. MobaUI reads its numbers from the battle's MobaBattleParam and
 * leaves the display as it is when the battle is of another kind. Its score is redrawn on init and
 * on kill and tower messages, not on each frame.
 */
#include "client/modes/competitions/TeamArenaUI.h"

#include <algorithm>

#include "battle/params/MobaBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/hud/MainMenuWindow.h"
#include "client/modes/competitions/KillNotices.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/WindowManager.h"
#include "core/time/GameTime.h"
#include "data/field/kinds/MobaData.h"
#include "engine/templates/Authored.h"
#include "messages/moba/MobaEvents.h"

namespace game {

// A layout may lack tmp_rule, which is marked optional. The code below uses ready, start, the end
// objects, timer and killPopUp without a null check, so these must be set.
AUTHORED(TeamArenaUI, DungeonUI, readyDuration, ready, start, optional(tmp_rule), end, end_win, end_lose,
         timer, killPopUp)
AUTHORED(MobaUI, TeamArenaUI, redScore, blueScore)

// --- What both show ---

void TeamArenaUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    for (SceneObject* const each : {start.get(), end.get()}) each->setActive(false);
}

constexpr float startSeconds = 2; // for which players see that it has begun

void TeamArenaUI::ShowStart(float remainSecsToStart) {
    // The old routine may be stopped halfway with one of its signs still showing, so both are
    // hidden before a new one starts. With 0 seconds or less nothing is started, and both stay
    // hidden.
    countingDown_.stop();
    ready->setActive(false);
    start->setActive(false);
    if (remainSecsToStart > 0) countingDown_ = startForLife(countDown(remainSecsToStart));
}
// With 5 seconds left, ready shows for 5 seconds, then start from second 5 to second 7.
Routine TeamArenaUI::countDown(float secondsLeft) {
    ready->setActive(true);
    co_await seconds(secondsLeft);
    ready->setActive(false);
    start->setActive(true);
    co_await seconds(startSeconds);
    start->setActive(false);
}

void TeamArenaUI::refreshTimer(int64_t startTick, int64_t gameTicks, bool isPlaying) {
    const auto* const field = dynamic_cast<const TeamArenaData*>(&simul()->world().fieldData);
    // The length of the field stands in only if the caller has none. If the field is not a team
    // arena either, -1 goes on to the timer.
    if (gameTicks == -1 && field) gameTicks = field->GetGameDuration();
    const int64_t now = GameTime::GetGameTick();
    const int64_t elapsed = isPlaying && startTick != -1 ? now - startTick : 0;
    // Playing may be reported before the start tick has come. With a start at 1000 and now at 900,
    // elapsed is -100, and the clamp keeps the timer at its full length.
    timer->SetRemainTime(gameTicks, std::max<int64_t>(0, elapsed));
    // Hides the sign even if no countdown is running or it lags behind the game's ticks.
    if (startTick != -1 && now > startTick) ready->setActive(false);
}

// The map in the main menu is drawn anew from the scene's list whenever that menu is shown again.
void TeamArenaUI::onEntityAdded(Entity& entity) {
    // The entity goes to two places: the scene's list, from which the main menu's map is filled
    // later, and the battle interface's minimap, which is updated at once.
    if (BattleScene* const scene = BattleScene::instance()) scene->minimapStore_Entity.Add(&entity, false);
    if (IBattleUI::instance) IBattleUI::instance->addToMinimap(entity);
}
void TeamArenaUI::onEntityRemoved(Entity& entity) {
    if (IBattleUI::instance) IBattleUI::instance->removeFromMinimap(entity);
}

// --- On one server ---

static const MobaBattleParam* mobaOf(const BattleSimulation* simulation) {
    return simulation ? dynamic_cast<const MobaBattleParam*>(simulation->param.get()) : nullptr;
}

void MobaUI::init(BattleSimulation& simulation) {
    TeamArenaUI::init(simulation);
    GUIHelper::setText(tmp_rule, FieldDescTool::buildDungeonDesc("moba"));
    Refresh();
}
void MobaUI::onFrame() {
    const MobaBattleParam* const param = mobaOf(simul());
    if (!param) return;
    refreshTimer(param->startTick, param->gameTime, param->gameState == MobaGameState::Playing);
}

void MobaUI::Refresh() {
    const MobaBattleParam* const param = mobaOf(simul());
    if (!param) return;
    // The scores are crossed on purpose: with 3 points for blue and 1 for red, redScore reads 3
    // and blueScore reads 1.
    GUIHelper::setInt(redScore, param->blueTeamScore, true);
    GUIHelper::setInt(blueScore, param->redTeamScore, true);
}
void MobaUI::onResult(bool win) {
    end->setActive(true);
    end_win->setActive(win);
    end_lose->setActive(!win);
}
void MobaUI::OnKillNotify(const NetMsg::MobaKillNotify& notify) {
    killPopUp->Show(notify.killerId, notify.victimId);
    Refresh();
}

void MobaUI::OnTowerDestroyNotify(const NetMsg::MobaTowerDestroyNotify& notify) {
    // The menu may not exist at this moment. Then only the map mark is left out, and the score is
    // still redrawn.
    if (MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false))
        menu->minimap->SetTowerState(notify.towerId, notify.towerTeamFlag, 0);
    Refresh();
}

} // namespace game
