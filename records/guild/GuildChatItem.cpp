/*
 * Reads the sending time out of a chat line's id and tells emotions from plain text by a prefix.
 * The union variant puts the sender's guild in front of the same fields.
 */
#include "records/guild/GuildChatItem.h"

#include "core/generic/Exception.h"
#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"

namespace game {

namespace {

constexpr std::string_view emotionMark = "/e:";

} // namespace

uint32_t GuildChatItem::timeOf(uint64_t id) {
    try {
        // The time taken from the id is shifted by the local difference before it is converted.
        // Only ArgumentException turns into 0; other exceptions reach the caller.
        return TimeUtil::ToUSec(TimeUtil::ApplyLocalDiff(Uid::GetTime(id)));
    } catch (const ArgumentException&) {
        return 0;
    }
}

bool GuildChatItem::isEmotion() const {
    return msg->starts_with(emotionMark);
}

Text GuildChatItem::emotion() const {
    // "/e:smile" gives "smile", while a bare "/e:" gives a text that is present but empty.
    return isEmotion() ? Text(msg->substr(emotionMark.size())) : Text();
}

void GuildChatItem::sync(ISynchronizer& s) {
    s.sync("chatNid", chatNid);
    s.sync("senderId", senderId);
    s.sync("senderName", senderName);
    s.sync("msg", msg);
}

void GuildUnionChatItem::sync(ISynchronizer& s) {
    s.sync("senderGuildId", senderGuildId);
    GuildChatItem::sync(s);
}

} // namespace game
