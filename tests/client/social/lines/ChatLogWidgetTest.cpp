/*
 * Checks how lines of a chat are measured and drawn: the size of a bubble, its side and colour,
 * who is handed on when a face is tapped, moving emoticons, plain lines and the short-lived last
 * message. The fixture makes one ChatLogWidget with known measures and the player as team 5;
 * line() makes the messages, from sender 7 unless told otherwise. The widget is often set several
 * times within a test, so a new line must undo what the one before has left.
 */
#include "client/social/lines/ChatLogWidget.h"

#include <gtest/gtest.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/social/chat/ChatLog.h"
#include "client/social/lines/ChatItemWidget.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

class ChatLogWidgetTest : public testing::Test {
protected:
    ChatLogWidgetTest() {
        Session::getTeamInfo()->team.Id = 5;
        widget.MaxWidth = 300;
        widget.baseHeight = 23;
        widget.tmp_msg->fontSize = 20; // each letter is 10 wide
    }
    static ChatLogWidget::Line line(const std::string& msg, uint64_t sender = 7,
                                    ChatType type = ChatType::Public, const char* emotion = "") {
        ChatLog line;
        line.msg = msg;
        line.senderId = sender;
        line.senderName = "Ann";
        line.type = type;
        line.emotion = emotion;
        return ChatLog::Create(line);
    }

    const SampleData data;
    TestClient client;
    ChatLogWidget& widget = *Templates::make<ChatLogWidget>("Ui/Widgets/ChatLogWidget", client.canvas());
};

TEST_F(ChatLogWidgetTest, BubblesAreAsLargeAsTheirTexts) {
    const std::string ten = "0123456789", sixtyFive = ten + ten + ten + ten + ten + ten + "01234";
    // Ten letters are 100 wide, and 20 are added at the sides; one row of 23 and 10 more make 33.
    // Sixty-five letters would be 650 wide, so they wrap at 300 into three rows: 3 * 23 + 10 = 79.
    const std::pair<ChatLogWidget::Line, Vector2> cases[] = {
        {line(ten), {120, 33}},
        {line(sixtyFive), {320, 79}},
        {line(sixtyFive + "\nA", 0), {320, 56}}, // breaks are counted alone
        {line(""), {20, 10}},
        {line("", 7, ChatType::Public, "smile"), {64, 64}},
        {line("", 7, ChatType::Public, "wave"), {90, 33}}, // " waves." is a text
        {nullptr, {}}};
    for (const auto& [log, size] : cases) {
        EXPECT_EQ(widget.getSize(log.get()), size) << (log ? log->msg.get() : "none");
    }
    EXPECT_EQ(widget.getLayoutSize(line(ten)), Vector2(120, 65));
    const auto measured = line(ten);
    // The first call fixes the size for this line; the larger font set afterwards no longer
    // counts.
    widget.getSize(measured.get());
    widget.tmp_msg->fontSize = 40;
    EXPECT_EQ(widget.getSize(measured.get()), Vector2(120, 33)) << "once for all who show it";
}

TEST_F(ChatLogWidgetTest, StandsOnTheSideOfWhoHasSaidIt) {
    // The anchor tells the side: 0 is left for others, 1 is right for the player's own lines, 0.5
    // is the middle for sender 0, the system.
    const auto side = [&](const ChatLogWidget::Line& log) {
        widget.Set(log);
        return widget.msgHolder->anchorMin.x;
    };
    EXPECT_EQ(side(line("Hello")), 0);
    EXPECT_TRUE(widget.avatarWidget->object()->active());
    EXPECT_EQ(widget.img_bg->color, widget.bgColorOther);
    EXPECT_EQ(side(line("Hello", 5)), 1);
    EXPECT_FALSE(widget.avatarWidget->object()->active());
    EXPECT_EQ(widget.img_bg->object()->localScale().x, -1);
    EXPECT_EQ(widget.img_bg->color, widget.bgColorMy);
    EXPECT_EQ(side(line("Hello", 5, ChatType::World)), 1);
    EXPECT_EQ(widget.img_bg->color, widget.bgColorWorld);
    EXPECT_EQ(side(line("Hello", 0)), 0.5f);
    EXPECT_EQ(widget.img_bg->color, widget.bgColorSys);
}

// The flag does not mean "a global line": ordinary players can be looked at.
TEST_F(ChatLogWidgetTest, TellsWhetherWhoSpeaksIsHere) {
    ClientSaveData::SelectedGameServerIdx.set(3);
    std::vector<std::pair<uint64_t, bool>> picked;
    // The player is on server 3, so a global line from 3 is at home and one from 4 is not; the 0
    // of a public line does not make it foreign.
    const auto tap = [&](ChatType type, int32_t worldIdx) {
        const auto log = line("Hello", 7, type);
        log->worldIdx = worldIdx;
        widget.Set(log,
                   [&](uint64_t teamId, bool isSameServer) { picked.emplace_back(teamId, isSameServer); });
        client.frames(1);
        client.click(widget.avatarWidget);
    };
    tap(ChatType::Public, 0);
    tap(ChatType::Global, 3);
    tap(ChatType::Global, 4);
    const std::vector<std::pair<uint64_t, bool>> expected{{7, true}, {7, true}, {7, false}};
    EXPECT_EQ(picked, expected);
    EXPECT_FALSE(widget.avatarWidget->isSameServerAvatar);
}

TEST_F(ChatLogWidgetTest, EmoticonsMove) {
    widget.Set(line("", 7, ChatType::Public, "laugh")); // two pictures, 0.4 s each
    EXPECT_FALSE(widget.img_bg->object()->active());
    const auto shown = [&] { return widget.img_emoji->sign; };
    const Sign first = shown();
    // Half a second is longer than one picture and shorter than both, so each wait sees just one
    // change.
    EXPECT_TRUE(client.until([&] { return shown() != first; }, 0.5f));
    EXPECT_TRUE(client.until([&] { return shown() == first; }, 0.5f));
    widget.Set(line("Hello"));
    EXPECT_TRUE(widget.img_bg->object()->active());
    EXPECT_FALSE(widget.img_emoji->object()->active());
}

TEST_F(ChatLogWidgetTest, PlainLinesNameWhoSpeaks) {
    auto& plain = SceneObject::create("line", client.canvas())->need<ChatItemWidget>();
    client.frames(1);
    plain.Set(line("Hello"), true);
    EXPECT_NE(plain.tmp_sender->text.find("Ann"), std::string::npos);
    plain.Set(line("Hello", 0), true);
    EXPECT_EQ(plain.tmp_sender->text, "<color=red>System</color>");
}

TEST_F(ChatLogWidgetTest, TheLastMessageGoesAfterSomeSeconds) {
    auto& last = SceneObject::create("last", client.canvas())->need<ChatWidget>();
    client.frames(1);
    last.showRecentMsg("One");
    // The second message comes at 3 s and begins the time anew: at 6 s it still shows, at 9 s it
    // is gone.
    client.wait(3);
    last.showRecentMsg("Two");
    client.wait(3);
    EXPECT_TRUE(last.recentMsgHolder->active());
    client.wait(3);
    EXPECT_FALSE(last.recentMsgHolder->active());
}

} // namespace
} // namespace game
