#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "battle/simulation/TimeFrameController.h"
#include "core/log/PerfCounter.h"
#include "data/field/BattleType.h"

namespace game {

class BattleParam;
class BattleSnapshot;
class BattleWorld;
class Cmd;
class Entity;
class EntitySnapshot;
class FieldData;

// One running battle: its world, its clock, and the commands that wait. The host calls update once a frame,
// on one thread:
//
//     BattleSimulation battle(param, field);
//     battle.frameController = std::make_unique<TimeFrameController>(startTick, 1); // or SetSnapshot
//     battle.frameController->start();
//     while (!battle.isGameOver) battle.update(1);
//     battle.end();
class BattleSimulation {
public:
    // Runs at the end of each frame, also while the battle is paused.
    class IHandler {
    public:
        virtual ~IHandler() = default;
        virtual void onAdvance() = 0;
    };

    // The field must outlive the battle. The param may be null. See BattleGrid for what is shared.
    BattleSimulation(std::shared_ptr<BattleParam> param, const FieldData& fieldData,
                     bool useSharedCollision = true, bool useSharedPathFinder = true);
    ~BattleSimulation();

    std::shared_ptr<BattleParam> param;
    std::unique_ptr<TimeFrameController> frameController; // null until the battle has its clock
    bool isGameOver = false;
    int32_t winTeamFlag = -1;

    uint64_t id() const;
    BattleType getBattleType() const;
    BattleWorld& world() const { return *world_; }

    void addHandler(std::shared_ptr<IHandler> handler) { handlers_.push_back(std::move(handler)); }
    // Hands it to its unit, or keeps it here when the world lacks that unit.
    bool addCmd(std::shared_ptr<Cmd> cmd);

    // One frame: the clock, the commands that are due, the world and the handlers. Nothing before the battle
    // has started. An error of a command or handler ends the frame and reaches the caller. testSleep slows
    // each frame down by so many milliseconds.
    void update(float timeScale, int32_t testSleep = 0, PerfCounter& pf = PerfCounter::Null);
    // The clock alone.
    void updateFrameOnly(float timeScale);
    // The world alone.
    void advance(float deltaTime, int64_t now, int32_t testSleep = 0, PerfCounter& pf = PerfCounter::Null);

    bool IsStarted() const;
    int64_t elapsedTicks() const; // of battle time, -1 without a clock
    int64_t calcElapsedTick(int64_t ticks) const;

    // While paused no battle time passes and the world stands still, but commands that are due are still
    // carried out. Ticks are those of the game clock.
    bool isPaused() const;
    // For so many ticks, or without end when negative. The tick at which it ends, or -1.
    int64_t pause(int64_t duration);
    void pauseUntil(int64_t tick) { pauseUntilTick_ = tick; } // 0 runs, below 0 is without end
    int64_t getPauseUntil() const { return pauseUntilTick_; }
    void resume();

    void setResult(int32_t winTeam);
    // Takes the world's winner and tells every entity that the battle is over.
    void end();
    // The simulation is of no use afterwards.
    void destroy();

    // Joining a battle that runs. The one that sends has its clock. The one that joins gets a new clock,
    // whose first frame spans the whole age of the battle, and the commands that wait; their damage throws
    // and changes nothing. The entities are for the host to add: one that is unreadable, or there already, is
    // logged and left out.
    std::shared_ptr<BattleSnapshot> makeSnapshot();
    void SetSnapshot(const BattleSnapshot& snapshot);
    void addEntity(const EntitySnapshot& snapshot, bool spawned);
    std::shared_ptr<Entity> removeEntity(uint64_t uid);
    // Keeps the entities for which it is true out of the world when they come in a snapshot. For all battles;
    // set before they begin.
    static std::function<bool(const Entity&)> filterAddEntity;

private:
    void applyCmds();

    std::unique_ptr<BattleWorld> world_;
    std::vector<std::shared_ptr<Cmd>> cmds_;
    std::vector<std::shared_ptr<IHandler>> handlers_;
    int64_t pauseUntilTick_ = 0;
};

} // namespace game
