// The snapshots of BattleSimulation.
#include "battle/commands/Cmd.h"
#include "battle/commands/CmdSerializer.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/simulation/BattleSnapshot.h"
#include "battle/world/BattleWorld.h"
#include "core/log/Logger.h"

namespace game {

// Needs a clock. It holds just the commands that wait here, not those already handed to their
// units by addCmd.
std::shared_ptr<BattleSnapshot> BattleSimulation::makeSnapshot() {
    auto snapshot = std::make_shared<BattleSnapshot>();
    snapshot->starttick = frameController->getStartTick();
    snapshot->pauseUntil = pauseUntilTick_;
    snapshot->timeScale = frameController->getTimeScale();
    for (const auto& cmd : cmds_) {
        snapshot->addCmd(static_cast<int32_t>(cmd->type()), CmdSerializer::serialize(*cmd));
    }
    return snapshot;
}

void BattleSimulation::SetSnapshot(const BattleSnapshot& snapshot) {
    // Gathered aside first: if reading throws, neither the commands nor the pause nor the clock
    // has been touched. Entries that are null or give no command are dropped.
    std::vector<std::shared_ptr<Cmd>> waiting; // an unreadable one leaves the battle as it was
    for (const auto& sent : snapshot.cmds) {
        auto cmd = sent ? CmdSerializer::deserialize(sent->type, sent->buf.get()) : nullptr;
        if (cmd) waiting.push_back(std::move(cmd));
    }
    cmds_ = std::move(waiting);
    pauseUntilTick_ = snapshot.pauseUntil;
    frameController = std::make_unique<TimeFrameController>(snapshot.starttick, 1);
    // Sets the last tick to the battle's start. For a start at 1000 and a first unpaused update at
    // 5000, that frame is 4000 ticks long.
    frameController->start();
}

void BattleSimulation::addEntity(const EntitySnapshot& snapshot, bool spawned) {
    // Has to be read before anything can be decided, as the uid and what the filter looks at are
    // known only then.
    std::shared_ptr<Entity> entity = Entity::Read(snapshot.buf.get(), *world_);
    if (!entity) return;
    // The entity already in the world stays as it is, and the one that came is dropped.
    if (world_->findEntity(entity->getUid())) {
        Logger::Error(format("Entity dup {0} {1}", entity->getUid(), entity->entityType()));
    } else if (!filterAddEntity(*entity)) {
        world_->addEntity(std::move(entity), 0, spawned);
    }
}

} // namespace game
