#pragma once

#include "battle/entities/Entity.h"
#include "core/containers/Maybe.h"

namespace game {

// A tower that guilds capture, as often as GuildBattleFieldTable has it for its type.
class SkyLightTower : public Entity {
public:
    explicit SkyLightTower(BattleWorld& world); // to be filled by sync
    // One of an unknown type cannot be captured.
    SkyLightTower(std::shared_ptr<IEntityProxy> towerProxy, BattleWorld& world, Text type);

    const Text& GetTowerType() const { return type_; }
    bool CheckValid() const { return remainCount_ > 0; } // can be captured again
    int32_t GetRemainCount() const { return remainCount_; }
    float GetRemainRate() const; // 1 for an untouched one, down to 0
    void OnCaptured();
    // What the server says. The view hears of it.
    void SetRemainCount(int32_t count);

    EntityType entityType() const override { return EntityType::SkyLightTower; }
    uint64_t getUid() const override { return uid_; }
    EntitySyncRange syncRange() const override { return EntitySyncRange::Global; }
    void sync(ISynchronizer& s) override;

private:
    int32_t fullCount() const;

    uint64_t uid_ = 0;
    Text type_;
    int32_t remainCount_ = 0;
};

} // namespace game
