/*
 * Checks that addrForMobile serves both kinds of client until addrForStandalone is set, which
 * GetAddress(true) then prefers.
 */
#include "messages/login/Auth.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(GameServerStatus, HasOneAddressForAllOrTwo) {
    NetMsg::GameServerStatus server;
    server.addrForMobile = "a:1";
    EXPECT_EQ(server.GetAddress(true), "a:1");
    server.addrForStandalone = "b:2";
    EXPECT_EQ(server.GetAddress(true), "b:2");
    EXPECT_EQ(server.GetAddress(false), "a:1");
}

} // namespace
} // namespace game
