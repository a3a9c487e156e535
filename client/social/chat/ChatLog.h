#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "client/social/chat/ChatType.h"
#include "core/containers/Maybe.h"
#include "core/math/Vector2.h"
#include "data/characters/ChaoGrade.h"

namespace game {

class GuildChatItem;
class GuildNewsSchema;
class GuildUnionChatItem;

// A line of chat. All who show it share it, and nobody changes it but for the layout.
struct ChatLog {
    ChatType type = ChatType::Public;
    uint32_t receiveTime = 0; // USec: when it was said, or came where that is not known
    Text msg;                 // rich text. Empty for a line that is only an emotion
    uint64_t receiver = 0;    // of whispers and family lines: a character, 0 for all
    Text emotion;             // a key of the EmotionTable
    uint64_t senderId = 0;    // 0: the game itself
    Text senderName;
    ChaoGrade chaoGrade = ChaoGrade::None;
    bool isSystemMsg = false; // no player has said it
    int32_t worldIdx = 0;     // of world and global lines: the sender's game server

    // What views have measured of it.
    mutable Vector2 _cachedSize;
    mutable float calculatedHeight = 100;

    using Ptr = std::shared_ptr<ChatLog>;
    // Makes the text ready to be shown: links become links, a line without a time is of now, an animation
    // says what its sender does. What players have written keeps no other markup.
    static Ptr Create(ChatLog line);
    static Ptr Create(const GuildChatItem& item);
    static Ptr Create(const GuildUnionChatItem& item);
    static Ptr Create(const GuildNewsSchema& news); // null for news that are not about unions
    // Why a line could not be sent, also as a toast. Null when the game has no text for it.
    static Ptr Error(ChatType type, const std::string& serverErrorMsg);
    static Text textOfError(const std::string& serverErrorMsg); // empty then

    bool IsMyMsg() const; // the player's own
};

} // namespace game
