/*
 * Shows a match between two guilds: names, marks, tower gauges and levels of both sides, the
 * minimap, kills and the outcome. init sets up what stays; after that data comes in two ways.
 * onFrame reads the timer and the teams' experience from the param, while notifications push
 * kills, tower health, changed guilds and the result. Both sides are handled in the order red,
 * blue, which matches team flags 0 and 1 and the indices of teamExps and toldLevels_. Methods that
 * can run without a param check for it first; showLevels relies on onFrame having done so.
 */
#include "client/modes/competitions/GlobalMobaUI.h"

#include <algorithm>
#include <cmath>

#include "battle/monsters/Monster.h"
#include "battle/params/GlobalMobaBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/hud/MainMenuWindow.h"
#include "client/hud/popups/news/LevelUpPopUp.h"
#include "client/modes/competitions/KillNotices.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/net/session/Session.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/GuildDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/WindowManager.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "engine/templates/Authored.h"
#include "messages/competition/GuildData.h"
#include "messages/global/GlobalMoba.h"

namespace game {

AUTHORED(GlobalMobaSideWidget, Component, guildMark, tmpGuildName, tmpTeamLevel, gauge, exp)
AUTHORED(GlobalMobaUI, TeamArenaUI, red, blue, minimap, end_observer, end_guildMark, tmpEndGuild,
         teamLevelUpPopup)

const GlobalMobaBattleParam* GlobalMobaUI::param() const {
    // Null without a simulation, and also when its param is of another kind.
    return simul() ? dynamic_cast<const GlobalMobaBattleParam*>(simul()->param.get()) : nullptr;
}

void GlobalMobaUI::init(BattleSimulation& simulation) {
    TeamArenaUI::init(simulation);
    tmp_rule->setText(FieldDescTool::buildDungeonDesc("globalmoba"));
    // Full until the first OnTowerSyncNotify brings the real health.
    for (GlobalMobaSideWidget* const side : {red.get(), blue.get()}) side->gauge->setValue(1);
    initMinimap(simulation);
    Refresh();
}

// Hides the parts of the main menu that this battle has no use for.
void GlobalMobaUI::onEnable() {
    if (MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false))
        menu->ActiveUI_PlayerGlobalMoba(false);
}
void GlobalMobaUI::onDisable() {
    if (MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false))
        menu->ActiveUI_PlayerGlobalMoba(true);
}

void GlobalMobaUI::onFrame() {
    if (!param()) return;
    refreshTimer(param()->startTick, param()->gameTimeTick, param()->gameState == MobaGameState::Playing);
    showLevels();
}

// --- The minimap ---

using MarkType = MinimapMark::MarkType;

static MarkType ofSide(int32_t teamFlag, MarkType red, MarkType blue, MarkType neither) {
    if (teamFlag == MonsterTeamFlagType::Red) return red;
    return teamFlag == MonsterTeamFlagType::Blue ? blue : neither;
}

// Picks an entity's mark on the minimap, with None for what should not appear. Towers come first,
// matched by the id of their monster, because the tests below would judge them by team like
// minions.
MarkType GlobalMobaUI::CalcMarkType(Entity& entity, const GlobalMobaBattleParam& param) {
    using enum MarkType;
    for (const auto& turret : param.turrets) {
        const bool isIt = turret && turret->turretMonsterId == entity.getUid() && turret->npcPointData &&
                          turret->npcPointData->npcType == NpcType::MobaTurretPoint;
        if (!isIt) continue;
        const bool isRed = turret->teamFlag == MonsterTeamFlagType::Red;
        // A tower that is not red counts as blue; there is no neutral mark for towers.
        if (turret->isMainTurret) return isRed ? GlobalMoba_MainTower_Red : GlobalMoba_MainTower_Blue;
        return isRed ? GlobalMoba_SubTower_Red : GlobalMoba_SubTower_Blue;
    }
    const Monster* const monster = entity.asMonster();
    if (!monster) return None;
    if (monster->teamFlag == MonsterTeamFlagType::DropBox) return GlobalMoba_Box;
    // A player of neither side gets None and so stays off the map, whereas any other monster of
    // neither side is marked as GlobalMoba_Monster.
    if (monster->isPlayer())
        return ofSide(monster->teamFlag, GlobalMoba_Player_Red, GlobalMoba_Player_Blue, None);
    return ofSide(monster->teamFlag, GlobalMoba_Minion_Red, GlobalMoba_Minion_Blue, GlobalMoba_Monster);
}

void GlobalMobaUI::initMinimap(BattleSimulation& simulation) {
    // The menu has a minimap of its own, which would otherwise show beside this one.
    if (MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false))
        EngineHelper::setActive(menu->minimap->root, false);
    minimap->InitGlobalMoba(isForObserver);
    // Shown just when init reports that it could set up the map for this field.
    minimap->object()->setActive(minimap->init(simulation.world().fieldData, false));
}

void GlobalMobaUI::onEntityAdded(Entity& entity) {
    if (!param()) return;
    // The player's own hero goes in by a way of its own and gets no mark from CalcMarkType. For a
    // spectator his own id has no such meaning, so the entity is treated like the others.
    if (entity.getUid() == Session::teamId() && !isForObserver) return minimap->OnEnterHero(true);
    const MarkType type = CalcMarkType(entity, *param());
    if (type != MarkType::None) minimap->AddEntity(entity, type);
}
void GlobalMobaUI::onEntityRemoved(Entity& entity) {
    // Asked before the entity is taken off the map below. When it answers true, the spectator's
    // camera is set free, as what it followed may be gone.
    if (isForObserver && minimap->RemoveEntity_Observer(entity))
        ObserverManager::Instance->FreeMoveCamera(true);
    minimap->RemoveEntity(entity);
}
void GlobalMobaUI::SelectHero_Observer(Entity* entity) {
    if (!isForObserver) return;
    // A null entity is passed on with None, so a selection can also be cleared.
    const bool isKnown = entity && param();
    minimap->SelectHero_Observer(entity, isKnown ? CalcMarkType(*entity, *param()) : MarkType::None);
}

