// Whom players reach by what they say, and what the server lets them say.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/text/ChatText.h"
#include "messages/battle/EnterBattle.h"
#include "messages/chat/Chat.h"
#include "messages/family/FamilyChat.h"
#include "messages/friends/Friends.h"
#include "messages/guildlife/GuildChat.h"
#include "messages/party/Party.h"
#include "messages/party/PartyChat.h"
#include "messages/party/PartyInvitations.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/contests/DungeonRooms.h"
#include "server/subjects/social/ChatGroups.h"
#include "server/subjects/social/Parties.h"
#include "tests/support/Heard.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/steps/JoinParty.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;

// What each of them has read on one channel.
template <class Said>
class Readers {
public:
    // Listening begins here, so a test makes its Readers before the first line it wants counted;
    // what came earlier is not in the counts.
    explicit Readers(std::vector<TestPlayer*> players) {
        for (TestPlayer* const each : players) heard_.push_back(std::make_unique<Heard<Said>>(each->client));
    }
    // Waits first, because lines reach the clients a little after the request. The counts add up
    // over the life of the object and are in the order of the players given.
    std::vector<std::size_t> counts() const {
        TestHero::wait(0.3f);
        std::vector<std::size_t> counts;
        for (const auto& each : heard_) counts.push_back(each->all.size());
        return counts;
    }
    // Only for a reader who has got something: back() of an empty list is undefined. Check
    // counts() first, which also does the waiting.
    const Said& last(std::size_t reader) const { return heard_[reader]->all.back(); }

private:
    std::vector<std::unique_ptr<Heard<Said>>> heard_;
};

// Serves the messages of all channels, as they share the fields msg and emotion. Whatever else a
// channel needs, such as a receiver or a room, the test sets afterwards.
template <class Message>
Message saying(const char* msg, const char* emotion = "") {
    Message message;
    message.msg = msg;
    message.emotion = emotion;
    return message;
}

class ServerChat : public testing::Test {
protected:
    // The functions in ChatGroups are shared by the whole process. Without this the next test
    // would still get the guilds and families made up by the last one.
    ~ServerChat() override {
        ChatGroups::guildOf = guildOf_;
        ChatGroups::guildMembers = guildMembers_;
        ChatGroups::areUnited = areUnited_;
        ChatGroups::family = family_;
    }
    const decltype(ChatGroups::guildOf) guildOf_ = ChatGroups::guildOf;
    const decltype(ChatGroups::guildMembers) guildMembers_ = ChatGroups::guildMembers;
    const decltype(ChatGroups::areUnited) areUnited_ = ChatGroups::areUnited;
    const decltype(ChatGroups::family) family_ = ChatGroups::family;
    TestEngine engine;
    TestGame game;
    TestHero ann{game, "Ann", "Crusader", 3}, bob{game, "Bob", "Crusader", 3},
        cid{game, "Cid", "Crusader", 3};
};

// Whoever whispers has no other way to know that nobody has heard it.
TEST_F(ServerChat, RepeatsAWhisperThatWasLostWithTheLine) {
    auto whisper = saying<ChatWhisper>("Psst");
    {
        const TestPlayer before(game, "Dan", "Crusader", 3, 9001);
        whisper.receiver = before.team->Id();
        ann.ask(whisper);
        before.client.Disconnect(DisconnectType::Graceful);
        // The server has to have dropped the first Dan before the second one signs in; his id
        // stays in the whisper for this check.
        ASSERT_TRUE(TestPlayer::soon([&] { return !game.server.findPlayer(whisper.receiver); }));
    }
    TestPlayer dan(game, "Dan", "Crusader", 3, 9001);
    const Readers<ChatWhisper::Result> heard({&dan});
    dan.ask(EnterBattleState());
    // Long enough for a second copy to show up as well: the whisper has to come once, not just at
    // least once.
    TestHero::wait(2);
    EXPECT_THAT(heard.counts(), ElementsAre(1));
}

