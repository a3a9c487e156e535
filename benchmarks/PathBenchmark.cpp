/*
 * Compares two ways to search a 512 by 512 field: PathFinder, which works on a precomputed jump
 * map, and a plain A* written here. The field, its jump map and the pairs of cells are made once
 * and shared by the benchmarks through field(). A third benchmark measures the making of the jump
 * map, which is the price paid before the first search.
 */
#include <benchmark/benchmark.h>

#include <queue>

#include "data/paths/PathFinder.h"
#include "tests/support/battle/GridMaps.h"

// Searches between 200 pairs of places in a large field, by the path finder and by A*.
namespace game {
namespace {

using JPSPlus::PathFinder;
using JPSPlus::PrecomputeMap;

constexpr int32_t size = 512;
constexpr int32_t searches = 200;

struct Field {
    Field() {
        // The fixed seed gives the same field and the same pairs in each run of a build, so that
        // times can be compared.
        std::mt19937 random(1);
        grid = std::make_shared<CollisionData>(GridMaps::openGround(size, 900, random));
        map = std::make_shared<PrecomputeMap>(grid);
        map->CalculateMap();
        for (int32_t i = 0; i < searches; ++i)
            ends.emplace_back(GridMaps::movableCell(*grid, random), GridMaps::movableCell(*grid, random));
    }

    std::shared_ptr<CollisionData> grid;
    std::shared_ptr<PrecomputeMap> map;
    std::vector<std::pair<GridPos, GridPos>> ends;
};

const Field& field() {
    // A static local is made by the first caller while other threads wait, which matters because
    // BM_FindPath runs on up to four.
    static const Field made;
    return made;
}

// A search with a binary heap, and memory that it keeps from search to search.
class AStar {
public:
    explicit AStar(const CollisionData& grid) : grid_(grid), cells_(static_cast<std::size_t>(size) * size) {}

    bool find(GridPos s, GridPos g) {
        // A new number makes the marks of earlier searches void, so the 262,144 cells need no
        // clearing. The first search has number 1, because 0 in a cell means that it was not
        // visited yet.
        ++search_;
        // A search that reached its goal leaves entries behind, which must not get into this one.
        open_ = {};
        reach(s, s, 0, g);
        while (!open_.empty()) {
            const auto [estimate, place] = open_.top();
            open_.pop();
            // A cell is pushed again when a cheaper way to it turns up, and its older entry stays
            // in the heap. The cheaper one comes out first, so the later one is skipped here.
            if (cells_[place].closed == search_) continue;
            cells_[place].closed = search_;
            // Reverses the index made in reach: place 1030 is X 6, Y 2, as 2 * 512 + 6 = 1030.
            const GridPos cell{place % size, place / size};
            // The goal is tested when it leaves the heap and not when it is first reached, since a
            // cheaper way to it may still be waiting.
            if (cell == g) return true;
            for (const GridPos step : JPSPlus::steps) {
                const GridPos next{cell.X + step.X, cell.Y + step.Y};
                // This must refuse cells outside the field too, because reach uses the index
                // unchecked.
                if (!grid_.isMovable(next.X, next.Y)) continue;
                const bool diagonal = step.X != 0 && step.Y != 0;
                // A diagonal step may not cut a corner: from (4, 4) to (5, 5), both (5, 4) and (4,
                // 5) must be free.
                if (diagonal && (!grid_.isMovable(next.X, cell.Y) || !grid_.isMovable(cell.X, next.Y)))
                    continue;
                reach(
                    next, cell,
                    cells_[place].cost + (diagonal ? PathFinder::SQRT_2 : PathFinder::FIXED_POINT_MULTIPLIER),
                    g);
            }
        }
        return false;
    }

private:
    struct Cell {
        int32_t reached = 0; // in this search
        int32_t closed = 0;
        // Has a meaning only while reached equals the number of the current search.
        int32_t cost;
        GridPos parent;
    };

    void reach(GridPos pos, GridPos from, int32_t cost, GridPos goal) {
        const int32_t place = pos.Y * size + pos.X;
        Cell& cell = cells_[place];
        // An equal cost is turned away too, which keeps needless duplicates out of the heap.
        if (cell.reached == search_ && cell.cost <= cost) return;
        cell.reached = search_;
        cell.cost = cost;
        cell.parent = from;
        const int32_t rows = std::abs(goal.Y - pos.Y), columns = std::abs(goal.X - pos.X);
        // The estimate takes diagonal steps along the shorter side and straight ones for the rest.
        // For 3 rows and 5 columns that is 5 straight steps plus 3 times the extra length of a
        // diagonal, the same as 3 diagonal and 2 straight steps.
        open_.emplace(cost + std::max(rows, columns) * PathFinder::FIXED_POINT_MULTIPLIER +
                          std::min(rows, columns) * PathFinder::SQRT_2_MINUS_ONE,
                      place);
    }

    // Not owned, so the grid has to outlive the finder.
    const CollisionData& grid_;
    std::vector<Cell> cells_;
    // Pairs of estimate and place. With std::greater the lowest estimate is on top, and equal ones
    // go by the lower place.
    std::priority_queue<std::pair<int32_t, int32_t>, std::vector<std::pair<int32_t, int32_t>>, std::greater<>>
        open_;
    int32_t search_ = 0;
};

void BM_FindPath(benchmark::State& state) {
    // Each thread has a finder and a path buffer of its own, while the jump map is shared by all.
    const PathFinder finder("field", field().map);
    std::vector<GridPos> path;
    for (auto _ : state) {
        for (const auto& [s, g] : field().ends) benchmark::DoNotOptimize(finder.GetPath(s, g, path, true));
    }
    state.SetItemsProcessed(state.iterations() * searches);
}
BENCHMARK(BM_FindPath)->Unit(benchmark::kMillisecond)->ThreadRange(1, 4);

void BM_FindPathAStar(benchmark::State& state) {
    AStar finder(*field().grid);
    for (auto _ : state) {
        for (const auto& [s, g] : field().ends) benchmark::DoNotOptimize(finder.find(s, g));
    }
    state.SetItemsProcessed(state.iterations() * searches);
}
BENCHMARK(BM_FindPathAStar)->Unit(benchmark::kMillisecond);

void BM_CalculateJumpMap(benchmark::State& state) {
    PrecomputeMap map(field().grid);
    for (auto _ : state) map.CalculateMap();
}
BENCHMARK(BM_CalculateJumpMap)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
