/*
 * Checks a slider with two ends that picks a range out of a list of values. The helper class
 * builds a track for five grades, writes each reported range into a text as start-end, and plays
 * drags at places counted in marks. Ranges are reported as positions in the list, and GetRange
 * turns them into the values found there. Init and dragging are reported, SetRange is not.
 */
#include "client/ui/sliders/RangeSlider.h"

#include "data/items/GradeType.h"
#include "engine/ui/Label.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// Five values on a track 400 wide.
class Grades {
public:
    TestEngine engine;
    RangeSlider* slider;
    std::string story;

    Grades() {
        Templates::addFile("Ui/Grades", R"(
grades: RangeSlider, Image
  box width 440 height 40
  markerPivot:
    box left 20 right 20 top 0 bottom 0
    slideRect: Image
      box left 0 width 0 height 10
    markerTemplate: Label
      box width 20 height 20
)");
        slider = Templates::make("Ui/Grades", engine.canvas())->get<RangeSlider>();
        // Set before Init, so the first range, 0-4, is reported too.
        slider->onValueChanged = [this](int32_t start, int32_t end) {
            story += std::to_string(start) + "-" + std::to_string(end) + " ";
        };
        slider->Init(
            std::vector{GradeType::C, GradeType::B, GradeType::A, GradeType::S, GradeType::RS},
            [](GradeType grade, SceneObject& marker) { marker.get<Label>()->setText(toText(grade)); });
    }
    Vector2 at(float place) const { // 0 to 4
        const Rect& track = *slider->markerPivot;
        // 440 less 20 on both sides leaves 400, and five values have four gaps of 100 between
        // them.
        return {track.min().x + place * 100, track.center().y};
    }
    std::string drag(std::initializer_list<float> places) {
        story.clear();
        for (const float place : places) {
            // Places are compared by value, so the first one must not come again later in the
            // list: it would press once more instead of moving.
            if (place == *places.begin()) {
                Pointer::press(at(place));
            } else {
                Pointer::move(at(place));
            }
        }
        Pointer::release();
        return story;
    }
    std::vector<std::string> markers() const {
        std::vector<std::string> texts;
        for (const Label* each : slider->object()->allInTree<Label>()) texts.push_back(each->text);
        return texts;
    }
};

TEST(RangeSlider, ShowsItsValuesAlongTheTrack) {
    Grades grades;
    EXPECT_EQ(grades.story, "0-4 ");
    EXPECT_EQ(grades.markers(), (std::vector<std::string>{"C", "B", "A", "S", "RS"}));
    const auto shown = grades.slider->object()->allInTree<Label>();
    EXPECT_FLOAT_EQ(shown[3]->object()->position().x, grades.at(3).x);

    grades.slider->SetRange(1, 3);
    EXPECT_FLOAT_EQ(grades.slider->slideRect->min().x, grades.at(1).x);
    EXPECT_FLOAT_EQ(grades.slider->slideRect->max().x, grades.at(3).x);

    Rect::of(*grades.slider->object()).setSize({240, 40}); // the player turns the screen
    grades.engine.frames(1);
    const float left = grades.slider->markerPivot->min().x;
    // The track is now 240 - 40 = 200 wide with gaps of 50, so the fourth mark stands at 150.
    EXPECT_FLOAT_EQ(shown[3]->object()->position().x, left + 150);
    EXPECT_FLOAT_EQ(grades.slider->slideRect->max().x, left + 150);
    grades.slider->Init(std::vector{7, 8, 9});
    EXPECT_EQ(grades.markers().size(), 3);
    EXPECT_EQ(grades.slider->GetRange<int>(), std::pair(7, 9));
}

TEST(RangeSlider, MovesTheEndThatIsDragged) {
    struct Case {
        int32_t start, end;
        std::initializer_list<float> drag;
        const char* story;
    };
    // Where both ends share a mark, the direction of the drag picks the one that moves. The start
    // pushes the end along, as in 4-4, and leaves it there on the way back, whereas the end halts
    // at the start, as in 1-1. A press between the ends moves neither, but the range is still
    // reported.
    const Case cases[] = {
        {0, 4, {0, 1.49f}, "1-4 "}, {0, 4, {0, 1.5f}, "2-4 "}, // half way counts as the next one
        {2, 2, {2, 4}, "2-4 "},     {2, 2, {2, 0}, "0-2 "},    {1, 3, {1, 4, 2}, "4-4 2-4 "},
        {1, 3, {3, 0}, "1-1 "},     {1, 3, {2, 4}, "1-3 "}, // not at an end
    };
    Grades grades;
    for (const Case& each : cases) {
        grades.slider->SetRange(each.start, each.end);
        EXPECT_EQ(grades.drag(each.drag), each.story) << each.start << " " << each.end;
    }
}

TEST(RangeSlider, KeepsARangeByValue) {
    Grades grades;
    grades.story.clear();
    grades.slider->SetRange(GradeType::B, GradeType::S);
    EXPECT_EQ(grades.slider->GetRangeValue<GradeType>(), std::pair(GradeType::B, GradeType::S));
    grades.slider->SetRange(GradeType::URS, GradeType::URS); // not in the list
    // A start that is not found becomes the first value, and an end that is not found the last.
    EXPECT_EQ(grades.slider->GetRange<GradeType>(), std::pair(GradeType::C, GradeType::RS));
    // These are positions, not grades. The end, 1, lies before the start, 3, and is raised to it.
    grades.slider->SetRange(3, 1);
    EXPECT_EQ(grades.slider->GetRange<GradeType>(), std::pair(GradeType::S, GradeType::S));
    EXPECT_EQ(grades.story, "");

    const LogCapture log(Logger::levelWarning);
    // The list holds grades, so asking for int gives two zeros and a warning.
    EXPECT_EQ(grades.slider->GetRange<int>(), std::pair(0, 0));
    EXPECT_EQ(log.lines().size(), 1);
}

TEST(RangeSlider, StandsStillWithOneValue) {
    Grades grades;
    grades.slider->Init(std::vector{5});
    // A single value leaves no gap to measure a drag by, so both ends stay on it.
    EXPECT_EQ(grades.drag({0, 4}), "0-0 ");
    EXPECT_EQ(grades.slider->GetRange<int>(), std::pair(5, 5));
    grades.slider->Init(std::vector<int>());
    EXPECT_EQ(grades.slider->GetRange<int>(), std::pair(0, 0));
}

} // namespace
} // namespace game
