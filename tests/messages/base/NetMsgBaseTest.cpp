/*
 * Pins the bytes that a request and its reply begin with, and the set of messages that count as
 * lobby messages. The bytes come from a Ping and from its reply, which takes the packet index of
 * the request it is built from.
 */
#include "messages/base/NetMsgBase.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/generic/Type.h"
#include "messages/login/Ping.h"
#include "sync/registry/SerializerBinder.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(NetMsgBase, WritesWhatAllRequestsAndRepliesHaveFirst) {
    NetMsg::Ping ping;
    ping.deviceId = "ab";
    ping.authKey = 5;
    ping.packetIdx = 1;
    ping.sendTime = 7;
    // After the first byte come the length 2 and the letters of "ab", then authKey, packetIdx and
    // sendTime.
    EXPECT_EQ(bytesOf(ping), "55 02 61 62 05 01 07 00");

    NetMsg::Ping::Result result(&ping);
    result.points = {PointElem(RewardType::Gold, -3)};
    result.sendTime = ping.sendTime;
    EXPECT_EQ(bytesOf(result), "B6 01 01 01 0A FD 07");

    // Without a request there is no index to take over, so it stays at -1.
    EXPECT_EQ(NetMsg::Ping::Result(nullptr).reqPacketIdx, -1);
}

// Servers take them from players who have no character yet.
TEST(NetMsgBase, KnowsTheMessagesOfTheLobby) {
    SerializerBinder binder;
    binder.bindFamilies();
    std::vector<std::string> lobby;
    for (const ISerializerDef& def : binder.bound.at(SerializerIdx::NetMsg)) {
        const auto message = def.Create();
        // The cast gives null for classes that do not derive from NetMsgBase, and those are
        // skipped.
        const auto* const request = dynamic_cast<const NetMsgBase*>(message.get());
        if (request && request->IsLobbyMsg()) lobby.push_back(Type::named(def.type).name);
    }
    EXPECT_THAT(lobby, testing::UnorderedElementsAre(
                           "Auth", "SelectGameServer", "AuthToGameServer", "AuthToGlobalServer",
                           "GetTeamList", "SelectTeam", "GetGameServer", "Ping", "TimeSync", "CreateTeam",
                           "DeleteTeam", "GoToLogin", "GoToSelectChr", "AppPauseState"));
}

} // namespace
} // namespace game
