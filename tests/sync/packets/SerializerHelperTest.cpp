/*
 * Encodes messages to frames and decodes them again, both plain and through the packet codecs,
 * with good, damaged and oversized input. The fixture registers the serializers, which are shared
 * by the whole process, and holds a client codec, a server codec and one session. seal() and
 * open() are the two ends of a connection: their sequence numbers run on within a test, so frames
 * have to be opened in the order in which they were sealed. Decoding moves the caller's offset,
 * which is how several frames are read from one buffer.
 */
#include "sync/packets/SerializerHelper.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>

#include "core/generic/Exception.h"
#include "messages/base/ServerError.h"
#include "messages/global/AuthToGlobalServer.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/Ping.h"
#include "sync/codec/MemoryStream.h"
#include "sync/registry/SerializerBinder.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/data/PacketCodec.h"
#include "tests/support/data/TestSession.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;
using Bytes = std::vector<uint8_t>;

constexpr SerializerIdx messages = SerializerIdx::NetMsg;

// Joins frames into one buffer, as if they had been received together.
Bytes operator+(Bytes a, const Bytes& b) {
    a.insert(a.end(), b.begin(), b.end());
    return a;
}

Ping pingAt(int64_t sendTime) {
    Ping ping;
    ping.sendTime = sendTime;
    return ping;
}

// -1 for none.
int64_t sendTimeOf(const SerializerHelper::Object& object) {
    // A cast of null gives null, so a refused packet and an object of another class both end up as
    // -1.
    const auto* ping = dynamic_cast<const Ping*>(object.get());
    return ping ? ping->sendTime : -1;
}

class SerializerHelperTest : public testing::Test {
protected:
    SerializerHelperTest() { SerializerHelper::init(SerializerList()); }

    Bytes seal(const ISyncObjectNullable& message) {
        return SerializerHelper::encodeNet(messages, message, &client);
    }
    // The next message of what the server received.
    SerializerHelper::Object open(const Bytes& received, int32_t& offset) {
        // The length comes from the frame's own header, so the buffer may hold more frames behind
        // it.
        return SerializerHelper::decodeNet(session, messages, received, offset,
                                           SerializerHelper::getLength(received, offset), &server);
    }

    ClientPacketShield client = makeCodec<ClientPacketShield>();
    ServerPacketShield server = makeCodec<ServerPacketShield>();
    TestSession session{5};
};

TEST_F(SerializerHelperTest, AFrameIsItsLengthItsTypeIdAndTheObject) {
    ServerError error;
    error.packet = "Ping";
    error.reqPacketIdx = 3;
    const Bytes first = SerializerHelper::encode(messages, error);
    // 0C 00 is the length 12, 4D 00 the type id 77, and 04 the length of "Ping", whose letters
    // follow. The last byte is reqPacketIdx.
    EXPECT_EQ(toHex(first), "0C 00 4D 00 09 04 50 69 6E 67 02 03");
    EXPECT_EQ(SerializerHelper::encodeNet(messages, error, nullptr), first);

    const Bytes body = first + SerializerHelper::encode(messages, pingAt(7));
    int32_t offset = 0;
    // The length given is that of the whole buffer, yet the offset stops at 12, where the first
    // object ends. The second call goes on from there.
    const auto read = SerializerHelper::decode(messages, body, offset, body.size());
    EXPECT_EQ(dynamic_cast<const ServerError&>(*read).packet, "Ping");
    EXPECT_EQ(offset, first.size());
    EXPECT_EQ(sendTimeOf(SerializerHelper::decode(messages, body, offset, body.size())), 7);
    EXPECT_EQ(offset, body.size());

    int32_t length = 0;
    EXPECT_EQ(*SerializerHelper::getType(messages, body, 0, body.size(), length), typeid(ServerError));
    EXPECT_EQ(length, first.size());
    EXPECT_TRUE(SerializerHelper::checkLength(body, 0, length));
    // One byte less than the frame needs means that it is not complete.
    EXPECT_FALSE(SerializerHelper::checkLength(body, 0, length - 1));
}

