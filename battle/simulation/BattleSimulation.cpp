/*
 * Drives a battle frame by frame: the clock moves first, then the waiting commands count down by
 * its step, then the world advances by it, and the handlers come last. Without a clock, or before
 * its start, update does nothing. Pausing is held as a tick of the game clock, apart from the
 * battle's own time, and is asked for anew wherever it matters.
 */
#include "battle/simulation/BattleSimulation.h"

#include <thread>

#include "battle/commands/Cmd.h"
#include "battle/entities/Entity.h"
#include "battle/monsters/Monster.h"
#include "battle/params/BattleParam.h"
#include "battle/world/BattleWorld.h"
#include "core/time/GameTime.h"
#include "data/field/FieldData.h"

namespace game {

std::function<bool(const Entity&)> BattleSimulation::filterAddEntity = [](const Entity&) { return false; };

// The argument has been moved from by the time the world is made, so the seed is read through
// this->param. That relies on param being declared before world_. Without a param the seed is 0.
BattleSimulation::BattleSimulation(std::shared_ptr<BattleParam> param, const FieldData& fieldData,
                                   bool useSharedCollision, bool useSharedPathFinder)
    : param(std::move(param)),
      world_(BattleWorld::create(fieldData, this->param ? this->param->seed : 0, useSharedCollision,
                                 useSharedPathFinder)) {}

// Defined here because the unique_ptr needs the complete BattleWorld to delete it, and the header
// only declares that class.
BattleSimulation::~BattleSimulation() = default;

uint64_t BattleSimulation::id() const {
    return param ? param->id : 0;
}

BattleType BattleSimulation::getBattleType() const {
    return world_->fieldData.type;
}

// --- Commands ---

bool BattleSimulation::addCmd(std::shared_ptr<Cmd> cmd) {
    // A uid of 0 names no unit and is not looked up. A command kept here is not handed over if its
    // unit appears later; applyCmds carries it out on the world.
    Monster* const monster = cmd->monsterUid == 0 ? nullptr : world_->findMonster(cmd->monsterUid);
    if (monster) {
        monster->addCmd(std::move(cmd));
    } else {
        cmds_.push_back(std::move(cmd));
    }
    return true;
}

void BattleSimulation::applyCmds() {
    // With 300000 ticks left and frames of 160000, a command drops to 140000, then to -20000 and
    // runs. The index moves on only past one that stays, since erasing pulls the next into its
    // place. It also stays valid if a command adds another, which is then counted down in this
    // same pass.
    for (std::size_t i = 0; i < cmds_.size();) {
        cmds_[i]->remainTick -= frameController->getDeltaTick();
        if (cmds_[i]->remainTick > 0) {
            ++i;
            continue;
        }
        // Out before it is carried out: one that fails must not come again.
        const std::shared_ptr<Cmd> due = std::move(cmds_[i]);
        cmds_.erase(cmds_.begin() + static_cast<std::ptrdiff_t>(i));
        due->apply(frameController->getElapsedTicks(), *world_);
    }
}

// --- Frames ---

void BattleSimulation::update(float timeScale, int32_t testSleep, PerfCounter& pf) {
    if (!IsStarted()) return;
    frameController->update(timeScale, isPaused());
    {
        const auto section = pf.Enter("cmds");
        applyCmds();
    }
    {
        const auto section = pf.Enter("advance");
        // Asked again because a command may just have paused the battle. If one resumed it
        // instead, the world advances by a step of 0.
        if (!isPaused()) {
            advance(frameController->getDeltatime(), frameController->getElapsedTicks(), testSleep, pf);
        }
    }
    const auto section = pf.Enter("handlers");
    // By index, so that a handler may add another while this runs; the new one is called in the
    // same frame.
    for (std::size_t i = 0; i < handlers_.size(); ++i) handlers_[i]->onAdvance();
}

// Commands do not count down by this step: the next update replaces it before they read it.
void BattleSimulation::updateFrameOnly(float timeScale) {
    if (IsStarted()) frameController->update(timeScale, isPaused());
}

void BattleSimulation::advance(float deltaTime, int64_t now, int32_t testSleep, PerfCounter& pf) {
    if (testSleep > 0) std::this_thread::sleep_for(std::chrono::milliseconds(testSleep));
    world_->update(deltaTime, now, pf);
}

bool BattleSimulation::IsStarted() const {
    return frameController && frameController->isStarted();
}

int64_t BattleSimulation::elapsedTicks() const {
    return frameController ? frameController->getElapsedTicks() : -1;
}

int64_t BattleSimulation::calcElapsedTick(int64_t ticks) const {
    return frameController ? frameController->calcElapsedTick(ticks) : ticks;
}

// A timed pause runs out by itself. Paused for 200 at tick 500, the battle stands still through
// tick 699 and runs from 700.
bool BattleSimulation::isPaused() const {
    return pauseUntilTick_ < 0 || (pauseUntilTick_ > 0 && GameTime::GetGameTick() < pauseUntilTick_);
}

// Replaces a pause that is already running, even with a shorter one.
int64_t BattleSimulation::pause(int64_t duration) {
    pauseUntilTick_ = duration < 0 ? -1 : GameTime::GetGameTick() + duration;
    return pauseUntilTick_;
}

void BattleSimulation::resume() {
    pauseUntilTick_ = GameTime::GetGameTick();
}

// --- The end ---

void BattleSimulation::setResult(int32_t winTeam) {
    winTeamFlag = winTeam;
    isGameOver = true;
}

// Replaces a winner given to setResult by the world's own. It leaves isGameOver alone, and does
// nothing after destroy.
void BattleSimulation::end() {
    if (!world_) return;
    winTeamFlag = world_->getWinTeamFlag();
    world_->onBattleEnd();
}

// The world is torn down while the param and the clock still exist. Without a clock a later update
// returns at once, but world() must not be called any more.
void BattleSimulation::destroy() {
    cmds_.clear();
    if (world_) world_->destroy();
    world_ = nullptr;
    param = nullptr;
    frameController = nullptr;
}

std::shared_ptr<Entity> BattleSimulation::removeEntity(uint64_t uid) {
    return world_->removeEntity(uid);
}

} // namespace game
