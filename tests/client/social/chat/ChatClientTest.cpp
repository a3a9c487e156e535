/*
 * Plays the server's side of the chat client and checks which lines it passes on, which it keeps
 * and what it sends. The fixture puts a ChatClient and a Reader on the canvas of a served client
 * and subscribes one to the other. What tell() brings in runs through the chat client to the
 * reader, and take() empties the reader's list, so that the next check sees just what came since.
 * Lines of the player go the other way, through sendChat(), and are found again with asked(). The
 * session, the whispers and the notifier are reached through static calls, beside the fixture.
 */
#include "client/social/chat/ChatClient.h"

#include <gmock/gmock.h>

#include "client/modes/rooms/DungeonWaitingRoom.h"
#include "client/net/session/Session.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/PartyManager.h"
#include "client/news/NotifierManager.h"
#include "client/social/chat/ChatWindowMini.h"
#include "client/social/chat/WhisperManager.h"
#include "core/ids/Uid.h"
#include "messages/chat/Chat.h"
#include "messages/chat/ServerMsgNotify.h"
#include "messages/family/FamilyChat.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildlife/GuildChat.h"
#include "messages/party/PartyChat.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "records/guild/GuildNewsSchema.h"
#include "server/Answers.h"
#include "tests/support/TestClock.h"
#include "tests/support/client/ServedClient.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;

// Lines and emotions go into one list, so that a check also proves their order.
class Reader : public Component, public IChatHandler {
public:
    // The text is made by the small chat box itself. That is why the expected lines bear names in
    // brackets and colour tags.
    void OnChat(const std::shared_ptr<ChatLog>& log) override {
        lines.push_back(ChatWindowMini::ApplyChatMessage(*log));
    }
    // An emotion becomes the id of the team and the name of the emotion, as in "7:smile". The
    // lines in these tests begin with "[" or "<", so the two kinds cannot be mixed up.
    void OnEmotion(uint64_t teamId, const Text& emotionId) override {
        lines.push_back(toText(teamId) + ":" + emotionId.get());
    }
    std::vector<std::string> lines;
    std::vector<std::string> take() { return std::exchange(lines, {}); }
};

class ChatClientTest : public testing::Test {
protected:
    // The player is team 5, and most senders are 7. PaysForLinesToAll needs the difference: what
    // comes from 5 is his own.
    ChatClientTest() {
        Session::getTeamInfo()->team.Id = 5;
        ChatClient::Instance = &chat;
        chat.start(chat.DoInit({}));
        chat.subscribe(&reader);
        // The second call is meant. A reader that subscribes twice still hears each line once, or
        // all the lists below would hold doubles.
        chat.subscribe(&reader);
    }
    template <class Said>
    static Said by(uint64_t senderId, const char* msg, const char* emotion = "") {
        Said said;
        // Asked at compile time. A type without a senderId leaves out both fields, and the first
        // argument then has no effect.
        if constexpr (requires { said.senderId; }) {
            said.senderId = senderId;
            said.senderName = "Ann";
        }
        said.msg = msg;
        // An item of the guild's chat carries its emotion within the text, as "/e:wave".
        if constexpr (!std::is_same_v<Said, GuildChatItem>) said.emotion = emotion;
        return said;
    }
    void frames() { client.frames(10); }

    // The order matters: members are built from top to bottom. The chat and the reader need the
    // canvas of the client, and the clock starts with the value of now.
    const SampleData data;
    ServedClient client;
    ChatClient& chat = *client.canvas()->add<ChatClient>();
    Reader& reader = *client.canvas()->add<Reader>();
    DateTimeOffset now = TestClock::utc(2026, 1, 1);
    TestClock clock{now};
};

