/*
 * Converts contents to the lock that closes them; a content without a lock of its own, and a
 * number that is no content, both give None.
 */
#include "data/quests/ContentType.h"

#include <gtest/gtest.h>

#include "data/locks/ContentLockType.h"

namespace game {
namespace {

TEST(ContentTypeUtil, ContentsAreClosedByTheLockOfTheirName) {
    using ContentTypeUtil::ConvertToContentLockType;
    EXPECT_EQ(ConvertToContentLockType(ContentType::Store), ContentLockType::Store);
    EXPECT_EQ(ConvertToContentLockType(ContentType::GlobalChat), ContentLockType{16008});
    EXPECT_EQ(ConvertToContentLockType(ContentType::QuestChapter01), ContentLockType::None);
    EXPECT_EQ(ConvertToContentLockType(ContentType{8000}), ContentLockType::None) << "no content at all";
}

} // namespace
} // namespace game
