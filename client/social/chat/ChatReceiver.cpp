// What the server says of chat, and its notices to the player.
#include "client/assets/text/LocalStringMgr.h"
#include "client/net/GameClient.h"
#include "client/net/PacketHandler.h"
#include "client/net/login/LoginModule.h"
#include "client/net/session/Session.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/PartyManager.h"
#include "client/news/NotifierManager.h"
#include "client/news/SystemMsgStore.h"
#include "client/social/chat/ChatClient.h"
#include "client/social/chat/WhisperManager.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/messages/Unasked.h"
#include "client/ui/toasts/Toast.h"
#include "core/log/Logger.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/chat/Chat.h"
#include "messages/chat/ServerMsgNotify.h"
#include "messages/family/FamilyChat.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildlife/GuildChat.h"
#include "messages/party/PartyChat.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/system/SystemMsgNotify.h"
#include "records/guild/GuildNewsSchema.h"

namespace game {

using namespace NetMsg;

namespace {

// Copies what the message type has; the requires tests are decided at compile time. What is
// missing keeps its default: without a sendTime, receiveTime stays 0 and ChatLog::Create sets the
// present time.
template <class Said>
ChatLog lineOf(const Said& said, ChatType type) {
    ChatLog line;
    line.type = type;
    line.msg = said.msg;
    line.emotion = said.emotion;
    if constexpr (requires { said.senderId; }) {
        line.senderId = said.senderId;
        line.senderName = said.senderName;
    }
    if constexpr (requires { said.chaoGrade; }) line.chaoGrade = said.chaoGrade;
    // A type with sendTime must have receiver and isSystemMsg too, or this does not compile.
    if constexpr (requires { said.sendTime; }) { // to one player, or to the game's whole family
        line.receiver = said.receiver;
        line.receiveTime = said.sendTime;
        line.isSystemMsg = said.isSystemMsg;
    }
    return line;
}

// A card from another game server: nobody can ask for a newer one.
bool isFromElsewhere(const ChatWorld::Result& said) {
    const auto auth = LoginModule::Instance ? LoginModule::Instance->gameServerAuth() : nullptr;
    // As long as the player's own server is unknown, a card counts as one from here.
    return said.globalChat && auth && said.worldIdx != auth->ServerIdx;
}

void showNotice(const ServerMsgNotify& notice) {
    using Type = ServerMsgNotify::MsgType;
    // A raw text wins over the key. A notice without any text is dropped, also when it is only
    // meant for the log.
    const Text text = notice.rawMsg.empty()
                          ? LocalStringMgr::getString(notice.category.get(), notice.key.get(), true)
                          : notice.rawMsg;
    if (text.empty()) return;
    const std::string logged = "[ServerDebug] " + text.get();
    switch (notice.msgType) {
        case Type::Toast:
            Toast::ShowMsg(text.get());
            break;
        case Type::MsgWindowOk:
            // The text is copied into the callback, which may run when the notice no longer
            // exists.
            askWhenFree([text] { MessageWindow::ShowOkMsg(text.get()); });
            break;
        case Type::Debug:
        case Type::Log:
            Logger::Log(logged);
            break;
        case Type::Warning:
            Logger::Warning(logged);
            break;
        case Type::Error:
            Logger::Error(logged);
            break;
    }
}

} // namespace

void ChatClient::UpdateWorldChatItemCount(bool isGlobalChat) {
    const auto& parameters = Data::LoadedTable<GameParameters>();
    const ItemType item = isGlobalChat ? parameters.ChatGlobalWorldItem : parameters.ChatWorldItem;
    // A reference, so the player's real bag changes. It needs a TeamInfo: onWorld gets here only
    // after ChatClient::OnMsg has checked for one.
    Inventory& bag = Session::getTeamInfo()->inventory;
    bag.takeMaterial(static_cast<int32_t>(item), 1);
    // Logs what is left after the one was taken.
    Logger::Log(format("material.type:{0}, num:{1}", item, bag.countMaterial(static_cast<int32_t>(item))));
    NotifierManager::Notify(NotifyType::Chat);
}

// Hands each message to the operation for its type. Those that say something make a ChatLog and
// give it to tell; where a notification follows, it depends on the answer of tell, so a blocked
// player causes none. An operation must be registered in the constructor to be called.
class ChatClient::Receiver final : public Object {
public:
    explicit Receiver(ChatClient& chat) : chat_(chat) {
        hear(&Receiver::onChannel);
        hear(&Receiver::onPublic);
        hear(&Receiver::onWhisper);
        hear(&Receiver::onFamily);
        hear(&Receiver::onRoom);
        hear(&Receiver::onGuild);
        hear(&Receiver::onUnion);
        hear(&Receiver::onParty);
        hear(&Receiver::onWorld);
        hear(&Receiver::onGuildNews);
        hear(&Receiver::onHistory);
        hear(&Receiver::onSystem);
        hear(&Receiver::onNotice);
    }
    void OnMsg(const NetMsgResult& message) { messages_.OnMsg(message); }

private:
    // T is deduced from the operation's parameter, so its signature alone decides which message it
    // gets.
    template <class T>
    void hear(void (Receiver::*operation)(const T&)) {
        messages_.Add(this, operation);
    }

