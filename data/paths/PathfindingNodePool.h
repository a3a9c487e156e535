#pragma once

#include <cstdint>
#include <vector>

#include "core/ids/GridPos.h"
#include "data/paths/Dir.h"

namespace game::JPSPlus {

enum class PathfindingNodeStatus : uint8_t { OnNone, OnOpen, OnClosed };

// A cell that the search has met.
struct PathfindingNode {
    GridPos cell;
    int32_t parent = -1;   // the number of the node from which it was reached
    int32_t givenCost = 0; // from the start
    int32_t finalCost = 0; // with the estimate to the goal
    Dir directionFromParent = Dir::Null;
    PathfindingNodeStatus listStatus = PathfindingNodeStatus::OnNone;
};

// The nodes of a search, numbered as they were met. The next search uses the same memory.
class PathfindingNodePool {
public:
    static constexpr int32_t poolSize = 6000;
    static constexpr int32_t addSize = 1000; // by which it grows

    // Begins a search on a grid with so many cells.
    void FreeUsed(std::size_t cells) {
        if (nodeOfCell_.size() < cells) nodeOfCell_.resize(cells);
        count_ = 0;
    }

    // The node of a cell, a new one if the search has not met it. `index` is the cell's place in the grid.
    int32_t Create(GridPos cell, std::size_t index) {
        int32_t& node = nodeOfCell_[index];
        if (node < count_ && pool_[node].cell == cell) return node;
        if (count_ == size()) pool_.resize(pool_.size() + addSize);
        node = count_++;
        pool_[node] = {.cell = cell};
        return node;
    }

    PathfindingNode& operator[](int32_t node) { return pool_[node]; }

    int32_t GetCount() const { return count_; }
    int32_t size() const { return static_cast<int32_t>(pool_.size()); }

private:
    std::vector<PathfindingNode> pool_ = std::vector<PathfindingNode>(poolSize);
    int32_t count_ = 0;
    // What earlier searches left here shows by the node's cell, so nobody clears it.
    std::vector<int32_t> nodeOfCell_;
};

} // namespace game::JPSPlus
