// What a player reads, says and sees of chat.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/social/chat/ChatClient.h"
#include "client/social/chat/ChatWindowMini.h"
#include "messages/chat/Chat.h"
#include "server/Player.h"
#include "tests/support/Heard.h"
#include "tests/support/Neighbour.h"

namespace game {
namespace {

using namespace NetMsg;

class ChatTest : public testing::Test {
protected:
    ChatWindowMini& box() { return *play.ui().mainMenuWindow()->chatMini.made(); }
    template <class Message>
    static Message saying(const char* msg, const char* emotion = "") {
        Message message;
        message.msg = msg;
        message.emotion = emotion;
        return message;
    }

    PlayedField play{"Village"};
    Neighbour ann{play, "Ann"};
};

TEST_F(ChatTest, PlayersTalkInAField) {
    ASSERT_TRUE(ann.seen());
    ann.hero.ask(saying<ChatPublic>("Hello"));
    play.client.frames(5);
    EXPECT_EQ(box().tmp_msgs->text, "[Ann]Hello\n");
}

} // namespace
} // namespace game
