/*
 * Draws a siege from the CastleBattleParam of the running simulation: clocks, towers on the
 * minimap, and the guilds ranked by their towers. Clocks and minimap are brought up to date in
 * every frame, the ranking only through Refresh, which init and the scene param call. onEvent and
 * onResult switch on the news objects and fill in their texts. The param is fetched anew through
 * param() each time and can be null, so the methods check it before they draw.
 */
#include "client/modes/guilds/CastleBattleUI.h"

#include <algorithm>

#include "battle/params/CastleBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/hud/popups/news/KillNews.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/time/GameTime.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/templates/Authored.h"
#include "messages/castle/CastleBattle.h"
#include "state/guild/GuildSimpleInfo.h"

namespace game {

AUTHORED(CastleBattleUI, DungeonUI, start, end, victoryGuildMark, victoryTxt, getPoint_Start,
         getPointTxt_Start, getPoint_Completed, getPointTxt_Completed, timerWait, timerCastleBattle, minimap,
         rows<CastleBattleScoreListItem>(scoreBoardGrid), killPopUp, popupStartPos)
AUTHORED(CastleBattleScoreListItem, Component, rank, guildName, score, icon, guildMark)

static std::string nameOf(const GuildSimpleInfo* guild) {
    // A guild that is missing or has no name is shown as "-", so the callers can pass null.
    return guild && !guild->name.empty() ? guild->name.get() : "-";
}

CastleBattleParam* CastleBattleUI::param() const {
    // Null without a simulation, and also when its param belongs to another kind of battle.
    return simul() ? dynamic_cast<CastleBattleParam*>(simul()->param.get()) : nullptr;
}
const GuildSimpleInfo* CastleBattleUI::guildOf(int32_t teamFlag) const {
    // The param is not checked here: callers make sure of it first, as onEvent and onResult do.
    const auto& guilds = param()->guilds;
    // The flag is an index into the guilds: with four of them 0 to 3 are looked up, while -1 and 4
    // give null. The entry itself may be null too.
    const bool isThere = teamFlag >= 0 && static_cast<std::size_t>(teamFlag) < guilds.size();
    return isThere ? guilds[teamFlag].get() : nullptr;
}

void CastleBattleUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    minimap->init(simulation.world().fieldData, false);
    refreshTimer();
    Refresh();
}
void CastleBattleUI::OnHeroEntered(Entity& entity) {
    minimap->OnEnterHero(true);
    DungeonUI::OnHeroEntered(entity);
}

void CastleBattleUI::onFrame() {
    refreshTimer();
    // CastleBattleSceneParam::onFrame raises the building rates between messages, so the marks
    // have to follow in each frame and not just on Refresh.
    refreshMinimap();
}

// Before it begins the clock of the siege shows how long it will take.
void CastleBattleUI::refreshTimer() {
    const CastleBattleParam* const battle = param();
    if (!battle) return;
    const int64_t now = GameTime::GetGameTick();
    const bool hasBegun = now >= battle->startTick;
    // The parent is switched, so that the title goes away together with the clock.
    timerWait->object()->parent()->setActive(!hasBegun);
    timerWait->SetRemainTime(battle->startTick, now);
    // With a start at 1000 and a limit of 4000, a now of 400 is raised to 1000 and the clock
    // stands at 3000 ticks; at 2500 it has 1500 left.
    timerCastleBattle->SetRemainTime(battle->limitTick, std::max(now, battle->startTick));
}

