#pragma once

#include "core/generic/Enum.h"
#include "records/base/SchemaBase.h"

namespace game {

// A union of two guilds, or the request for one.
class GuildUnionSchema : public SchemaBase {
public:
    // From Destroy on the relation is over: dissolved, withdrawn, refused, or ended by the server.
    GAME_NESTED_ENUM(UnionType, None, Request, Complete, Destroy = 10, Cancel, Reject, Auto_Reject)
    // Why an operation on unions failed.
    GAME_NESTED_ENUM(UnionErrorType, None, eWRAP_QUERY_RESULT_FAIL_GUILD_UNION_EMPTY = 10501,
                     eWRAP_QUERY_RESULT_FAIL_GUILD_UNION_SELF, eWRAP_QUERY_RESULT_FAIL_GUILD_UNION_STATE,
                     eWRAP_QUERY_RESULT_FAIL_GUILD_UNION_FULL_GUILD_1,
                     eWRAP_QUERY_RESULT_FAIL_GUILD_UNION_FULL_GUILD_2)

    uint64_t unionUid = 0;
    uint64_t fromGuildId = 0; // asked for the union
    uint64_t toGuildId = 0;
    UnionType unionType = UnionType::None;
    uint32_t changeTime = 0; // USec, when it took that state

    void UnionComplete(UnionType type, uint32_t time) {
        unionType = type;
        changeTime = time;
    }
    // Whether it unites these two, in either order.
    bool CheckUnionComplete(uint64_t guildId1, uint64_t guildId2) const;

    static DbTable dbTable();

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
