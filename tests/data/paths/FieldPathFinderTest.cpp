/*
 * Checks the search for a way between fields over their warps, and two priority queues, on worlds
 * given as lists of numbers. World turns each list into a FieldData with warp points and gives the
 * finder a lookup from id to field; route turns the nodes that are found back into numbers. Debug
 * callbacks let the tests watch a search and stop it from within. A World must outlive its finders
 * and the field pointers taken from it.
 */
#include "data/paths/FieldPathFinder.h"

#include <gmock/gmock.h>

#include "core/text/NumberText.h"
#include "data/field/FieldData.h"
#include "data/paths/PriorityQueue.h"

namespace game::FieldPath {
namespace {

using testing::ElementsAre;

// Fields by number, and where their warps lead.
class World {
public:
    explicit World(const std::vector<std::vector<int32_t>>& warps) : fields_(warps.size()) {
        for (std::size_t i = 0; i < warps.size(); ++i) {
            fields_[i].id = toText(i);
            // This point must not be followed. If it were, the way from 1 to 3 in the first test
            // would be {1} and not {1, 2}.
            addPoint(fields_[i], NpcType::WarpPointOut, 3);
            for (const int32_t to : warps[i]) addPoint(fields_[i], NpcType::WarpPointIn, to);
        }
    }

    // Null for a number that there is not.
    const FieldData* field(int32_t number) const {
        return 0 <= number && number < std::ssize(fields_) ? &fields_[number] : nullptr;
    }
    // Pointer arithmetic, so the field must be an element of this world. The vector gets its full
    // size in the constructor and is not resized later, which keeps the addresses valid.
    int32_t number(const FieldData* field) const { return static_cast<int32_t>(field - fields_.data()); }

    FieldPathFinder finder() const {
        return FieldPathFinder([this](std::string_view id) { return field(parse<int32_t>(id)); });
    }

    // The numbers of the fields on the way; only -1 when there is none.
    std::vector<int32_t> route(int32_t start, int32_t end) const {
        // A number that does not exist reaches the finder as null, and the answer must then be no
        // path, even from -1 to -1.
        const auto found = finder().FindPath(field(start), field(end));
        if (!found) return {-1};
        std::vector<int32_t> numbers;
        for (const FieldPathFinderNode& node : *found) numbers.push_back(number(node.current));
        return numbers;
    }

private:
    static void addPoint(FieldData& field, NpcType type, int32_t to) {
        const auto point = std::make_shared<NpcPointData>();
        point->npcType = type;
        point->arg = toText(to);
        field.npcs.edit().push_back(point);
    }

