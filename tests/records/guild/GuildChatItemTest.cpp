/*
 * Checks that a chat item reads its time out of its id and its emotion out of a marked text.
 */
#include "records/guild/GuildChatItem.h"

#include <gtest/gtest.h>

#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"

namespace game {
namespace {

TEST(GuildChatItem, ItsIdTellsWhenItWasSaid) {
    GuildChatItem item;
    item.chatNid = Uid::genUnique();
    // Time may pass between making the id and reading the clock, hence the tolerance.
    EXPECT_NEAR(item.sendTime(), TimeUtil::GetCurrentUSec(), 2);
    item.chatNid = 5; // holds no time
    EXPECT_EQ(item.sendTime(), 0u);
}

TEST(GuildChatItem, AnEmotionIsAMarkedText) {
    GuildChatItem item;
    item.msg = "/e:smile";
    EXPECT_EQ(item.emotion(), "smile");
    // The mark has to stand at the start of the text.
    item.msg = "hello /e:";
    EXPECT_TRUE(!item.isEmotion() && item.emotion().absent());
}

} // namespace
} // namespace game
