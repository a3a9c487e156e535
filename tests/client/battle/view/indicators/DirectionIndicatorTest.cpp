/*
 * Checks how marks are laid along a path at a fixed distance, and how they appear one by one. The
 * path and distance are set first, then either drawPaths is called directly or the object is
 * switched off and on. Marks become children of the place, so both tests read them from there.
 */
#include "client/battle/view/indicators/DirectionIndicator.h"

#include "tests/support/TestEngine.h"

namespace game {
namespace {

class DirectionIndicatorTest : public testing::Test {
protected:
    TestEngine engine;
    SceneObject* const marker = SceneObject::create("marker");
    SceneObject* const place = SceneObject::create("way");
    DirectionIndicator* const way = place->add<DirectionIndicator>();

    DirectionIndicatorTest() {
        // The place is off the origin, and marks() takes the 10 away again, which shows that path
        // points count from the place.
        place->setPosition({10, 0, 0});
        way->markerTemplate = marker;
    }
    std::string marks() const {
        std::string text;
        for (const SceneObject* each : place->children()) {
            text += format("{0},{1} ", each->position().x - 10, each->position().z);
        }
        return text;
    }
    std::size_t shown() const { return std::ranges::count_if(place->children(), &SceneObject::activeSelf); }
};

TEST_F(DirectionIndicatorTest, LaysMarksAtEvenDistances) {
    // Distance runs on round corners. With 3 up and 4 across, marks at 2, 4 and 6 land on (0,2),
    // (1,3) and (3,3). One that falls exactly on the end is laid too, and a distance of 0 lays
    // none.
    const std::tuple<std::vector<Vector3>, float, const char*> cases[] = {
        {{{0, 0, 5}}, 2, "0,2 0,4 "},
        {{{0, 0, 4}}, 2, "0,2 0,4 "},
        {{{0, 0, 3}, {4, 0, 3}}, 2, "0,2 1,3 3,3 "},
        {{{0, 0, 1}, {0.5f, 0, 1}, {0.5f, 0, 3}}, 2, "0.5,1.5 "},      // past two corners
        {{{0, 0, 0}, {0, 0, 3}, {0, 0, 3}, {0, 0, 5}}, 2, "0,2 0,4 "}, // some corners are there twice
        {{{0, 0, 5}}, 0, ""},
        {{}, 2, ""},
    };
    for (const auto& [corners, distance, expected] : cases) {
        // marks() reads the children, so those of the case before have to go first.
        way->clearPaths();
        way->pathPoints = corners;
        way->distance = distance;
        way->drawPaths();
        EXPECT_EQ(marks(), expected);
    }
}

TEST_F(DirectionIndicatorTest, ShowsThemOneAfterAnother) {
    way->pathPoints = {{0, 0, 7}};
    place->setActive(false);
    place->setActive(true);
    EXPECT_EQ(shown(), 1u);
    engine.frames(8);
    EXPECT_EQ(shown(), 2u);
    engine.frames(8);
    EXPECT_EQ(shown(), 3u);
    place->setActive(false);
    EXPECT_EQ(shown(), 0u);
    place->setActive(true);
    EXPECT_EQ(shown(), 1u);
    EXPECT_EQ(place->children().size(), 3u) << "they were kept";
}

} // namespace
} // namespace game
