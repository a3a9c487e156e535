/*
 * Checks that a block list built from rows keeps one name for each character and survives being
 * written and read.
 */
#include "state/social/BlockUserInfo.h"

#include "records/social/BlockUserSchema.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(BlockUserInfo, NamesWhomACharacterBlocks) {
    const auto row = [](uint64_t id, const char* name) {
        auto row = std::make_shared<BlockUserSchema>();
        row->blockId = id;
        row->blockName = name;
        return row;
    };
    // Of two rows with the same id the later one wins: Anna, not Ann.
    BlockUserInfo info({row(7, "Ann"), row(8, "Bob"), row(7, "Anna")});
    // Adding 7 again does not replace its name.
    info.Add(7, "Other");
    info.Add(9, "Cid");
    EXPECT_TRUE(info.Remove(8));
    EXPECT_FALSE(info.Remove(8));
    EXPECT_FALSE(info.isBlock(8));

    const auto copy = roundTrip(info);
    EXPECT_EQ(copy->Count(), 2);
    EXPECT_EQ(*copy->blockList.find(uint64_t{7}), "Anna");
    EXPECT_EQ(*copy->blockList.find(uint64_t{9}), "Cid");
}

} // namespace
} // namespace game
