/*
 * Checks the table of jump distances: how CalculateMap fills it, how it is printed, and how it is
 * written and read back. A map from over has only its grid and is ready for LoadMap, while
 * computed also runs CalculateMap. The file does not hold the size of the grid, so it can only be
 * read over a matching one.
 */
#include "data/paths/PrecomputeMap.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "sync/BinaryReader.h"

namespace game::JPSPlus {
namespace {

using testing::ElementsAre;

PrecomputeMap over(const std::vector<std::string_view>& rows) {
    return PrecomputeMap(std::make_shared<CollisionData>(rows));
}

PrecomputeMap computed(const std::vector<std::string_view>& rows) {
    PrecomputeMap map = over(rows);
    map.CalculateMap();
    return map;
}

TEST(PrecomputeMap, DistancesLeadToJumpPointsOrWalls) {
    const PrecomputeMap corridor = computed({"00000#"});
    // From x = 0 this is -4: zero or less counts the free steps to a wall, while a positive
    // distance leads to a jump point. The inner parentheses keep the comma in {x, 0} from
    // splitting the macro's arguments.
    for (int32_t x = 0; x < 5; ++x) EXPECT_EQ((corridor[{x, 0}].GetDistance(Dir::Right)), x - 4);
    EXPECT_EQ((corridor[{4, 0}].blockedDirectionBitfield), 0xFF & ~(1 << static_cast<int32_t>(Dir::Left)));

    // One turns where the wall in the middle ends.
    const PrecomputeMap map = computed({
        "00000",
        "00#00",
        "00000",
    });
    //                                    Down, DownRight, Right, UpRight, Up, UpLeft, Left, DownLeft
    EXPECT_THAT((map[{0, 0}].jumpDistance), ElementsAre(-2, 1, 3, 0, 0, 0, 0, 0));
    // DownRight from (0, 0) is 1 because it reaches this cell, from which one step down meets the
    // jump point (1, 2). DownRight from here is 0, as it would cut the corner of the wall.
    EXPECT_THAT((map[{1, 1}].jumpDistance), ElementsAre(1, 0, 0, 0, 1, -1, -1, -1));
    EXPECT_THAT((map[{4, 2}].jumpDistance), ElementsAre(0, 0, 0, 0, -2, 1, 3, 0));
}

TEST(PrecomputeMap, ShowsTwoCellsSideBySide) {
    const PrecomputeMap map = computed({"0000", "0000"});
    testing::internal::CaptureStdout();
    PrecomputeMap::PrintCompare(map[{0, 0}], map[{3, 1}]);
    // The first line shows the open directions as bits, 07 for Down, DownRight and Right. Below it
    // the distances stand around each cell as on a map, with Up in the top row.
    EXPECT_EQ(testing::internal::GetCapturedStdout(),
              "07  70\n"
              "0\t0\t0\t-1\t-1\t0\t\n"
              "0\t\t-3\t-3\t\t0\t\n"
              "0\t-1\t-1\t0\t0\t0\t\n");
}

TEST(PrecomputeMap, IsTheSameFromItsFile) {
    const std::vector<std::string_view> rows = {"00#000", "0000#0", "##0000", "000#00"};
    const PrecomputeMap map = computed(rows);
    const std::vector<uint8_t> file = map.SaveMap();
    PrecomputeMap loaded = over(rows);
    BinaryReader reader(file);
    loaded.LoadMap(reader);
    EXPECT_EQ(reader.remaining(), 0u);
    for (int32_t y = 0; y < map.height(); ++y) {
        for (int32_t x = 0; x < map.width(); ++x) EXPECT_EQ((loaded[{x, y}]), (map[{x, y}])) << x << ',' << y;
    }
    EXPECT_THAT(computed({"0#"}).SaveMap(), ElementsAre(0xFF));
    // Each cell has a byte of blocked directions, then two bytes for each open one: 0xFB leaves
    // only Right open, and 0xFF 0xFF is its distance of -1. Walls write nothing.
    EXPECT_THAT(computed({"00"}).SaveMap(), ElementsAre(0xFB, 0xFF, 0xFF, 0xBF, 0xFF, 0xFF));
}

TEST(PrecomputeMap, AFileOfAnotherGridIsRefused) {
    const std::vector<uint8_t> file = computed({"0000", "0000"}).SaveMap();
    const std::vector<std::string_view> others[] = {
        {"0000", "0000", "0000"}, // ends early
        {"000", "000"},           // leads out of the grid
        {"00#0", "0000"},         // leads into a wall
    };
    for (const auto& rows : others) {
        PrecomputeMap map = over(rows);
        BinaryReader reader(file);
        EXPECT_THROW(map.LoadMap(reader), Exception) << rows[0];
    }
}

} // namespace
} // namespace game::JPSPlus
