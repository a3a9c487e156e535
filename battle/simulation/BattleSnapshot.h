#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"
#include "sync/ISyncObject.h"

namespace game {

class Entity;
class SyncChecker;

// A command that waits.
class CmdSnapshot : public ISyncObjectNullable {
public:
    int32_t type = 0; // a CmdTypes
    List<uint8_t> buf;

    static std::shared_ptr<CmdSnapshot> create(int32_t type, List<uint8_t> buf);

    void sync(ISynchronizer& s) override;
};

// An entity as Entity::Write gives it.
class EntitySnapshot : public ISyncObjectNullable {
public:
    EntitySnapshot() = default;
    explicit EntitySnapshot(std::shared_ptr<Entity> entity, SyncChecker* checker = nullptr);

    std::shared_ptr<Entity> entity; // where it was made; does not travel
    List<uint8_t> buf;

    void sync(ISynchronizer& s) override;
};

// What a client needs to join a battle that runs. BattleSimulation::makeSnapshot fills in all but the
// entities, which the host adds as it sees fit.
class BattleSnapshot : public ISyncObjectNullable {
public:
    int64_t starttick = 0;  // of the game clock
    int64_t pauseUntil = 0; // see BattleSimulation::pauseUntil
    float timeScale = 0;    // for the host that joins to hand to its frames
    List<std::shared_ptr<CmdSnapshot>> cmds{std::vector<std::shared_ptr<CmdSnapshot>>{}};
    List<std::shared_ptr<EntitySnapshot>> entities{std::vector<std::shared_ptr<EntitySnapshot>>{}};

    void addCmd(int32_t type, List<uint8_t> buf);
    void addMonster(std::shared_ptr<EntitySnapshot> entity);

    void sync(ISynchronizer& s) override;
};

} // namespace game