TEST_F(SerializerHelperTest, LosesOnlyThePacketsThatTheCodecRefuses) {
    std::vector<Bytes> sent;
    for (int i = 0; i < 4; ++i) sent.push_back(seal(pingAt(i)));
    Bytes altered = sent[1];
    altered[6] ^= 1;
    // Expecting 1 after the first frame, the server refuses the second 0. The altered frame uses
    // up number 1 but fails its checksum, 2 is accepted, the late 1 is refused, 3 is accepted, and
    // the late 2 is refused.
    const Bytes received = sent[0] + sent[0] + altered + sent[2] + sent[1] + sent[3] + sent[2];

    const LogCapture log;
    std::vector<uint32_t> reported;
    SerializerHelper::onErrorPacketShield = [&](std::string_view, MemoryStream&, INetMsgSession* sender,
                                                bool) { reported.push_back(sender->sessionIdx()); };
    std::vector<int64_t> opened;
    // Ends because a refused packet moves the offset past its frame too.
    for (int32_t offset = 0; offset < static_cast<int32_t>(received.size());) {
        opened.push_back(sendTimeOf(open(received, offset)));
    }
    // The callback is static and refers to a local vector, so it has to be removed before the test
    // returns.
    SerializerHelper::onErrorPacketShield = nullptr;
    EXPECT_THAT(opened, ElementsAre(0, -1, -1, 2, -1, 3, -1));
    EXPECT_THAT(reported, ElementsAre(5, 5, 5, 5));
    EXPECT_THAT(log.lines(),
                ElementsAre("[WARNING] OnErrorPacketShield(rule=Sequence, sessionIdx=5, inbound=True)",
                            "[WARNING] OnErrorPacketShield(rule=Checksum, sessionIdx=5, inbound=True)",
                            "[WARNING] OnErrorPacketShield(rule=Sequence, sessionIdx=5, inbound=True)",
                            "[WARNING] OnErrorPacketShield(rule=Sequence, sessionIdx=5, inbound=True)"));
}

TEST_F(SerializerHelperTest, AServerHearsOnlyLoginMessagesBeforeTheLogin) {
    session.authd = false;
    const auto isHeard = [&](const ISyncObjectNullable& message) {
        int32_t offset = 0;
        return open(seal(message), offset) != nullptr;
    };
    EXPECT_TRUE(isHeard(Ping()));
    EXPECT_TRUE(isHeard(AuthToGameServer()));
    EXPECT_TRUE(isHeard(AuthToGlobalServer()));
    // The codec has accepted this frame and counted it, though the session may not send it yet.
    // That keeps the numbers in step, and the next frame opens after the login.
    EXPECT_FALSE(isHeard(ServerError()));
    session.authd = true;
    EXPECT_TRUE(isHeard(ServerError()));
}

