/*
 * Checks that a row reads the same from CSV text and from packed bytes, that an empty description
 * is absent rather than an empty text, and that an icon gains its .png ending.
 */
#include "data/combat/BattleStatusTimeTable.h"

#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(BattleStatusTimeTable, RowsInTextAndPack) {
    const auto arena = csvRoundTrip<BattleStatusTimeData>("Twice a day,Battle_Arena,ui/arena.png");
    EXPECT_EQ(arena->GetId(), "Battle_Arena");
    EXPECT_EQ(csvOf(*roundTrip(*arena)), csvOf(*arena));

    CSVLine line(",Battle_Arena,ui/arena");
    BattleStatusTimeData plain;
    EXPECT_TRUE(plain.Set(line.reader));
    EXPECT_TRUE(plain.desc.absent());
    EXPECT_EQ(plain.icon.path(), "ui/arena.png");
}

} // namespace
} // namespace game
