#include "battle/world/BattleWorld.h"

#include "battle/entities/Entity.h"
#include "core/log/Logger.h"

namespace game {

BattleWorld::BattleWorld(const FieldData& fieldData, int32_t seed, bool useSharedCollision,
                         bool useSharedPathFinder)
    : BattleGrid(fieldData, useSharedCollision, useSharedPathFinder), seed_(seed), random_(seed) {
    setMonsterList(nullptr);
}

BattleWorld::~BattleWorld() = default;

std::unique_ptr<BattleWorld> BattleWorld::create(const FieldData& fieldData, int32_t seed,
                                                 bool useSharedCollision, bool useSharedPathFinder) {
    return std::make_unique<BattleWorld>(fieldData, seed, useSharedCollision, useSharedPathFinder);
}

void BattleWorld::setMonsterList(std::shared_ptr<IMonsterListHandler> handler) {
    monsterList_ = handler ? std::move(handler) : std::make_shared<IMonsterListHandler>();
}

void BattleWorld::addEntity(std::shared_ptr<Entity> entity, float spawnDelay, bool spawn,
                            const SpawnData* spawnData, const Maybe<Vec3>& spawnPos) {
    if (spawnPos.present()) entity->setPos(spawnPos->ToVector3());
    const uint64_t uid = entity->getUid();
    removeEntity(uid);
    try {
        events.fireEntityAdded(*entity, spawnDelay, spawn, spawnData, spawnPos);
    } catch (const std::exception& e) {
        Logger::Exception(e);
    }
    entities_.add(entity);
    if (auto collider = entity->collider()) addDynamicCollider(uid, std::move(collider));
    entity->onAddedToWorld();
    entity->onBattleStart();
}

std::shared_ptr<Entity> BattleWorld::removeEntity(uint64_t uid) {
    Entity* const entity = findEntity(uid);
    return entity ? remove(*entity, [](const std::exception& e) { Logger::Exception(e); }) : nullptr;
}

std::shared_ptr<Entity> BattleWorld::remove(Entity& entity, const OnFailure& onFailure) {
    const auto step = [&](const auto& run) {
        try {
            run();
        } catch (const std::exception& e) {
            onFailure(e);
        }
    };
    removeDynamicCollider(entity.getUid());
    events.onEntityRemoved.callAll(onFailure, entity);
    step([&] {
        if (const auto view = entity.getProxy<IEntityProxy>()) view->onEntityRemoved();
    });
    step([&] { entity.onRemovedFromWorld(); });
    return entities_.remove(entity.getUid());
}

void BattleWorld::update(float deltaTime, int64_t now, PerfCounter& pf) {
    entities_.freeRemoved();
    pf_ = &pf;
    if (monsterList_->update(deltaTime, now, pf, *this)) return;
    for (Entity& entity : entities_) {
        try {
            {
                const auto section = pf.Enter("entity.update");
                entity.update(deltaTime, now);
            }
            const auto section = pf.Enter("entity.onEntityRemoved");
            if (!entity.shouldDespawn() || findEntity(entity.getUid()) != &entity) continue;
            remove(entity, [&](const std::exception& e) { events.onError(entity, e, "shouldDespawn"); });
        } catch (const std::exception& e) {
            events.onError(entity, e, "entity.update");
        }
    }
}

Monster* BattleWorld::findMonster(uint64_t uid) const {
    Entity* const entity = findEntity(uid);
    return entity ? entity->asMonster() : nullptr;
}

} // namespace game
