#pragma once

#include "sync/ISyncObject.h"
#include "sync/ISynchronizer.h"

namespace game {

// A line of guild chat. An emotion is the text "/e:" with its name behind.
class GuildChatItem : public ISyncObjectNullable {
public:
    uint64_t chatNid = 0; // holds when it was said
    uint64_t senderId = 0;
    Text senderName;
    Text msg;

    uint32_t sendTime() const { return timeOf(chatNid); }
    static uint32_t timeOf(uint64_t id); // USec, 0 for an id that holds no time
    bool isEmotion() const;
    Text emotion() const; // absent for a text

    void sync(ISynchronizer& s) override;
};

// One that allied guilds hear as well.
class GuildUnionChatItem : public GuildChatItem {
public:
    uint64_t senderGuildId = 0;

    void sync(ISynchronizer& s) override;
};

} // namespace game
