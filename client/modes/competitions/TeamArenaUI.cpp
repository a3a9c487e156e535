#include "client/modes/competitions/TeamArenaUI.h"

#include <algorithm>
#include <cmath>

#include "battle/params/GlobalMobaBattleParam.h"
#include "battle/params/MobaBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/IBattleUI.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/hud/MainUI.h"
#include "client/hud/popups/news/LevelUpPopUp.h"
#include "client/modes/competitions/KillNotices.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/texts/GuildDescTool.h"
#include "core/time/GameTime.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "engine/templates/Authored.h"
#include "messages/competition/GuildData.h"
#include "messages/global/GlobalMoba.h"
#include "messages/moba/MobaEvents.h"

namespace game {

AUTHORED(TeamArenaUI, DungeonUI, readyDuration, ready, start, end, end_win, end_lose, timer, killPopUp)
AUTHORED(MobaUI, TeamArenaUI, redScore, blueScore)
AUTHORED(GlobalMobaSideWidget, Component, guildMark, tmpGuildName, tmpTeamLevel, gauge, exp)
AUTHORED(GlobalMobaUI, TeamArenaUI, red, blue, end_observer, end_guildMark, tmpEndGuild, teamLevelUpPopup)

// --- What both show ---

void TeamArenaUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    for (SceneObject* const each : {start.get(), end.get()}) each->setActive(false);
}

constexpr float startSeconds = 2; // for which players see that it has begun

void TeamArenaUI::ShowStart(float remainSecsToStart) {
    countingDown_.stop();
    countingDown_ = Component::start(countDown(remainSecsToStart));
}
Routine TeamArenaUI::countDown(float secondsLeft) {
    ready->setActive(true);
    start->setActive(false);
    co_await seconds(secondsLeft);
    ready->setActive(false);
    start->setActive(true);
    co_await seconds(startSeconds);
    start->setActive(false);
}

void TeamArenaUI::showTime(int64_t startTick, int64_t gameTicks, bool isPlaying) {
    const int64_t now = GameTime::GetGameTick();
    const int64_t elapsed = isPlaying && startTick != -1 ? now - startTick : 0;
    timer->SetRemainTime(gameTicks, std::max<int64_t>(0, elapsed));
    if (startTick != -1 && now > startTick) ready->setActive(false);
}

void TeamArenaUI::onEntityAdded(Entity& entity) {
    if (IBattleUI::instance) IBattleUI::instance->addToMinimap(entity);
}
void TeamArenaUI::onEntityRemoved(Entity& entity) {
    if (IBattleUI::instance) IBattleUI::instance->removeFromMinimap(entity);
}

// A match lasts as long as its field says, unless it has a time of its own.
static int64_t lengthOf(int64_t own, const BattleSimulation& simulation) {
    const auto* const field = dynamic_cast<const TeamArenaData*>(&simulation.world().fieldData);
    return own == -1 && field ? field->GetGameDuration() : own;
}

// --- On one server ---

static const MobaBattleParam* mobaOf(const BattleSimulation* simulation) {
    return simulation ? dynamic_cast<const MobaBattleParam*>(simulation->param.get()) : nullptr;
}

void MobaUI::init(BattleSimulation& simulation) {
    TeamArenaUI::init(simulation);
    Refresh();
}
void MobaUI::onFrame() {
    const MobaBattleParam* const param = mobaOf(simul());
    if (!param) return;
    showTime(param->startTick, lengthOf(param->gameTime, *simul()),
             param->gameState == MobaGameState::Playing);
}

void MobaUI::Refresh() {
    const MobaBattleParam* const param = mobaOf(simul());
    if (!param) return;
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
    MainMenuWindow* const menu = MainUI::instance ? MainUI::instance->mainMenuWindow() : nullptr;
    if (menu) menu->minimap->SetTowerState(notify.towerId, notify.towerTeamFlag, 0);
    Refresh();
}

// --- Between servers ---

static const GlobalMobaBattleParam* globalMobaOf(const BattleSimulation* simulation) {
    return simulation ? dynamic_cast<const GlobalMobaBattleParam*>(simulation->param.get()) : nullptr;
}

