#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "sync/ISyncObject.h"

namespace game {

// What the server decides about one battle. Each kind of battle adds its own state and answers.
class BattleParam : public ISyncObjectNullable {
public:
    uint64_t id = 0;
    int32_t seed = 0; // of the world's random numbers
    Text fieldId;
    int32_t channelNumber = -1;     // -1 for none
    bool isManuallyChanged = false; // the player chose the channel

    void setId(uint64_t newId) { id = newId; }

    virtual int32_t CurArea() const { return 0; }
    virtual bool UseChannel() const { return false; }
    virtual bool showVictorySeq() const { return false; }       // when the battle ends
    virtual bool showReadyStartEffect() const { return false; } // when an area starts
    virtual bool IsDungeon() const { return false; }            // of those inside a field
    virtual bool IsField() const { return false; }
    virtual bool IsGlobalDungeon() const { return false; } // across servers
    // The side of a player's character: see MonsterTeamFlagType.
    virtual int32_t getPlayerTeamFlag(uint64_t /*teamId*/) const { return 0; }
    virtual bool IsObserver(uint64_t /*teamId*/) const { return false; }

    void sync(ISynchronizer& s) override;

protected:
    virtual void doSync(ISynchronizer& s) = 0;
};

} // namespace game
