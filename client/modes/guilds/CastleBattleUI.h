#pragma once

#include "client/battle/scenes/DungeonUI.h"
#include "client/guild/GuildReturn.h"
#include "client/widgets/timers/BattleTimer.h"

namespace game {

class CastleBattleParam;
class GuildMarkWidget;
class GuildSimpleInfo;
class MinimapWidget;
class PvpKillPopUp;
namespace NetMsg {
class CastleBattle_StateNotify;
}

// The siege of a castle: how long it takes, whose the towers are, and how the guilds stand.
class CastleBattleUI : public DungeonUI {
public:
    Ref<SceneObject> start, end; // it has begun; who has won
    Ref<GuildMarkWidget> victoryGuildMark;
    Ref<Label> victoryTxt;
    Ref<SceneObject> getPoint_Start, getPoint_Completed; // a guild builds a tower, or has built it
    Ref<Label> getPointTxt_Start, getPointTxt_Completed;
    Ref<BattleTimer> timerWait; // until it begins; its parent has a title
    Ref<BattleTimer> timerCastleBattle;
    Ref<MinimapWidget> minimap;
    Ref<SmartGrid> scoreBoardGrid;
    Ref<PvpKillPopUp> killPopUp;
    Vector3 popupStartPos; // of that, from its anchors

    void onEvent(const NetMsg::CastleBattle_StateNotify& notify); // before its state counts
    void Refresh();                                               // the towers and the scores
    void onResult(uint64_t winnerGuild);                          // 0 for none

    void init(BattleSimulation& simulation) override;
    void OnExit() override { askToLeave(GuildReturn::toWindow); }
    void OnHeroEntered(Entity& entity) override;
    void onFrame() override;
    COMPONENT

private:
    CastleBattleParam* param() const;                       // or none
    const GuildSimpleInfo* guildOf(int32_t teamFlag) const; // null for none
    void refreshTimer();
    void refreshMinimap();
    void refreshScoreBoard();
};

// A guild of the siege.
class CastleBattleScoreListItem : public Component {
public:
    Ref<Label> rank, guildName, score;
    Ref<Image> icon; // in the colour of its towers
    Ref<GuildMarkWidget> guildMark;

    void Set(const GuildSimpleInfo& guild, int32_t towers, int32_t place, int32_t teamFlag);
    COMPONENT
};

} // namespace game
