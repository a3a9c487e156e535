#pragma once

#include "core/containers/Maybe.h"
#include "records/base/SchemaBase.h"

namespace game {

// A line of a guild's chat.
class GuildChatScheme : public SchemaBase {
public:
    uint64_t guildId = 0;
    uint64_t senderId = 0; // the character who wrote it
    Text senderName;
    Text msg;
    bool notice = false; // the line stands above the chat

    static RowCondition BuildAllWhere(uint64_t guildId);
    static DbTable dbTable();

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
