#pragma once

#include "client/battle/scenes/DungeonUI.h"
#include "client/hud/targets/BossTargetHud.h"
#include "client/widgets/timers/BattleTimer.h"

namespace game {

// What the dungeons of quests show: how long they take, and who is to be protected or beaten.

class QuestDungeonUI : public DungeonUI {
public:
    Ref<BattleTimer> timer;

    void startArea(int32_t area); // some have a time limit

    void init(BattleSimulation& simulation) override;
    void onFrame() override;
    COMPONENT

private:
    int64_t timerStartTick_ = 0, timerLimitTicks_ = 0; // of battle time
};

class QuestDungeonDefenseUI : public DungeonUI {
public:
    Ref<BattleTimer> timer;
    Ref<BossTargetHud> vipHud;

    void init(BattleSimulation& simulation) override;
    void onFrame() override;
    COMPONENT

private:
    int64_t totalTicks_ = 0;
};

class QuestDungeonEscortUI : public DungeonUI {
public:
    Ref<BossTargetHud> vipHud;

    void init(BattleSimulation& simulation) override;
    void onFrame() override;
    COMPONENT
};

// The boss has the panel of all bosses.
class QuestDungeonSingleBossUI : public DungeonUI {
public:
    void init(BattleSimulation& simulation) override;
    COMPONENT
};

} // namespace game