// --- Both sides ---

static void SetGuildInfo(GlobalMobaSideWidget& side, const NetMsg::Competition::GuildData* guild) {
    // Leaves the name and mark already shown, so a param without the guild does not blank them.
    if (!guild) return;
    side.tmpGuildName->setText(guild->guildName);
    GuildDescTool::SetGuildMark(side.guildMark, guild->markIndex);
}
void GlobalMobaUI::Refresh() {
    if (!param()) return;
    SetGuildInfo(*red, param()->redTeamGuild.get());
    SetGuildInfo(*blue, param()->blueTeamGuild.get());
    // The gauges show the main towers. A field without any hides them.
    const auto isMain = [](const auto& turret) { return turret && turret->isMainTurret; };
    const bool hasTowers = std::ranges::any_of(param()->turrets, isMain);
    for (GlobalMobaSideWidget* const side : {red.get(), blue.get()})
        side->gauge->object()->setActive(hasTowers);
}

static float rateOf(float part, float whole) {
    // A whole of 0 gives infinity or NaN, which counts as full: 5 of 0 and 0 of 0 both give 1.
    // Finite results are clamped, so 30 of 120 gives 0.25 and 150 of 100 gives 1.
    const float rate = part / whole;
    return std::isfinite(rate) ? std::clamp(rate, 0.0f, 1.0f) : 1;
}

void GlobalMobaUI::showLevels() {
    const auto& exps = param()->teamExps;
    const auto* const field = dynamic_cast<const GlobalMobaData*>(&simul()->world().fieldData);
    if (!field) return;
    int32_t team = 0;
    for (GlobalMobaSideWidget* const side : {red.get(), blue.get()}) {
        // The list may be shorter than two; a side without an entry counts as having no
        // experience.
        const float exp = team < std::ssize(exps) ? exps[static_cast<std::size_t>(team)] : 0;
        const int32_t level = field->GetTeamLevel(exp);
        for (Component* const each :
             {static_cast<Component*>(side->tmpTeamLevel), static_cast<Component*>(side->exp)})
            each->object()->setActive(level >= 0);
        GUIHelper::setFormat(side->tmpTeamLevel, level + 1);
        side->exp->setValue(rateOf(field->GetCurrentLevelExp(exp), field->GetNeededExp(level)));
        // The flag moves on with the loop, 0 for red and 1 for blue, so it must be raised once per
        // side.
        CheckShowTeamLevelUpPopup(team++, level);
    }
}

// Tells a new level of a side, each only once.
void GlobalMobaUI::CheckShowTeamLevelUpPopup(int32_t teamFlag, int32_t level) {
    // Holds the highest level told for the side, and it just rises. A jump from 2 to 4 between two
    // frames gives one popup, and a later fall to 3 and return to 4 gives none.
    int32_t& told = toldLevels_[static_cast<std::size_t>(teamFlag)];
    if (level <= told) return;
    told = level;
    ShowTeamLevelUpPopup(teamFlag);
}
void GlobalMobaUI::ShowTeamLevelUpPopup(int32_t teamFlag) {
    const auto& guild = teamFlag == 0 ? param()->redTeamGuild : param()->blueTeamGuild;
    // Without a guild the popup still appears, with mark 0.
    teamLevelUpPopup->Show(guild ? guild->markIndex : 0);
}

// --- What happens ---

void GlobalMobaUI::onResult(int32_t winTeamFlag, int32_t myTeamFlag) {
    // Exactly one of the three banners is turned on, and the other two are turned off. A spectator
    // gets his own, whoever wins; with winner 0, side 0 sees end_win and side 1 end_lose.
    const bool watches = myTeamFlag == -1;
    end_observer->setActive(watches);
    end_win->setActive(!watches && winTeamFlag == myTeamFlag);
    end_lose->setActive(!watches && winTeamFlag != myTeamFlag);
    end->setActive(true);
    if (!param()) return;
    const auto& winner = winTeamFlag == 0 ? param()->redTeamGuild : param()->blueTeamGuild;
    // The banner is already up by now, so without a param or a winning guild just its name and
    // mark are left out.
    if (!winner) return;
    GuildDescTool::SetGuildMark(end_guildMark, winner->markIndex);
    GUIHelper::setFormat(tmpEndGuild, winner->guildName);
}
void GlobalMobaUI::OnKillNotify(const NetMsg::GlobalMobaKillNotify& notify) {
    killPopUp->Show(notify.killerId, notify.victimId);
}
void GlobalMobaUI::OnTowerDestroyNotify(const NetMsg::GlobalMobaTowerDestroyNotify& notify) {
    // Shares the popup with kills: the tower's id stands where a victim's would.
    killPopUp->Show(notify.killerId, notify.towerId);
}
void GlobalMobaUI::OnTowerSyncNotify(const NetMsg::GlobalMobaMainSyncNotify& notify) {
    red->gauge->setValue(rateOf(notify.curRedMainTowerHP, notify.maxRedMainTowerHP));
    blue->gauge->setValue(rateOf(notify.curBlueMainTowerHP, notify.maxBlueMainTowerHP));
}

} // namespace game
