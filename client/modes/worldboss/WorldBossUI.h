#pragma once

#include "client/battle/scenes/DungeonUI.h"
#include "client/widgets/timers/BattleTimer.h"

namespace game {

class DamageRankingWidget;

// The fight against a world boss: when it begins, how long it takes, and who does the most damage.
class WorldBossUI : public DungeonUI {
public:
    Ref<BattleTimer> readyTimer, playTimer;
    Ref<DamageRankingWidget> damageRankWidget;

    void init(BattleSimulation& simulation) override;
    void OnExit() override { askToLeave(entrance(BattleType::WorldBoss), "confirm_exit_worldboss"); }
    void StartGame() override { step_ = Step::Playing; }
    void EndGame() override { step_ = Step::Over; }
    void onFrame() override;
    COMPONENT

private:
    enum class Step : int8_t { Ready, Playing, Over };

    Step step_ = Step::Ready;
    int64_t startTick_ = 0, endTick_ = 0; // of the game
};

} // namespace game
