/*
 * Checks where the tutorial window puts its skip button while lessons are shown. A window is made
 * from its template and handed a lesson, frames are run so that the layout can settle, and the
 * rectangles of the button, the text and the thing pointed at are then compared. One test walks
 * through the lessons of the sample data on both screen shapes; the others show a single page and
 * follow how the button moves afterwards. Lessons are changed as copies, so the table stays as it
 * was.
 */
#include <gtest/gtest.h>

#include "client/hud/tutorials/TutorialMainWindow.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "engine/device/Screen.h"
#include "engine/templates/Templates.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

// The comparisons are strict, so rectangles that merely share an edge do not meet: 0 to 90 and 90
// to 180 fail at 90 < 90.
bool meet(const Rect& one, const Rect& other) {
    return one.min().x < other.max().x && other.min().x < one.max().x && one.min().y < other.max().y &&
           other.min().y < one.max().y;
}

// Shows a lesson of one page, which points at nothing.
TutorialInfoData begin(TutorialMainWindow& window, SceneObject* canvas) {
    window.OnShow(canvas, TutorialInfoType::Info_01);
    TutorialInfoData lesson = **Data::TutorialInfoTable()->GetAll().begin();
    lesson.pages = {lesson.pages[0]};
    lesson.pages[0].magnet = {};
    window.StartTutorialWithData(lesson);
    return lesson;
}

// All lessons of the sample game, with what they are about at each edge, in the middle and as a long list.
TEST(TutorialSkipPlace, StandsAtTheTextAndCoversNothingOfTheLesson) {
    const SampleData data;
    TestClient client;
    SceneObject& marked = *SceneObject::create("marked", client.canvas());
    auto& window = *Templates::make<TutorialMainWindow>("Ui/Windows/TutorialMainWindow", nullptr);
    const Rect& skip = Rect::of(*window.skipButton);
    for (const auto& [width, height] : {std::pair(1280, 720), std::pair(720, 1280)}) {
        Screen::resize(width, height);
        window.OnShow(client.canvas(), TutorialInfoType::Info_01);
        for (const char* const place :
             {"left 0 top 0 width 90 height 40", "right 0 top 0 width 90 height 40", "width 90 height 40",
              "left 0 bottom 0 width 200 height 200", "right 0 bottom 0 width 200 height 60",
              "left 20 top 90 width 500 height 540"}) {
            Rect::of(marked).place(place);
            for (const TutorialInfoData* const lesson : Data::TutorialInfoTable()->GetAll()) {
                for (const TutorialPageData& page : lesson->pages) {
                    SCOPED_TRACE(format("{0}, {1}, {2}", lesson->Id, place, width));
                    TutorialInfoData shown = *lesson;
                    shown.pages = {page};
                    // A page with an index of 0 or more is pointed at marked by its name, so that
                    // the place chosen above matters to it.
                    if (page.magnet.dynamicTransformIdx >= 0) shown.pages[0].magnet = {"marked"};
                    window.StartTutorialWithData(shown);
                    client.frames(5);
                    const TutorialInfoPage& view = *window.curDataElement()->page();
                    const Rect &text = *view.textBoxRt, &pointed = Rect::of(*view.point);
                    EXPECT_FALSE(meet(skip, text));
                    // The button may lie over the thing pointed at in one case: when the text
                    // covers part of that thing too.
                    EXPECT_TRUE(!meet(skip, pointed) || meet(text, pointed));
                    EXPECT_TRUE(skip.min().x >= 0 && skip.min().y >= 0 && skip.max().x <= width &&
                                skip.max().y <= height);
                }
            }
        }
    }
}

TEST(TutorialSkipPlace, GoesWithTheTextAtOnce) {
    const SampleData data;
    TestClient client;
    auto& window = *Templates::make<TutorialMainWindow>("Ui/Windows/TutorialMainWindow", nullptr);
    TutorialInfoData lesson = begin(window, client.canvas());
    // Asks for the page again at each call, because starting the lesson anew may change which one
    // is current.
    const auto distance = [&] {
        const SceneObject& text = *window.curDataElement()->page()->textBoxRt->object();
        return Vector3::Distance(window.skipButton->position(), text.position());
    };
    client.frames(5);
    const float wanted = distance();
    lesson.pages[0].textBoxInfo.textBoxPosX += 300; // as the next page has it elsewhere
    window.StartTutorialWithData(lesson);
    // The distance has to hold from the first frame on, not just once the layout has come to rest.
    for (int i = 0; i < 3; ++i) {
        client.frames(1);
        EXPECT_FLOAT_EQ(distance(), wanted) << "in frame " << i;
    }
}

// Players cannot press it now, but look at it.
TEST(TutorialSkipPlace, HidesNoControlBelowTheLesson) {
    const SampleData data;
    TestClient client;
    Screen::resize(1280, 720);
    auto& window = *Templates::make<TutorialMainWindow>("Ui/Windows/TutorialMainWindow", nullptr);
    begin(window, client.canvas());
    client.frames(5);
    const Rect& skip = Rect::of(*window.skipButton);
    SceneObject& button = *Templates::make("Ui/WideButton", client.canvas());
    Rect::of(button).place("width 60 height 30");
    // Put exactly where the skip button stands, so that they surely meet before a frame has run.
    button.setPosition(window.skipButton->position());
    EXPECT_TRUE(meet(skip, Rect::of(button)));
    client.frames(25);
    EXPECT_FALSE(meet(skip, Rect::of(button)));
    // A copy, since skip itself would follow the button and the comparison would hold wherever it
    // went.
    const Vector2 place = skip.min();
    button.setActive(false);
    client.frames(25);
    EXPECT_EQ(skip.min(), place) << "whoever reaches for it would miss it";
}

} // namespace
} // namespace game
