/*
 * Sends whispers, refusals and saved texts into the one shared WhisperManager and checks which
 * conversations it lists, saves and gives up. play() signs a character in: it sets the session's
 * team id, then init() brings back the partners saved for that id. whisper() makes a line between
 * two ids, and the manager files it under the one who is not the player. Going to another id and
 * back shows what the saved text alone can restore. As the manager outlives a test, the fixture
 * clears it at the end.
 */
#include "client/social/chat/WhisperManager.h"

#include <gmock/gmock.h>

#include "client/net/session/Session.h"
#include "client/net/stores/FriendList.h"
#include "core/generic/EventLink.h"
#include "messages/friends/FriendInfo.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

using ClientSaveData::HeroDependency::Get;
using testing::ElementsAre;
using testing::IsEmpty;

class WhisperManagerTest : public testing::Test {
protected:
    WhisperManagerTest() { play(5); }
    // The body runs before the members are destroyed, so the manager is emptied while the client
    // still exists.
    ~WhisperManagerTest() override { whispers.clear(); }
    void play(uint64_t teamId) {
        Session::getTeamInfo()->team.Id = teamId;
        whispers.init(teamId);
    }
    void whisper(uint64_t from, uint64_t to, uint32_t time = 1000) {
        ChatLog line;
        line.type = ChatType::Whisper;
        line.senderId = from;
        line.receiver = to;
        line.msg = "Psst";
        line.receiveTime = time;
        whispers.AddChat(ChatLog::Create(line));
    }

    const SampleData data;
    TestClient client;
    WhisperManager& whispers = WhisperManager::instance();
};

TEST_F(WhisperManagerTest, ConversationsComeBackWithTheCharacter) {
    whisper(5, 34);
    whisper(12, 5, 2000);
    whisper(34, 5);
    EXPECT_THAT(whispers.TeamIds(), ElementsAre(34, 12));
    // One line sent and one received count as the same conversation.
    EXPECT_EQ(whispers.Get(34)->chatLogs.size(), 2);
    // The highest time wins, not the last arrival: the line that came after it has 1000.
    EXPECT_EQ(whispers.LastReceiveTime(), 2000);
    EXPECT_EQ(Get<WhisperManager>(5), "34,12");
    play(5);
    EXPECT_EQ(whispers.Get(34)->chatLogs.size(), 2) << "a new connection ends no conversation";

    play(6);
    EXPECT_THAT(whispers.TeamIds(), IsEmpty());
    play(5);
    EXPECT_THAT(whispers.TeamIds(), ElementsAre(34, 12));
    // The saved text "34,12" holds ids and no times, so nothing is known of when they last wrote.
    EXPECT_EQ(whispers.LastReceiveTime(), 0);
    // Must reach the saved text as well, or 34 would be back after the next change of character.
    whispers.Remove(34);
    play(6);
    play(5);
    EXPECT_THAT(whispers.TeamIds(), ElementsAre(12));
}

TEST_F(WhisperManagerTest, StrangersEndNoConversation) {
    whisper(56, 5);
    play(6);
    play(5); // what was said with 56 is forgotten
    const auto ann = std::make_shared<NetMsg::FriendInfo>();
    ann->id = 78;
    ann->type = FriendType::Friend;
    Session::instance()->friendList->Add(ann);
    whisper(78, 5);
    whisper(12, 5);
    whisper(34, 5);
    whisper(5, 34);
    // These 200 and the four before them make 204 partners for 100 places. 34 stays because he was
    // answered, 56 because he was saved earlier, 78 as a friend and 1199 as one of the newest.
    for (uint64_t stranger = 1000; stranger < 1200; ++stranger) whisper(stranger, 5);
    EXPECT_EQ(whispers.Whispers().size(), 100u);
    for (const uint64_t kept : {34, 56, 78, 1199}) EXPECT_TRUE(whispers.ExistUser(kept)) << kept;
    EXPECT_FALSE(whispers.ExistUser(12)) << "he has never answered him";
}

TEST_F(WhisperManagerTest, TheGameHasNoConversation) {
    whisper(0, 5);
    whispers.AddChat(0, {}, "Welcome");
    EXPECT_THAT(whispers.TeamIds(), IsEmpty());
}

TEST_F(WhisperManagerTest, TellsWhyAWhisperWasRefused) {
    std::vector<uint64_t> changed;
    const EventLink hearing(whispers.onUpdateChanged, [&](uint64_t teamId) { changed.push_back(teamId); });
    whispers.AddError(34, {}, "player.offline");
    // A reason without a text of its own changes nothing, so no event comes for 35.
    whispers.AddError(35, {}, "nobody.knows");
    EXPECT_THAT(changed, ElementsAre(34));
    EXPECT_EQ(whispers.Get(34)->chatLogs[0]->msg, "That player is not online.");
    // The notice lies in the conversation with 34, but 0 marks it as said by the game.
    EXPECT_EQ(whispers.Get(34)->chatLogs[0]->senderId, 0);
}

TEST_F(WhisperManagerTest, ReadsWhatItCanOfASavedText) {
    // Empty parts, "x", the second 12, -1 and 0 are passed over; the order of the rest is kept.
    whispers.deserialize(",12,,x,34,12,-1,0,");
    EXPECT_EQ(whispers.serialize(), "12,34");
}

} // namespace
} // namespace game
