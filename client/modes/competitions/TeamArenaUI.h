#pragma once

#include "client/battle/scenes/DungeonUI.h"
#include "client/widgets/timers/BattleTimer.h"

namespace game {

class KillNotices;

namespace NetMsg {
class MobaKillNotify;
class MobaTowerDestroyNotify;
} // namespace NetMsg

// What both team arenas show: when the match begins, how long it lasts, who kills whom, and its end. Ticks
// are those of the game.
class TeamArenaUI : public DungeonUI {
public:
    float readyDuration = 3;       // seconds before the beginning from which others may watch
    Ref<SceneObject> ready, start; // while all wait, and when it begins
    Ref<Label> tmp_rule;           // how to win
    Ref<SceneObject> end, end_win, end_lose;
    Ref<BattleTimer> timer;
    Ref<KillNotices> killPopUp;

    void ShowStart(float remainSecsToStart); // in place of an earlier countdown

    // All are on the map, whatever side they are on.
    virtual void onEntityAdded(Entity& entity);
    virtual void onEntityRemoved(Entity& entity);

    void init(BattleSimulation& simulation) override;
    COMPONENT

protected:
    // Until it begins the time stands still. A start tick of -1 is not known yet, a length of -1 is that of
    // the field.
    void refreshTimer(int64_t startTick, int64_t gameTicks, bool isPlaying);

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

} // namespace game
