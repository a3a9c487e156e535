#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/ids/GridPos.h"
#include "data/paths/PrecomputeMap.h"

namespace game::JPSPlus {

// Finds walking paths in a field. Any number of threads may search at once. The first path that is found is
// taken, which need not be the shortest; but all peers find the same one.
class PathFinder {
public:
    // Costs: of a straight step, of a diagonal one, and their difference.
    static constexpr int32_t FIXED_POINT_MULTIPLIER = 2378;
    static constexpr int32_t SQRT_2 = 3363;
    static constexpr int32_t SQRT_2_MINUS_ONE = 985;
    static constexpr int32_t FIXED_POINT_SHIFT(int32_t steps) { return steps * FIXED_POINT_MULTIPLIER; }

    // The field's id is for error reports.
    PathFinder(std::string fieldId, std::shared_ptr<const PrecomputeMap> map);

    // Whether a path leads from s to g. It begins with s and ends before g, so it is empty when they are the
    // same. With jumpPointOnly it has the cells where it may turn, else each cell.
    bool GetPath(GridPos s, GridPos g, std::vector<GridPos>& path, bool jumpPointOnly) const;

    // How far one can walk from the cell, by Dir. All 0 for a wall and outside the grid.
    const std::array<int16_t, DirCount>& getDistances(int32_t x, int32_t y) const;

    // How many cells the calling thread's last search has met.
    static int32_t nodeCount();

    // Told after a search that needed more memory than any before it on that thread. From any thread.
    using ErrorHandler = std::function<void(const std::string& err, const std::string& args)>;
    static int AddErrorHandler(ErrorHandler handler);
    static void RemoveErrorHandler(int id);
    static void OnError(const std::string& err, const std::string& args); // tells them

private:
    std::string fieldId_;
    std::shared_ptr<const PrecomputeMap> map_;
};

} // namespace game::JPSPlus
