#pragma once

#include "battle/entities/Entity.h"
#include "sync/ISynchronizer.h"

namespace game {

// A command that waits in a battle.
class CmdSnapshot : public ISyncObjectNullable {
public:
    int32_t type = 0;  // its CmdTypes
    List<uint8_t> buf; // as CmdSerializer writes it

    CmdSnapshot() = default;
    CmdSnapshot(int32_t type, std::vector<uint8_t> buf) : type(type), buf(std::move(buf)) {}

    void sync(ISynchronizer& s) override {
        s.sync("type", type);
        s.syncbytes("buf", buf);
    }
};

// An entity as it is at one moment.
class EntitySnapshot : public ISyncObjectNullable {
public:
    std::shared_ptr<Entity> entity; // from which it was made; none after reading
    List<uint8_t> buf;              // for Entity::Read

    EntitySnapshot() = default;
    explicit EntitySnapshot(std::shared_ptr<Entity> entity, SyncChecker* checker = nullptr)
        : entity(std::move(entity)), buf(Entity::Write(*this->entity, checker)) {}

    void sync(ISynchronizer& s) override { s.syncbytes("buf", buf); }
};

// What a client needs to join a battle that runs. BattleSimulation::makeSnapshot leaves the entities to its
// caller, who knows which ones the client may see.
class BattleSnapshot : public ISyncObjectNullable {
public:
    int64_t starttick = 0; // of the battle's clock, in game ticks
    int64_t pauseUntil = 0;
    float timeScale = 0;
    List<std::shared_ptr<CmdSnapshot>> cmds = std::vector<std::shared_ptr<CmdSnapshot>>();
    List<std::shared_ptr<EntitySnapshot>> entities = std::vector<std::shared_ptr<EntitySnapshot>>();

    void addCmd(int32_t type, std::vector<uint8_t> buf) {
        cmds.edit().push_back(std::make_shared<CmdSnapshot>(type, std::move(buf)));
    }
    void addMonster(std::shared_ptr<EntitySnapshot> entity) { entities.edit().push_back(std::move(entity)); }

    void sync(ISynchronizer& s) override {
        s.sync("starttick", starttick);
        s.sync("pauseUntil", pauseUntil);
        s.sync("timeScale", timeScale);
        s.sync("cmds", cmds);
        s.sync("entities", entities);
    }
};

} // namespace game
