#pragma once

#include "client/battle/scenes/DungeonUI.h"
#include "client/field/maps/MinimapMarkPool.h"
#include "client/guild/GuildReturn.h"
#include "client/widgets/timers/BattleTimer.h"

namespace game {

class GuildPvPBattleParam;
class GuildSimpleInfo;
class MinimapWidget;
namespace NetMsg {
class GuildPvPBattle_StateNotify;
}

// Two guilds and a flag: the scores, the time, who has the flag, and how it has ended.
class GuildPvPUI : public DungeonUI {
public:
    Ref<SceneObject> start; // it has begun
    Ref<SceneObject> end, end_win, end_draw, end_lose;
    Ref<Label> victoryTxt, drawTxt;
    Ref<Label> pointTxt; // what the player's guild gets
    Ref<SceneObject> flagCaptured, flagDropped, scored;
    Ref<Label> flagCapturedTxt, scoredTxt;
    Ref<SceneObject> extended; // it goes on, since nobody leads
    Ref<BattleTimer> timer;
    Ref<MinimapWidget> minimap;
    Ref<Label> redScore, blueScore;
    Ref<SceneObject> redScored, blueScored; // who has scored last

    void onEvent(const NetMsg::GuildPvPBattle_StateNotify& notify);             // before its state counts
    void Refresh();                                                             // the scores
    std::shared_ptr<GuildSimpleInfo> getGuildByGuildId(uint64_t guildId) const; // null for none of the two
    void onEntityAdded(Entity& entity);
    void onEntityRemoved(const Entity& entity);

    void init(BattleSimulation& simulation) override;
    void OnExit() override { askToLeave(GuildReturn::toWindow); }
    void onFrame() override;
    COMPONENT

private:
    GuildPvPBattleParam* param() const;      // or none
    void setFlagMarkColor(int32_t teamFlag); // who carries it, -1 for nobody
    void onBattleEnded(int32_t winner, const std::string& name);

    MinimapMarkPool::Mark flagMark_;
};

} // namespace game
