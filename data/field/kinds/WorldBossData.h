/*
 * Sets the limits of a world boss battle: a fixed duration, no vehicles and a cap on the users of
 * one instance, which the field's own maxUser can replace.
 */
#pragma once

#include "data/field/FieldData.h"
#include "data/quests/ContentType.h"

namespace game {

class WorldBossData : public FieldData {
public:
    static constexpr int32_t MAX_PLAYABLE_USER_COUNT_DEFAULT = 30;
    static constexpr int32_t BATTLE_DURATION = 1200; // seconds from its start

    const NpcPointData* StartArea() const; // null for none
    int32_t GetDuration() const { return BATTLE_DURATION; }

    bool isVehicleRidable() const override { return false; }
    int32_t maxUserPerInstance() const override {
        // A maxUser of 50 gives 50, while 0 or a negative one gives the default of 30.
        return maxUser > 0 ? maxUser : MAX_PLAYABLE_USER_COUNT_DEFAULT;
    }
    ContentType GetContentType() const override { return ContentType::Battle_WorldBoss; }
    void sync(ISynchronizer& s) override;
};

} // namespace game
