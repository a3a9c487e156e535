/*
 * Packs a battle into plain records that a synchronizer can carry, and applies them on the other
 * side. Commands and entities travel as bytes made by their own serializers, so a record needs no
 * knowledge of what is inside. On the joining side SetSnapshot takes the commands, pause and
 * clock, while each entity goes through addEntity on its own.
 */
#include "battle/simulation/BattleSnapshot.h"

#include "battle/commands/Cmd.h"
#include "battle/commands/CmdSerializer.h"
#include "battle/entities/Entity.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "core/log/Logger.h"
#include "sync/ISynchronizer.h"

namespace game {

// The type is kept beside the bytes because CmdSerializer::deserialize needs it to read them.
std::shared_ptr<CmdSnapshot> CmdSnapshot::create(int32_t type, List<uint8_t> buf) {
    auto snapshot = std::make_shared<CmdSnapshot>();
    snapshot->type = type;
    snapshot->buf = std::move(buf);
    return snapshot;
}

void CmdSnapshot::sync(ISynchronizer& s) {
    s.sync("type", type);
    s.syncbytes("buf", buf);
}

// The entity must not be null, as it is written at once. The argument is already moved from, so
// the bytes are made from the member, which has to be declared before buf.
EntitySnapshot::EntitySnapshot(std::shared_ptr<Entity> entity, SyncChecker* checker)
    : entity(std::move(entity)), buf(Entity::Write(*this->entity, checker)) {}

// Only the bytes pass; the entity pointer stays with the side that made the snapshot.
void EntitySnapshot::sync(ISynchronizer& s) {
    s.syncbytes("buf", buf);
}

void BattleSnapshot::addCmd(int32_t type, List<uint8_t> buf) {
    cmds.edit().push_back(CmdSnapshot::create(type, std::move(buf)));
}

void BattleSnapshot::addMonster(std::shared_ptr<EntitySnapshot> entity) {
    entities.edit().push_back(std::move(entity));
}

void BattleSnapshot::sync(ISynchronizer& s) {
    s.sync("starttick", starttick);
    s.sync("pauseUntil", pauseUntil);
    s.sync("timeScale", timeScale);
    s.sync("cmds", cmds);
    s.sync("entities", entities);
}

// --- BattleSimulation ---

std::shared_ptr<BattleSnapshot> BattleSimulation::makeSnapshot() {
    // Reads the clock without a check, so the battle must have one by now. The entities stay empty
    // for the caller to fill through addMonster.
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
    std::vector<std::shared_ptr<Cmd>> waiting; // an unreadable one leaves the battle as it was
    // Commands keep their order. A null entry or one that yields no command is left out without
    // stopping the others.
    for (const auto& sent : snapshot.cmds) {
        auto cmd = sent ? CmdSerializer::deserialize(sent->type, sent->buf.get()) : nullptr;
        if (cmd) waiting.push_back(std::move(cmd));
    }
    // From here on the old commands and the old clock are replaced, not merged, so anything that
    // waited before is gone.
    cmds_ = std::move(waiting);
    pauseUntilTick_ = snapshot.pauseUntil;
    frameController = std::make_unique<TimeFrameController>(snapshot.starttick, 1);
    frameController->start();
}

void BattleSimulation::addEntity(const EntitySnapshot& snapshot, bool spawned) {
    std::shared_ptr<Entity> entity = Entity::Read(snapshot.buf.get(), *world_);
    // Nothing to add and nothing logged here; the other entities are not affected.
    if (!entity) return;
    if (world_->findEntity(entity->getUid())) {
        Logger::Error(format("Entity dup {0} {1}", entity->getUid(), entity->entityType()));
    } else if (!filterAddEntity(*entity)) {
        world_->addEntity(std::move(entity), 0, spawned);
    }
}

} // namespace game
