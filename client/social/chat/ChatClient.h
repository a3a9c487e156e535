#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/net/Network.h"
#include "client/net/ReceiverList.h"
#include "client/social/chat/ChatLog.h"
#include "client/social/chat/IChatHandler.h"
#include "core/generic/Event.h"

namespace game {

// Sends what the player says, and hands what anybody says to all who show it:
//
//     ChatClient::Instance->subscribe(this); // an IChatHandler, until it is destroyed
//     ChatClient::Instance->sendChat(ChatType::Party, "Follow me!");
//
// The player's own lines come back from the server like all others.
class ChatClient : public ModuleBase<ChatClient>, public Network::IReceiveFilter {
public:
    using IChatHandler = game::IChatHandler;
    using Logs = std::vector<std::shared_ptr<ChatLog>>; // oldest first

    static constexpr std::size_t MaxLog = 100;      // of each list: the oldest line goes
    static constexpr int32_t MaxChatInCooltime = 3; // lines of all channels together
    static int32_t ChatCoolTime();                  // seconds for so many
    bool EnableChat = true;                         // false: nothing is sent

    // --- Saying something. An emotion is a key of the EmotionTable, and may come without a text ---

    // False when the player may not say it now. He knows why, and nothing was sent. The target is that of a
    // whisper.
    bool sendChat(ChatType type, const std::string& msg, uint64_t targetId = 0, const Text& targetName = {},
                  const std::string& emotion = {});

    // --- What was said, on all channels ---

    const Logs& ChatLogs() const { return chatLogs_; }
    // The last one of all, or of that type. Null for none.
    std::shared_ptr<ChatLog> GetLastChatLog() const;
    std::shared_ptr<ChatLog> GetLastChatLog(ChatType type) const;
    static bool filter(const ChatLog& log, ChatType tab); // whether it is shown there
    Logs getFilteredChatList(ChatType tab) const;
    void RemoveChatLogs(ChatType type);
    void clearLog();
    // Lines of a channel are gone, here and wherever they are shown.
    Event<ChatType> logsRemoved;
    // What was said in the guild before, as the server has sent it: a GuildChatHistory::Result.
    Event<const NetMsgResult&> guildHistory;

    // Adds a line to any list of them. False, and nothing happens, for null and for what somebody says whom
    // the player has blocked.
    static bool AddMsg(Logs& addDest, std::shared_ptr<ChatLog> log);
    // The same here, and all who show chat hear of it.
    bool tell(std::shared_ptr<ChatLog> log);

    void subscribe(IChatHandler* handler); // once, also when it is called again
    void unsubscribe(IChatHandler* handler);

    // --- Where public lines are read ---

    uint64_t channelId() const { return channelId_; }
    const Text& fieldId() const { return fieldId_; } // absent before the first field

    // Takes the item that a line of the player to his world, or to all, has cost.
    static void UpdateWorldChatItemCount(bool isGlobalChat);

    // --- United guilds ---

    static bool IsSelectedUnionGuild(uint64_t guildId); // the player has not muted it
    static List<uint64_t> GetSelectedUnionGuildIds();   // who hears him

    // --- Its life ---

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void OnLogIn(TeamInfo& teamInfo) override;
    void OnLogOut() override;
    void OnMsg(const NetMsgResult& message) override;

    ChatClient();
    ~ChatClient() override;

private:
    class Receiver; // hears what the server says

    bool CheckCooltime();
    static bool CheckChatSendLocked(ChatType type);
    void InvokeEvent(const std::shared_ptr<ChatLog>& log);
    void InvokeChannelEvent(uint64_t channelId, const Text& fieldId);

    std::unique_ptr<Receiver> receiver_;
    Logs chatLogs_;
    ReceiverList<Ref<IChatHandler>> chatHandlers_;
    uint64_t channelId_ = 0;
    Text fieldId_;
    int32_t chatCool_used_ = 0;          // lines since the time below began
    uint32_t chatCool_rechargeTime_ = 0; // USec
    uint32_t signedInAt_ = 0;            // USec, the last time: also after a lost line
};

} // namespace game