TEST_F(SerializerHelperTest, LongObjectsFitInPlainFramesOnly) {
    ServerError error;
    error.dump = std::string(70'000, 'x');
    // The sealed length has 2 bytes and cannot hold this. No number is used up, so the ping below
    // is still the one that the server expects.
    EXPECT_EQ(seal(error), Bytes());
    int32_t offset = 0;
    EXPECT_EQ(sendTimeOf(open(seal(pingAt(1)), offset)), 1);

    const Bytes frame = SerializerHelper::encode(messages, error);
    // The length field keeps the low 16 bits: a frame of 70010 bytes would show 4474. decode and
    // decodeData read the whole object nevertheless, so they do not rely on this field.
    EXPECT_EQ(SerializerHelper::getLength(frame, 0), frame.size() % 0x10000);
    offset = 0;
    const auto read = SerializerHelper::decode(messages, frame, offset, frame.size());
    EXPECT_EQ(dynamic_cast<const ServerError&>(*read).dump, error.dump);

    const Bytes file = SerializerHelper::encodeData("dungeon.bytes", messages, error);
    // The name given to encodeData does not become part of the bytes.
    EXPECT_EQ(file, frame);
    offset = 0;
    const auto loaded = SerializerHelper::decodeData("dungeon.bytes", messages, file, offset, file.size());
    EXPECT_EQ(dynamic_cast<const ServerError&>(*loaded).dump, error.dump);
    EXPECT_EQ(offset, file.size());
}

TEST_F(SerializerHelperTest, ThrowsForFramesThatItCannotRead) {
    using Decode = std::function<SerializerHelper::Object(const Bytes&, int32_t&)>;
    const Decode decode = [](const Bytes& frame, int32_t& offset) {
        return SerializerHelper::decode(messages, frame, offset, frame.size());
    };
    const Decode decodeNet = [](const Bytes& frame, int32_t& offset) {
        return SerializerHelper::decodeNet(messages, frame, offset, frame.size(), nullptr);
    };
    const Decode decodeData = [](const Bytes& frame, int32_t& offset) {
        return SerializerHelper::decodeData("", messages, frame, offset, frame.size());
    };
    // Two of the frames are wrong just in their length, and those go to decodeNet alone. In most
    // cases the offset stays where it was; when the header is good and the body is missing, it has
    // moved past the 4 header bytes.
    const struct {
        const char* what;
        Bytes frame;
        std::vector<Decode> decoders;
        int32_t offset; // where the next frame is looked for
    } cases[] = {
        {"unknown type id", {4, 0, 1, 0}, {decode, decodeNet, decodeData}, 0},
        {"half a header", {4, 0, 77}, {decode, decodeNet, decodeData}, 0},
        {"length below the header's", {3, 0, 77, 0}, {decodeNet}, 0},
        {"shorter than its length", {5, 0, 77, 0}, {decodeNet}, 0},
        {"no body", {4, 0, 77, 0}, {decode, decodeNet, decodeData}, 4},
    };
    const LogCapture log;
    for (const auto& c : cases) {
        for (const Decode& read : c.decoders) {
            int32_t offset = 0;
            EXPECT_THROW(read(c.frame, offset), Exception) << c.what;
            EXPECT_EQ(offset, c.offset) << c.what;
            // Empty input is no error and gives null.
            EXPECT_EQ(read({}, offset), nullptr);
        }
    }
}

TEST_F(SerializerHelperTest, ReadsAFrameThatIsLongerThanItsCallerSaid) {
    const Bytes frame = SerializerHelper::encode(messages, pingAt(7));
    const LogCapture log;
    int32_t offset = 0;
    // The caller says 4, which is the header alone. The frame's own length wins, the difference is
    // logged, and the offset ends behind the whole frame.
    EXPECT_EQ(sendTimeOf(SerializerHelper::decodeNet(messages, frame, offset, 4, nullptr)), 7);
    EXPECT_EQ(offset, frame.size());
    EXPECT_THAT(log.lines(), ElementsAre("len error!!"));
}

TEST_F(SerializerHelperTest, AShortObjectDoesNotReadWhatTheCodecAppended) {
    Bytes frame = SerializerHelper::encode(messages, pingAt(1'000'000));
    // The object now lacks its last byte while the header agrees with the shorter frame, so the
    // codec has no reason to refuse it.
    frame.pop_back();
    frame[0] = frame.size();
    MemoryStream& stream = PacketShield::IOBoundStream(frame, 0, frame.size());
    // Takes arguments of any kind, so it serves as both callbacks.
    const auto abortOnFailure = [](auto&&...) { std::abort(); };
    ASSERT_TRUE(client.OutBound(stream, abortOnFailure, abortOnFailure));
    const Bytes sealed = stream.bytes;

    int32_t offset = 0;
    // The sequence number and checksum lie right behind the body. Reading has to stop at the end
    // of the body, or a byte of the number would complete the object unnoticed.
    EXPECT_THROW(open(sealed, offset), EndOfStreamException);
    // Even when the object cannot be read, the offset passes the appended bytes, so the next frame
    // is found.
    EXPECT_EQ(offset, sealed.size());
}

TEST_F(SerializerHelperTest, KeepsTheSetThatWasRegisteredFirst) {
    constexpr SerializerIdx other = SerializerIdx::DBQuery;
    // Needs a key that nothing has registered before, because a registration lasts beyond the
    // test.
    EXPECT_THROW(SerializerHelper::encode(other, Ping()), InvalidOperationException);
    SerializerHelper::initSerializers(other, SerializerDefSet({SerializerDef<Ping>(1)}));
    // Ignored without an exception: the frame below carries id 1, not 2.
    SerializerHelper::initSerializers(other, SerializerDefSet({SerializerDef<Ping>(2)}));
    EXPECT_EQ(SerializerHelper::getPtIdx(SerializerHelper::encode(other, Ping()), 0), 1);
    // The set is known now but lacks this class, which is a different exception from that for an
    // unknown set.
    EXPECT_THROW(SerializerHelper::encode(other, ServerError()), ArgumentException);
}

TEST_F(SerializerHelperTest, SendsNothingForAClassWithoutAnId) {
    SerializerDefSet set({SerializerDef<Ping>()});
    // The set itself gives a number to a class that comes without one, so -1 has to be put in
    // afterwards.
    set.typeTbl.at(typeid(Ping)).Idx = -1;
    SerializerHelper::initSerializers(SerializerIdx::DataSet, set);
    EXPECT_EQ(SerializerHelper::encode(SerializerIdx::DataSet, Ping()), Bytes());
    EXPECT_EQ(SerializerHelper::encodeNet(SerializerIdx::DataSet, Ping(), &client), Bytes());
}

TEST_F(SerializerHelperTest, TellsWhatIsTooLongForAPacket) {
    const LogCapture log;
    ServerError error;
    error.msg = std::string(70'000, 'x');
    EXPECT_EQ(seal(error), Bytes());
    EXPECT_THAT(log.lines(), testing::ElementsAre(testing::StartsWith("ServerError is not sent")));
}

// Every class of every set, as the other end may send it.
TEST_F(SerializerHelperTest, SurvivesEveryAlteredFrame) {
    const LogCapture log;
    std::mt19937 random(2);
    SerializerBinder binder;
    binder.bindFamilies();
    int read = 0, refused = 0;
    // Counts the exceptions of the game's own kind as refusals. Anything else leaves the lambda
    // and fails the test.
    const auto attempt = [&](auto decode) {
        try {
            decode();
            ++read;
        } catch (const Exception&) {
            ++refused;
        }
    };
    for (const auto& [key, serializers] : binder.bound) {
        for (const ISerializerDef& def : serializers) {
            Bytes frame;
            try {
                frame = SerializerHelper::encode(key, *def.Create());
            } catch (const InvalidOperationException&) {
                continue; // one that is nothing without its content
            }
            for (int i = 0; i < 100; ++i) {
                Bytes altered = frame;
                // Odd rounds cut or extend the frame to 5 to 64 bytes, even rounds add one byte. A
                // byte behind the 4-byte header is thus always there, and the remainder below is
                // never taken by zero.
                altered.resize(i % 2 ? 5 + random() % 60 : altered.size() + 1);
                // Changes 1 to 8 bytes behind the header. The type id stays and the length is set
                // to the new size, so the damage reaches the code that reads the object.
                for (int changes = random() % 8; changes >= 0; --changes) {
                    altered[4 + random() % (altered.size() - 4)] = static_cast<uint8_t>(random());
                }
                const int32_t length = altered.size();
                altered[0] = length;
                altered[1] = length >> 8;
                int32_t offset = 0;
                // The assignment yields the variable itself, so each decoder starts at 0 whatever
                // the one before did to the offset.
                attempt([&] { SerializerHelper::decode(key, altered, offset = 0, length); });
                attempt([&] { SerializerHelper::decodeNet(key, altered, offset = 0, length, nullptr); });
                attempt([&] { SerializerHelper::decodeData("", key, altered, offset = 0, length); });
            }
        }
    }
    // Both have to occur, or the alterations would have been too harmless or too harsh to test
    // anything.
    EXPECT_GT(read, 0);
    EXPECT_GT(refused, 0);
}

} // namespace
} // namespace game
