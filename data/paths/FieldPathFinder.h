#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

#include "core/generic/Event.h"
#include "data/paths/PriorityQueueB.h"

namespace game {
class FieldData;
}

namespace game::FieldPath {

// A field on a route. Costs are numbers of warps.
struct FieldPathFinderNode {
    int32_t F = 0; // G + H
    int32_t G = 0; // from the start
    int32_t H = 0; // the estimate of the rest
    const FieldData* current = nullptr;
    const FieldData* parent = nullptr; // from which it was reached; null for the start
};

// What happens to a field in a search.
enum class PathFinderNodeType : int32_t { Start = 1, End = 2, Open = 4, Close = 8, Current = 16, Path = 32 };

// Finds the warps that lead from one field to another. A finder serves one thread.
class FieldPathFinder {
public:
    // Finds the field of an id, which warps name; null for an unknown one.
    using GetField = std::function<const FieldData*(std::string_view id)>;
    explicit FieldPathFinder(GetField getField) : getField_(std::move(getField)) {}

    int32_t HeuristicEstimate = 2; // of the start
    int32_t SearchLimit = 2000;    // fields that are looked at before the search gives up

    // The route from the start to the field before the end: none when they are the same. Absent when no route
    // leads there.
    std::optional<std::vector<FieldPathFinderNode>> FindPath(const FieldData* start, const FieldData* end);

    // Ends the search that is running, for a handler of its events.
    void FindPathStop() { stop_ = true; }
    bool Stopped() const { return stopped_; } // no search is running

    double CompletedTime = 0; // for those who measure searches

    // Hears of each step, of those that the two switches name: the field it comes from, or null, the field,
    // and its costs F and G, or -1.
    using DebugEvent = Event<const FieldData*, const FieldData*, PathFinderNodeType, int32_t /*totalCost*/,
                             int32_t /*cost*/>;
    DebugEvent PathFinderDebug;
    bool DebugProgress = false;  // all but the fields of the route
    bool DebugFoundPath = false; // the fields of the route

private:
    struct ComparePFNode {
        bool operator()(const FieldPathFinderNode& a, const FieldPathFinderNode& b) const {
            return a.F < b.F;
        }
    };

    std::optional<std::vector<FieldPathFinderNode>> search(const FieldData* end);
    void openNeighbours(const FieldPathFinderNode& node);
    std::vector<FieldPathFinderNode> takeRoute();
    void report(const FieldData* from, const FieldData* field, PathFinderNodeType type,
                int32_t totalCost = -1, int32_t cost = -1) {
        if (DebugProgress) PathFinderDebug(from, field, type, totalCost, cost);
    }

    GetField getField_;
    PriorityQueueB<FieldPathFinderNode, ComparePFNode> open_;
    std::vector<FieldPathFinderNode> close_;
    bool stop_ = false;
    bool stopped_ = true;
};

} // namespace game::FieldPath
