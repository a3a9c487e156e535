/*
 * Tests path finding over a grid, from computed jump distances to the list of cells. finderOn
 * prepares the map for a drawn or random grid, and GetPath is then asked for ways between two
 * cells. regionsOf and isStep check the answers independently: one tells by flood fill whether a
 * way exists, the other whether two cells in a row form a legal step. Further tests cover the
 * shape of a path, bad coordinates, growing memory and use by several threads.
 */
#include "data/paths/PathFinder.h"

#include <gmock/gmock.h>

#include <thread>

#include "tests/support/battle/GridMaps.h"

namespace game::JPSPlus {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// CalculateMap must run before the first search, which depends on the distances in the map. The
// name "drawn" comes back in the error report checked below.
PathFinder finderOn(CollisionData grid) {
    auto map = std::make_shared<PrecomputeMap>(std::make_shared<CollisionData>(std::move(grid)));
    map->CalculateMap();
    return PathFinder("drawn", map);
}

PathFinder finderOn(const std::vector<std::string_view>& rows) {
    return finderOn(CollisionData(rows));
}

// Cells with the same number are joined by steps. A diagonal step needs both cells beside it, so straight
// steps tell.
std::vector<int32_t> regionsOf(const CollisionData& grid) {
    std::vector<int32_t> regions(static_cast<std::size_t>(grid.w()) * grid.h());
    int32_t last = 0;
    for (int32_t start = 0; start < std::ssize(regions); ++start) {
        std::vector<GridPos> found = {{start % grid.w(), start / grid.w()}};
        // The number grows for each start, even for a wall or a cell that already has one, so
        // there are gaps between regions. Walls keep 0.
        for (++last; !found.empty();) {
            const auto [x, y] = found.back();
            found.pop_back();
            // isMovable has to be asked first: neighbours are pushed without a look at the edges,
            // and a cell outside the grid must not be used as an index.
            if (!grid.isMovable(x, y) || regions[y * grid.w() + x] != 0) continue;
            regions[y * grid.w() + x] = last;
            found.insert(found.end(), {{x + 1, y}, {x - 1, y}, {x, y + 1}, {x, y - 1}});
        }
    }
    return regions;
}

// Whether a step leads over free ground, without cutting a corner.
bool isStep(const CollisionData& grid, GridPos a, GridPos b) {
    // A squared distance of 1 or 2 means one of the eight neighbours. For a straight step the two
    // corner cells are a and b themselves, so one test serves both kinds of step and also asks
    // that a is free.
    return a != b && a.getDistSq(b) <= 2 && grid.isMovable(b.X, b.Y) && grid.isMovable(a.X, b.Y) &&
           grid.isMovable(b.X, a.Y);
}

TEST(PathFinder, JoinsWhatIsConnectedOverFreeGround) {
    std::mt19937 random(20);
    const std::pair<const char*, CollisionData> maps[] = {
        {"open ground", GridMaps::openGround(200, 140, random)},
        {"crowded ground", GridMaps::openGround(200, 320, random)},
        {"rooms", GridMaps::rooms(150, random)},
        {"maze", GridMaps::maze(101, random)},
    };
    for (const auto& [name, grid] : maps) {
        const PathFinder finder = finderOn(grid);
        const std::vector<int32_t> regions = regionsOf(grid);
        for (int32_t i = 0; i < 400; ++i) {
            const GridPos s = GridMaps::movableCell(grid, random), g = GridMaps::movableCell(grid, random);
            const bool connected = regions[s.Y * grid.w() + s.X] == regions[g.Y * grid.w() + g.X];
            std::vector<GridPos> path;
            ASSERT_EQ(finder.GetPath(s, g, path, false), connected)
                << name << ' ' << s.ToString() << ' ' << g.ToString();
            // From a cell to itself GetPath succeeds with an empty path, so front() would have
            // nothing to read.
            if (!connected || s == g) continue;
            ASSERT_EQ(path.front(), s);
            // GetPath leaves the goal out; with it added, the loop checks the last step too.
            path.push_back(g);
            for (std::size_t step = 1; step < path.size(); ++step)
                ASSERT_TRUE(isStep(grid, path[step - 1], path[step])) << name << ' ' << path[step].ToString();
        }
    }
}

TEST(PathFinder, APathBeginsAtTheStartAndEndsBeforeTheGoal) {
    const PathFinder finder = finderOn({"000000"});
    std::vector<GridPos> path;
    // With true only the cells where a straight run begins are listed, with false each cell on the
    // way.
    EXPECT_TRUE(finder.GetPath({0, 0}, {5, 0}, path, true));
    EXPECT_THAT(path, ElementsAre(GridPos{0, 0}));
    EXPECT_TRUE(finder.GetPath({0, 0}, {5, 0}, path, false));
    EXPECT_THAT(path, ElementsAre(GridPos{0, 0}, GridPos{1, 0}, GridPos{2, 0}, GridPos{3, 0}, GridPos{4, 0}));
    EXPECT_TRUE(finder.GetPath({2, 0}, {2, 0}, path, false));
    EXPECT_THAT(path, IsEmpty());
}

// There are shorter paths, but client and servers agree on this one.
TEST(PathFinder, TakesTheFirstPathThatItFinds) {
    const PathFinder finder = finderOn({
        "0000000",
        "000#000",
        "00000#0",
        "0#00##0",
        "0000000",
        "0#00000",
        "0#00#00",
    });
    std::vector<GridPos> path;
    EXPECT_TRUE(finder.GetPath({0, 0}, {4, 5}, path, true));
    // The last run goes from (3, 5) to the goal, which makes 8 steps: four down, two right, one
    // diagonal and one right. The way over (1, 1), (2, 2), (2, 3) and (3, 4) would take 5.
    EXPECT_THAT(path, ElementsAre(GridPos{0, 0}, GridPos{0, 4}, GridPos{2, 4}, GridPos{3, 5}));
}

TEST(PathFinder, NoPathLeadsIntoWallsOrOutOfTheGrid) {
    const PathFinder finder = finderOn({"00#0", "0000"});
    // The last ones would lie in the grid if their numbers were cut to 16 bits.
    for (const GridPos outside : {GridPos{2, 0}, {-1, 0}, {4, 0}, {0, 2}, {0, -1}, {65536, 0}, {1, 65537}}) {
        // The old content shows that a failed search empties the path.
        std::vector<GridPos> path = {{7, 7}};
        EXPECT_FALSE(finder.GetPath({0, 0}, outside, path, true)) << outside.ToString();
        EXPECT_THAT(path, IsEmpty());
        EXPECT_FALSE(finder.GetPath(outside, {0, 0}, path, true)) << outside.ToString();
    }
    EXPECT_THAT(finder.getDistances(-1, 70000), ElementsAre(0, 0, 0, 0, 0, 0, 0, 0));
}

TEST(PathFinder, ReportsSearchesThatNeedMoreMemory) {
    std::vector<std::string> reports;
    const int handler = PathFinder::AddErrorHandler(
        [&](const std::string& err, const std::string& args) { reports.push_back(err + ": " + args); });
    int32_t nodes = 0;
    // A thread begins with the first memory.
    std::thread([&] {
        std::mt19937 random(1);
        std::vector<GridPos> path;
        EXPECT_TRUE(finderOn(GridMaps::maze(301, random)).GetPath({1, 1}, {299, 299}, path, true));
        // The count has to be read on the thread that searched, as the memory belongs to it.
        nodes = PathFinder::nodeCount();
    }).join();
    PathFinder::RemoveErrorHandler(handler);
    // More than 7000 nodes mean at least two reports, so reports[1] below exists.
    ASSERT_GT(nodes, 7000);
    // One report for each 1000 nodes begun beyond the first 6000: 7500 nodes would give (1500 +
    // 999) / 1000 = 2.
    ASSERT_EQ(std::ssize(reports), (nodes - 6000 + 999) / 1000);
    EXPECT_EQ(reports[1], "Reallocating PathfindinNode: 7000 drawn 1,1 299,299");
}

TEST(ParallelPathFinder, ThreadsShareAFinder) {
    std::mt19937 random(4);
    const CollisionData grid = GridMaps::openGround(100, 40, random);
    const PathFinder finder = finderOn(grid);
    std::vector<std::pair<GridPos, GridPos>> ends;
    for (int32_t i = 0; i < 50; ++i)
        ends.emplace_back(GridMaps::movableCell(grid, random), GridMaps::movableCell(grid, random));
    const auto findAll = [&] {
        std::vector<std::vector<GridPos>> paths;
        // The result is not checked here: ends that are not connected leave an empty path, which
        // is compared like the others.
        for (const auto& [s, g] : ends) finder.GetPath(s, g, paths.emplace_back(), true);
        return paths;
    };
    const auto expected = findAll();
    std::vector<std::thread> threads;
    // Each thread repeats all the searches on the same finder. A search that kept its state in the
    // finder could disturb the others and change their paths.
    for (int32_t i = 0; i < 4; ++i) threads.emplace_back([&] { EXPECT_EQ(findAll(), expected); });
    for (std::thread& thread : threads) thread.join();
}

} // namespace
} // namespace game::JPSPlus