TEST_F(ServerChat, ReachesThoseWhoBelongToTheChannel) {
    cid.travel("WolfMeadow");
    const std::vector<TestPlayer*> all{&ann, &bob, &cid};

    const Readers<ChatPublic::Result> around(all);
    // The speaker gets her own line as the reply, and her reader counts it too. That is why Ann
    // has 1 in the counts below.
    EXPECT_EQ(ann.ask(saying<ChatPublic>("Hello")).senderName, "Ann");
    EXPECT_THAT(around.counts(), ElementsAre(1, 1, 0)) << "Cid is elsewhere";
    EXPECT_EQ(around.last(1).msg, "Hello");
    EXPECT_EQ(around.last(1).senderId, ann.team->Id());

    const Readers<ChatWhisper::Result> whispers(all);
    auto whisper = saying<ChatWhisper>("Psst");
    whisper.receiver = cid.team->Id();
    EXPECT_EQ(ann.ask(whisper).receiver, cid.team->Id());
    EXPECT_THAT(whispers.counts(), ElementsAre(1, 0, 1));

    const Readers<PartyChat::Result> party(all);
    EXPECT_EQ(ann.refused(saying<PartyChat>("Go")), "party.none");
    joinParty(cid.there(), ann.there());
    ann.ask(saying<PartyChat>("Go"));
    EXPECT_THAT(party.counts(), ElementsAre(1, 0, 1));
    game.server.parties.lost(cid.there());
    // The party still exists after Cid has lost the line, hence another reason than "party.none"
    // above.
    EXPECT_EQ(ann.refused(saying<PartyChat>("Where are you?")), "party.alone");

    const Readers<DungeonRoomChat::Notify> room(all);
    auto inRoom = saying<DungeonRoomChat>("Ready?");
    inRoom.roomId = 7;
    dungeonRooms.of(game.server).all[7].members = {bob.team->Id(), cid.team->Id()};
    // All three speak in room 7, but only Bob and Cid are members. Their two lines reach both of
    // them, which makes 2 each, and Ann's line reaches nobody.
    for (TestPlayer* const each : all) NetMsgExtension::Request(inRoom, each->client);
    EXPECT_THAT(room.counts(), ElementsAre(0, 2, 2)) << "Ann is not in it";

    const Readers<ChatWorld::Result> world(all);
    EXPECT_EQ(bob.refused(saying<ChatWorld>("Hear me")), "chat.locked") << "he has just begun";
    // The level is looked at before the item: with level 5 the refusal changes from "chat.locked"
    // to "item.notfound". Only the line that is sent uses up the item.
    bob.theirs().team.level = 5;
    EXPECT_EQ(bob.refused(saying<ChatWorld>("Hear me")), "item.notfound");
    bob.theirs().inventory.addMaterial(7911, 1);
    EXPECT_EQ(bob.ask(saying<ChatWorld>("Hear me")).avt->teamName, "Bob");
    EXPECT_THAT(world.counts(), ElementsAre(1, 1, 1));
    EXPECT_FALSE(bob.theirs().inventory.hasMaterial(7911, 1));
}

TEST_F(ServerChat, ReachesGuildsUnionsAndFamilies) {
    const std::vector<TestPlayer*> all{&ann, &bob, &cid};
    EXPECT_EQ(ann.refused(saying<GuildChat>("Hi")), "guild.none");
    EXPECT_EQ(ann.refused(saying<FamilyChat>("Hi")), "family.none");
    using ChatGroups::Members;
    static Members ids; // Cid has a guild of his own
    // Assigned apart from the declaration, because the initializer of a static runs only once and
    // a repeated test would keep the ids of players long gone. It is static so that the lambdas
    // can use it without a capture.
    ids = {ann.team->Id(), bob.team->Id(), cid.team->Id()};
    ChatGroups::guildOf = [](const Player& player) -> uint64_t {
        return player.team->Id() == ids[2] ? 2 : 1;
    };
    ChatGroups::guildMembers = [](GameServer&, uint64_t guildId) {
        return guildId == 2 ? Members{ids[2]} : Members{ids[0], ids[1]};
    };
    ChatGroups::areUnited = [](GameServer&, uint64_t, uint64_t other) { return other == 2; };
    ChatGroups::family = [](Player&) { return Members{ids[0], ids[2]}; };

    const Readers<GuildChat::Result> guild(all);
    ann.ask(saying<GuildChat>("To arms"));
    // An emotion is enough without any text. It counts as a line of its own, so Ann and Bob have 2
    // each.
    EXPECT_EQ(bob.ask(saying<GuildChat>("", "wave")).chat->emotion(), "wave");
    EXPECT_THAT(guild.counts(), ElementsAre(2, 2, 0));
    const auto history = ann.ask(GuildChatHistory());
    ASSERT_EQ(history.totalCount, 2);
    EXPECT_EQ(history.chatmsgs[0]->msg, "To arms");

    const Readers<GuildUnionChat::Result> united(all);
    auto toUnion = saying<GuildUnionChat>("Together");
    toUnion.guildIds = std::vector<uint64_t>{3};
    EXPECT_EQ(ann.refused(toUnion), "guild.notunited");
    // One ally among the guilds is enough, and guild 3 is passed over. Guild 2 is named twice, but
    // Cid still gets the line once; Ann and Bob hear it as the speaker's own guild.
    toUnion.guildIds = std::vector<uint64_t>{2, 2, 3}; // the last one was an ally
    EXPECT_EQ(ann.ask(toUnion).chat->senderGuildId, 1);
    EXPECT_THAT(united.counts(), ElementsAre(1, 1, 1));

    const Readers<FamilyChat::Result> family(all);
    ann.ask(saying<FamilyChat>("Supper!"));
    EXPECT_THAT(family.counts(), ElementsAre(1, 0, 1));
}

