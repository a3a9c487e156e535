/*
 * Seals frames with one codec, opens them with its counterpart and checks the bytes, the refusals
 * and the reports. A frame is a 2-byte length, a 2-byte type id and a body; sealing hides the body
 * and appends a checksum, preceded by a sequence number on the way to the server. The server keeps
 * an expected number per session and the client counts what it seals, so the order of calls
 * matters in these tests. Wire takes a frame through one codec call and collects what the
 * callbacks tell until a test fetches it.
 */
#include "sync/codec/PacketShield.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>
#include <thread>

#include "core/generic/Exception.h"
#include "sync/codec/ClientPacketShield.h"
#include "sync/codec/DebugTools.h"
#include "sync/codec/MemoryStream.h"
#include "sync/codec/PacketRules.h"
#include "sync/codec/ServerPacketShield.h"
#include "tests/support/data/TestSession.h"

namespace game {
namespace {

using Bytes = std::vector<uint8_t>;
using testing::ElementsAre;

const HackShield::DNA dna(false, 7, "secret");

// A frame of that length, its header included.
Bytes makeFrame(std::size_t length) {
    // The length has to be at least 3, since the first three bytes are set without a check. Length
    // 10 gives 0A 00 4D 00 01 02 03 04 05 06; in long frames the body counts on from 255 to 0.
    Bytes frame(length);
    frame[0] = static_cast<uint8_t>(length);
    frame[1] = static_cast<uint8_t>(length >> 8);
    frame[2] = 77;
    for (std::size_t i = 4; i < length; ++i) frame[i] = static_cast<uint8_t>(i - 3);
    return frame;
}

// Carries frames through codecs, and keeps what they report.
class Wire {
public:
    // Empty when the codec refuses the frame.
    Bytes seal(PacketShield& shield, const Bytes& frame) {
        MemoryStream& stream = PacketShield::IOBoundStream(frame, 0, frame.size());
        return shield.OutBound(stream, onError, onException) ? stream.bytes : Bytes();
    }

    // The frame without what the codecs appended; empty when it is refused.
    Bytes open(ClientPacketShield& shield, const Bytes& sealed) {
        MemoryStream& stream = PacketShield::IOBoundStream(sealed, 0, sealed.size());
        return shield.InBound(stream, onError, onException) ? opened(stream) : Bytes();
    }
    Bytes open(ServerPacketShield& shield, INetMsgSession* session, const Bytes& sealed) {
        MemoryStream& stream = PacketShield::IOBoundStream(sealed, 0, sealed.size());
        return shield.InBound(session, stream, onError, onException) ? opened(stream) : Bytes();
    }

    // The reports since the last call, such as "Checksum in 5": rule or error, direction, session.
    std::vector<std::string> reports() { return std::exchange(reports_, {}); }

    // Both callbacks capture this, so a copied Wire would still report to the one it was copied
    // from.
    PacketShield::OnError onError = [this](std::string_view rule, MemoryStream&, INetMsgSession* session,
                                           bool inbound) { report(rule, session, inbound); };
    PacketShield::OnException onException = [this](const std::exception& e, INetMsgSession* session,
                                                   bool inbound) { report(e.what(), session, inbound); };

private:
    // Opening writes the original length back into the header and leaves the position at the end
    // of the body. The frame is therefore cut at that length and not at the size of the stream.
    static Bytes opened(const MemoryStream& stream) {
        const std::size_t length = stream.bytes[0] + 256 * stream.bytes[1];
        EXPECT_EQ(stream.position, length);
        return {stream.bytes.begin(), stream.bytes.begin() + length};
    }

    void report(std::string_view what, INetMsgSession* session, bool inbound) {
        reports_.push_back(std::string(what) + (inbound ? " in" : " out") +
                           (session ? " " + std::to_string(session->sessionIdx()) : ""));
    }

