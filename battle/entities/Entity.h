#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "battle/entities/EntityType.h"
#include "battle/entities/IEntityProxy.h"
#include "core/math/Vector3.h"
#include "sync/ISyncObject.h"

namespace game {

class BattleWorld;
class IDynamicCollider;
class INetMsgSession;
class Monster;
class SyncChecker;

// Everything that lives in a battle's world: units, NPCs, marks, zones. The world owns its entities. One that
// leaves stays in memory until the next frame begins, so whoever holds a plain pointer may finish what it
// does.
//
// Positions are in metres, y is up. The rotation is a yaw in degrees: 0 faces +z, 90 faces +x.
class Entity : public ISyncObject {
public:
    // Whether setPos logs a position that it refuses.
    static inline bool ThrowExceptionOnNan = true;

    explicit Entity(BattleWorld& world) : world(world) {}
    Entity(const Entity&) = delete;
    Entity& operator=(const Entity&) = delete;

    BattleWorld& world;
    int32_t errorCount = 0; // counted by the host; the entity despawns above Global::MaxEntityErrorCount

    virtual EntityType entityType() const = 0;
    virtual uint64_t getUid() const = 0;
    virtual uint64_t getGuildId() const { return 0; }
    virtual uint64_t getPartyId() const { return 0; }
    virtual uint64_t creatorID() const { return 0; }
    virtual bool IsDead() const { return false; }
    virtual EntitySyncRange syncRange() const { return EntitySyncRange::Near; }
    virtual bool ShowToMinimap() const { return true; }
    // What it blocks of the grid while it is in the world, or null.
    virtual std::shared_ptr<const IDynamicCollider> collider() const { return nullptr; }

    // The entity as a unit, or null.
    virtual Monster* asMonster() { return nullptr; }
    bool isMonster() const { return entityType() == EntityType::Monster; }

    // Called by the world.
    virtual void onAddedToWorld() {}
    virtual void onBattleStart() {}
    virtual void onBattleEnd() {}
    virtual void onAreaPrepared() {}
    virtual void onAreaStart() {}
    // One frame of so many seconds; now is the battle's time in ticks of 100 ns.
    virtual void update(float /*deltaTimeOri*/, int64_t /*now*/) {}
    // Whether it leaves after its update. Kinds add their own reasons to this one, too many errors.
    virtual bool shouldDespawn() const;
    // Overriding kinds call this one too: it forgets the view.
    virtual void onRemovedFromWorld();
    bool IsRemovedFromWorld() const { return removedFromWorld_; }

    Vector3 getPos() const { return pos_; }
    float getRot() const { return rot_; }
    Vector3 getDirection() const; // has length 1
    // Does nothing while the position is locked, or when x or z is not finite.
    void setPos(const Vector3& pos);
    void setRot(float rot);
    // Faces along a direction. One without length changes nothing.
    virtual void setDir(const Vector3& dir);
    // Sets both whatever is locked, and raises no event.
    void initPosRot(const Vector3& pos, float rot);
    // Adds locks; nothing takes them away again.
    void lockTransform(bool lockPos, bool lockRot);

    // The view, or null when it is none of that type or the entity has left the world.
    template <class T>
    std::shared_ptr<T> getProxy() const {
        return std::dynamic_pointer_cast<T>(proxy_);
    }
    void setProxy(std::shared_ptr<IEntityProxy> proxy) { proxy_ = std::move(proxy); }

    // The connection of the player who controls it, or null. Kept for the host.
    std::shared_ptr<INetMsgSession> getClient() const { return session_.lock(); }
    void setClient(const std::shared_ptr<INetMsgSession>& session) { session_ = session; }
    // The part of the field that the host counts it to, or -1. Only entities with one announce their moves.
    int32_t getSection() const { return sectionIdx_; }
    void setSection(int32_t sectionIdx) { sectionIdx_ = sectionIdx; }

    // Kinds call this one first, then visit their uid and what else they have.
    void sync(ISynchronizer& s) override;

    // An entity as bytes, with its kind.
    static std::vector<uint8_t> Write(Entity& entity, SyncChecker* checker = nullptr);
    // A new entity that is not yet in the world; null, and a log line, for bytes that are none.
    static std::shared_ptr<Entity> Read(std::span<const uint8_t> buf, BattleWorld& world);
    // Applies the bytes to an entity of the same kind. False, and a log line, when that fails.
    static bool Sync(Entity& entity, std::span<const uint8_t> buf);

private:
    Vector3 pos_;
    float rot_ = 0;
    int32_t sectionIdx_ = -1;
    bool posLocked_ = false;
    bool rotLocked_ = false;
    bool removedFromWorld_ = false;
    std::shared_ptr<IEntityProxy> proxy_;
    std::weak_ptr<INetMsgSession> session_;
};

} // namespace game
