/*
 * Sends what the player says and keeps the log of what was said. sendChat checks cooldown and
 * locks, then builds the request for the channel; the line itself is not logged there. Failures
 * arrive later through callbacks, which put a note into the log or into the whispers. Lines for
 * the log go through tell: it stores them with AddMsg, which drops those of blocked players, and
 * then calls the handlers.
 */
#include "client/social/chat/ChatClient.h"

#include <algorithm>

#include "client/assets/text/LocalStringMgr.h"
#include "client/modes/rooms/DungeonWaitingRoom.h"
#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/net/stores/DataStore.h"
#include "client/news/NotifierManager.h"
#include "client/social/chat/WhisperManager.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/toasts/Toast.h"
#include "core/text/ChatText.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/ContentsUnlockTable.h"
#include "engine/objects/Scenes.h"
#include "messages/base/ServerError.h"
#include "messages/chat/Chat.h"
#include "messages/family/FamilyChat.h"
#include "messages/guildlife/GuildChat.h"
#include "messages/party/PartyChat.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "state/social/BlockUserInfo.h"

namespace game {

using namespace NetMsg;

// Counts a new line only once.
static const Notifier ChatNotifier(NotifyType::Chat, [](const TeamInfo&) {
    // Weak, so that it keeps no line alive. After the log was cleared and the line is gone, both
    // sides are null, which is nothing new.
    static std::weak_ptr<ChatLog> lastChat;
    const auto newest = ChatClient::Instance ? ChatClient::Instance->GetLastChatLog() : nullptr;
    const bool isNew = newest != lastChat.lock();
    lastChat = newest;
    return isNew;
});

// Also called after a lost connection: what the player was reading stays.
void ChatClient::OnLogIn(TeamInfo& teamInfo) {
    // Receiver::isRepeated looks for repeats only among whispers that are not younger than this.
    signedInAt_ = TimeUtil::GetCurrentUSec();
    WhisperManager::instance().init(teamInfo.Id());
}
void ChatClient::OnLogOut() {
    clearLog();
    WhisperManager::instance().clear();
}

// --- Saying something ---

int32_t ChatClient::ChatCoolTime() {
    return static_cast<int32_t>(Data::LoadedTable<GameParameters>().ChatWorldCooltime);
}

// Counts lines in a window that starts with the first of them. With a cooldown of 10 seconds, a
// line at 100 sets the end to 110; two more pass until then, a fourth at 106 is refused and the
// toast says 4. At 110 the count starts anew.
bool ChatClient::CheckCooltime() {
    const uint32_t now = TimeUtil::GetCurrentUSec(), next = now + static_cast<uint32_t>(ChatCoolTime());
    // With one clock the end is at most now + cooldown. If it is 110 and the clock falls back to
    // 50, next is 60, and a new window begins instead of a wait of 60 seconds.
    const bool wasSetBack = chatCool_rechargeTime_ > next; // the server's clock: he would wait as much longer
    if (now >= chatCool_rechargeTime_ || wasSetBack) {
        chatCool_used_ = 0;
        chatCool_rechargeTime_ = next;
    }
    // Refused lines raise the count as well, but do not move the end of the window.
    if (++chatCool_used_ <= MaxChatInCooltime) return true;
    Toast::ShowMsg(Toast::KeyWithParam("chat.cooltime", {chatCool_rechargeTime_ - now}));
    return false;
}

// None stands for channels without a lock, such as guild and party: CheckChatSendLocked lets them
// pass.
static ContentType contentOf(ChatType type) {
    if (type == ChatType::Public) return ContentType::FieldChat;
    if (type == ChatType::World) return ContentType::WorldChat;
    if (type == ChatType::Global) return ContentType::GlobalChat;
    return type == ChatType::Whisper ? ContentType::Whisper : ContentType::None;
}
bool ChatClient::CheckChatSendLocked(ChatType type) {
    const ContentType content = contentOf(type);
    const auto* const unlocks = ContentsUnlockStore::Instance.get();
    if (content == ContentType::None || !unlocks) return true;
    UnlockParamType reason{};
    if (unlocks->getState(content, false, reason) != ContentLockState::Lock) return true;
    ContentLocks::ShowLockedMsg(content, reason);
    return false;
}

// The type of the message that answers a request. The branch not taken is not instantiated, so
// DungeonRoomChat needs no Result.
template <class Message>
static const std::type_info& replyOf() {
    if constexpr (std::is_same_v<Message, DungeonRoomChat>) {
        return typeid(DungeonRoomChat::Notify);
    } else {
        return typeid(typename Message::Result);
    }
}

namespace {

// The two ways to fail: the server has answered with an error, or no answer came.
struct Failure {
    std::function<void(const std::string& error)> refused;
    std::function<void(const Text& note)> lost; // with the connection
};

// Perhaps the others have heard it, and only the answer was lost.
Text noteOfLost(const std::string& msg) {
    // ChatLog::Create cleans only lines that have a sender, and the note in the log has none. So
    // the player's words go through plain before they are put into it.
    return LocalStringMgr::getFormat("toasts", "chat.lost", {ChatText::plain(msg)});
}

// Holds references to the arguments of sendChat, so it must not outlive that call.
struct Line {
    const std::string& msg;
    const std::string& emotion;

