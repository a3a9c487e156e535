#include "battle/entities/EntityFactory.h"

#include "battle/entities/AreaEntity.h"
#include "battle/entities/BossMark.h"
#include "battle/entities/Chaos.h"
#include "battle/entities/EventShop.h"
#include "battle/entities/Flag.h"
#include "battle/entities/SkyLightTower.h"
#include "battle/entities/Storm.h"
#include "battle/entities/TempObject.h"
#include "battle/monsters/Monster.h"
#include "core/log/Logger.h"
#include "sync/SynchronizerMem.h"

namespace game {

std::shared_ptr<Entity> EntityFactory::Create(EntityType type, BattleWorld& world) {
    switch (type) {
        case EntityType::Monster:
            return std::make_shared<Monster>(world);
        case EntityType::Chaos:
            return std::make_shared<Chaos>(world);
        case EntityType::BossMark:
            return std::make_shared<BossMark>(world);
        case EntityType::StartArea:
            return std::make_shared<StartArea>(world);
        case EntityType::TempObject:
            return std::make_shared<TempObject>(world);
        case EntityType::Flag:
            return std::make_shared<Flag>(world);
        case EntityType::FlagGoalArea:
            return std::make_shared<FlagGoalArea>(world);
        case EntityType::EventShop:
            return std::make_shared<EventShop>(world);
        case EntityType::Storm:
            return std::make_shared<Storm>(world);
        case EntityType::SkyLightTower:
            return std::make_shared<SkyLightTower>(world);
        default:
            Logger::Error(format("Invalid entityType {0}", type));
            return nullptr;
    }
}

namespace {

// Bytes that are left over mean that the reader's tables know less of the entity than the writer's.
void readWhole(Entity& entity, SynchronizerMem& s, std::span<const uint8_t> buf) {
    entity.sync(s);
    if (s.position() != std::ssize(buf)) {
        throw InvalidOperationException(format("{0} bytes of {1}", s.position(), std::ssize(buf)));
    }
}

} // namespace

std::vector<uint8_t> Entity::Write(Entity& entity, SyncChecker* checker) {
    SynchronizerMem s(4096);
    s.syncChecker = checker;
    EntityType type = entity.entityType();
    s.syncenum("entityType", type);
    entity.sync(s);
    return s.getBuffer();
}

std::shared_ptr<Entity> Entity::Read(std::span<const uint8_t> buf, BattleWorld& world) {
    try {
        SynchronizerMem s(buf);
        EntityType type = EntityType::None;
        s.syncenum("entityType", type);
        std::shared_ptr<Entity> entity = EntityFactory::Create(type, world);
        if (entity) readWhole(*entity, s, buf);
        return entity;
    } catch (const std::exception& e) {
        Logger::Exception(e);
        return nullptr;
    }
}

bool Entity::Sync(Entity& entity, std::span<const uint8_t> buf) {
    try {
        SynchronizerMem s(buf);
        EntityType type = EntityType::None;
        s.syncenum("entityType", type);
        if (type != entity.entityType()) {
            Logger::Error(
                format("EntityType is diffenent {0} {1} {2}", entity.getUid(), entity.entityType(), type));
            return false;
        }
        readWhole(entity, s, buf);
        return true;
    } catch (const std::exception& e) {
        Logger::Exception(e);
        return false;
    }
}

} // namespace game
