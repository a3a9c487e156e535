#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "records/base/SchemaBase.h"

namespace game {

class FieldData;
class FieldInfoData;

// One opening of a content that a guild has on a field of its own: it is played for a while and then cools
// down until the guild may open the next one.
class GuildContentSchema : public SchemaBase {
public:
    GAME_NESTED_ENUM(State, Empty, Activated, InCooltime)

    uint64_t guildId = 0;
    Text fieldId;
    uint32_t created = 0;   // USec
    uint32_t timeLimit = 0; // the end of the cooltime, USec
    int32_t curPlayers = 0; // inside now

    // Seconds for which it can be played; 0 for a field without a FieldInfoTable row.
    float duration() const;
    uint32_t PlayEndTime() const; // USec
    bool isInCooltime() const;    // also while it is being played

    // The field's entry rules, or null.
    const FieldInfoData* infodata() const;

    static RowCondition BuildAllWhere(uint64_t guildId);
    // Openings whose cooltime has not ended at that moment, in USec.
    static RowCondition BuildActiveWhere(uint64_t guildId, uint32_t now);
    static DbTable dbTable();

protected:
    bool isPlayTime() const;
    const FieldData* field() const; // or null
    // The first fields of all openings on the wire.
    void syncOpening(ISynchronizer& s);
};

} // namespace game
