#pragma once

#include <array>

#include "client/battle/scenes/DungeonUI.h"
#include "client/widgets/timers/BattleTimer.h"

namespace game {

class GlobalMobaTeamLevelUpPopUp;
class KillNotices;

namespace NetMsg {
class GlobalMobaKillNotify;
class GlobalMobaMainSyncNotify;
class GlobalMobaTowerDestroyNotify;
class MobaKillNotify;
class MobaTowerDestroyNotify;
} // namespace NetMsg

// What both team arenas show: when the match begins, how long it lasts, who kills whom, and its end. Ticks
// are those of the game.
class TeamArenaUI : public DungeonUI {
public:
    float readyDuration = 3;       // seconds before the beginning from which others may watch
    Ref<SceneObject> ready, start; // while all wait, and when it begins
    Ref<SceneObject> end, end_win, end_lose;
    Ref<BattleTimer> timer;
    Ref<KillNotices> killPopUp;

    void ShowStart(float remainSecsToStart); // in place of an earlier countdown

    // All are on the map, whatever side they are on.
    void onEntityAdded(Entity& entity);
    void onEntityRemoved(Entity& entity);

    void init(BattleSimulation& simulation) override;
    COMPONENT

protected:
    // Until it begins the time stands still. A start tick of -1 is not known yet.
    void showTime(int64_t startTick, int64_t gameTicks, bool isPlaying);

private:
    Routine countDown(float seconds);

    Running countingDown_;
};

class MobaUI : public TeamArenaUI {
public:
    Ref<Label> redScore, blueScore; // what the other side has scored against it

    void Refresh(); // the score
    void onResult(bool win);
    void OnKillNotify(const NetMsg::MobaKillNotify& notify);
    void OnTowerDestroyNotify(const NetMsg::MobaTowerDestroyNotify& notify); // its place is on the map

    void init(BattleSimulation& simulation) override;
    void onFrame() override;
    COMPONENT
};

// A side of the arena between game servers.
class GlobalMobaSideWidget : public Component {
public:
    Ref<Image> guildMark;
    Ref<Label> tmpGuildName, tmpTeamLevel;
    Ref<Slider> gauge, exp; // what its main tower still has, and the way to the team's next level
    COMPONENT
};

class GlobalMobaUI : public TeamArenaUI {
public:
    Ref<GlobalMobaSideWidget> red, blue;
    Ref<SceneObject> end_observer; // for those who watch: who has won
    Ref<Image> end_guildMark;
    Ref<Label> tmpEndGuild;
    Ref<GlobalMobaTeamLevelUpPopUp> teamLevelUpPopup;

    void Refresh(); // the guilds
    void onResult(int32_t winTeamFlag, int32_t myTeamFlag);
    void OnKillNotify(const NetMsg::GlobalMobaKillNotify& notify);
    void OnTowerDestroyNotify(const NetMsg::GlobalMobaTowerDestroyNotify& notify);
    void OnTowerSyncNotify(const NetMsg::GlobalMobaMainSyncNotify& notify);

    void OnExit() override { askToLeave({}, "confirm_exit_globalmoba"); }
    void init(BattleSimulation& simulation) override;
    void onFrame() override;
    COMPONENT

private:
    void showLevels();

    std::array<int32_t, 2> toldLevels_{}; // of the teams, from 0
};

} // namespace game