    std::vector<std::string> reports_;
};

class PacketShieldTest : public testing::Test {
protected:
    Wire wire;
    ClientPacketShield client{4, 2, dna};
    ServerPacketShield server{4, 2, dna};
    TestSession session{5};
    const Bytes frame = makeFrame(10);
};

// A request has 10 bytes of frame, 4 of sequence number and 4 of checksum: 18, or 12 in hex. The
// type id 4D stays readable. The second request differs from the first in its number, where FE
// becomes FF, and in its checksum. With MD5 the checksum takes 16 bytes, which makes 30. A reply
// carries no number: 10 + 4 = 14, or 10 + 16 = 26.
TEST_F(PacketShieldTest, BothEndsSealFramesToTheirExactBytesAndOpenThem) {
    const struct {
        bool isMD5;
        std::string_view first, second, reply;
    } cases[] = {
        {false, "12004D00823C804E9B63FEB8FA2A6090B338", "12004D00823C804E9B63FFB8FA2A05F70F80",
         "0E004D00823C804E9B63FA41FE5C"},
        {true, "1E004D00823C804E9B63FEB8FA2A641110797B5EE243A663F57DE926F6EE",
         "1E004D00823C804E9B63FFB8FA2A41ED0730EA6B25A0073D6DD53EA5D66E",
         "1A004D00823C804E9B63A26F3821C2912958AD2F62F551BE41AC"},
    };
    for (const auto& c : cases) {
        const HackShield::DNA parameters(c.isMD5, 7, "secret");
        // These hide the codecs of the fixture, so that both cases count from zero.
        ClientPacketShield client(4, 2, parameters);
        ServerPacketShield server(4, 2, parameters);

        const Bytes first = wire.seal(client, frame);
        EXPECT_EQ(DebugTools::ToCHexString(first), c.first);
        EXPECT_EQ(wire.open(server, &session, first), frame);
        const Bytes second = wire.seal(client, frame);
        EXPECT_EQ(DebugTools::ToCHexString(second), c.second);
        EXPECT_EQ(wire.open(server, &session, second), frame);

        const Bytes reply = wire.seal(server, frame);
        EXPECT_EQ(DebugTools::ToCHexString(reply), c.reply);
        EXPECT_EQ(wire.open(client, reply), frame);
    }
    EXPECT_THAT(wire.reports(), ElementsAre());
}

// The server waits for number 0. Number 1 comes too early and leaves the count alone, 0 raises it
// to 1, the repeated 0 is refused, then 1 and 2 pass.
TEST_F(PacketShieldTest, LostRepeatedAndReorderedFramesAreRefusedUntilTheExpectedOneComes) {
    const Bytes sent[] = {wire.seal(client, frame), wire.seal(client, frame), wire.seal(client, frame)};
    EXPECT_EQ(wire.open(server, &session, sent[1]), Bytes());
    EXPECT_EQ(wire.open(server, &session, sent[0]), frame);
    EXPECT_EQ(wire.open(server, &session, sent[0]), Bytes());
    EXPECT_EQ(wire.open(server, &session, sent[1]), frame);
    EXPECT_EQ(wire.open(server, &session, sent[2]), frame);
    EXPECT_THAT(wire.reports(), ElementsAre("Sequence in 5", "Sequence in 5"));
}

TEST_F(PacketShieldTest, AnAlteredFrameIsDroppedAndTheNextOneArrives) {
    Bytes altered = wire.seal(client, frame);
    // Byte 6 lies in the body, so the number is right and the checksum fails. The number is used
    // up all the same, which is why the next frame, number 1, is accepted.
    altered[6] ^= 1;
    EXPECT_EQ(wire.open(server, &session, altered), Bytes());
    EXPECT_THAT(wire.reports(), ElementsAre("Checksum in 5"));
    EXPECT_EQ(wire.open(server, &session, wire.seal(client, frame)), frame);
}

TEST_F(PacketShieldTest, EachSessionIsNumberedByItselfAndFromZeroAfterAReset) {
    ClientPacketShield otherClient(4, 2, dna);
    TestSession other(6);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(wire.open(server, &session, wire.seal(client, frame)), frame);
    EXPECT_EQ(wire.open(server, &other, wire.seal(otherClient, frame)), frame);

    client.ResetIOBound();
    const Bytes reconnected = wire.seal(client, frame);
    // The client is back at 0 while the server expects 3 from this session.
    EXPECT_EQ(wire.open(server, &session, reconnected), Bytes());
    EXPECT_TRUE(server.ResetIOBound(5));
    // The first reset removed the count, so there is nothing left to reset.
    EXPECT_FALSE(server.ResetIOBound(5));
    EXPECT_EQ(wire.open(server, &session, reconnected), frame);
    // Session 6 still expects number 1; the reset of session 5 did not touch it.
    EXPECT_EQ(wire.open(server, &other, wire.seal(otherClient, frame)), frame);
}

TEST_F(PacketShieldTest, ARefusedOutgoingFrameTakesNoNumber) {
    // With 8 appended bytes this would be 65538, more than a 2-byte length can hold.
    EXPECT_EQ(wire.seal(client, makeFrame(65530)), Bytes());
    EXPECT_THAT(wire.reports(), ElementsAre("Verification out"));

    // 65527 + 8 = 65535 just fits. It passes as number 0, which the refused frame has not taken.
    const Bytes largest = makeFrame(65527);
    EXPECT_EQ(wire.open(server, &session, wire.seal(client, largest)), largest);
    EXPECT_EQ(wire.open(server, &session, wire.seal(client, frame)), frame);
}

TEST_F(PacketShieldTest, ACallbackMayResetTheSessionWhoseFrameFailed) {
    const Bytes first = wire.seal(client, frame);
    const Bytes second = wire.seal(client, frame);
    // Copied before the member is replaced, or the new callback would call itself.
    const PacketShield::OnError report = wire.onError;
    wire.onError = [&](std::string_view rule, MemoryStream& stream, INetMsgSession* sender, bool inbound) {
        report(rule, stream, sender, inbound);
        // This runs inside InBound. The failed checksum has used up number 0, and the reset makes
        // the server expect it again, so the unaltered first frame is accepted below.
        server.ResetIOBound(sender->sessionIdx());
    };
    Bytes altered = first;
    altered[6] ^= 1;
    EXPECT_EQ(wire.open(server, &session, altered), Bytes());
    EXPECT_THAT(wire.reports(), ElementsAre("Checksum in 5"));
    EXPECT_EQ(wire.open(server, &session, first), frame);
    EXPECT_EQ(wire.open(server, &session, second), frame);
}

TEST_F(PacketShieldTest, RefusesEveryTruncatedAlteredOrRandomFrame) {
    const Bytes request = wire.seal(client, frame);
    const Bytes reply = wire.seal(server, frame);
    const auto expectRefused = [&](const Bytes& toServer, const Bytes& toClient) {
        // Makes the server expect 0, the number of the request, so that the damage and not an
        // advanced count causes the refusal.
        server.ResetIOBound(session.index);
        EXPECT_EQ(wire.open(server, &session, toServer), Bytes()) << DebugTools::ToCHexString(toServer);
        EXPECT_EQ(wire.open(client, toClient), Bytes()) << DebugTools::ToCHexString(toClient);
        EXPECT_FALSE(wire.reports().empty());
    };

    const auto truncated = [](const Bytes& sealed, std::size_t length) {
        // The reply is 4 bytes shorter than the request, so the last lengths all cut it to 13
        // bytes.
        return Bytes(sealed.begin(), sealed.begin() + std::min(length, sealed.size() - 1));
    };
    for (std::size_t length = 0; length < request.size(); ++length) {
        expectRefused(truncated(request, length), truncated(reply, length));
    }

    const auto altered = [](Bytes sealed, std::size_t bit) {
        // The byte index wraps around for the shorter reply: bit 112 is in byte 14 of the request,
        // but in byte 0 of the 14-byte reply.
        sealed[bit / 8 % sealed.size()] ^= 1 << bit % 8;
        return sealed;
    };
    for (std::size_t bit = 0; bit < 8 * request.size(); ++bit) {
        expectRefused(altered(request, bit), altered(reply, bit));
    }

    std::mt19937 random(20);
    for (int i = 0; i < 20'000; ++i) {
        Bytes noise(random() % 40);
        for (uint8_t& byte : noise) byte = static_cast<uint8_t>(random());
        // Odd rounds get a header with the true length, so that this noise is not refused for its
        // length alone. Fewer than two bytes cannot hold one.
        if (noise.size() > 1 && i % 2) noise[0] = noise.size(), noise[1] = 0;
        expectRefused(noise, noise);
    }
}

TEST_F(PacketShieldTest, ReportsErrorsOfItsCallers) {
    EXPECT_EQ(wire.open(server, nullptr, wire.seal(client, frame)), Bytes());
    EXPECT_THAT(wire.reports(), ElementsAre("A frame without a session. in"));

    MemoryStream& stream = PacketShield::IOBoundStream(frame, 0, 10);
    // A missing callback throws at once, whereas a bad frame is reported through the callbacks.
    EXPECT_THROW(client.OutBound(stream, nullptr, wire.onException), ArgumentException);
    EXPECT_THROW(PacketShield::IOBoundStream(frame, 4, 7), ArgumentException);

    // The fixture uses 2 here. Other widths make sealing fail with a report, not with an
    // exception.
    for (const int32_t width : {1, 3, 4}) {
        ClientPacketShield shield(4, width, dna);
        EXPECT_EQ(wire.seal(shield, frame), Bytes());
        EXPECT_THAT(wire.reports(), ElementsAre("Verification out"));
    }
}

TEST(PacketShield, ASequenceCountsEachFrame) {
    // Starts at 0 and is written as 4 bytes, low byte first, before it goes up by one.
    PacketShield::Sequence sequence;
    StreamRW streamRw;
    MemoryStream stream;
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(sequence.Encode(stream, streamRw));
    EXPECT_THAT(stream.bytes, ElementsAre(0, 0, 0, 0, 1, 0, 0, 0));
}

TEST(PacketShield, ParallelSessionsShareOneServerCodec) {
    ServerPacketShield server(4, 2, dna);
    std::vector<std::thread> players;
    // The threads share the server and nothing else. It tells them apart by session index, so two
    // threads must not use the same one.
    for (uint32_t index = 0; index < 4; ++index) {
        players.emplace_back([&server, index] {
            Wire wire;
            ClientPacketShield client(4, 2, dna);
            TestSession session(index);
            for (std::size_t i = 0; i < 500; ++i) {
                const Bytes frame = makeFrame(10 + i);
                EXPECT_EQ(wire.open(server, &session, wire.seal(client, frame)), frame);
                EXPECT_EQ(wire.open(client, wire.seal(server, frame)), frame);
            }
            // True shows that no other thread's reset has removed this session's count.
            EXPECT_TRUE(server.ResetIOBound(index));
        });
    }
    for (std::thread& player : players) player.join();
}

} // namespace
} // namespace game