TEST_F(ChatClientTest, EachChannelHasItsLook) {
    client.tell(by<ChatPublic::Result>(7, "Hello"));
    client.tell(by<ChatWhisper::Result>(7, "Psst"));
    client.tell(by<PartyChat::Result>(7, "Go"));
    client.tell(by<FamilyChat::Result>(7, "Supper"));
    // An emotion arrives twice at the reader, first as a line that says " smiles." and then as the
    // bare emotion "7:smile".
    client.tell(by<ChatPublic::Result>(7, "", "smile"));
    GuildChat::Result guild;
    guild.chat = std::make_shared<GuildChatItem>(by<GuildChatItem>(7, "/e:wave"));
    client.tell(guild);
    EXPECT_THAT(reader.take(), ElementsAre("[Ann]Hello", "[Ann]<color=#ffff99>Psst</color>",
                                           "[Ann]<color=#00ffff>Go</color>", "[Ann]Supper",
                                           "[Ann]<color=#99ccff> smiles.</color>", "7:smile",
                                           "[Ann]<color=#ccff00> waves.</color>", "7:wave"));
    // The lines above are news for the first round, which finds 1. Nothing is said between the
    // rounds, so the second finds 0.
    for (const int32_t news : {1, 0}) {
        NotifierManager::Notify(NotifyType::Chat);
        NotifierManager::Update();
        EXPECT_EQ(NotifierManager::check({NotifyType::Chat}), news);
    }
    EXPECT_EQ(chat.GetLastChatLog(ChatType::Party)->msg, "Go");
    EXPECT_FALSE(chat.GetLastChatLog(ChatType::World));
    // With the party its lines go as well. "Go" was the last of them a moment ago, and now there
    // is none.
    PartyManager::fieldPartyEnded();
    EXPECT_FALSE(chat.GetLastChatLog(ChatType::Party));
}

TEST_F(ChatClientTest, PlayersCannotWriteAsTheGameDoes) {
    // The tags for size and colour fall out, the chr tag turns into a link, and each of the three
    // line breaks becomes a space. "[System]" stays as plain text behind the name of its writer.
    client.tell(
        by<ChatPublic::Result>(7, "<size=900><color=#ffaa00>[System]</color> see <chr>Bob</chr>\n\n\n"));
    EXPECT_THAT(reader.take(),
                ElementsAre("[Ann][System] see <color=#0099cc><u><link=chr>Bob</link></u></color>   "));
    auto notice = by<ChatWhisper::Result>(0, "<b>Welcome</b>");
    // With this flag the same kind of message keeps its tags and gets the colour and the prefix of
    // the system. Ann's name is left out, though by() has filled it in.
    notice.isSystemMsg = true;
    client.tell(notice);
    EXPECT_THAT(reader.take(), ElementsAre("<color=#ffaa00>[System]<b>Welcome</b></color>"));
}

TEST_F(ChatClientTest, LeavesOutAWhisperThatTheServerRepeats) {
    // One object is told twice, so both copies carry the same sender, text and send time.
    auto whisper = by<ChatWhisper::Result>(7, "Psst");
    whisper.sendTime = TimeUtil::GetCurrentUSec();
    chat.OnLogIn(*Session::getTeamInfo());
    client.tell(whisper);
    // No window is open here to file the whisper, so the test does it. The second login then finds
    // the line among the whispers.
    WhisperManager::instance().AddChat(chat.GetLastChatLog());
    chat.OnLogIn(*Session::getTeamInfo()); // his line is back at once
    client.tell(whisper);
    EXPECT_THAT(reader.take(), ElementsAre("[Ann]<color=#ffff99>Psst</color>"));
    WhisperManager::instance().clear();
}