    void onChannel(const ChatChannelNotify& now) { chat_.InvokeChannelEvent(now.battleStateId, now.fieldId); }
    void onPublic(const ChatPublic::Result& said) {
        if (chat_.tell(ChatLog::Create(lineOf(said, ChatType::Public)))) notify(NotifyType::Chat);
    }
    // The server repeats what a broken line may have taken. What was said since may be the same twice.
    bool isRepeated(const ChatLog& line) const {
        const auto whispers = WhisperManager::instance().Get(line.senderId);
        // Signed in at 1000, a whisper of 990 is compared with those kept from its sender. One of
        // 1005 passes even if it equals another, because a player may say the same thing twice.
        if (!whispers || line.receiveTime > chat_.signedInAt_) return false;
        return std::ranges::any_of(whispers->chatLogs, [&](const auto& each) {
            return each->senderId == line.senderId && each->receiveTime == line.receiveTime &&
                   each->msg == line.msg && each->emotion == line.emotion;
        });
    }
    void onWhisper(const ChatWhisper::Result& said) {
        // Built first, because isRepeated compares the text as Create has prepared it. This Create
        // gives no null, so the line can be dereferenced.
        const auto line = ChatLog::Create(lineOf(said, ChatType::Whisper));
        if (!isRepeated(*line) && chat_.tell(line)) notify(NotifyType::Whisper);
    }
    void onFamily(const FamilyChat::Result& said) {
        if (chat_.tell(ChatLog::Create(lineOf(said, ChatType::Family)))) notify(NotifyType::FamilyChat);
    }
    void onRoom(const DungeonRoomChat::Notify& said) {
        // Lines of the room, and those of guild, union and party below, reach the handlers without
        // a notification.
        chat_.tell(ChatLog::Create(lineOf(said, ChatType::WaitingRoom)));
    }
    void onGuild(const GuildChat::Result& said) {
        if (said.chat) chat_.tell(ChatLog::Create(*said.chat));
    }
    void onUnion(const GuildUnionChat::Result& said) {
        // Checked on arrival: what a guild says while muted is not logged, and unmuting it does
        // not bring it back.
        if (said.chat && IsSelectedUnionGuild(said.chat->senderGuildId)) {
            chat_.tell(ChatLog::Create(*said.chat));
        }
    }
    void onParty(const PartyChat::Result& said) {
        chat_.tell(ChatLog::Create(lineOf(said, ChatType::Party)));
    }
    void onWorld(const ChatWorld::Result& said) {
        // Without a card there is no sender: the line is dropped and no item is taken.
        if (!said.avt) return;
        ChatLog line = lineOf(said, said.globalChat ? ChatType::Global : ChatType::World);
        // The sender comes from the card and must be set before Create, which cleans the text only
        // for a line with a sender.
        line.senderId = said.avt->teamId;
        line.senderName = said.avt->teamName;
        line.chaoGrade = said.avt->chaoGrade;
        line.worldIdx = said.worldIdx;
        // The item is taken when the player's own line comes back, not when it is sent, so a
        // refused line costs nothing here.
        if (line.senderId == Session::teamId()) UpdateWorldChatItemCount(said.globalChat);
        // Done before tell, so that handlers which look up the sender can find the card that came
        // with the line.
        AvatarManager::UpdateAvatar(
            said.avt, isFromElsewhere(said) ? AvatarManager::forEver : AvatarManager::periodOfCachingInSec);
        if (chat_.tell(ChatLog::Create(std::move(line)))) notify(NotifyType::Chat);
    }
    void onGuildNews(const GuildNewsNotify& told) {
        // Create gives null for news that are not about unions, and tell ignores it.
        if (told.news) chat_.tell(ChatLog::Create(*told.news));
    }
    // Goes to the listeners of the event alone; the log of the client does not take it in.
    void onHistory(const GuildChatHistory::Result& history) { chat_.guildHistory(history); }
    void onSystem(const SystemMsgNotify& told) { SystemMsgStore::Add(told.msg); }
    void onNotice(const ServerMsgNotify& notice) { showNotice(notice); }

    static void notify(NotifyType type) { NotifierManager::Notify(type); }

    ChatClient& chat_;
    PacketHandler messages_;
};

ChatClient::ChatClient() : receiver_(std::make_unique<Receiver>(*this)) {}
// Defined here because the unique_ptr can only destroy Receiver where the class is complete.
ChatClient::~ChatClient() = default;

Routine ChatClient::DoInit(TaskToken) {
    if (GameClient::Instance) GameClient::Instance->addReceiveFilter(this);
    // The next party does not start with the lines of the last one.
    listen(PartyManager::fieldPartyEnded, [this] { RemoveChatLogs(ChatType::Party); });
    co_return;
}

void ChatClient::OnMsg(const NetMsgResult& message) {
    // Before there is a TeamInfo, messages are dropped: UpdateWorldChatItemCount, for one, uses it
    // without a test.
    if (Session::getTeamInfo()) receiver_->OnMsg(message);
}

} // namespace game
