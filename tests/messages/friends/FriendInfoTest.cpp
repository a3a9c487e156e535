/*
 * Checks that one row reads as a request sent for its first id and as one received for its second.
 */
#include "messages/friends/FriendInfo.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(FriendInfo, SeesARelationFromEitherSide) {
    const FriendSchema row(5, 9, FriendType::Requesting);
    const NetMsg::FriendInfo own(5, row), other(9, row);
    EXPECT_EQ(own.id, 9);
    EXPECT_EQ(own.type, FriendType::Requesting);
    EXPECT_EQ(other.id, 5);
    EXPECT_EQ(other.type, FriendType::Requested);
}

} // namespace
} // namespace game