TEST_F(ChatClientTest, SendsThreeLinesInEachWait) {
    // All channels draw on one allowance: after three lines to friends, the first one to the guild
    // is refused.
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(chat.sendChat(ChatType::Friend, "Hello"));
    EXPECT_FALSE(chat.sendChat(ChatType::Guild, "Hello"));
    EXPECT_EQ(toast(), "You can speak again in 10 s.");
    clock.set(now + 10 * DateTimeOffset::ticksPerSecond);
    // A line that fails for want of a room uses up one of the three all the same. Two more pass,
    // and the fourth is refused.
    EXPECT_FALSE(chat.sendChat(ChatType::WaitingRoom, "Hello")) << "there is no room";
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(chat.sendChat(ChatType::Guild, "Hello"));
    EXPECT_FALSE(chat.sendChat(ChatType::Guild, "Hello")) << "that one counted, too";
    // A clock set back must not leave him silent until the old time comes round again.
    clock.set(now + -3600 * DateTimeOffset::ticksPerSecond);
    EXPECT_TRUE(chat.sendChat(ChatType::Guild, "Hello")) << "the clock was an hour ahead";
    // Two lines after the first wait and one after the clock went back make 3. The three lines to
    // friends went out as ChatPublic.
    EXPECT_EQ(client.asked<GuildChat>(3).size(), 3);
    EXPECT_EQ(client.asked<ChatPublic>(3).size(), 3);
    // The last line was sent more than an hour before this time, so no wait is left and the switch
    // alone refuses.
    clock.set(now + 20 * DateTimeOffset::ticksPerSecond);
    chat.EnableChat = false;
    EXPECT_FALSE(chat.sendChat(ChatType::Guild, "Hello"));
}

TEST_F(ChatClientTest, SendsEmotionsIntoTheWaitingRoom) {
    auto* const hidden = SceneObject::create("room", client.canvas());
    // The room stands on an object that is switched off, and sendChat() has to find it there all
    // the same. Its title needs a label before Set() is called.
    hidden->setActive(false);
    auto* const room = hidden->add<DungeonWaitingRoom_ShowDownSingle>();
    room->title = hidden->add<Label>();
    room->Set(7, "Village");
    // An empty text is accepted because an emotion comes with it.
    EXPECT_TRUE(chat.sendChat(ChatType::WaitingRoom, "", 0, {}, "wave"));
    const DungeonRoomChat& sent = *client.asked<DungeonRoomChat>(1)[0];
    EXPECT_EQ(sent.roomId, 7);
    EXPECT_EQ(sent.emotion, "wave");
}

TEST_F(ChatClientTest, TellsWhyALineWasRefused) {
    client.server.answer<GuildChat>([](const GuildChat& ask) { return refusal(&ask, "guild.none"); });
    // This key leads to no line at all, so the reader hears just of the guild.
    client.server.answer<PartyChat>([](const PartyChat& ask) { return refusal(&ask, "nobody.knows"); });
    chat.sendChat(ChatType::Guild, "Hello");
    chat.sendChat(ChatType::Party, "Hello");
    client.asked<PartyChat>(1);
    frames();
    EXPECT_THAT(reader.take(), ElementsAre("<color=#ffaa00>[System]You have no guild.</color>"));
    // The refusal is filed in the channel in which he spoke, not in one for the system.
    EXPECT_EQ(chat.GetLastChatLog()->type, ChatType::Guild);
}

TEST_F(ChatClientTest, TellsWhatMayBeUnheardAfterALostConnection) {
    WhisperManager& whispers = WhisperManager::instance();
    chat.sendChat(ChatType::Party, "Meet me at the mine");
    chat.sendChat(ChatType::Whisper, "Psst", 7);
    client.asked<ChatWhisper>(1);
    client.server.hangUp();
    // The notice about a whisper lands in the conversation with 7. The reader therefore gets one
    // line, the one about the party.
    EXPECT_TRUE(client.soon([&] { return whispers.Get(7) != nullptr; }));
    EXPECT_THAT(reader.take(), ElementsAre("<color=#ffaa00>[System]The line broke. Perhaps nobody has heard "
                                           "this: Meet me at the mine</color>"));
    EXPECT_EQ(chat.GetLastChatLog()->type, ChatType::Party);
    EXPECT_EQ(whispers.Get(7)->chatLogs.back()->msg, "The line broke. Perhaps nobody has heard this: Psst");
}

