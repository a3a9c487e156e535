/*
 * Checks ciphers against known results. Create picks a cipher by version, and the cipher then
 * changes a stream in place from its offset on. Each case runs twice through the same object.
 */
#include "sync/codec/Cipher.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "sync/codec/DebugTools.h"
#include "sync/codec/MemoryStream.h"

namespace game {
namespace {

TEST(Cipher, EnciphersFromItsOffsetWithTheSameKeystreamForEveryStream) {
    const struct {
        int32_t version, offset, start;
        Cipher::Key key;
        std::string_view plain, enciphered;
    } cases[] = {
        {0, 2, 7, u"key", "000102030405060708090A0B", "000146FFDAB21F65F43F1264"},
        {1, 2, 7, u"key", "000102030405060708090A0B", "000164FFB6593E954FCF1232"},
        // The low byte of each character, and the step modulo 256.
        {0, 0, 263, u"\u20ACk", "000102030405", "D60A55DC8EF0"},
        {0, 4, 7, u"key", "000102", "000102"},
    };
    for (const auto& c : cases) {
        const auto cipher = Cipher::Create(c.version, c.offset, c.start, c.key);
        // The second pass must give the same bytes, which shows that no keystream state is carried
        // from one stream to the next. A stream shorter than the offset, three bytes against 4,
        // stays as it is and still counts as success.
        for (int i = 0; i < 2; ++i) {
            MemoryStream stream{DebugTools::ToByteArray(c.plain)};
            EXPECT_TRUE(cipher->Encrypt(stream));
            EXPECT_EQ(DebugTools::ToCHexString(stream.bytes), c.enciphered);
            EXPECT_EQ(stream.position, stream.bytes.size());
            // Encrypt leaves the position at the end, yet Decrypt covers the stream from its
            // offset without a rewind.
            EXPECT_TRUE(cipher->Decrypt(stream));
            EXPECT_EQ(DebugTools::ToCHexString(stream.bytes), c.plain);
        }
    }
}

TEST(Cipher, RefusesWhatItCannotWorkWith) {
    // An unknown version gives null, while a bad key or offset throws, so callers have to handle
    // both.
    EXPECT_EQ(Cipher::Create(2, 4, 7, u"key"), nullptr);
    EXPECT_THROW(Cipher::Create(0, 4, 7, u""), ArgumentException);
    EXPECT_THROW(Cipher::Create(0, -1, 7, u"key"), ArgumentException);
}

} // namespace
} // namespace game
