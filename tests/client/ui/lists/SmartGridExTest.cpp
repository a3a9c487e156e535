/*
 * Checks a scrolling list whose rows differ in height: which rows it shows, where they lie, and
 * when it measures or asks for more. Data goes in through Chat::set(), which also runs a frame,
 * and seen() turns the row objects back into offsets and heights. As a row's height is its data,
 * an expected place is just a sum of heights and gaps. The free-size list at the end works the
 * other way round: its measure decides how high the panel becomes.
 */
#include "client/ui/lists/SmartGridExFreeSize.h"

#include <algorithm>
#include <numeric>

#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"
#include "tests/support/TestEngine.h"

namespace game {

// A row whose data is its height.
class TallRow : public Component, public SmartGridEx::ILayoutItem {
public:
    // Shared by all rows and tests, so a test that relies on the count sets it to 0 first.
    inline static int measured = 0;
    float height = 0;
    Vector2 getLayoutSize(const std::any& data) override {
        ++measured;
        // The data must be exactly a float; any_cast throws on another type.
        return {100, std::any_cast<float>(data)};
    }
    COMPONENT
};
AUTHORED(TallRow, Component)

namespace {

using Heights = std::vector<float>;

// A view that is 100 high, with gaps of 5.
class Chat {
public:
    // Stays above list: the engine must exist before the list is made and be destroyed after the
    // reference to it.
    TestEngine engine;
    Ref<SmartGridEx> list;