TEST_F(ChatClientTest, PaysForLinesToAll) {
    TeamInfo& mine = *Session::getTeamInfo();
    mine.inventory.addMaterial(7911, 2);
    auto said = by<ChatWorld::Result>(0, "Hear me");
    said.avt = std::make_shared<AvatarGuildSchema>();
    said.avt->teamName = "Ann";
    said.avt->teamId = 7;
    // This one comes from team 7, so nothing is taken from the player.
    client.tell(said);
    EXPECT_TRUE(mine.inventory.hasMaterial(7911, 2));
    EXPECT_TRUE(AvatarManager::Get(7, &reader, [](uint64_t, const auto&) {})) << "her card is known now";
    said.avt->teamId = 5;
    said.globalChat = true;
    // The first two lines take one piece each and the third finds none. It is still shown: 1 line
    // of hers and 3 of his make 4.
    for (int i = 0; i < 3; ++i) client.tell(said); // one more than he had
    EXPECT_FALSE(mine.inventory.hasMaterial(7911, 1));
    EXPECT_EQ(reader.lines.size(), 4);
    EXPECT_EQ(reader.lines[1], "[Ann]<color=#ffaadd>Hear me</color>");
}

TEST_F(ChatClientTest, KeepsTheNewestHundredUntilThePlayerLeaves) {
    // These are 101 lines, "0" to "100". The oldest falls out, and "1" moves to the front.
    for (int i = 0; i <= 100; ++i) client.tell(by<ChatPublic::Result>(7, toText(i).c_str()));
    EXPECT_EQ(chat.ChatLogs().size(), 100);
    EXPECT_EQ(chat.ChatLogs()[0]->msg, "1");
    TeamInfo& mine = *Session::getTeamInfo();
    WhisperManager& whispers = WhisperManager::instance();
    chat.OnLogIn(mine);
    client.tell(by<ChatWhisper::Result>(7, "Psst"));
    whispers.AddChat(chat.GetLastChatLog());
    chat.OnLogIn(mine);
    EXPECT_EQ(chat.ChatLogs().size(), 100) << "he comes back after a lost connection";
    // Leaving empties the lines. The next login brings back the partner of the whispers, but not
    // what was said.
    chat.OnLogOut();
    EXPECT_TRUE(chat.ChatLogs().empty());
    chat.OnLogIn(mine);
    ASSERT_TRUE(whispers.Get(7)) << "with whom he has whispered is saved";
    EXPECT_TRUE(whispers.Get(7)->chatLogs.empty());
    chat.OnLogOut();
    Session::instance()->teamInfo = nullptr;
    client.tell(by<ChatPublic::Result>(7, "Hello"));
    EXPECT_TRUE(chat.ChatLogs().empty()) << "nobody plays";
}

TEST_F(ChatClientTest, DatesNewsOfGuildsByTheirId) {
    GuildNewsNotify told;
    told.news = GuildNewsSchema::create(1, GuildNewsType::Union_Request, 0, 0, 0, "Hunters");
    // Without a time of its own, the news takes the one that can be worked out from its id.
    told.news->time = 0;
    client.tell(told);
    EXPECT_EQ(chat.GetLastChatLog()->receiveTime, GuildChatItem::timeOf(told.news->Id));
}

TEST_F(ChatClientTest, ShowsNoticesOfTheServer) {
    ServerMsgNotify notice;
    notice.category = "errormsgs";
    notice.key = "guild.none";
    client.tell(notice);
    EXPECT_EQ(toast(), "You have no guild.");
    // The key is still set, but a ready text goes before it.
    notice.rawMsg = "The server rests at noon.";
    client.tell(notice);
    EXPECT_EQ(toast(), "The server rests at noon.");
}

} // namespace
} // namespace game
