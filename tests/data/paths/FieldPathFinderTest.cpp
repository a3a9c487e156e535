#include "data/paths/FieldPathFinder.h"

#include <gmock/gmock.h>

#include "data/field/FieldData.h"

namespace game::FieldPath {
namespace {

using testing::ElementsAre;

// Fields by number, and where their warps lead.
class World {
public:
    explicit World(std::vector<std::vector<int32_t>> warps)
        : warps_(std::move(warps)), fields_(warps_.size()) {}

    const FieldData* field(int32_t number) const { return number < 0 ? nullptr : &fields_[number]; }
    int32_t number(const FieldData* field) const {
        return field ? static_cast<int32_t>(field - fields_.data()) : -1;
    }

    FieldPathFinder finder() const {
        return FieldPathFinder([this](const FieldData& from) {
            std::vector<const FieldData*> next;
            for (const int32_t to : warps_[number(&from)]) next.push_back(field(to));
            return next;
        });
    }

    // The numbers of the fields on the way; only -1 when there is none.
    std::vector<int32_t> route(int32_t start, int32_t end) const {
        const auto found = finder().FindPath(field(start), field(end));
        if (!found) return {-1};
        std::vector<int32_t> numbers;
        for (const FieldPathFinderNode& node : *found) numbers.push_back(number(node.current));
        return numbers;
    }

private:
    std::vector<std::vector<int32_t>> warps_;
    std::vector<FieldData> fields_;
};

TEST(FieldPathFinder, FindsTheFieldsOnTheWay) {
    // Field 1 has a warp to itself, one to an unknown field, and two to field 2.
    const World world({{1, 4}, {1, -1, 2, 2, 0}, {3}, {}, {2}, {0}});
    const std::tuple<int32_t, int32_t, std::vector<int32_t>> routes[] = {
        {0, 0, {}},   {0, 1, {0}},  {1, 3, {1, 2}}, {5, 3, {5, 0, 1, 2}},
        {3, 0, {-1}}, {0, 5, {-1}}, {-1, 0, {-1}},  {-1, -1, {-1}},
    };
    for (const auto& [start, end, fields] : routes)
        EXPECT_EQ(world.route(start, end), fields) << start << " to " << end;
}

TEST(FieldPathFinder, GivesUpWhenStoppedOrTooFar) {
    std::vector<std::vector<int32_t>> chain(2003);
    for (int32_t i = 0; i < 2002; ++i) chain[i] = {i + 1};
    const World world(chain);
    EXPECT_EQ(world.route(0, 2001).size(), 2001u);
    EXPECT_EQ(world.route(0, 2002), std::vector{-1});

    FieldPathFinder finder = world.finder();
    std::vector<int32_t> looked;
    finder.PathFinderDebug.add(
        [&](const FieldData*, const FieldData* field, PathFinderNodeType type, int32_t, int32_t) {
            if (type != PathFinderNodeType::Current) return;
            looked.push_back(world.number(field));
            if (looked.size() == 3) finder.FindPathStop();
        });
    EXPECT_FALSE(finder.FindPath(world.field(0), world.field(9)));
    EXPECT_THAT(looked, ElementsAre(0, 1, 2));
    looked.clear();
    EXPECT_TRUE(finder.FindPath(world.field(7), world.field(9)));
}

} // namespace
} // namespace game::FieldPath
