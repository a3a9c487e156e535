/*
 * Checks that a file shield passes content through unchanged, both as bytes and as a stream, and
 * that it never calls the error callbacks on the way.
 */
#include "sync/codec/FileShield.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"

namespace game {
namespace {

TEST(FileShield, StoresFilesPlainAndReadsAnything) {
    const FileShield shield(4, 11, u"file key");
    const auto noError = [](auto&&...) { ADD_FAILURE(); };
    const std::vector<uint8_t> file{6, 0, 77, 0, 1, 2};

    EXPECT_EQ(shield.Encode("field", file, noError, noError), file);
    // Decoding returns the caller's own bytes without a copy, so they must stay alive while the
    // result is used.
    EXPECT_EQ(shield.Decode("field", file, noError, noError).data(), file.data());
    // Takes 4 bytes from index 2 and leaves the position at their end.
    MemoryStream stream = FileShield::IOBoundStream(file, 2, 4);
    EXPECT_EQ(stream.position, 4u);
    EXPECT_TRUE(shield.Encode("field", stream, noError, noError));
    EXPECT_TRUE(shield.Decode("field", stream, noError, noError));
    EXPECT_EQ(stream.bytes, (std::vector<uint8_t>{77, 0, 1, 2}));

    EXPECT_EQ(shield.EncodeAppendedSize(), 8);
    EXPECT_EQ(shield.DecodeAppendedSize(), 8);
    // Index 3 plus 4 bytes is 7, one more than the file has.
    EXPECT_THROW(FileShield::IOBoundStream(file, 3, 4), ArgumentException);
}

} // namespace
} // namespace game
