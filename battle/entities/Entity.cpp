/*
 * Keeps an entity's position and rotation and turns whole entities into bytes and back. setPos()
 * and setRot() respect the locks, while initPosRot() and sync() write directly. Write() puts the
 * type before the fields; Read() creates a new entity from that type, and Sync() updates an
 * existing one. Both readers log an exception and report failure by their result.
 */
#include "battle/entities/Entity.h"

#include "battle/entities/EntityFactory.h"
#include "battle/world/BattleWorld.h"
#include "core/definitions/Global.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/math/PlaneGeometry.h"
#include "sync/SynchronizerMem.h"

namespace game {

bool Entity::shouldDespawn() const {
    // A limit below 1 turns this off. With a limit of 10, the eleventh error makes the entity
    // despawn.
    return Global::MaxEntityErrorCount >= 1 && errorCount > Global::MaxEntityErrorCount;
}

void Entity::onRemovedFromWorld() {
    proxy_ = nullptr;
    removedFromWorld_ = true;
}

Vector3 Entity::getDirection() const {
    return MathHelper::RotateVector(Vector3::forward, rot_);
}

void Entity::setPos(const Vector3& pos) {
    if (posLocked_) return;
    // The old position stays when x or z is NaN or infinite; the flag only decides whether this is
    // logged.
    if (!std::isfinite(pos.x) || !std::isfinite(pos.z)) {
        if (ThrowExceptionOnNan) Logger::Exception(Exception("setPos failed(NAN)"));
        return;
    }
    pos_ = pos;
    // Sent after the change, so listeners read the new position. An entity with a negative section
    // index moves silently.
    if (sectionIdx_ >= 0) world.events.fireEntityPosChanged(*this);
}

void Entity::setRot(float rot) {
    if (!rotLocked_) rot_ = rot;
}

void Entity::setDir(const Vector3& dir) {
    // A direction shorter than about 0.0001 has no usable angle, so the unit keeps its rotation,
    // as when its target stands on the same spot.
    if (dir.sqrMagnitude() > 1e-8f) setRot(MathHelper::DirToAngle(dir));
}

void Entity::initPosRot(const Vector3& pos, float rot) {
    pos_ = pos;
    rot_ = rot;
}

void Entity::lockTransform(bool lockPos, bool lockRot) {
    // Locks only add up: passing false does not release an earlier one.
    posLocked_ |= lockPos;
    rotLocked_ |= lockRot;
}

void Entity::sync(ISynchronizer& s) {
    s.sync("_pos", pos_);
    s.sync("_rot", rot_);
}

// --- As bytes ---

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
        // A type that the factory does not create gives null without an error in the log.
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
        // Checked before any field is read, since another type's fields would be taken for this
        // entity's own.
        if (type != entity.entityType()) {
            Logger::Error(
                format("EntityType is diffenent {0} {1} {2}", entity.getUid(), entity.entityType(), type));
            return false;
        }
        readWhole(entity, s, buf);
        return true;
    } catch (const std::exception& e) {
        Logger::Exception(e);
        // The entity may be partly updated by now: fields read before the exception keep their new
        // values.
        return false;
    }
}

} // namespace game
