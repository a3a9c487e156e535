/*
 * Sets the rules of a shared open field by overriding what FieldData answers: no vehicles, no
 * pets, relations by team and a cap on users per instance.
 */
#pragma once

#include "data/field/FieldData.h"
#include "data/quests/ContentType.h"

namespace game {

// An open field that several game servers share.
class GlobalFieldData : public FieldData {
public:
    static constexpr int32_t MAX_PLAYABLE_USER_COUNT_DEFAULT = 30;
    static constexpr int32_t BATTLE_DURATION = 1200; // seconds

    bool isVehicleRidable() const override { return false; }
    int32_t maxUserPerInstance() const override {
        // A positive maxUser wins; zero or less means the default, so 50 gives 50 and 0 gives 30.
        return maxUser > 0 ? maxUser : MAX_PLAYABLE_USER_COUNT_DEFAULT;
    }
    bool petAvailable() const override { return false; }
    bool IsGlobal() const override { return true; }
    Relation getRelation(const Monster& m1, const Monster& m2) const override {
        return getRelationByTeam(m1, m2);
    }
    ContentType GetContentType() const override { return ContentType::Battle_GlobalField; }
    // All but the chat.
    bool CheckContentLock(ContentLockType type) const override;
};

} // namespace game
