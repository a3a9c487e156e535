/*
 * Checks the grid that tells where one can walk: its file format, its limits, drawing lines and
 * finding closed pockets. Most grids are drawn as rows of text, where 0 is a free cell and # a
 * blocked one, with x running to the right and y down the rows. The same drawing serves as input
 * and as expected result.
 */
#include "data/field/CollisionData.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "sync/BinaryReader.h"
#include "sync/BinaryWriter.h"

namespace game {
namespace {

using testing::ElementsAre;

CollisionData drawn(const std::vector<std::string_view>& rows) {
    return CollisionData(rows);
}

// Width and height come first as 32-bit little-endian numbers, then the cells column by column.
// The columns 00, 0# and ## give 1 1, 1 255 and 255 255; row by row it would be 1 1 255 first.
TEST(CollisionData, TheFileHoldsColumns) {
    const CollisionData grid = drawn({"00#", "0##"});
    const std::vector<uint8_t> file = grid.Save();
    EXPECT_THAT(file, ElementsAre(3, 0, 0, 0, 2, 0, 0, 0, 1, 1, 1, 255, 255, 255));

    CollisionData loaded;
    BinaryReader reader(file);
    loaded.Load(reader);
    EXPECT_EQ(loaded, grid);
}

// Four cells follow each header. The sides -2 and -2 multiply to exactly 4, so checking the
// product alone would accept them, and 1 << 30 squared overflows 32 bits. The long sides next to 0
// are refused although they ask for no cells. A failed load leaves the old grid as it was.
TEST(CollisionData, AFileWhoseSizeIsFalseIsRefused) {
    const std::pair<int32_t, int32_t> sizes[] = {{3, 2},     {-1, 4},   {-2, -2}, {1 << 30, 1 << 30},
                                                 {32768, 0}, {0, 40000}};
    for (const auto& [w, h] : sizes) {
        BinaryWriter writer;
        writer.Write(w);
        writer.Write(h);
        writer.Write(int32_t{0x01010101});
        const std::vector<uint8_t> file = writer.release();
        BinaryReader reader(file);
        CollisionData grid(2, 2);
        EXPECT_THROW(grid.Load(reader), Exception) << w << " x " << h;
        EXPECT_EQ(grid, CollisionData(2, 2));
    }
}

// Writing outside is ignored and reading there gives 0, which is neither of the values 1 and 255
// used for cells. The centre rounds down: 7 / 2 is 3.
TEST(CollisionData, NobodyStandsOutside) {
    CollisionData grid(7, 4);
    EXPECT_FALSE(grid.IsValid());
    for (const auto& [x, y] : {GridPos{-1, 0}, {7, 0}, {0, 4}, {0, -1}}) {
        grid.setData(x, y, CollisionData::Movable);
        EXPECT_EQ(grid.getData(x, y), 0);
    }
    grid.setData(6, 3, CollisionData::Blocked);
    EXPECT_TRUE(grid.IsValid());
    EXPECT_EQ(grid.GetCenter(), (GridPos{3, 2}));
}

// Where a line passes exactly through a corner, both cells beside it are filled too, so a diagonal
// step cannot slip through. From 0,0 to 1,1 this blocks all four cells.
TEST(CollisionData, ALineHasNoGapsAtItsCorners) {
    const std::tuple<GridPos, GridPos, std::vector<std::string_view>> lines[] = {
        {{0, 0}, {3, 1}, {"###0", "0###", "0000"}},
        {{0, 0}, {1, 1}, {"##00", "##00", "0000"}},
        {{2, 2}, {2, 0}, {"00#0", "00#0", "00#0"}},
        {{1, 1}, {1, 1}, {"0000", "0#00", "0000"}},
    };
    for (const auto& [s, e, rows] : lines) {
        CollisionData grid(4, 3);
        grid.setDataInLine(s, e, CollisionData::Blocked);
        EXPECT_EQ(grid, drawn(rows)) << s.ToString() << " to " << e.ToString();
    }
}

// The cells 0,0 and 5,2 lie in pockets of three cells each, shut by blocked cells and the edge of
// the grid. From 2,2 the way leads up to the top row, eight cells in all. A blocked start such as
// 4,2 counts as closed.
TEST(CollisionData, APocketIsClosed) {
    const CollisionData grid = drawn({
        "00#00000",
        "0##0####",
        "##00#000",
    });
    const std::pair<GridPos, bool> cells[] = {
        {{0, 0}, false}, {{2, 2}, true}, {{4, 2}, false}, {{5, 2}, false}};
    for (const auto& [cell, open] : cells) {
        // A new history for each start, so that cells visited from one do not affect the next.
        std::vector<Tuple2> history;
        EXPECT_EQ(grid.Unclosed(cell.X, cell.Y, history, 5), open) << cell.ToString();
    }
}

} // namespace
} // namespace game
