/*
 * Searches for a route through the graph of fields, whose edges are the warp-in points among the
 * npcs of a field. FindPath clears both lists and opens the start; search then moves one node at a
 * time from open_ to close_, while openNeighbours adds the fields it warps to. When the end comes
 * up, takeRoute follows the parents back through close_. The lists are members, so a handler must
 * not start another search on the same finder.
 */
#include "data/paths/FieldPathFinder.h"

#include <algorithm>

#include "data/field/FieldData.h"

namespace game::FieldPath {
namespace {

// Whether the first node of the field in the list is no worse.
bool isKnown(const std::vector<FieldPathFinderNode>& nodes, const FieldData* field, int32_t cost) {
    const auto known = std::ranges::find(nodes, field, &FieldPathFinderNode::current);
    return known != nodes.end() && known->G <= cost;
}

} // namespace

std::optional<std::vector<FieldPathFinderNode>> FieldPathFinder::FindPath(const FieldData* start,
                                                                          const FieldData* end) {
    if (!start) return std::nullopt;
    // Reset before the first reports, so that a handler can stop the search from its very first
    // event.
    stop_ = stopped_ = false;
    open_.Clear();
    close_.clear();
    report(nullptr, start, PathFinderNodeType::Start);
    report(nullptr, end, PathFinderNodeType::End);

    open_.Push({.F = HeuristicEstimate, .H = HeuristicEstimate, .current = start});
    auto route = search(end);
    stopped_ = true;
    return route;
}

std::optional<std::vector<FieldPathFinderNode>> FieldPathFinder::search(const FieldData* end) {
    while (open_.Count() > 0 && !stop_) {
        const FieldPathFinderNode node = open_.Pop();
        report(nullptr, node.current, PathFinderNodeType::Current);
        if (node.current == end) {
            close_.push_back(node);
            return takeRoute();
        }
        // The end is tested before this, so it is accepted even beyond the limit. With a limit of
        // 2000, 2001 fields are closed before the search gives up.
        if (std::ssize(close_) > SearchLimit) break;
        openNeighbours(node);
        close_.push_back(node);
        report(nullptr, node.current, PathFinderNodeType::Close, node.F, node.G);
    }
    return std::nullopt;
}

void FieldPathFinder::openNeighbours(const FieldPathFinderNode& node) {
    const int32_t cost = node.G + 1;
    for (const auto& point : node.current->npcs) {
        if (!point || point->npcType != NpcType::WarpPointIn) continue;
        const FieldData* const next = getField_(point->arg);
        // The node joins close_ only after this call, so isKnown would not catch a warp into its
        // own field.
        if (!next || next == node.current) continue;
        if (isKnown(open_.items(), next, cost) || isKnown(close_, next, cost)) continue;
        report(node.current, next, PathFinderNodeType::Open, cost + 1, cost);
        open_.Push({.F = cost + 1, .G = cost, .H = 1, .current = next, .parent = node.current});
    }
}

// The fields that lead to the one that was closed last, without it.
std::vector<FieldPathFinderNode> FieldPathFinder::takeRoute() {
    std::vector<FieldPathFinderNode> route;
    // A parent is closed before its children, so one backward pass finds the chain. With A, B, C,
    // D closed, D reached from B and B from A, it skips D and C and takes B, then A. A start that
    // is also the end has a null parent, so the route stays empty.
    for (FieldPathFinderNode later = close_.back(); !close_.empty(); close_.pop_back()) {
        const FieldPathFinderNode& node = close_.back();
        if (node.current != later.parent) continue;
        if (DebugFoundPath) {
            PathFinderDebug(later.current, node.current, PathFinderNodeType::Path, node.F, node.G);
        }
        route.push_back(later = node);
    }
    std::ranges::reverse(route);
    return route;
}

} // namespace game::FieldPath
