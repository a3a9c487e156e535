/*
 * Takes entities into a battle, runs them frame by frame and lets them go. addEntity and remove
 * both tell the listeners in events, the grid and the entity itself, while entities_ holds who is
 * present. An entity that leaves stays in memory until the next update begins, so references to it
 * hold for the rest of the frame. A failure in one entity's update is reported, and the others
 * still get their turn.
 */
#include "battle/world/BattleWorld.h"

#include <algorithm>

#include "battle/entities/Npc.h"
#include "core/log/Logger.h"
#include "data/field/FieldData.h"

namespace game {
namespace {

void logFailure(const std::exception& e) {
    Logger::Exception(e);
}

} // namespace

BattleWorld::BattleWorld(const FieldData& fieldData, int32_t seed, bool useSharedCollision,
                         bool useSharedPathFinder)
    : BattleGrid(fieldData, useSharedCollision, useSharedPathFinder), seed_(seed), random_(seed) {
    // Comes before the first addEntity, so that monsterList() has something to refer to when an
    // NPC's own callbacks run.
    setMonsterList(nullptr);
    for (const auto& point : fieldData.npcs) {
        const Vec3 pos{point->pos.x, point->pos.y, point->pos.z};
        addEntity(std::make_shared<Npc>(*this, *point), 0, false, nullptr, pos);
    }
}

BattleWorld::~BattleWorld() = default;

std::unique_ptr<BattleWorld> BattleWorld::create(const FieldData& fieldData, int32_t seed,
                                                 bool useSharedCollision, bool useSharedPathFinder) {
    return std::make_unique<BattleWorld>(fieldData, seed, useSharedCollision, useSharedPathFinder);
}

void BattleWorld::setMonsterList(std::shared_ptr<IMonsterListHandler> handler) {
    monsterList_ = handler ? std::move(handler) : std::make_shared<IMonsterListHandler>();
}

// --- Entities that join and leave ---

void BattleWorld::addEntity(std::shared_ptr<Entity> entity, float spawnDelay, bool spawn,
                            const SpawnData* spawnData, const Maybe<Vec3>& spawnPos) {
    if (spawnPos.present()) entity->setPos(spawnPos->ToVector3());
    const uint64_t uid = entity->getUid();
    // The old holder of the uid must be gone before entities_.add, which needs a free uid.
    // Listeners then hear of the newcomer while findEntity does not give it yet.
    removeEntity(uid);
    events.onEntityAdded.callAll(logFailure, *entity, spawnDelay, spawn, spawnData, spawnPos);
    entities_.add(entity);
    if (auto collider = entity->collider()) addDynamicCollider(uid, std::move(collider));
    entity->onAddedToWorld();
    entity->onBattleStart();
}

std::shared_ptr<Entity> BattleWorld::removeEntity(uint64_t uid) {
    Entity* const entity = findEntity(uid);
    return entity ? remove(*entity, logFailure) : nullptr;
}

// Listeners may remove the entity once more, or put another one in its place: then it is taken out at once.
std::shared_ptr<Entity> BattleWorld::remove(Entity& entity, const OnFailure& onFailure) {
    // A nested call ends here: the entity leaves the list without a second round of listeners, and
    // the outer call still gets its pointer from what entities_ keeps of the removed.
    if (std::ranges::find(leaving_, &entity) != leaving_.end()) return entities_.remove(entity);
    leaving_.push_back(&entity);
    // Goes before the listeners, since one of them may add a new entity under this uid, whose
    // collider would be lost if this ran later.
    removeDynamicCollider(entity.getUid());
    events.onEntityRemoved.callAll(onFailure, entity);
    tellRemoved(entity, onFailure);
    std::erase(leaving_, &entity);
    return entities_.remove(entity);
}

void BattleWorld::tellRemoved(Entity& entity, const OnFailure& onFailure) {
    try {
        if (const auto view = entity.getProxy<IEntityProxy>()) view->onEntityRemoved();
    } catch (const std::exception& e) {
        onFailure(e);
    }
    // A try of its own, so that a view that throws does not keep the entity from hearing.
    try {
        entity.onRemovedFromWorld();
    } catch (const std::exception& e) {
        onFailure(e);
    }
}

void BattleWorld::destroy() {
    for (Entity& entity : entities_) tellRemoved(entity, logFailure);
    entities_.clear();
}

// --- A frame ---

void BattleWorld::update(float deltaTime, int64_t now, PerfCounter& pf) {
    entities_.freeRemoved();
    // The pointer outlives this call, so the counter has to live as long as anyone asks pf().
    pf_ = &pf;
    if (monsterList_->update(deltaTime, now, pf, *this)) return;
    for (Entity& entity : entities_) updateEntity(entity, deltaTime, now);
}

void BattleWorld::updateEntity(Entity& entity, float deltaTime, int64_t now) {
    try {
        {
            const auto section = pf_->Enter("entity.update");
            entity.update(deltaTime, now);
        }
        const auto section = pf_->Enter("entity.onEntityRemoved");
        // Its own update may have removed the entity or put another under its uid; then there is
        // nothing left to remove here.
        if (!entity.shouldDespawn() || findEntity(entity.getUid()) != &entity) return;
        remove(entity, [&](const std::exception& e) { events.onError(entity, e, "shouldDespawn"); });
    } catch (const std::exception& e) {
        events.onError(entity, e, "entity.update");
    }
}

void BattleWorld::onBattleStart() {
    for (Entity& entity : entities_) entity.onBattleStart();
}

void BattleWorld::onBattleEnd() {
    for (Entity& entity : entities_) entity.onBattleEnd();
}

void BattleWorld::startArea(int32_t /*area*/) {
    for (Entity& entity : entities_) entity.onAreaStart();
}

void BattleWorld::resetSeed(int32_t seed) {
    seed_ = seed;
    random_.Initialize(seed);
}

bool BattleWorld::isField() const {
    return fieldData.isField();
}

// --- Who is there ---

Monster* BattleWorld::findMonster(uint64_t uid) const {
    Entity* const entity = findEntity(uid);
    return entity ? entity->asMonster() : nullptr;
}

const NpcPointData* BattleWorld::findNpcData(uint64_t npcUid) const {
    const Entity* const entity = findEntity(npcUid);
    // The cast is unchecked and relies on EntityType::Npc being reported by Npc objects alone.
    return entity && entity->entityType() == EntityType::Npc ? static_cast<const Npc*>(entity)->npcPointData()
                                                             : nullptr;
}

} // namespace game