    // The fields go into the template text as they are, so a line of them needs its four spaces
    // and its line break.
    explicit Chat(const std::string& fields) {
        Templates::addFile("Ui/Chat",
                           "view: ScrollView, Image\n  box width 200 height 100\n  content list\n"
                           "  list: SmartGridEx\n    box left 0 right 0 top 0 height 100\n"
                           "    spacing 5\n" +
                               fields + "    row: TallRow, Image\n");
        list = Templates::make("Ui/Chat", engine.canvas())->getInTree<SmartGridEx>();
    }
    void set(const Heights& heights, SmartGridEx::MoreData more = {}, int32_t remaining = 0) {
        // The row remembers its data, so that seen() can compare it with the height the list
        // really gave it.
        list->SetData<TallRow>(
            heights, [](float data, TallRow& row) { row.height = data; }, std::move(more), remaining);
        engine.frames(1);
    }
    ScrollView& view() { return *list->object()->parent()->get<ScrollView>(); }
    // What the player sees, from above, with where each row begins below the upper edge.
    std::vector<std::pair<float, float>> seen() {
        std::vector<std::pair<float, float>> rows;
        const float top = view().view().max().y, bottom = view().view().min().y;
        for (const auto* row : list->object()->allInTree<TallRow>()) {
            const Rect& rect = Rect::of(*row->object());
            // y grows upwards. A row that only touches an edge is not seen; one that is cut is,
            // with a negative offset if it begins above the view.
            if (rect.max().y <= bottom || rect.min().y >= top) continue;
            EXPECT_EQ(rect.size().y, row->height);
            rows.emplace_back(top - rect.max().y, row->height);
        }
        // The order of the objects need not be the order on the screen.
        std::ranges::sort(rows);
        return rows;
    }
    using Seen = std::vector<std::pair<float, float>>;
};

Heights rising(int count, float first = 20) {
    Heights heights(count);
    std::iota(heights.begin(), heights.end(), first);
    return heights;
}

TEST(SmartGridEx, ShowsRowsOfAllHeightsWhereTheyBelong) {
    Chat chat("    fromBottom true\n");
    chat.set(rising(200));
    // A row begins at the last start plus that row's height plus 5: 0, 25, 51, 78. The next would
    // begin at 106, below the view.
    EXPECT_EQ(chat.seen(), (Chat::Seen{{0, 20}, {25, 21}, {51, 22}, {78, 23}}));
    chat.view().moveContent({0, 60});
    chat.engine.frames(1);
    // The starts are 60 less than before, so 51 becomes -9. The row of 21 would end at 25 - 60 +
    // 21 = -14 and is out.
    EXPECT_EQ(chat.seen(), (Chat::Seen{{-9, 22}, {18, 23}, {46, 24}, {75, 25}}));
    chat.list->setPos(0); // the newest line
    // With fromBottom, position 0 is the end of the data. The last row, 219 high, ends at the
    // lower edge and so begins at 100 - 219 = -119.
    EXPECT_EQ(chat.seen().back(), std::pair(-119.0f, 219.0f));
    // A few objects must do for 200 entries.
    EXPECT_LT(chat.list->Objs().size(), 10U);
}

TEST(SmartGridEx, StandsAtTheBottomWhileItIsShort) {
    Chat chat("    fromBottom true\n");
    chat.set({10, 20, 30});
    // 10 + 20 + 30 and two gaps make 70, which leaves 30 free above the first row.
    EXPECT_EQ(chat.seen(), (Chat::Seen{{30, 10}, {45, 20}, {70, 30}}));
    chat.set({10});
    EXPECT_EQ(chat.seen(), (Chat::Seen{{90, 10}}));
    chat.set({});
    EXPECT_EQ(chat.seen(), Chat::Seen());
}

TEST(SmartGridEx, CountsUpwardsWithoutFromBottom) {
    Chat chat("");
    chat.set(rising(50));
    // Here entry 0 lies at the bottom: it begins at 100 - 20 = 80, the next at 80 - 5 - 21 = 54,
    // then come 27 and -1.
    EXPECT_EQ(chat.seen(), (Chat::Seen{{-1, 23}, {27, 22}, {54, 21}, {80, 20}}));
    const SceneObject* lowest = chat.list->getFirst();
    EXPECT_EQ(chat.list->FindIndex(lowest), 0);
    chat.list->setPos(10);
    chat.engine.frames(1);
    const auto objs = chat.list->Objs();
    EXPECT_TRUE(std::ranges::any_of(
        objs, [&](SceneObject* each) { return each->activeSelf() && chat.list->FindIndex(each) == 10; }));
    // An object that is no row of the list has no index.
    EXPECT_EQ(chat.list->FindIndex(chat.engine.canvas()), -1);
}

TEST(SmartGridEx, FillsAViewThatGrows) {
    Chat chat("    fromBottom true\n");
    chat.set(rising(50));
    Rect::of(*chat.view().object()).setSize({200, 150});
    chat.engine.frames(1);
    // The rows begin at 0, 25, 51, 78, 106 and 135; the next, at 165, lies below the new height of
    // 150.
    EXPECT_EQ(chat.seen().size(), 6U);
}

TEST(SmartGridEx, MeasuresOnlyNewData) {
    Chat chat("    fromBottom true\n");
    TallRow::measured = 0;
    chat.set(rising(100));
    // A height is measured once when the data comes in, also for rows out of view. Scrolling must
    // then make do with the values it has.
    EXPECT_EQ(TallRow::measured, 100);
    for (int i = 0; i < 20; ++i) {
        chat.view().moveContent({0, 40});
        chat.engine.frames(1);
    }
    EXPECT_EQ(TallRow::measured, 100);
    // The first three heights, 20 + 21 + 22, without gaps.
    EXPECT_EQ(chat.list->getLength(2), 63);
}

TEST(SmartGridEx, AsksOnceForOlderLinesAndKeepsWhatIsRead) {
    Chat chat("    fromBottom true\n");
    std::vector<int32_t> asked;
    const auto more = [&](int32_t count) { asked.push_back(count); };
    chat.set(rising(20), more, 30);
    const Vector2 middle = chat.view().view().center();
    Pointer::press(middle);
    // Pulling the content 60 down at its top is not yet enough to ask.
    Pointer::move(middle - Vector2(0, 60));
    chat.engine.frames(1);
    EXPECT_EQ(asked, std::vector<int32_t>());
    // The long pull lasts for five frames, yet only one request may go out.
    Pointer::move(middle - Vector2(0, 1000));
    chat.engine.frames(5);
    EXPECT_EQ(asked, std::vector<int32_t>{20});
    Pointer::release();
    // After asking, the view stays off, even when the pointer is let go, until new data is set.
    EXPECT_FALSE(chat.view().enabled());

    // Thirty older lines, 50 to 79 high, go before the known ones, which are 20 to 39 high. The
    // height 20 therefore occurs once and marks the line that used to be on top.
    Heights older(30, 50);
    const Heights known = rising(20);
    older.insert(older.end(), known.begin(), known.end());
    chat.set(older, more, 0);
    EXPECT_TRUE(chat.view().enabled());
    EXPECT_TRUE(
        std::ranges::count(chat.seen(), 20.0f, &std::pair<float, float>::second)); // the line that was on top
    // Back to the very top for the same long pull, now with 0 remaining.
    chat.view().moveContent({0, -100'000});
    Pointer::press(middle);
    Pointer::move(middle - Vector2(0, 1000));
    chat.engine.frames(5);
    Pointer::release();
    EXPECT_EQ(asked.size(), 1U); // nothing remains
}

// A panel that is as high as its cards, up to 80.
TEST(SmartGridExFreeSize, TellsHowHighItsPanelShouldBe) {
    TestEngine engine;
    Templates::addFile("Ui/Cards", R"(
panel: ScrollView, Image
  box width 200 height 10
  content list
  list: SmartGridExFreeSize
    box left 0 right 0 top 0 height 0
    card: TallRow, Image
)");
    auto* list = Templates::make("Ui/Cards", engine.canvas())->getInTree<SmartGridExFreeSize>();
    Rect& panel = Rect::of(*list->object()->parent());
    for (const Heights& cards : {Heights{20, 30}, Heights{20, 30, 40, 50}, Heights{10}}) {
        list->SetData<TallRow>(cards, [](float data, TallRow& row) { row.height = data; });
        // The cards add up to 50, 140 and 10, so only the second set is cut to 80. The size has to
        // be read after SetData, because the panel's height comes from it.
        const float height = std::min(80.0f, list->tempGetSize());
        panel.setSize({200, height});
        // The list is told the height of its panel before Refresh lays out the rows for it.
        list->setInitSize({200, height});
        list->Refresh(true);
        float top = panel.max().y;
        // The template sets no spacing, so a row begins where the last one ended, from the panel's
        // upper edge down. There must be enough of them to reach the lower edge: for 80 that takes
        // 20 + 30 + 40 = 90.
        for (SceneObject* each : list->Objs()) {
            if (!each->activeSelf()) continue;
            EXPECT_EQ(Rect::of(*each).max().y, top);
            top = Rect::of(*each).min().y;
        }
        EXPECT_LE(top, panel.min().y); // nothing of it is empty
        EXPECT_EQ(Rect::of(*list->object()).size().y, list->tempGetSize());
    }
}

} // namespace
} // namespace game
