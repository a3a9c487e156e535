// What players say to each other.
#include "messages/chat/Chat.h"

#include <algorithm>
#include <deque>
#include <set>

#include "core/definitions/TextLength.h"
#include "core/ids/Uid.h"
#include "core/text/BadWordMain.h"
#include "core/text/ChatText.h"
#include "core/text/Utf16.h"
#include "core/time/TimeUtil.h"
#include "data/characters/looks/EmotionTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/ContentType.h"
#include "data/quests/ContentsUnlockTable.h"
#include "engine/loop/FrameLoop.h"
#include "messages/family/FamilyChat.h"
#include "messages/friends/Friends.h"
#include "messages/guildlife/GuildChat.h"
#include "messages/party/PartyChat.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/ServerIndex.h"
#include "server/State.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/contests/DungeonRooms.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/guilds/SampleGuilds.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/operators/Managers.h"
#include "server/subjects/operators/Operators.h"
#include "server/subjects/social/ChatGroups.h"
#include "server/subjects/social/Invitations.h"
#include "server/subjects/social/Parties.h"
#include "state/chat/ChatHistoryList.h"

namespace game {
namespace {

using namespace NetMsg;

// --- What may be said ---

// How much the player has said lately. Clients allow three lines in each period, which may all come at once.
// So the limit is two periods and one more line.
struct Spoken {
    double lines = 0; // said, less what time has made good
    double at = 0;    // FrameLoop::realTime
};
const AccountState<Spoken> pace("chatpace");

void keepPace(Player& player) {
    if (mayCheat(player)) return; // whoever tests the chat writes a lot
    constexpr double linesInWait = 3, most = 2 * linesInWait + 1;
    const double wait = std::max(1.0, Data::LoadedTable<GameParameters>().ChatWorldCooltime - 1.0);
    Spoken& spoken = pace.of(player);
    const double now = FrameLoop::realTime();
    spoken.lines = std::max(0.0, spoken.lines - (now - spoken.at) * linesInWait / wait);
    spoken.at = now;
    require(spoken.lines + 1 <= most, "chat.toofast");
    ++spoken.lines;
}

void needOpen(const Player& player, ContentType content) {
    UnlockParamType reason{};
    const auto* const row = Data::LoadedTable<ContentsUnlockTable>().Get(content);
    require(ContentsUnlockTable::checkState(*player.team, nullptr, row, reason), "chat.locked");
    const ContentLockType lock = ContentTypeUtil::ConvertToContentLockType(content);
    require(!ClosedContents::isClosed(player, lock), "contents.closed");
}

// Puts into the message what the others may read of it.
template <class Request, class Said>
void say(Player& player, const Request& request, Said& said) {
    Operators::needVoice(player);
    keepPace(player);
    const std::string msg = ChatText::clean(request.msg.get());
    const bool isEmotion = !request.emotion.empty();
    require(isEmotion || !msg.empty(), "chat.cannotsend");
    // The name of the speaker's guild may stand before it. Nobody sees how long the tags of links are, but a
    // guild's last 40 lines go into one packet.
    constexpr std::size_t longest = 1000; // bytes
    require(msg.size() <= longest &&
                utf16Length(ChatText::plain(msg)) <= TextLength::Chat + TextLength::GuildName,
            "chat.toolong");
    require(!isEmotion || Data::EmotionTable()->Get(request.emotion.get()), "chat.cannotsend");
    const BadWordMain& words = player.server.badWords();
    said.msg = ChatText::changeBetweenTags(
        msg, [&](std::string_view each) { return words.checkAndConverter(each); });
    said.emotion = request.emotion;
}

template <class Said>
void sign(const Player& player, Said& said) {
    said.senderId = player.team->Id();
    said.senderName = player.team->Name();
}

// --- Who hears it ---

// Sends a line to the listeners, except those who block the speaker. The speaker himself gets it as his
// reply.
void tell(const Player& speaker, std::vector<Player*> listeners, const NetMsgResult& said) {
    std::erase_if(listeners,
                  [&](const Player* each) { return each->team->blockUserInfo.isBlock(speaker.team->Id()); });
    pushToAll(listeners, said, &speaker);
}
void tell(const Player& speaker, const ChatGroups::Members& teamIds, const NetMsgResult& said) {
    std::vector<Player*> listeners;
    for (const uint64_t id : teamIds) {
        if (Player* const each = speaker.server.findPlayer(id)) listeners.push_back(each);
    }
    tell(speaker, listeners, said);
}

// A copy for the listeners, who have sent no request to which it could belong.
template <class Said>
Said copyOf(const Said& said) {
    Said copy = said;
    copy.reqPacketIdx = -1;
    return copy;
}

// --- The channels ---

// Limits the chat of beginners in an open field, all of them together, since a program can make any number.
// Among beginners more lines are allowed, as a new server's village is full of them.
struct OfBeginners {
    Pace toAll, toBeginners;
};
const SharedState<std::map<std::pair<std::string, uint64_t>, OfBeginners>> beginnersInFields(
    "beginnersinfields");
const CharacterState<Pace> firstLines("firstlines"), rareLines("rarelines");

// Whether all players in the field hear him; false for beginners only. Throws when not even they do.
bool reachesAll(const Player& player) {
    if (!isBeginner(*player.team) || !player.inOpenField()) return true;
    constexpr std::size_t most = 20, mostAmongBeginners = 100; // nobody reads more
    constexpr float seconds = 10;
    const auto there = std::ranges::count_if(
        player.battle->players(), [](const Player* each) { return each->team && isBeginner(*each->team); });
    OfBeginners& lines = beginnersInFields.of(player)[{player.fieldId, player.room}];
    const std::size_t theirs = std::clamp(static_cast<std::size_t>(there), most, mostAmongBeginners);
    // Who has said nothing lately has his turn: else some who talk all the time would silence all others.
    const bool isFirst = firstLines.of(player).allows(1, seconds);
    require(lines.toBeginners.allows(isFirst ? mostAmongBeginners : theirs, seconds), "chat.crowded");
    // Half of what all hear is for those who say little: else some who talk all the time would have it all.
    const bool isRare = rareLines.of(player).allows(1, 60);
    return lines.toAll.allows(isRare ? most : most / 2, seconds);
}

// Limits how often beginners can whisper to the same player. Those whom he has answered are free of that.
struct Whispers {
    PaceOfBeginners ofBeginners;
    std::deque<uint64_t> answered; // the last ones
    void answer(uint64_t whom) {
        constexpr std::size_t most = 100;
        if (knows(whom)) return;
        answered.push_back(whom);
        if (answered.size() > most) answered.pop_front();
    }
    bool knows(uint64_t whom) const { return std::ranges::count(answered, whom) > 0; }
    bool allow(uint64_t from) { return knows(from) || ofBeginners.allows(from, 20); }
};
const CharacterState<Whispers> whispers("whispers");

// How many strangers a player may speak to: a seller of gold whispers to all who play, all day.
const CharacterState<Pace> strangersPace("whisperstostrangers");
void needPause(const Player& player, const Player& listener) {
    const uint64_t own = player.team->Id(), other = listener.team->Id();
    const bool isStranger = !whispers.of(player).knows(other) && !whispers.of(listener).knows(own) &&
                            !friends.of(player).has(other);
    require(!isStranger || strangersPace.of(player).allows(30, 600), "request.toooften");
}

// Whispers of which it is not known whether the line has brought them.
struct UnsureWhisper {
    uint64_t listener = 0, connection = 0;
    double at = 0; // FrameLoop::realTime
    ChatWhisper::Result said;
};
const SharedState<std::deque<UnsureWhisper>> unsureWhispers("unsurewhispers");

// Repeats them to whoever has lost his line since. His client leaves out what it knows.
void whisperAgain(GameServer& server) {
    constexpr double secondsToComeBack = 180, moment = 5;
    const double now = FrameLoop::realTime();
    std::erase_if(unsureWhispers.of(server), [&](const UnsureWhisper& each) {
        // Also for who is back and never arrives: two programs would fill the memory with them.
        if (each.at + secondsToComeBack < now) return true;
        Player* const listener = server.findPlayer(each.listener);
        if (!listener) return false;
        if (listener->connection.id() == each.connection)
            return listener->connection.since > each.at + moment; // he has been heard since
        if (!listener->battle) return false;
        if (!listener->team->blockUserInfo.isBlock(each.said.senderId)) listener->push(each.said);
        return true;
    });
}

void sayInField(Player& player, const ChatPublic& request, ChatPublic::Result& said) {
    require(player.battle != nullptr, "not_in_battlestate");
    needOpen(player, ContentType::FieldChat);
    say(player, request, said);
    const bool isForAll = reachesAll(player);
    sign(player, said);
    said.chaoGrade = player.team->getAvatar()->chaoGrade;
    std::vector<Player*> listeners = player.battle->players();
    if (!isForAll) std::erase_if(listeners, [](const Player* each) { return !isBeginner(*each->team); });
    tell(player, listeners, copyOf(said));
}

void sayToWorld(Player& player, const ChatWorld& request, ChatWorld::Result& said) {
    const auto& parameters = Data::LoadedTable<GameParameters>();
    const auto horn =
        static_cast<int32_t>(request.globalChat ? parameters.ChatGlobalWorldItem : parameters.ChatWorldItem);
    needOpen(player, request.globalChat ? ContentType::GlobalChat : ContentType::WorldChat);
    require(!isBeginner(*player.team), "chat.locked");
    require(player.team->inventory.hasMaterial(horn, 1), "item.notfound");
    say(player, request, said);
    player.team->inventory.removeMaterial(horn, 1);
    said.globalChat = request.globalChat;
    said.avt = GuildLife::cardOf(player.server, player.team->Id());
    said.worldIdx = serverIdx;
    tell(player, player.server.playing(), copyOf(said));
}

void whisper(Player& player, const ChatWhisper& request, ChatWhisper::Result& said) {
    needOpen(player, ContentType::Whisper);
    Player* const listener = player.server.findPlayer(request.receiver);
    require(listener && listener != &player, "player.offline");
    require(listener->team->options.allowWhisper, "chat.nowhispers");
    say(player, request, said);
    needPause(player, *listener);
    const uint64_t own = player.team->Id();
    const bool isHeard =
        listener->team->blockUserInfo.isBlock(own) || // by nobody: it takes no turn of others
        isKnownTo(player, request.receiver) || whispers.of(*listener).allow(own);
    require(isHeard, "chat.crowded");
    whispers.of(player).answer(request.receiver);
    sign(player, said);
    said.chaoGrade = player.team->getAvatar()->chaoGrade;
    said.receiver = request.receiver;
    said.sendTime = TimeUtil::GetCurrentUSec();
    tell(player, {listener}, copyOf(said));
    if (!listener->team->blockUserInfo.isBlock(own))
        unsureWhispers.of(player).push_back(
            {request.receiver, listener->connection.id(), FrameLoop::realTime(), copyOf(said)});
}

void sayToParty(Player& player, const PartyChat& request, PartyChat::Result& said) {
    const auto others = player.server.parties.membersWith(player);
    const bool hasParty = player.server.parties.idFor(player) != player.team->Id();
    require(!others.empty(), hasParty ? "party.alone" : "party.none"); // they may have lost their lines
    say(player, request, said);
    sign(player, said);
    tell(player, others, copyOf(said));
}

void sayInRoom(Player& player, const DungeonRoomChat& request, DungeonRoomChat::Notify& said) {
    DungeonRooms& rooms = dungeonRooms.of(player);
    const auto room = rooms.of(player.team->Id());
    require(room != rooms.all.end() && room->first == request.roomId, "chat.noroom");
    say(player, request, said);
    sign(player, said);
    said.roomId = room->first;
    tell(player, room->second.members, copyOf(said));
}

void sayToFamily(Player& player, const FamilyChat& request, FamilyChat::Result& said) {
    const auto family = ChatGroups::family ? ChatGroups::family(player) : ChatGroups::Members();
    require(!family.empty(), "family.none");
    require(request.receiver == 0 || std::ranges::count(family, request.receiver) > 0, "player.offline");
    say(player, request, said);
    sign(player, said);
    said.receiver = request.receiver;
    said.sendTime = TimeUtil::GetCurrentUSec();
    tell(player, request.receiver == 0 ? family : ChatGroups::Members{request.receiver}, copyOf(said));
}

// --- Guilds, which keep what was said ---

using History = ChatHistoryList<GuildChatItem>;
const SharedState<std::map<uint64_t, History>> histories("guildchat");

uint64_t needGuild(const Player& player) {
    const uint64_t guildId = ChatGroups::guildOf ? ChatGroups::guildOf(player) : 0;
    require(guildId != 0, "guild.none");
    return guildId;
}

// What was said in a guild. When a new guild begins to talk, the talks of ended ones go, as a player could
// found and end any number of them.
History& historyOf(const Player& player, uint64_t guildId) {
    auto& all = histories.of(player);
    if (!all.contains(guildId)) {
        std::set<uint64_t> there;
        for (const auto& guild : guilds.seenBy(player).all) there.insert(guild->Id());
        std::erase_if(all, [&](const auto& each) { return !there.contains(each.first); });
    }
    return all[guildId];
}

template <class Item, class Request>
std::shared_ptr<Item> itemOf(Player& player, const Request& request) {
    constexpr std::string_view emotionMark = "/e:";
    Request said;
    say(player, request, said);
    require(!said.msg.get().starts_with(emotionMark), "chat.cannotsend");
    auto item = std::make_shared<Item>();
    sign(player, *item);
    item->chatNid = Uid::genUnique();
    item->msg = said.msg;
    if (!said.emotion.empty()) item->msg = std::string(emotionMark) + said.emotion.get();
    return item;
}

void sayToGuild(Player& player, const GuildChat& request, GuildChat::Result& said) {
    said.guildId = needGuild(player);
    said.chat = itemOf<GuildChatItem>(player, request);
    historyOf(player, said.guildId).Add(said.chat);
    tell(player, ChatGroups::guildMembers(player.server, said.guildId), copyOf(said));
}

void sayToUnion(Player& player, const GuildUnionChat& request, GuildUnionChat::Result& said) {
    said.guildId = needGuild(player);
    std::set<uint64_t> guilds(request.guildIds.begin(), request.guildIds.end()); // a packet holds thousands
    const bool isForOthers = !guilds.empty();
    std::erase_if(guilds, [&](uint64_t guildId) { // a client may not know yet that a union has ended
        return !ChatGroups::areUnited || !ChatGroups::areUnited(player.server, said.guildId, guildId);
    });
    require(!isForOthers || !guilds.empty(), "guild.notunited");
    guilds.insert(said.guildId);
    said.chat = itemOf<GuildUnionChatItem>(player, request);
    said.chat->senderGuildId = said.guildId;
    for (const uint64_t guildId : guilds) {
        tell(player, ChatGroups::guildMembers(player.server, guildId), copyOf(said));
    }
}

// The newest lines, whatever index a client asks for.
void guildHistory(Player& player, const GuildChatHistory&, GuildChatHistory::Result& reply) {
    const History& history = historyOf(player, needGuild(player));
    reply.totalCount = history.Count();
    reply.chatmsgs = history.GetLatestChats();
}

// --- Whom the player does not want to hear ---

void block(Player& player, const BlockUserAdd& request, BlockUserAdd::Result& reply) {
    constexpr int32_t mostBlocked = 100;
    const auto whom = SampleGuilds::character(player.server, request.teamId);
    require(whom && request.teamId != player.team->Id(), "character.notfound");
    require(player.team->blockUserInfo.Count() < mostBlocked, "block.full");
    player.team->blockUserInfo.Add(request.teamId, whom->Name());
    DungeonRooms& rooms = dungeonRooms.of(player);
    const auto own = rooms.of(player.team->Id());
    if (own != rooms.all.end() && own->second.master() == player.team->Id())
        own->second.guests.erase(request.teamId); // an invitation from before counts no longer
    reply.teamId = request.teamId;
}
void unblock(Player& player, const BlockUserRemove& request, BlockUserRemove::Result& reply) {
    player.team->blockUserInfo.Remove(request.teamId);
    reply.teamId = request.teamId;
}

const Chore repeating(whisperAgain, Chore::onceInSecond);
const Answers chat(ContentLockType::Chat, sayInField, sayToWorld, whisper, sayToParty, sayInRoom, sayToFamily,
                   sayToGuild, sayToUnion);
const Answers listeners(guildHistory, block, unblock);

} // namespace
} // namespace game
