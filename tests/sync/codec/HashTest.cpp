/*
 * Checks checksums and hashes against known digests, and how a digest is verified against a
 * buffer. A digest holds its bytes in memory order, so the 32-bit kinds come out low byte first.
 * The callers pass a whole buffer with an offset and a length, and a range that leaves the buffer
 * is an error, not a mismatch.
 */
#include "sync/codec/Hash.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "core/text/TextBytes.h"
#include "sync/codec/DebugTools.h"

namespace game {
namespace {

// CRC-32 of "123456789" is the number CBF43926, hence the bytes 26 39 F4 CB.
TEST(Hash, GivesThePublishedDigests) {
    const struct {
        Hash::Kind kind;
        std::string_view text;
        std::string_view digest;
    } cases[] = {
        {Hash::Kind::MD5, "", "D41D8CD98F00B204E9800998ECF8427E"},
        {Hash::Kind::MD5, "message digest", "F96B697D7CB7938D525A2F31AAF161D0"},
        {Hash::Kind::CRC32, "", "00000000"},
        {Hash::Kind::CRC32, "123456789", "2639F4CB"},
        {Hash::Kind::ADLER32, "", "01000000"},
        {Hash::Kind::ADLER32, "Wikipedia", "9803E611"},
    };
    for (const auto& c : cases) {
        const auto hash = Hash::Create(c.kind);
        // Twice, and in the middle of a buffer: nothing is left over from the call before.
        const std::string text = "xx" + std::string(c.text) + "yyy";
        for (int i = 0; i < 2; ++i) {
            const Hash::Digest digest = hash->Calc(textBytes(text), 2, c.text.size());
            EXPECT_EQ(DebugTools::ToCHexString(digest), c.digest) << c.text;
            EXPECT_EQ(digest.size, hash->Size());
        }
    }
    // An unknown kind gives null, not an exception.
    EXPECT_EQ(Hash::Create(Hash::Kind{3}), nullptr);
}

TEST(Hash, VerifiesOnlyTheWholeDigestOfBytesThatAreThere) {
    const auto hash = Hash::Create(Hash::Kind::CRC32);
    const auto buffer = textBytes("123456789");
    const std::vector<uint8_t> digest = DebugTools::ToByteArray("2639F4CB");
    EXPECT_TRUE(hash->Verify(buffer, 0, 9, digest));
    EXPECT_FALSE(hash->Verify(buffer, 0, 8, digest));
    // Three matching bytes out of four are not a match.
    EXPECT_FALSE(hash->Verify(buffer, 0, 9, std::span(digest).first(3)));
    // Offset 1 plus length 9 ends at 10, one past the 9 bytes.
    EXPECT_THROW(hash->Calc(buffer, 1, 9), ArgumentException);
    EXPECT_THROW(hash->Calc(buffer, -1, 2), ArgumentException);
}

} // namespace
} // namespace game