    std::vector<FieldData> fields_;
};

TEST(FieldPathFinder, FindsTheFieldsOnTheWay) {
    // Field 1 has a warp to itself, one to an unknown field, and two to field 2.
    const World world({{1, 4}, {1, -1, 2, 2, 0}, {3}, {}, {2}, {0}});
    // A route holds the start but not the end, so from a field to itself it is empty, unlike {-1}
    // for no way. From 5 to 3 the ways through 1 and through 4 are equally long, and the one
    // through 1, the earlier warp of field 0, is taken.
    const std::tuple<int32_t, int32_t, std::vector<int32_t>> routes[] = {
        {0, 0, {}},   {0, 1, {0}},  {1, 3, {1, 2}}, {5, 3, {5, 0, 1, 2}},
        {3, 0, {-1}}, {0, 5, {-1}}, {-1, 0, {-1}},  {-1, -1, {-1}},
    };
    for (const auto& [start, end, fields] : routes)
        EXPECT_EQ(world.route(start, end), fields) << start << " to " << end;
}

TEST(FieldPathFinder, GivesUpWhenStoppedOrTooFar) {
    // Fields 0 to 2002 in a row. The way to 2001 holds 2001 fields, 0 to 2000, and is still found;
    // the way to 2002 would hold one more and is given up.
    std::vector<std::vector<int32_t>> chain(2003);
    for (int32_t i = 0; i < 2002; ++i) chain[i] = {i + 1};
    const World world(chain);
    EXPECT_EQ(world.route(0, 2001).size(), 2001u);
    EXPECT_EQ(world.route(0, 2002), std::vector{-1});

    FieldPathFinder finder = world.finder();
    // Without this the callback hears nothing of the fields that are looked at, and so could not
    // stop the search.
    finder.DebugProgress = true;
    std::vector<int32_t> looked;
    finder.PathFinderDebug.add(
        [&](const FieldData*, const FieldData* field, PathFinderNodeType type, int32_t, int32_t) {
            if (type != PathFinderNodeType::Current) return;
            looked.push_back(world.number(field));
            EXPECT_FALSE(finder.Stopped());
            // This runs inside the search, at field 2. The search ends there without a path, so
            // field 3 is not looked at.
            if (looked.size() == 3) finder.FindPathStop();
        });
    EXPECT_FALSE(finder.FindPath(world.field(0), world.field(9)));
    EXPECT_THAT(looked, ElementsAre(0, 1, 2));
    looked.clear();
    // A stop does not carry over to the next search of the same finder. Stopped() is false again
    // while this one looks at fields, and true afterwards although a path was found.
    EXPECT_TRUE(finder.FindPath(world.field(7), world.field(9)));
    EXPECT_TRUE(finder.Stopped());
}

TEST(FieldPathFinder, TellsTheStepsThatAreAskedFor) {
    const World world({{1, 2}, {}, {}});
    // A step reads type:field(total cost,cost), with -1 where there is no cost to tell. Field 2 is
    // the goal and is met as soon as field 0 is expanded, but the search ends only when 2 becomes
    // the current field, after field 1 with the same total of 2.
    for (const auto& [progress, foundPath, steps] :
         std::initializer_list<std::tuple<bool, bool, const char*>>{
             {false, false, ""},
             {false, true, "32:0(2,0) "},
             {true, false,
              "1:0(-1,-1) 2:2(-1,-1) 16:0(-1,-1) 4:1(2,1) 4:2(2,1) 8:0(2,0) 16:1(-1,-1) "
              "8:1(2,1) 16:2(-1,-1) "}}) {
        FieldPathFinder finder = world.finder();
        finder.DebugProgress = progress;
        finder.DebugFoundPath = foundPath;
        std::string heard;
        finder.PathFinderDebug.add([&](const FieldData*, const FieldData* field, PathFinderNodeType type,
                                       int32_t totalCost, int32_t cost) {
            heard +=
                format("{0}:{1}({2},{3}) ", static_cast<int32_t>(type), world.number(field), totalCost, cost);
        });
        EXPECT_TRUE(finder.FindPath(world.field(0), world.field(2)));
        EXPECT_EQ(heard, steps);
    }
}

TEST(PriorityQueueB, KeepsTheLowestInFront) {
    PriorityQueueB<int32_t> queue;
    // An empty queue answers with the default value instead of failing.
    EXPECT_EQ(queue.Peek(), 0);
    for (const int32_t item : {5, 3, 8, 3}) queue.Push(item);
    EXPECT_THAT(queue.items(), ElementsAre(3, 3, 8, 5)) << "the second 3 stays below the first";
    // Push returns the place where the item comes to rest; 1 rises to the front, which is place 0.
    EXPECT_EQ(queue.Push(1), 0);
    // The 9 replaces the 1 in front and sinks from place 0 to 1 to 4, changing with the lower
    // child each time.
    queue.Set(0, 9);
    EXPECT_THAT(queue.items(), ElementsAre(3, 3, 8, 5, 9));
    // The argument is an item and not a place: place 3 holds 5, which stays, while one 3 goes. No
    // item equals 4, so the next call changes nothing.
    queue.RemoveLocation(3);
    queue.RemoveLocation(4);
    std::vector<int32_t> taken;
    while (queue.Count() > 0) taken.push_back(queue.Pop());
    EXPECT_THAT(taken, ElementsAre(3, 5, 8, 9));
}

TEST(PriorityQueue, TellsWhatItHolds) {
    JPSPlus::PriorityQueue<int32_t> queue;
    for (const int32_t item : {2, 3, 1}) queue.Enqueue(item);
    EXPECT_TRUE(queue.IsConsistent());
    // This is heap order and not sorted order: 1 rises from the end and changes places with 2.
    EXPECT_EQ(queue.ToString(), "1 3 2 count = 3");
    EXPECT_EQ(queue.Dequeue(), 1);
    EXPECT_EQ(queue.Peek(), 2);
    queue.Clear();
    EXPECT_EQ(queue.ToString(), "count = 0");
}

} // namespace
} // namespace game::FieldPath
