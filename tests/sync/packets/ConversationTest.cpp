/*
 * Plays whole conversations between players and a server over byte streams that are cut at random
 * places. A Player sends its login on construction, and from then on each answer it receives
 * triggers the next request, until 30 pings are answered. The Server decodes a request, answers it
 * and puts the reply on that player's other Wire. play() moves bytes in both directions until the
 * wires are empty, so a lost frame ends the conversation early and shows in the number of pings.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>
#include <thread>

#include "messages/login/AuthToGameServer.h"
#include "messages/login/Ping.h"
#include "tests/support/data/PacketCodec.h"
#include "tests/support/data/TestSession.h"

namespace game {
namespace {

using namespace NetMsg;
using Bytes = std::vector<uint8_t>;

// One direction of a connection: its bytes arrive in pieces of any length.
class Wire {
public:
    void send(const Bytes& frame) { sent_.insert(sent_.end(), frame.begin(), frame.end()); }
    bool empty() const { return sent_.empty() && received_.empty(); }

    // Moves the next bytes, and gives each frame that they complete to `decode(buffer, offset, length)`.
    template <class Decode>
    void deliver(std::size_t count, Decode decode) {
        const auto end = sent_.begin() + std::min(count, sent_.size());
        received_.insert(received_.end(), sent_.begin(), end);
        sent_.erase(sent_.begin(), end);

        // The callback has to move the offset past the frame it decodes, or the loop would not
        // end. The length of a frame can be read once 2 bytes are there; an incomplete frame stays
        // in received_ for the next delivery.
        int32_t offset = 0;
        const int32_t size = received_.size();
        while (size - offset >= 2 && SerializerHelper::checkLength(received_, offset, size - offset)) {
            decode(received_, offset, SerializerHelper::getLength(received_, offset));
        }
        received_.erase(received_.begin(), received_.begin() + offset);
    }

private:
    Bytes sent_;
    Bytes received_;
};

// Signs in, then pings.
class Player {
public:
    explicit Player(uint32_t index) : session(index, false) {
        AuthToGameServer login;
        login.userNid = 100 + index;
        request(login);
    }

    void receive(const Bytes& buffer, int32_t& offset, int32_t length) {
        const auto message =
            SerializerHelper::decodeNet(SerializerIdx::NetMsg, buffer, offset, length, &codec_);
        const auto& reply = dynamic_cast<const NetMsgResponse&>(*message);
        // One request is under way at a time, so the answer belongs to the latest index given out.
        EXPECT_EQ(reply.reqPacketIdx, packetIdx_ - 1);
        if (const auto* login = dynamic_cast<const AuthToGameServer::Result*>(&reply)) {
            EXPECT_EQ(login->authKey, 100 + session.index);
            authKey_ = login->authKey;
        } else {
            // The ping was sent with the number of pings answered before it, so the comparison
            // comes before the increment.
            EXPECT_EQ(dynamic_cast<const Ping::Result&>(reply).sendTime, 1000 * pings);
            ++pings;
        }
        Ping ping;
        ping.sendTime = 1000 * pings;
        // After the 30th answer nothing more is sent, the wires run empty and play() ends.
        if (pings < 30) request(ping);
    }

    TestSession session;
    Wire toServer, toPlayer;
    int pings = 0; // answered

private:
    void request(NetMsgBase& message) {
        // Makes frames of different lengths: no characters in the login, 17 in the first ping, 510
        // in the last.
        message.deviceId = std::string(17 * packetIdx_, 'd');
        message.authKey = authKey_;
        message.packetIdx = packetIdx_++;
        toServer.send(SerializerHelper::encodeNet(SerializerIdx::NetMsg, message, &codec_));
    }

    ClientPacketShield codec_ = makeCodec<ClientPacketShield>();
    int32_t authKey_ = 0;
    int32_t packetIdx_ = 0;
};

class Server {
public:
    void receive(Player& player, const Bytes& buffer, int32_t& offset, int32_t length) {
        const auto message = SerializerHelper::decodeNet(player.session, SerializerIdx::NetMsg, buffer,
                                                         offset, length, &codec_);
        if (const auto* login = dynamic_cast<const AuthToGameServer*>(message.get())) {
            // Set before the reply goes out, so the session counts as logged in when the first
            // ping comes.
            player.session.authd = true;
            // Built from the request, whose packet index the player looks for in the reply.
            AuthToGameServer::Result result(login);
            result.authKey = login->userNid;
            reply(player, result);
        } else {
            const auto& ping = dynamic_cast<const Ping&>(*message);
            EXPECT_EQ(ping.authKey, 100 + player.session.index);
            Ping::Result result(&ping);
            result.sendTime = ping.sendTime;
            reply(player, result);
        }
    }

private:
    void reply(Player& player, const NetMsgResult& message) {
        player.toPlayer.send(SerializerHelper::encodeNet(SerializerIdx::NetMsg, message, &codec_));
    }

    ServerPacketShield codec_ = makeCodec<ServerPacketShield>();
};

void play(Server& server, std::vector<Player*> players, uint32_t seed) {
    std::mt19937 random(seed);
    const auto isBusy = [](const Player* player) {
        return !player->toServer.empty() || !player->toPlayer.empty();
    };
    while (std::ranges::any_of(players, isBusy)) {
        // May pick a player with nothing to do or move 0 bytes, which changes nothing; the loop
        // goes on while a wire of some player holds bytes.
        Player& player = *players[random() % players.size()];
        player.toServer.deliver(random() % 40, [&](const Bytes& buffer, int32_t& offset, int32_t length) {
            server.receive(player, buffer, offset, length);
        });
        player.toPlayer.deliver(random() % 40, [&](const Bytes& buffer, int32_t& offset, int32_t length) {
            player.receive(buffer, offset, length);
        });
    }
    for (const Player* player : players) EXPECT_EQ(player->pings, 30);
}

TEST(Conversation, GoesOnHoweverTheBytesOfSeveralPlayersArrive) {
    SerializerHelper::init(SerializerList());
    for (uint32_t seed = 0; seed < 20; ++seed) {
        // New codecs on both sides for each seed, because their sequence numbers have to start
        // together.
        Server server;
        Player first(1), second(2), third(3);
        play(server, {&first, &second, &third}, seed);
    }
}

TEST(Conversation, ParallelPlayersShareAServer) {
    SerializerHelper::init(SerializerList());
    Server server;
    std::vector<std::thread> threads;
    for (uint32_t index = 0; index < 4; ++index) {
        threads.emplace_back([&server, index] {
            Player player(index);
            // The index is also the seed, so each thread cuts its bytes differently.
            play(server, {&player}, index);
        });
    }
    for (std::thread& thread : threads) thread.join();
}

} // namespace
} // namespace game