// Each time all unions are looked through, and a packet has room for thousands.
TEST_F(ServerChat, LooksForEachUnitedGuildOnce) {
    ChatGroups::guildOf = [](const Player&) { return uint64_t{1}; };
    static int asked;
    asked = 0;
    // Counts the calls and says yes each time, since asked is at least 1 after the increment. 5000
    // times the same guild may cost one call.
    ChatGroups::areUnited = [](GameServer&, uint64_t, uint64_t) { return ++asked > 0; };
    auto toUnion = saying<GuildUnionChat>("Together");
    toUnion.guildIds = std::vector<uint64_t>(5000, 2);
    EXPECT_EQ(ann.refused(toUnion), "");
    EXPECT_EQ(asked, 1);
}

TEST_F(ServerChat, SendsNothingToThoseWhoHaveBlockedHim) {
    BlockUserAdd block;
    block.teamId = ann.team->Id();
    bob.ask(block);
    block.teamId = bob.team->Id();
    EXPECT_EQ(bob.refused(block), "character.notfound") << "himself";
    const Readers<ChatPublic::Result> around({&ann, &bob, &cid});
    ann.ask(saying<ChatPublic>("Buy my gold"));
    EXPECT_THAT(around.counts(), ElementsAre(1, 0, 1));
    BlockUserRemove again;
    again.teamId = ann.team->Id();
    bob.ask(again);
    ann.ask(saying<ChatPublic>("Sorry"));
    // The counts go on from those above: Bob has 1, the new line, and what he missed while he
    // blocked her is not sent later.
    EXPECT_THAT(around.counts(), ElementsAre(2, 1, 2));
}

TEST_F(ServerChat, RefusesWhatNoClientSends) {
    const std::string longest(83, 'a');
    std::string links;
    // Only 80 letters stand between the tags, fewer than the 83 above, but with its tags each
    // piece has 36 characters, 2,880 in all. Short text must not let such a line through.
    for (int i = 0; i < 80; ++i) links += "<guildexpdungeon>a</guildexpdungeon>";
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"", "", "chat.cannotsend"},         {"<b></b>", "", "chat.cannotsend"},
        {"", "explode", "chat.cannotsend"},  {longest.c_str(), "", "chat.toolong"},
        {links.c_str(), "", "chat.toolong"},
    };
    for (const auto& [msg, emotion, reason] : cases) {
        EXPECT_EQ(ann.refused(saying<ChatPublic>(msg, emotion)), reason) << msg;
        // Keeps the pace of three lines in ten seconds, one in about 3.3. Faster, the limit on the
        // pace could answer in place of the reason expected here.
        TestHero::wait(4);
    }
    auto whisper = saying<ChatWhisper>("Me?");
    whisper.receiver = ann.team->Id();
    EXPECT_EQ(ann.refused(whisper), "player.offline");
    // The size tag goes, the chr tag stays with its text, and the line break becomes a space.
    EXPECT_EQ(ann.ask(saying<ChatPublic>("<size=900>See <chr>Bob</chr></size>\n")).msg,
              "See <chr>Bob</chr> ");
}

// A client sends three lines in each ten seconds, and that may be six in a row.
TEST_F(ServerChat, KeepsThePaceOfHonestClients) {
    int taken = 0;
    // An empty reason means that the line was taken, so this adds 1 for it and 0 for a refusal.
    for (int i = 0; i < 12; ++i) taken += ann.refused(saying<ChatPublic>("Buy my gold")).empty();
    EXPECT_GE(taken, 6);
    EXPECT_LE(taken, 8);
    // The twelve lines above have used up what was allowed at once, so ten seconds have to give
    // back at least three lines, window after window.
    for (int window = 0; window < 4; ++window) {
        TestHero::wait(10);
        for (int i = 0; i < 3; ++i) EXPECT_EQ(ann.refused(saying<ChatPublic>("Hello")), "");
    }
}

} // namespace
} // namespace game
