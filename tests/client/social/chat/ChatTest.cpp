// What a player says, reads and sees beside another one.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/app/options/OptionManager.h"
#include "client/battle/huds/ChatBalloon.h"
#include "client/battle/view/Combatant.h"
#include "client/social/chat/ChatClient.h"
#include "client/social/chat/ChatWindowMini.h"
#include "client/social/chat/EmotionWidget.h"
#include "client/social/chat/MacroChatEditor.h"
#include "client/social/chat/MacroChatWidget.h"
#include "client/social/chat/WhisperManager.h"
#include "messages/chat/Chat.h"
#include "messages/friends/Friends.h"
#include "messages/pets/Vehicles.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/support/Heard.h"
#include "tests/support/client/Neighbour.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::SizeIs;

// The player and Ann stand in the same field and are served by the same game. Ann acts by plain
// requests, while he taps on the screen or speaks through his chat client.
class ChatTest : public testing::Test {
protected:
    // The whispers outlive the fixture, and the next test would find them.
    ~ChatTest() override { WhisperManager::instance().clear(); }

    ChatWindowMini& box() { return *play.ui().mainMenuWindow()->chatMini.made(); }
    // The five frames let messages arrive and the box be drawn. Some tests call this just to wait
    // and drop the text.
    const std::string& read() { // in the box
        play.client.frames(5);
        return box().tmp_msgs->text;
    }
    // What stands over heads now.
    std::string balloons() {
        play.client.frames(5);
        std::string texts;
        // A balloon has a part for text and one for a picture, switched on and off apart from each
        // other. Only what is switched on counts, so a faded balloon adds nothing.
        for (const auto* const each : Scenes::all<ChatBalloon>()) {
            if (each->bg->object()->active()) texts += each->tmp_text->text + ";";
            if (each->img->object()->active()) texts += "picture;";
        }
        return texts;
    }
    void say(const char* msg, const char* emotion = "") {
        ChatPublic message;
        message.msg = msg;
        message.emotion = emotion;
        ann.hero.ask(message);
    }
    void whisper(const char* msg) {
        ChatWhisper message;
        message.receiver = play.player.team->Id();
        message.msg = msg;
        ann.hero.ask(message);
    }
    // The tab opens the grid, which needs two frames before its places can be clicked.
    void pick(TabMenu* tab, std::size_t place) {
        play.client.click(tab);
        play.client.frames(2);
        play.client.click(box().emotionWidget->grid->Objs()[place]);
    }

    PlayedField play{"Village", "Crusader", 3};
    Neighbour ann{play, "Ann", 3};
    // Bound after play, since the chat client has to exist by then.
    ChatClient& chat = *ChatClient::Instance;
};

TEST_F(ChatTest, TheyTalkByTaps) {
    say("Hello");
    EXPECT_EQ(read(), "[Ann]Hello\n");
    EXPECT_EQ(balloons(), "Hello;");

    // It listens from here on, so Ann's own "Hello" is not counted.
    Heard<ChatPublic::Result> heard(ann.hero.client);
    play.client.click(box().Btn_OpenMacro);
    play.client.frames(2);
    play.client.click(box().macroWidget->itemGrid->Objs()[1]->get<MacroChatItem>()->msgObj);
    EXPECT_EQ(read(), "[Ann]Hello\n[Hunter]Thank you!\n");
    ASSERT_THAT(heard.all, SizeIs(1));
    EXPECT_EQ(heard.all[0].msg, "Thank you!");
    EXPECT_EQ(balloons(), "Hello;Thank you!;");

    play.client.click(box().macroWidget->itemGrid->Objs()[0]->get<MacroChatItem>()->Btn_Edit);
    play.client.frames(5);
    play.client.click(box().macroWidget->editorWidget->InputField);
    // Called for its frames: a line sent by mistake would have arrived by the next check.
    read();
    EXPECT_THAT(heard.all, SizeIs(1)) << "who changes a line has not said it";
    const Vector2 beside = Rect::of(*box().macroWidget->editorWidget->object()).center() + Vector2(0, 80);
    // A drag that ends where it began is a tap. It hits the row of the line beside its input
    // field, and there a tap says the line.
    play.client.drag(beside, beside);
    read();
    ASSERT_THAT(heard.all, SizeIs(2));
    EXPECT_EQ(heard.all[1].msg, "Hello!");
}

