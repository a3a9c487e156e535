/*
 * Searches a grid by jumping along precomputed distances instead of visiting each cell. GetPath
 * checks both cells and runs a Search on the memory of its thread. SearchLoop takes a node, looks
 * up in GenerateCase where to go on, and explore jumps to the next jump point or towards the goal,
 * where PushNewNode records the cost and the parent. FinalizePath then follows the parents back
 * from the goal. The result depends on the order in which nodes are pushed and taken, so a change
 * to either changes the paths.
 */
#include "data/paths/PathFinder.h"

#include <algorithm>
#include <cstdlib>
#include <mutex>

#include "core/generic/Event.h"
#include "core/text/Format.h"
#include "data/paths/GenerateCase.h"
#include "data/paths/PathfindingNodePool.h"

namespace game::JPSPlus {
namespace {

// What a thread's searches use one after another.
struct SearchMemory {
    PathfindingNodePool nodes;
    std::vector<int32_t> fastStack;
    std::vector<int32_t> queue; // first in, first out
};
// One for each thread, so searches share nothing that they write and need no lock. The vectors
// keep their capacity between searches.
thread_local SearchMemory searchMemory;

GridPos sum(GridPos a, GridPos b) {
    return {a.X + b.X, a.Y + b.Y};
}

// One search. Nodes that are no further from the goal than the one before wait on a stack and come first, all
// others in a queue.
class Search {
public:
    Search(const PrecomputeMap& map, GridPos start, GridPos goal, SearchMemory& memory)
        : map_(map),
          goalCell_(goal),
          nodes_(memory.nodes),
          fastStack_(memory.fastStack),
          queue_(memory.queue) {
        // Comes before the two nodeOf calls, which already take nodes for this search. The size
        // covers each index that nodeOf computes.
        nodes_.FreeUsed(static_cast<std::size_t>(map.width()) * map.height());
        fastStack_.clear();
        queue_.clear();
        goal_ = nodeOf(goal);
        start_ = nodeOf(start);
    }

    bool SearchLoop() {
        if (start_ == goal_) return true;
        const PathfindingNode start = close(start_);
        // The start was not reached from anywhere, so it has no case to look up and tries all
        // eight directions, clockwise from Down.
        for (int32_t turns = 0; turns < DirCount; ++turns) explore(start, start_, turned(Dir::Down, -turns));

        for (int32_t node = next(); node != none; node = next()) {
            // The goal counts when its turn comes, not when it is first reached, so until then a
            // cheaper way can still replace its parent.
            if (node == goal_) return true;
            const PathfindingNode from = close(node);
            const GenerateCase::Case& dirs =
                GenerateCase::get(map_[from.cell].blockedDirectionBitfield, from.directionFromParent);
            for (int32_t i = 0; i < dirs.size(); ++i) explore(from, node, dirs[i]);
        }
        return false;
    }

    // Writes the path from the start to the goal, without the goal.
    void FinalizePath(std::vector<GridPos>& path, bool jumpPointOnly) {
        GridPos last = goalCell_;
        for (int32_t node = nodes_[goal_].parent; node != none; node = nodes_[node].parent) {
            const GridPos cell = nodes_[node].cell;
            if (!jumpPointOnly) {
                // A node and its parent lie on one straight or diagonal line, or this loop would
                // miss the cell and not end. From goal (5,2) to parent (3,2) it adds (4,2), then
                // the parent is added below; reversed, the path is (3,2), (4,2).
                const GridPos step = GridPos::GetNormalizedDir(last, cell);
                for (last = sum(last, step); last != cell; last = sum(last, step)) path.push_back(last);
            }
            path.push_back(cell);
            last = cell;
        }
        std::ranges::reverse(path);
    }

private:
    static constexpr int32_t none = -1;

    int32_t nodeOf(GridPos cell) {
        return nodes_.Create(cell, static_cast<std::size_t>(cell.Y) * map_.width() + cell.X);
    }

    int32_t next() {
        if (!fastStack_.empty()) {
            const int32_t node = fastStack_.back();
            fastStack_.pop_back();
            return node;
        }
        // Taken entries stay in the vector and only the index moves on, which saves shifting the
        // rest.
        return taken_ < queue_.size() ? queue_[taken_++] : none;
    }

    // A copy, since nodes move when there are more of them.
    PathfindingNode close(int32_t node) {
        nodes_[node].listStatus = PathfindingNodeStatus::OnClosed;
        return nodes_[node];
    }

    // How many steps in the direction lead to the goal, or to where it lies straight ahead. 0 if none do.
    int32_t stepsToGoal(GridPos from, Dir dir) const {
        const GridPos step = stepOf(dir);
        const int32_t columns = goalCell_.X - from.X, rows = goalCell_.Y - from.Y;
        if (step.X == 0) return columns == 0 ? rows * step.Y : 0;
        if (step.Y == 0) return rows == 0 ? columns * step.X : 0;
        // With the goal 5 columns right and 2 rows down, DownRight gives 2, after which it lies
        // straight to the right. A goal that lies behind gives a negative number, which explore
        // treats like 0.
        return std::min(columns * step.X, rows * step.Y);
    }