void CastleBattleUI::Refresh() {
    refreshMinimap();
    refreshScoreBoard();
}
void CastleBattleUI::refreshMinimap() {
    if (!param()) return;
    for (const auto& tower : param()->towerStates) {
        if (tower) minimap->SetTowerState(tower->towerId, tower->teamFlag, tower->buildingRate);
    }
}
void CastleBattleUI::refreshScoreBoard() {
    CastleBattleParam* const battle = param();
    if (!battle) return;
    struct Row {
        std::shared_ptr<GuildSimpleInfo> guild;
        int32_t towers, place, teamFlag;
    };
    std::vector<Row> rows;
    const auto towers = battle->GetScoreCounts();
    for (const auto& guild : battle->guilds) {
        // Relies on GetScoreCounts having an entry for each guild of the list, even one without
        // towers. The place is 0 until the rows are sorted.
        if (guild) rows.push_back({guild, *towers.find(guild->id), 0, battle->getTeamFlag(guild->id)});
    }
    // Stable, so guilds with equally many towers keep their order from the param. They still get
    // different places: counts of 2, 3 and 2 give the places 2, 1 and 3.
    std::ranges::stable_sort(rows, std::ranges::greater(), &Row::towers);
    for (int32_t place = 0; Row & row : rows) row.place = ++place;
    scoreBoardGrid->SetData<CastleBattleScoreListItem>(
        rows, [](const Row& each, CastleBattleScoreListItem& row) {
            row.Set(*each.guild, each.towers, each.place, each.teamFlag);
        });
}

void CastleBattleScoreListItem::Set(const GuildSimpleInfo& guild, int32_t towers, int32_t place,
                                    int32_t teamFlag) {
    const Color color = MonsterTeamFlagType::getColor(teamFlag);
    GUIHelper::setInt(rank, place, true);
    guildName->setText(nameOf(&guild));
    GUIHelper::setInt(score, towers, true);
    guildMark->Set(guild.id, guild.mark);
    // The element type is spelled out because labels and an image are mixed; all are coloured
    // through their base Graphic.
    for (Graphic* const each : std::initializer_list<Graphic*>{guildName, score, icon}) each->color = color;
}

// --- What happens ---

void CastleBattleUI::onEvent(const NetMsg::CastleBattle_StateNotify& notify) {
    using Event = NetMsg::CastleBattle_StateNotify::EventType;
    if (notify.evt == Event::BattleStarted) return start->setActive(true);
    if (notify.evt == Event::PlayerDied) {
        // A death uses both arguments for the popup and needs no param, so it is dealt with before
        // the check below.
        const int32_t points = Data::LoadedTable<GameParameters>().castleBattle.pvpKillPoint;
        return killPopUp->Show(notify.evtArg, notify.evtArg02, popupStartPos, points);
    }
    const bool isBuilt = notify.evt == Event::TowerBuildCompleted;
    // From here on only the two tower events are left, and guildOf can rely on the param.
    if (!param() || (!isBuilt && notify.evt != Event::TowerBuildStarted)) return;
    // For these events evtArg is the id by which the world finds the tower's NPC data. If there is
    // none, the text has an empty tower name.
    const NpcPointData* const tower = simul()->world().findNpcData(notify.evtArg);
    const std::string towerName = tower ? MonsterDescTool::BuildCastleBattleTowerName(tower->id.get()) : "";
    // Both are switched off, not just the one to be shown, so newer news also replaces that of the
    // other kind.
    for (const auto& news : {getPoint_Start, getPoint_Completed}) news->setActive(false);
    (isBuilt ? getPoint_Completed : getPoint_Start)->setActive(true); // for its whole time, also again
    GUIHelper::setFormat(isBuilt ? getPointTxt_Completed : getPointTxt_Start,
                         nameOf(guildOf(notify.teamFlag)), towerName);
}

void CastleBattleUI::onResult(uint64_t winnerGuild) {
    // Null without a param, or when the winner's flag is no index into the guilds. The text then
    // says "-" and the mark is set with 0 for both id and mark.
    const GuildSimpleInfo* const winner = param() ? guildOf(param()->getTeamFlag(winnerGuild)) : nullptr;
    end->setActive(true);
    GUIHelper::setFormat(victoryTxt, nameOf(winner));
    victoryGuildMark->Set(winner ? winner->id : 0, winner ? winner->mark : 0);
}

} // namespace game