TEST_F(ChatTest, TheyShowWhatTheyFeel) {
    say("", "smile");
    EXPECT_EQ(read(), "[Ann]<color=#99ccff> smiles.</color>\n");
    EXPECT_EQ(balloons(), "picture;");
    say("", "wave");
    // A wave moves the figure itself, while a smile hangs over it as a picture.
    EXPECT_TRUE(
        play.client.until([&] { return ann.seen()->IsPlayingAnim(Combatant::AnimState::Emotion); }, 1));

    Heard<ChatPublic::Result> heard(ann.hero.client);
    EmotionWidget& emotions = *box().emotionWidget;
    pick(emotions.Tab_Emoticon, 1);
    EXPECT_FALSE(emotions.isOpen());
    read();
    ASSERT_THAT(heard.all, SizeIs(1));
    EXPECT_EQ(heard.all[0].emotion, "laugh");

    play.client.click(emotions.Tab_Emoticon);
    EXPECT_TRUE(emotions.isOpen());
    EXPECT_THAT(emotions.grid->Objs(), SizeIs(10)) << "8 in two rows";
    play.client.click(emotions.grid->Objs()[9]);
    // The tab works as a switch. Had the empty place closed the grid, this click would open it
    // again and the next check would fail.
    play.client.click(emotions.Tab_Emoticon);
    EXPECT_FALSE(emotions.isOpen());
    play.client.frames(30);
    EXPECT_THAT(heard.all, SizeIs(1)) << "an empty place";
}

TEST_F(ChatTest, TheyWhisper) {
    whisper("Psst");
    EXPECT_EQ(read(), "[Ann]<color=#ffff99>Psst</color>\n");
    EXPECT_EQ(balloons(), "Psst;");
    EXPECT_TRUE(chat.sendChat(ChatType::Whisper, "Yes?", ann.id()));
    EXPECT_EQ(balloons(), "Psst;Yes?;") << "she is here";
    // sendChat() says yes because the line goes out. The refusal comes later from the server and
    // is the first entry of that conversation.
    EXPECT_TRUE(chat.sendChat(ChatType::Whisper, "Anybody?", 12345));
    play.client.frames(10);
    const auto lost = WhisperManager::instance().Get(12345);
    ASSERT_TRUE(lost);
    EXPECT_EQ(lost->chatLogs[0]->msg, "That player is not online.");
}

TEST_F(ChatTest, TheBoxIsAsHeLikesIt) {
    const auto tell = [this](ChatType type, const char* msg) {
        ChatLog line;
        line.type = type;
        line.msg = msg;
        line.senderId = 7;
        line.senderName = "Bob";
        // Goes straight into the chat client, without the server, so the sender need not exist.
        chat.tell(ChatLog::Create(line));
    };
    // Six lines for a box that shows five: "1" is gone.
    for (const char* msg : {"1", "2", "3", "4", "5", "6"}) tell(ChatType::Public, msg);
    EXPECT_EQ(read(), "[Bob]2\n[Bob]3\n[Bob]4\n[Bob]5\n[Bob]6\n");
    tell(ChatType::World, "Herbs!");
    EXPECT_TRUE(read().ends_with("[Bob]<color=#ffdd00>Herbs!</color>\n"));
    OptionManager::options.miniChatWorldOn.set(1);
    tell(ChatType::World, "More herbs!");
    tell(ChatType::Global, "Herbs for all!");
    // The end tells the lines apart: "Herbs!" is still the last one, for "More herbs!" has a small
    // h and "Herbs for all!" ends otherwise. One option hides both kinds.
    EXPECT_TRUE(read().ends_with("Herbs!</color>\n"));
    // The options are static and would stay changed for later tests.
    OptionManager::options.miniChatWorldOn.set(0);

    EXPECT_EQ(box().imgChatBg->color.r, 0);
    play.client.click(box().Tab_ChatBg);
    EXPECT_EQ(box().imgChatBg->color.r, 1);
    // A box made afterwards starts with the background that he chose in the first one.
    auto* const later = Templates::make<ChatWindowMini>("Ui/Hud/ChatWindowMini", play.client.canvas());
    play.client.frames(1);
    EXPECT_TRUE(later->Tab_ChatBg->selected());
}

TEST_F(ChatTest, HeHearsNobodyWhomHeHasBlocked) {
    BlockUserAdd block;
    block.teamId = ann.id();
    block.teamName = "Ann";
    play.player.ask(block);
    // The client must know of the block before Ann speaks, or silence would prove nothing.
    EXPECT_TRUE(Session::instance()->blockUserInfo->isBlock(ann.id()));
    say("Buy my gold");
    whisper("Gold!");
    EXPECT_EQ(read(), "");
    EXPECT_EQ(balloons(), "");
}

} // namespace
} // namespace game