void GlobalMobaUI::init(BattleSimulation& simulation) {
    TeamArenaUI::init(simulation);
    for (GlobalMobaSideWidget* const side : {red.get(), blue.get()}) side->gauge->setValue(1);
    Refresh();
}
void GlobalMobaUI::onFrame() {
    const GlobalMobaBattleParam* const param = globalMobaOf(simul());
    if (!param) return;
    showTime(param->startTick, lengthOf(param->gameTimeTick, *simul()),
             param->gameState == MobaGameState::Playing);
    showLevels();
}

static void showGuild(GlobalMobaSideWidget& side, const NetMsg::Competition::GuildData* guild) {
    if (!guild) return;
    side.tmpGuildName->setText(guild->guildName);
    GuildDescTool::SetGuildMark(side.guildMark, guild->markIndex);
}
void GlobalMobaUI::Refresh() {
    const GlobalMobaBattleParam* const param = globalMobaOf(simul());
    if (!param) return;
    showGuild(*red, param->redTeamGuild.get());
    showGuild(*blue, param->blueTeamGuild.get());
}

static float rateOf(float part, float whole) {
    const float rate = part / whole;
    return std::isfinite(rate) ? std::clamp(rate, 0.0f, 1.0f) : 1;
}

void GlobalMobaUI::showLevels() {
    const GlobalMobaBattleParam* const param = globalMobaOf(simul());
    const auto& exps = param->teamExps;
    const auto* const field = dynamic_cast<const GlobalMobaData*>(&simul()->world().fieldData);
    if (!field) return;
    std::size_t team = 0;
    for (GlobalMobaSideWidget* const side : {red.get(), blue.get()}) {
        const float exp = team < exps.size() ? exps[team] : 0;
        const int32_t level = field->GetTeamLevel(exp);
        for (Component* const each :
             {static_cast<Component*>(side->tmpTeamLevel), static_cast<Component*>(side->exp)})
            each->object()->setActive(level >= 0);
        GUIHelper::setFormat(side->tmpTeamLevel, level + 1);
        side->exp->setValue(rateOf(field->GetCurrentLevelExp(exp), field->GetNeededExp(level)));
        if (level > toldLevels_[team]) {
            toldLevels_[team] = level;
            const auto& guild = team == 0 ? param->redTeamGuild : param->blueTeamGuild;
            teamLevelUpPopup->Show(guild ? guild->markIndex : 0);
        }
        ++team;
    }
}

void GlobalMobaUI::onResult(int32_t winTeamFlag, int32_t myTeamFlag) {
    const bool watches = myTeamFlag == -1;
    end_observer->setActive(watches);
    end_win->setActive(!watches && winTeamFlag == myTeamFlag);
    end_lose->setActive(!watches && winTeamFlag != myTeamFlag);
    end->setActive(true);
    const GlobalMobaBattleParam* const param = globalMobaOf(simul());
    const auto winner = !param ? nullptr : winTeamFlag == 0 ? param->redTeamGuild : param->blueTeamGuild;
    if (!winner) return;
    GuildDescTool::SetGuildMark(end_guildMark, winner->markIndex);
    GUIHelper::setFormat(tmpEndGuild, winner->guildName);
}
void GlobalMobaUI::OnKillNotify(const NetMsg::GlobalMobaKillNotify& notify) {
    killPopUp->Show(notify.killerId, notify.victimId);
}
void GlobalMobaUI::OnTowerDestroyNotify(const NetMsg::GlobalMobaTowerDestroyNotify& notify) {
    killPopUp->Show(notify.killerId, notify.towerId);
}
void GlobalMobaUI::OnTowerSyncNotify(const NetMsg::GlobalMobaMainSyncNotify& notify) {
    red->gauge->setValue(rateOf(notify.curRedMainTowerHP, notify.maxRedMainTowerHP));
    blue->gauge->setValue(rateOf(notify.curBlueMainTowerHP, notify.maxBlueMainTowerHP));
}

} // namespace game