    void explore(const PathfindingNode& from, int32_t fromNode, Dir dir) {
        const int32_t distance = map_[from.cell].GetDistance(dir);
        int32_t steps = stepsToGoal(from.cell, dir);
        // The goal is seldom a jump point, so it is checked for along the way. With a distance of
        // -4, a goal 3 steps ahead is reached, since 4 steps are free; at 6 steps the distance of
        // -4 is used instead, and the direction is dropped.
        if (steps <= 0 || steps > std::abs(distance)) steps = distance;
        if (steps <= 0) return;
        const GridPos step = stepOf(dir);
        const int32_t cost =
            isDiagonal(dir) ? steps * PathFinder::SQRT_2 : PathFinder::FIXED_POINT_SHIFT(steps);
        PushNewNode(nodeOf({from.cell.X + step.X * steps, from.cell.Y + step.Y * steps}), from, fromNode, dir,
                    from.givenCost + cost);
    }

    void PushNewNode(int32_t node, const PathfindingNode& from, int32_t fromNode, Dir dir,
                     int32_t givenCost) {
        PathfindingNode& reached = nodes_[node];
        if (reached.listStatus == PathfindingNodeStatus::OnNone) {
            // A jump straight towards the goal leaves the total unchanged, so the node goes on the
            // stack. For 5 columns and 2 rows the estimate is 5 * 2378 + 2 * 985 = 13860; two
            // diagonal steps cost 6726 and leave 3 * 2378 = 7134, again 13860.
            reached.finalCost = givenCost + estimate(reached.cell);
            reached.listStatus = PathfindingNodeStatus::OnOpen;
            (from.finalCost < reached.finalCost ? queue_ : fastStack_).push_back(node);
            __builtin_prefetch(&map_[reached.cell]); // its turn may come soon
        } else if (reached.listStatus == PathfindingNodeStatus::OnOpen && givenCost < reached.givenCost) {
            // The estimate within the total stays the same, so only the saving is taken off. The
            // node keeps its place in the stack or queue.
            reached.finalCost += givenCost - reached.givenCost;
        } else {
            // A closed node keeps its parent even if a cheaper way turns up. Parents are thus
            // closed before their children, and the chain that FinalizePath follows cannot form a
            // loop.
            return;
        }
        reached.parent = fromNode;
        reached.givenCost = givenCost;
        reached.directionFromParent = dir;
    }

    int32_t estimate(GridPos cell) const {
        const int32_t rows = std::abs(goalCell_.Y - cell.Y), columns = std::abs(goalCell_.X - cell.X);
        return PathFinder::FIXED_POINT_SHIFT(std::max(rows, columns)) +
               std::min(rows, columns) * PathFinder::SQRT_2_MINUS_ONE;
    }

    const PrecomputeMap& map_;
    const GridPos goalCell_;
    PathfindingNodePool& nodes_;
    std::vector<int32_t>& fastStack_;
    std::vector<int32_t>& queue_;
    std::size_t taken_ = 0; // from the queue
    int32_t start_;
    int32_t goal_;
};

std::recursive_mutex errorLock; // recursive, for handlers that leave
Event<const std::string&, const std::string&> errorHandlers;

} // namespace

PathFinder::PathFinder(std::string fieldId, std::shared_ptr<const PrecomputeMap> map)
    : fieldId_(std::move(fieldId)), map_(std::move(map)) {}

bool PathFinder::GetPath(GridPos s, GridPos g, std::vector<GridPos>& path, bool jumpPointOnly) const {
    path.clear();
    if (!map_->contains(s) || !map_->contains(g)) return false;

    PathfindingNodePool& nodes = searchMemory.nodes;
    const int32_t sizeBefore = nodes.size();
    Search search(*map_, s, g, searchMemory);
    const bool found = search.SearchLoop();
    // The path is complete before handlers run, because a handler that searches on this thread
    // uses the same memory again.
    if (found) search.FinalizePath(path, jumpPointOnly);
    // Reports once for each block by which the pool grew, with the size before that block.
    for (int32_t size = sizeBefore, grown = nodes.size(); size < grown; size += PathfindingNodePool::addSize)
        OnError("Reallocating PathfindinNode",
                format("{0} {1} {2} {3}", size, fieldId_, s.ToString(), g.ToString()));
    return found;
}

const std::array<int16_t, DirCount>& PathFinder::getDistances(int32_t x, int32_t y) const {
    // Static, because a reference to it is returned. For a cell inside the grid the reference
    // points into the map and lasts as long as that does.
    static constexpr JumpDistances none;
    return (map_->contains({x, y}) ? (*map_)[{x, y}] : none).jumpDistance;
}

int32_t PathFinder::nodeCount() {
    return searchMemory.nodes.GetCount();
}

void PathFinder::OnError(const std::string& err, const std::string& args) {
    // Held while the handlers run, so a slow one delays reports from other threads, and adding or
    // removing handlers there.
    const std::scoped_lock lock(errorLock);
    errorHandlers(err, args);
}

int PathFinder::AddErrorHandler(ErrorHandler handler) {
    const std::scoped_lock lock(errorLock);
    return errorHandlers.add(std::move(handler));
}

void PathFinder::RemoveErrorHandler(int id) {
    const std::scoped_lock lock(errorLock);
    errorHandlers.remove(id);
}

} // namespace game::JPSPlus