    // Sends a line. The reply is ignored, because the speaker gets his own line like everybody else who reads
    // it.
    template <class Message>
    bool sendIn(Message request, const Failure& failure) const {
        request.msg = msg;
        request.emotion = emotion;
        // Runs after sendChat may have returned, so it owns copies of failure and of the text
        // instead of capturing this.
        const auto failed = [failure, msg = msg](const ReqError& error) {
            if (error.serverError) return failure.refused(error.serverError->msg.get());
            // An emotion without a text is lost without a note.
            if (!msg.empty()) failure.lost(noteOfLost(msg));
        };
        GameClient* const server = GameClient::Instance;
        if (!server) return false;
        server->Request(
            std::make_shared<Message>(std::move(request)), &replyOf<Message>(), [](const NetMsgResult&) {},
            failed);
        return true;
    }
};

ChatWorld toWorld(bool isGlobal) {
    ChatWorld request;
    request.globalChat = isGlobal;
    return request;
}
GuildUnionChat toUnion() {
    GuildUnionChat request;
    request.guildIds = ChatClient::GetSelectedUnionGuildIds();
    return request;
}
ChatWhisper whisperTo(uint64_t teamId) {
    ChatWhisper request;
    request.receiver = teamId;
    return request;
}
// A message to the waiting room in which the player is, even if its window is hidden. Room 0 for none.
DungeonRoomChat toRoom() {
    DungeonRoomChat request;
    for (const auto* const room : Scenes::all<DungeonWaitingRoom>(true)) {
        // The first room with an id wins; one whose id is still 0 does not end the search.
        if (request.roomId == 0) request.roomId = room->roomId();
    }
    return request;
}

} // namespace

bool ChatClient::sendChat(ChatType type, const std::string& msg, uint64_t targetId, const Text& targetName,
                          const std::string& emotion) {
    // The order counts: with chat switched off, no place in the cooldown is used up, while a line
    // that a lock holds back has already taken one.
    if (!EnableChat || !CheckCooltime() || !CheckChatSendLocked(type)) return false;
    const Line line{msg, emotion};
    // Where notes about a failure appear. Guild, party and union have them in their own channel; a
    // refused World line, for example, gives an error of type Public.
    const bool showsThere =
        type == ChatType::Guild || type == ChatType::Party || type == ChatType::GuildUnion;
    const ChatType channel = showsThere ? type : ChatType::Public;
    const Failure failure{
        [=](const std::string& error) {
            // Instance is asked again because the client may be gone when the answer comes. Error
            // gives null when there is no text for it, which tell ignores.
            if (Instance) Instance->tell(ChatLog::Error(channel, error));
        },
        [=](const Text& note) {
            if (Instance)
                Instance->tell(ChatLog::Create({.type = channel, .msg = note, .isSystemMsg = true}));
        }};
    // A failed whisper is noted in the conversation with its target, not in the common log.
    const Failure failureOfWhisper{
        [=](const std::string& error) { WhisperManager::instance().AddError(targetId, targetName, error); },
        [=](const Text& note) { WhisperManager::instance().AddChat(targetId, targetName, note.get()); }};
    switch (type) {
        case ChatType::Guild:
            return line.sendIn(GuildChat(), failure);
        case ChatType::Party:
            return line.sendIn(PartyChat(), failure);
        case ChatType::World:
        case ChatType::Global:
            return line.sendIn(toWorld(type == ChatType::Global), failure);
        case ChatType::Whisper:
            return line.sendIn(whisperTo(targetId), failureOfWhisper);
        case ChatType::Family:
            return line.sendIn(FamilyChat(), failure);
        case ChatType::GuildUnion:
            return line.sendIn(toUnion(), failure);
        case ChatType::WaitingRoom: {
            const DungeonRoomChat request = toRoom();
            return request.roomId != 0 && line.sendIn(request, failure);
        }
        // Public lines, and types that have no request of their own, such as System.
        default:
            return line.sendIn(ChatPublic(), failure);
    }
}

// --- What was said ---

bool ChatClient::AddMsg(Logs& addDest, std::shared_ptr<ChatLog> log) {
    const Session* const session = Session::instance();
    // Without a session nobody counts as blocked.
    const auto blocked = session ? session->blockUserInfo : nullptr;
    if (!log || (blocked && blocked->isBlock(log->senderId))) return false;
    addDest.push_back(std::move(log));
    // One line goes for each that comes: the 101st pushes out the first. A list that is already
    // longer keeps its length and does not shrink to MaxLog.
    if (addDest.size() > MaxLog) addDest.erase(addDest.begin());
    return true;
}

bool ChatClient::tell(std::shared_ptr<ChatLog> log) {
    // Stored before the event, so a handler that calls GetLastChatLog gets this very line. A
    // dropped line raises no event.
    if (!AddMsg(chatLogs_, log)) return false;
    InvokeEvent(log);
    return true;
}

void ChatClient::InvokeEvent(const std::shared_ptr<ChatLog>& log) {
    // All handlers get the line before any of them gets its emotion.
    chatHandlers_.each([&](IChatHandler& handler) { handler.OnChat(log); });
    if (log->emotion.empty()) return;
    // An emotion without a sender is taken for the player's own.
    const uint64_t sender = log->senderId != 0 ? log->senderId : Session::teamId();
    chatHandlers_.each([&](IChatHandler& handler) { handler.OnEmotion(sender, log->emotion); });
}

void ChatClient::InvokeChannelEvent(uint64_t channelId, const Text& fieldId) {
    // Set before the handlers are called, so channelId() and fieldId() already give them the new
    // place.
    channelId_ = channelId;
    fieldId_ = fieldId;
    chatHandlers_.each([&](IChatHandler& handler) { handler.OnChannelChanged(channelId, fieldId); });
}

void ChatClient::subscribe(IChatHandler* handler) {
    if (chatHandlers_.has([&](const IChatHandler& each) { return &each == handler; })) return;
    chatHandlers_.add(handler);
}
void ChatClient::unsubscribe(IChatHandler* handler) {
    chatHandlers_.remove([&](const IChatHandler& each) { return &each == handler; });
}

std::shared_ptr<ChatLog> ChatClient::GetLastChatLog() const {
    return chatLogs_.empty() ? nullptr : chatLogs_.back();
}
std::shared_ptr<ChatLog> ChatClient::GetLastChatLog(ChatType type) const {
    const auto last = std::find_if(chatLogs_.rbegin(), chatLogs_.rend(),
                                   [=](const auto& log) { return log->type == type; });
    return last == chatLogs_.rend() ? nullptr : *last;
}

bool ChatClient::filter(const ChatLog& log, ChatType tab) {
    // System lines show in every tab.
    return log.type == tab || log.type == ChatType::System;
}
ChatClient::Logs ChatClient::getFilteredChatList(ChatType tab) const {
    Logs shown;
    std::ranges::copy_if(chatLogs_, std::back_inserter(shown),
                         [=](const auto& log) { return filter(*log, tab); });
    return shown;
}

void ChatClient::RemoveChatLogs(ChatType type) {
    std::erase_if(chatLogs_, [=](const auto& log) { return log->type == type; });
    // Raised after the lines are gone, so a listener that reads the log again no longer finds
    // them.
    logsRemoved(type);
}
void ChatClient::clearLog() {
    // Raises no logsRemoved, unlike RemoveChatLogs.
    chatLogs_.clear();
}

// --- United guilds ---

bool ChatClient::IsSelectedUnionGuild(uint64_t guildId) {
    // Works in both directions: a muted guild does not get the player's union lines, and
    // Receiver::onUnion drops what it says.
    return !DataStore::instance().IsUnionChatMuted(guildId);
}

// Goes from the unions of the player's guild to the guild at the other end of each, and skips
// unions without one (id 0) and muted guilds. If none is left the list is empty, and sendChat
// sends the request all the same.
List<uint64_t> ChatClient::GetSelectedUnionGuildIds() {
    const DataStore& guilds = DataStore::instance();
    std::vector<uint64_t> selected;
    for (const uint64_t unionId : guilds.GetUnionGuildUnionIdList(DataStore::myGuildId())) {
        const uint64_t guildId = guilds.GetUnionTargetGuildId(unionId);
        if (guildId != 0 && IsSelectedUnionGuild(guildId)) selected.push_back(guildId);
    }
    return selected;
}

} // namespace game
