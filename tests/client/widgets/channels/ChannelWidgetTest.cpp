/*
 * Tests the list of field channels: the word for how crowded each is, moving to another one, a
 * full one, and places that have none. Opening the list sends a request, and the rows exist only
 * once the answer has come. Channel numbers count from 0 inside and from 1 on the label, and -1
 * stands for a place without channels.
 */
#include "client/widgets/channels/ChannelWidget.h"

#include <gtest/gtest.h>

#include "client/widgets/channels/ChannelItem.h"
#include "messages/travel/FieldChannels.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using NetMsg::FieldChannelInfo;

TEST(ChannelItem, TellsHowCrowdedItIs) {
    const TestClient client;
    // The words go by thirds of the maximum: of 30, up to 10 is quiet, up to 20 busy and anything
    // above crowded. A full channel, 10 of 10, gets no word at all.
    const std::tuple<int32_t, int32_t, const char*> cases[] = {
        {0, 30, "Quiet"},    {10, 30, "Quiet"},   {11, 30, "Busy"},   {20, 30, "Busy"},
        {21, 30, "Crowded"}, {30, 30, "Crowded"}, {9, 10, "Crowded"}, {10, 10, ""}};
    for (const auto& [count, maximum, word] : cases) {
        const std::string text = ChannelItem::ChannelText::of(count, maximum);
        // Searching for an empty word always succeeds, so the full channel needs this check of its
        // own.
        EXPECT_EQ(text.empty(), !*word) << count;
        EXPECT_NE(text.find(word), std::string::npos) << count;
    }
}

class ChannelWidgetTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    ChannelWidget& channels = *play.ui().mainMenuWindow()->channelWidget.get();

    // Opens the list, waits for the answer and gives the rows two frames to appear. The number
    // counts from 0, and at() throws if there are fewer rows.
    ChannelItem& row(std::size_t number) {
        play.client.click(channels.channelOpen);
        EXPECT_TRUE(play.client.soon([&] { return channels.IsOpened(); }));
        play.client.frames(2);
        return *channels.smartGrid->object()->allInTree<ChannelItem>().at(number);
    }
};

TEST_F(ChannelWidgetTest, LeadsToAnotherChannel) {
    play.keepPeace();
    EXPECT_EQ(channels.channelNumber->text, "CH.1");
    play.walkTo(play.hero().getPos() + Vector3(4, 0, 1));
    const Vector3 place = play.hero().getPos();
    play.client.click(row(0).m_clickButton);
    EXPECT_TRUE(channels.IsOpened()) << "he is there";
    play.client.click(channels.channelClose);
    play.client.click(row(2).m_clickButton);
    // He leaves for a field of the same name, so the test first waits until he is out of the old
    // one. Otherwise arriving could not be told from never having left.
    EXPECT_TRUE(TestPlayer::soon([&] { return !play.player.there().battle; })) << "on his way";
    play.arrive("WolfMeadow");
    EXPECT_EQ(play.ui().ChannelNumber(), 2);
    EXPECT_TRUE(channels.channelNumber->text == "CH.3" && !channels.IsOpened());
    EXPECT_LT((play.hero().getPos() - place).magnitude(), 1) << "he stands where he stood";
}

TEST_F(ChannelWidgetTest, AFullChannelSaysSo) {
    play.game.server.wire.answer<FieldChannelInfo>([](const FieldChannelInfo& ask) {
        const auto reply = std::make_shared<FieldChannelInfo::Result>(&ask);
        reply->maxChannelNumber = 2;
        // Two channels, the second with 60 players in it. A click on its row brings only the
        // toast, and the player stays in channel 0.
        reply->channelUserCounts = std::vector<int32_t>{1, 60};
        return reply;
    });
    play.client.click(row(1).m_clickButton);
    EXPECT_EQ(toast(), "That channel is full.");
    EXPECT_EQ(channels.ChannelNumber(), 0);
    play.ui().setChannelNumber(-1);
    EXPECT_FALSE(channels.channelNumber->object()->activeSelf() || channels.channelOpen->interactable);
}

TEST_F(ChannelWidgetTest, ALateListIsNotThatOfTheNextField) {
    play.client.click(channels.channelOpen);
    play.ui().setChannelNumber(-1); // a dungeon, which has none
    // The request was still under way when the number became -1. The wait has to run out in full,
    // because an answer that comes now must not open the list.
    EXPECT_FALSE(play.client.until([&] { return channels.IsOpened(); }, 1));
}

TEST(ChannelWidget, NamesNoChannelInADungeon) {
    PlayedBattle play(BattleType::ExpDungeon);
    const ChannelWidget& channels = *play.ui().mainMenuWindow()->channelWidget.get();
    EXPECT_FALSE(channels.channelNumber->object()->activeSelf() || channels.channelOpen->interactable);
    play.leave();
    EXPECT_TRUE(channels.channelNumber->object()->activeSelf() && channels.channelOpen->interactable);
}

// Whatever else moves in the client goes on when it is hidden.
TEST_F(ChannelWidgetTest, EndsOnlyItsOwnTweens) {
    std::string log;
    auto* const other = SceneObject::create("other");
    Tween::move(other, Vector3(9, 0, 0), 10, {.onEnd = [&] { log += "other "; }});
    channels.CloseTween([&] { log += "closed "; });
    play.client.frames(1);
    // Hiding the widget finishes its own tween at once: the callback has run and the width is 0.
    // The other tween has neither reported its end nor jumped to 9.
    channels.object()->setActive(false);
    EXPECT_EQ(log, "closed ");
    EXPECT_EQ(Rect::of(*channels.object()).size().x, 0);
    EXPECT_LT(other->position().x, 9);
}

} // namespace
} // namespace game
