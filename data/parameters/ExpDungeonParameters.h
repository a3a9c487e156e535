#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

class DungeonDifficulty {
public:
    int32_t idx = 0; // of the dungeon that has it
    int32_t recommendedBattlePower = 0;
    JSON_MEMBERS(idx, recommendedBattlePower)

    void sync(ISynchronizer& s);
};

// The entries to a dungeon that a character has.
class DungeonTicket {
public:
    int32_t resetPrice = 0;
    int32_t maxNum = 0;
    JSON_MEMBERS(resetPrice, maxNum)

    void sync(ISynchronizer& s);
};

// A dungeon that can be played at several difficulties.
class DungeonParamWithDifficulty {
public:
    List<DungeonDifficulty> difficuties;
    JSON_MEMBERS(difficuties)

    // The first one when none has that number. Without any, one that is out of everybody's reach.
    const DungeonDifficulty& getDifficulty(int32_t idx) const;
    // The same, and then there is that one to choose from.
    const DungeonDifficulty& getDifficulty(int32_t idx);
    // Puts that one into an empty list, so that there is always one to choose.
    void addMissingDifficulty();

    void sync(ISynchronizer& s);
};

// The experience dungeon.
class ExpDungeonParameters : public DungeonParamWithDifficulty {
public:
    Maybe<DungeonTicket> tickets;
    JSON_MEMBERS_AFTER(DungeonParamWithDifficulty, tickets)

    void sync(ISynchronizer& s);
};

} // namespace game
