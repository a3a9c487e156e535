/*
 * Shows the flag battle: score, clock, news and a minimap of its own. The scores come from the
 * GuildPvPBattleParam; onEvent may change them there, but the labels follow only in Refresh, which
 * the scene param calls after each state message. onFrame chooses which tick the clock runs to.
 * The entity callbacks keep the flag's mark in flagMark_, and the events recolour it as the flag
 * is taken, dropped or scored with.
 */
#include "client/modes/guilds/GuildPvPUI.h"

#include <cstdlib>

#include "battle/entities/Flag.h"
#include "battle/monsters/Monster.h"
#include "battle/params/GuildPvPBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/hud/MainMenuWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/WindowManager.h"
#include "core/text/Format.h"
#include "core/time/GameTime.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/templates/Authored.h"
#include "messages/guildbattles/GuildPvP.h"
#include "state/guild/GuildSimpleInfo.h"

namespace game {

AUTHORED(GuildPvPUI, DungeonUI, start, end, end_win, end_draw, end_lose, victoryTxt, drawTxt, pointTxt,
         flagCaptured, flagCapturedTxt, flagDropped, scored, scoredTxt, extended, timer, minimap, redScore,
         blueScore, redScored, blueScored)

GuildPvPBattleParam* GuildPvPUI::param() const {
    // Null without a simulation or with another battle's param; the methods below check for it.
    return simul() ? dynamic_cast<GuildPvPBattleParam*>(simul()->param.get()) : nullptr;
}

void GuildPvPUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    minimap->init(simulation.world().fieldData, false);
    MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false);
    if (menu) EngineHelper::setActive(menu->minimap->root, true);
    Refresh();
}

void GuildPvPUI::onFrame() {
    const GuildPvPBattleParam* const battle = param();
    if (!battle) return;
    const int64_t now = GameTime::GetGameTick();
    // Extra time needs a draw at the limit. With a limit of 6000 and an extended tick of 7000, a
    // now of 6500 at 2:2 counts down to 7000; once it is 3:2 the limit of 6000 applies again and
    // the sign goes off.
    const bool isExtended = now >= battle->limitTick && battle->redScore == battle->blueScore;
    const int64_t last = isExtended ? battle->extendedTick : battle->limitTick;
    const bool hasBegun = now >= battle->startTick;
    // Before the start the same clock counts down to the start.
    timer->SetRemainTime(hasBegun ? last : battle->startTick, now);
    extended->setActive(hasBegun && isExtended);
}

void GuildPvPUI::Refresh() {
    if (!param()) return;
    GUIHelper::setInt(redScore, param()->redScore, true);
    GUIHelper::setInt(blueScore, param()->blueScore, true);
}

std::shared_ptr<GuildSimpleInfo> GuildPvPUI::getGuildByGuildId(uint64_t guildId) const {
    if (!param()) return nullptr;
    for (const auto& each : param()->guilds) {
        if (each && each->id == guildId) return each;
    }
    return nullptr;
}

// --- The minimap ---

void GuildPvPUI::onEntityAdded(Entity& entity) {
    // The session's team id is compared with the uid, so this is the player's own entity.
    if (entity.getUid() == Session::teamId()) minimap->OnEnterHero(true);
    const auto mark = minimap->AddEntity(entity);
    const auto* const flag = dynamic_cast<const Flag*>(&entity);
    if (!flag) return;
    // Kept so that later events can recolour the mark without searching for the flag.
    flagMark_ = mark;
    // The flag may already be carried when it appears here, so its colour is taken from the holder
    // at once.
    setFlagMarkColor(param() ? param()->getTeamFlag(flag->holder()) : -1);
}
void GuildPvPUI::onEntityRemoved(const Entity& entity) {
    // Let go before the minimap removes it; from then on setFlagMarkColor does nothing.
    if (entity.entityType() == EntityType::Flag) flagMark_ = {};
    minimap->RemoveEntity(entity);
}
void GuildPvPUI::setFlagMarkColor(int32_t teamFlag) {
    if (flagMark_) flagMark_->SetTowerColor(teamFlag, 1);
}

// --- What happens ---

void GuildPvPUI::onEvent(const NetMsg::GuildPvPBattle_StateNotify& notify) {
    using Event = NetMsg::GuildPvPBattle_StateNotify::EventType;
    if (!param()) return;
    // The flag of the team is also its index in the guilds, 0 for red and 1 for blue. On
    // BattleEnded, -1 stands for a draw.
    const int32_t team = param()->getTeamFlag(notify.teamId);
    const auto& guilds = param()->guilds;
    const bool isThere = team >= 0 && static_cast<std::size_t>(team) < guilds.size() && guilds[team];
    const std::string name = isThere && !guilds[team]->name.empty() ? guilds[team]->name.get() : "-";
    // Can be null, for example when the event concerns no flag; the news is shown and the score
    // counted all the same.
    auto* const flag = dynamic_cast<Flag*>(simul()->world().findEntity(notify.flagId));
    switch (notify.evt) {
        case Event::BattleStarted:
            return start->setActive(true);
        case Event::FlagCaptured:
            if (flag) flag->Hold(notify.teamId);
            setFlagMarkColor(team);
            flagCaptured->setActive(true);
            return GUIHelper::setFormat(flagCapturedTxt, name);
        case Event::FlagDropped:
            if (flag) flag->Drop(notify.flagPos);
            // Nobody holds it now, so the mark loses its team colour.
            setFlagMarkColor(-1);
            return flagDropped->setActive(true);
        case Event::Scored:
            // Scoring also puts the flag down, at the position the server names.
            if (flag) flag->Drop(notify.flagPos);
            setFlagMarkColor(-1);
            // Counted at once, for a message that brings no param; the labels change with the
            // Refresh that follows.
            param()->addScore(team);
            scored->setActive(true);
            // Both are set, so that the sign of the other side's last point goes out.
            redScored->setActive(team == 0);
            blueScored->setActive(team == 1);
            return GUIHelper::setFormat(scoredTxt, name);
        case Event::BattleEnded:
            return onBattleEnded(team, name);
        default:
            return;
    }
}

void GuildPvPUI::onBattleEnded(int32_t winner, const std::string& name) {
    const auto& points = Data::GameParameters()->guildPvP;
    const Monster* const hero = CurrentBattle::hero();
    const bool isDraw = winner == -1;
    // Without a hero this is false, and unless it is a draw the battle is shown as lost.
    const bool isWon = !isDraw && hero && hero->teamFlag == winner;
    // News still on the screen would otherwise stand beside the final result.
    for (const auto& news : {flagCaptured, flagDropped, scored}) news->setActive(false);
    end->setActive(true);
    end_win->setActive(isWon);
    end_draw->setActive(isDraw);
    end_lose->setActive(!isWon && !isDraw);
    drawTxt->object()->setActive(isDraw);
    victoryTxt->object()->setActive(!isDraw);
    // Filled in for a draw as well, where its label is hidden.
    GUIHelper::setFormat(victoryTxt, name, points.winner_point);
    const int32_t point = isDraw ? points.draw_point : isWon ? points.winner_point : points.loser_point;
    // The sign is written by hand and the number without it: -10 becomes "-10", 10 becomes "+10"
    // and 0 becomes "+0".
    pointTxt->setText(format(point < 0 ? "-{0}" : "+{0}", std::abs(point)));
}

} // namespace game
