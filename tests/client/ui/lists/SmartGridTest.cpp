/*
 * Drives a scrolling grid that keeps a few cells and fills them anew, and checks what a player
 * would see and tap. Many tests build a Bag from a small text template, give its grid numbers,
 * scroll, and compare the visible cells with an expected run. Data reaches the cells through
 * IView, through a function given along with it, or through a provider object. Later tests put
 * grids into windows and into the rows of other grids. Places and taps settle in frames, so tests
 * run the engine before they look at what depends on them.
 */
#include "client/ui/lists/SmartGrid.h"

#include <algorithm>
#include <numeric>

#include "client/ui/lists/SmartGridItem.h"
#include "client/ui/windows/WidgetWindow.h"
#include "core/text/Format.h"
#include "engine/device/Folders.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/steps/TapTwice.h"

namespace game {

// Remembers the last number it was given. It starts at -1, which no test uses as data, so a cell
// that was never filled cannot pass for one that shows 0. SetData<NumberCell> without a function
// reaches it through IView.
class NumberCell : public Component, public IView<int32_t> {
public:
    int32_t number = -1;
    void Set(const int32_t& data, bool) override { number = data; }
    COMPONENT
};
AUTHORED(NumberCell, Component)

// Knows nothing of grids but its own.
class BagWindow : public Component {
public:
    Ref<SmartGrid> grid;
    COMPONENT
};
AUTHORED(BagWindow, Component, grid)

class FriendWindow : public WidgetWindow {
public:
    Ref<SmartGrid> grid;
    COMPONENT
};
AUTHORED(FriendWindow, WidgetWindow, rows<NumberCell>(grid))

class PlainWindow : public FriendWindow {
public:
    COMPONENT
};
AUTHORED(PlainWindow, FriendWindow)

// Shows its own data, and below each number a row of those up to it.
class SumRow : public Component {
public:
    Ref<Label> sum;
    Ref<SmartGrid> parts;
    COMPONENT
};
AUTHORED(SumRow, Component, sum, rows<NumberCell>(parts))
class SumWindow : public Component, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> grid;
    int32_t count() const override { return 30; }
    void Set(int32_t idx, SceneObject& obj, bool) override;
    // The window is its own provider: the grid asks it for the count and calls Set for the rows it
    // needs.
    void onCreate() override { grid->SetData(this, true); }
    COMPONENT
};
AUTHORED(SumWindow, Component, rows<SumRow>(grid))

static std::vector<int32_t> numbers(int32_t count, int32_t first = 0) {
    std::vector<int32_t> all(count);
    std::iota(all.begin(), all.end(), first);
    return all;
}

// Row idx holds the numbers 0 to idx and their sum, so row 3 gets 0, 1, 2, 3 and the text 6. Both
// parts are set on each call, since the outer grid may use a row again for another idx.
void SumWindow::Set(int32_t idx, SceneObject& obj, bool) {
    const auto* row = obj.get<SumRow>();
    const auto parts = numbers(idx + 1);
    row->sum->setText(toText(std::accumulate(parts.begin(), parts.end(), 0)));
    row->parts->SetData<NumberCell>(parts);
}

namespace {

// Cells of 40 x 40 with gaps of 10, four in a row, in a view that is 3.2 rows high.
class Bag {
public:
    // Declared before grid, so that its canvas is there when the constructor makes the view and
    // outlasts the reference.
    TestEngine engine;
    Ref<SmartGrid> grid;

    // The fields are lines of the grid itself, the children are objects below it. Both need four
    // leading spaces and a line break at the end, because the indentation makes them part of the
    // grid.
    explicit Bag(std::string fields = "", std::string children = "    cell: NumberCell, Image\n") {
        Templates::addFile("Ui/Bag",
                           "view: ScrollView, Image\n  box width 200 height 160\n  content grid\n"
                           "  grid: SmartGrid\n    box left 0 right 0 top 0 height 0\n"
                           "    cellSize 40 40\n    spacing 10 10\n    fixedColumns 4\n" +
                               fields + children);
        grid = Templates::make("Ui/Bag", engine.canvas())->getInTree<SmartGrid>();
    }
    ScrollView& view() { return *grid->scroll; }
    // A positive way moves the content up, which brings higher numbers into a grid that runs
    // downwards. One row with its gap is 50. The frame lets the grid follow before a test looks.
    void scrollBy(float way) {
        view().moveContent({0, way});
        engine.frames(1);
    }
    // What the player sees, from the upper left to the lower right corner.
    std::vector<int32_t> seen() {
        struct Seen {
            int row, column, number;
        };
        std::vector<Seen> cells;
        for (const auto* cell : grid->object()->allInTree<NumberCell>()) {
            const Vector2 at = Rect::of(*cell->object()).center();
            // A cell counts if it is switched on and its centre is in the view. Without scrolling
            // the centres lie 20, 70, 120 and 170 below the top; the view is 160 high, so three
            // rows or 12 numbers count.
            if (!cell->object()->active() || !view().view().contains(at)) continue;
            // y grows upwards, so its negative sorts the top row first.
            cells.push_back({-static_cast<int>(at.y), static_cast<int>(at.x), cell->number});
        }
        std::ranges::sort(
            cells, [](auto& a, auto& b) { return std::pair(a.row, a.column) < std::pair(b.row, b.column); });
        std::vector<int32_t> found;
        for (const Seen& each : cells) found.push_back(each.number);
        return found;
    }
};

TEST(SmartGrid, ShowsWhatIsScrolledToWithFewCells) {
    Bag bag;
    bag.grid->SetData<NumberCell>(numbers(25));
    EXPECT_EQ(bag.seen(), numbers(12));
    bag.engine.frames(1);
    SceneObject* fifth = bag.grid->Objs()[4];
    // The second row now begins 5 above the edge with its centre still 15 below it, so 4 to 15
    // count.
    bag.scrollBy(55); // a row and a bit
    EXPECT_EQ(bag.seen(), numbers(12, 4));
    EXPECT_EQ(bag.grid->getFirst(), fifth); // it keeps its data
    // Far too much on purpose. Seven rows are 340 high, so the content stops at 340 - 160 = 180,
    // where the rows from 16 to 24 are in view.
    bag.scrollBy(10'000);
    EXPECT_EQ(bag.seen(), numbers(9, 16));
    bag.scrollBy(-10'000);
    EXPECT_EQ(bag.seen(), numbers(12));
    // At most four rows touch the view at once, so five rows of cells leave one to spare.
    EXPECT_LE(bag.grid->Objs().size(), 20U);
}

TEST(SmartGrid, PlacesItsCellsAtTheEndOfTheFrameIfWanted) {
    Bag bag("    rebuildLayoutOnRefresh false\n");
    bag.grid->SetData<NumberCell>(numbers(25));
    // Nothing is compared before these frames, unlike in the test above, because the cells need
    // not have their places right after SetData here.
    bag.engine.frames(2);
    bag.scrollBy(55);
    EXPECT_EQ(bag.seen(), numbers(12, 4));
}

TEST(SmartGrid, AsksForCellsOnlyWhenALineHasGone) {
    Bag bag;
    std::vector<std::pair<int32_t, bool>> asked;
    bag.grid->SetData3([] { return 1000; },
                       [&](int32_t idx, SceneObject&, bool force) { asked.emplace_back(idx, force); });
    bag.engine.frames(1);
    // Forgets the calls of the first filling, so that only those caused by scrolling are counted.
    asked.clear();
    bag.scrollBy(30);
    EXPECT_TRUE(asked.empty());
    // After 30 the first row still showed its last 10; after 60 it is gone. The grid then asks for
    // five rows from the new first number on, 4 to 23.
    bag.scrollBy(30);
    ASSERT_EQ(asked.size(), 20U);
    EXPECT_EQ(asked.front(), std::pair(4, false));
    EXPECT_EQ(asked.back(), std::pair(23, false));
    asked.clear();
    // Scrolling asks without force, and an explicit refresh hands its own flag on to each call.
    bag.grid->Refresh(true);
    EXPECT_EQ(asked.front(), std::pair(4, true));
}

TEST(SmartGrid, FillsAViewThatGrows) {
    Bag bag;
    bag.grid->Init();
    Rect& view = Rect::of(*bag.view().object());
    view.setSize({200, 0}); // a panel that folds out
    bag.grid->SetData<NumberCell>(numbers(100));
    bag.engine.frames(1);
    // Six rows need 6 x 40 + 5 x 10 = 290, so 24 numbers must appear without new data, although
    // the grid was filled while there was no room at all.
    view.setSize({200, 300});
    bag.engine.frames(1);
    EXPECT_EQ(bag.seen(), numbers(24));
}

TEST(SmartGrid, GoesToALine) {
    Bag bag;
    bag.grid->SetData<NumberCell>(numbers(100));
    // 42 is in the row from 40 to 43, and the whole row goes to the top.
    bag.grid->setPos(42);
    EXPECT_EQ(bag.seen().front(), 40);
    // The last row cannot go to the top without leaving a hole below, so the content ends at the
    // lower edge.
    bag.grid->setPos(99);
    EXPECT_EQ(bag.seen().back(), 99);
    bag.engine.frames(30);
    EXPECT_EQ(bag.seen().back(), 99); // nothing springs back
    // One past the last number is taken as the end.
    bag.grid->setPos(100);
    EXPECT_EQ(bag.seen().back(), 99);
    bag.grid->setPos(-1); // the place before the first
    EXPECT_EQ(bag.seen().front(), 0);
    bag.grid->SetData<NumberCell>(numbers(7)); // fits
    EXPECT_EQ(bag.seen(), numbers(7));
    // Two rows are 90 high in a view of 160, so there is nowhere to go.
    bag.grid->setPos(6);
    EXPECT_EQ(bag.seen(), numbers(7));
}

TEST(SmartGrid, KeepsItsPlaceWhenDataComesAndGoes) {
    Bag bag;
    bag.grid->SetData<NumberCell>(numbers(100));
    bag.grid->setPos(40);
    bag.grid->SetData<NumberCell>(numbers(120));
    EXPECT_EQ(bag.seen().front(), 40);
    // 30 numbers make 8 rows, 390 high. The old place, 500 down, no longer exists, and the view
    // falls back to the end.
    bag.grid->SetData<NumberCell>(numbers(30));
    EXPECT_EQ(bag.seen().back(), 29);

    bag.scrollBy(-70); // what a window remembers for the next time
    const Vector2 place = bag.grid->GetScrollPos();
    const auto seen = bag.seen();
    bag.grid->Clear();
    // One number leaves nothing to scroll, so the place is lost before the 30 return. Without this
    // step the grid might simply have kept it, and setPos2 would prove nothing.
    bag.grid->SetData<NumberCell>(numbers(1));
    bag.grid->SetData<NumberCell>(numbers(30));
    EXPECT_NE(bag.seen(), seen);
    bag.grid->setPos2(place);
    bag.engine.frames(1);
    EXPECT_EQ(bag.seen(), seen);
}

TEST(SmartGrid, StaysUnderTheFingerWhenMostOfItGoes) {
    Bag bag;
    bag.grid->SetData<NumberCell>(numbers(100));
    bag.grid->setPos(99);
    const Vector2 middle = bag.view().view().center();
    Pointer::press(middle);
    Pointer::move(middle - Vector2(0, 60));
    // The view is more than 1000 down when only five rows, 240 high, remain. A drag that went on
    // from its old start would leave the content far out of sight.
    bag.grid->SetData<NumberCell>(numbers(20));
    // The tiny move makes the drag work out its place once more, now with the smaller content.
    // Three full rows must still be seen.
    Pointer::move(middle - Vector2(0, 61));
    bag.engine.frames(1);
    EXPECT_EQ(bag.seen().size(), 12U);
    Pointer::release();
}

TEST(SmartGrid, SaysWhereItHasNothingToCopy) {
    Bag bag("", "");
    // Has to exist before SetData3, which is where the grid finds neither a template nor a child
    // and logs its path.
    const LogCapture log;
    bag.grid->SetData3([] { return 1; }, [](int32_t, SceneObject&, bool) {});
    EXPECT_EQ(log.lines(),
              std::vector<std::string>{"[SmartGrid] neither a template nor a child: canvas.view.grid"});
}

TEST(SmartGrid, TurnsAround) {
    Bag reversed("    reverse true\n");
    reversed.grid->SetData<NumberCell>(numbers(25));
    EXPECT_EQ(reversed.seen().front(), 24);

    Bag upwards("    fromBottom true\n");
    upwards.grid->SetData<NumberCell>(numbers(100));
    upwards.grid->setPos(0);
    // Number 0 is in the lowest row and seen() reads from the top, so the rows come in falling
    // order while each still runs from left to right.
    EXPECT_EQ(upwards.seen(), (std::vector<int32_t>{8, 9, 10, 11, 4, 5, 6, 7, 0, 1, 2, 3}));
    // Higher numbers lie above here, so the content has to go down to show them.
    upwards.scrollBy(-50);
    EXPECT_EQ(upwards.seen(), (std::vector<int32_t>{12, 13, 14, 15, 8, 9, 10, 11, 4, 5, 6, 7}));
}

TEST(SmartGrid, StacksColumnsToTheRight) {
    TestEngine engine;
    Templates::addFile("Ui/Row",
                       "view: ScrollView, Image\n  box width 100 height 110\n  horizontal true\n"
                       "  vertical false\n  content grid\n  grid: SmartGrid\n"
                       "    box left 0 width 0 top 0 bottom 0\n    cellSize 50 50\n    spacing 0 10\n"
                       "    fixedRows 2\n    cell: NumberCell, Image\n");
    auto* grid = Templates::make("Ui/Row", engine.canvas())->getInTree<SmartGrid>();
    grid->SetData<NumberCell>(numbers(20));
    // 20 cells in two rows make 10 columns of 50.
    EXPECT_EQ(grid->getSize().x, 500);
    // Numbers run down the columns, so 6 and 7 share the fourth one, which goes to the left edge.
    // 7 ends at the lower edge, since 50 + 10 + 50 is just the height of the view.
    grid->setPos(6);
    const SceneObject* first = grid->getFirst();
    const Vector2 corner = grid->scroll->view().min();
    EXPECT_EQ(first->get<NumberCell>()->number, 6);
    EXPECT_EQ(Rect::of(*grid->getFirst()).min().x, corner.x);
    EXPECT_EQ(Rect::of(*grid->Objs()[1]).min().y, corner.y);
}

TEST(SmartGrid, SaysWhenThereIsNothing) {
    Bag bag("    nothing empty\n", "    cell: NumberCell, Image\n    empty: Label\n");
    const auto isShown = [&] { return bag.grid->nothing->activeSelf(); };
    bag.grid->SetData<NumberCell>(numbers(25));
    EXPECT_FALSE(isShown());
    bag.grid->Clear();
    EXPECT_TRUE(isShown());
    EXPECT_EQ(bag.grid->getSize().y, 0) << "nothing to scroll";
    EXPECT_EQ(bag.seen(), std::vector<int32_t>());
    EXPECT_EQ(bag.grid->getFirstActivated(), nullptr);
    // The cells must come back after Clear even if the last argument is false.
    bag.grid->SetData<NumberCell>(numbers(5), {}, false);
    EXPECT_EQ(bag.seen(), numbers(5));
}

// All grids of a kind share the first, and the second is their window.
struct EmptyCells : SmartGrid::IEmptySetter {
    // Writes 0 rather than the -1 a cell starts with, so a test can tell that this has run.
    void SetEmpty(SceneObject& obj) override { obj.get<NumberCell>()->number = 0; }
};
class Search : public Component, public SmartGrid::IEmptyChecker {
public:
    bool isEmpty() override { return false; }
};

TEST(SmartGrid, ShowsPlacesWithoutData) {
    Bag bag("    nothing empty\n", "    cell: NumberCell, Image\n    empty: Label\n");
    bag.grid->SetEmptySetter(std::make_shared<EmptyCells>());
    bag.grid->SetEmptyChecker(bag.engine.canvas()->add<Search>());
    bag.grid->SetData<NumberCell>(numbers(2, 7));
    // Two numbers come from the data, and the other ten of the twelve visible places go to the
    // setter.
    EXPECT_EQ(bag.seen(), (std::vector<int32_t>{7, 8, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}));
    bag.grid->Clear();
    // Twelve zeros, not the number 12. The label stays hidden because the checker says that the
    // window is not empty.
    EXPECT_EQ(bag.seen(), std::vector<int32_t>(12));
    EXPECT_FALSE(bag.grid->nothing->activeSelf());
}

TEST(SmartGrid, KeepsItsHeadingFirst) {
    Bag bag("    title heading\n", "    heading: Label\n    cell: NumberCell, Image\n");
    bag.engine.frames(1); // without data
    EXPECT_EQ(Rect::of(*bag.grid->title).max().y, bag.view().view().max().y);
    bag.grid->SetData<NumberCell>(numbers(100));
    // These are steps of whole rows, so a row begins exactly where the heading leaves room and the
    // gap of 10 can be compared without a remainder.
    for (const float way : {0.0f, 100.0f, -50.0f}) {
        bag.scrollBy(way);
        const Rect& heading = Rect::of(*bag.grid->title);
        EXPECT_EQ(heading.max().y, bag.view().view().max().y);
        // Four cells and three gaps: 4 x 40 + 3 x 10.
        EXPECT_EQ(heading.size().x, 190);
        EXPECT_EQ(Rect::of(*bag.grid->getFirst()).max().y, heading.min().y - 10);
    }
}

TEST(SmartGrid, SizesItsScrollView) {
    // The 0 sets no limit to the width, which stays at 200. The height follows the rows: two need
    // 90, while twenty would need 990 and are held at 300.
    Bag bag("    controlScrollSize true\n    scrollMaxSize 0 300\n");
    bag.grid->SetData<NumberCell>(numbers(8));
    EXPECT_EQ(Rect::of(*bag.view().object()).size(), Vector2(200, 90));
    bag.grid->SetData<NumberCell>(numbers(80));
    EXPECT_EQ(Rect::of(*bag.view().object()).size(), Vector2(200, 300));
    EXPECT_EQ(bag.seen(), numbers(24));
}

TEST(SmartGrid, FiltersAndSortsAList) {
    Bag bag;
    using Source = SmartGrid::FilteredDataProvider<int32_t, NumberCell>;
    const auto source = std::make_shared<Source>(
        numbers(10), [](const int32_t& data, NumberCell& cell, bool) { cell.number = data; });
    // Of 0 to 9 the filter leaves 0, 3, 6 and 9, and std::greater puts the largest first.
    source->SetFilter([](int32_t each) { return each % 3 == 0; }, std::greater());
    bag.grid->SetData(source, true);
    EXPECT_EQ(bag.seen(), (std::vector<int32_t>{9, 6, 3, 0}));
}

TEST(SmartGridItem, TellsWhichCellWasClicked) {
    Bag bag;
    std::vector<int32_t> clicked;
    bag.grid->SetData3([] { return 100; },
                       [&](int32_t idx, SceneObject& obj, bool) {
                           SmartGridItem::Set(obj, idx, [&](int32_t each) { clicked.push_back(each); });
                       });
    bag.engine.frames(1);
    bag.engine.click(bag.grid->Objs()[1]);
    // Two rows have gone, so the second cell stands for 9. The click must report the index of the
    // latest filling, not that of the first.
    bag.scrollBy(100);
    bag.engine.click(bag.grid->Objs()[1]);
    EXPECT_EQ(clicked, (std::vector<int32_t>{1, 9}));
}

using Texts = std::vector<std::string>;

// Records taps by text. Each cell passes 0 as its index, so only the text copied into its function
// tells which data was tapped.
class TextList : public Bag {
public:
    TextList() : Bag("", "    cell: Label\n") {}
    Texts tapped;
    void fill(const Texts& data) {
        grid->SetData<Label>(data, [this](const std::string& text, Label& cell) {
            cell.setText(text);
            SmartGridItem::Set(*cell.object(), 0, [this, text](int32_t) { tapped.push_back(text); });
        });
    }
};

// New mail may come while a finger is on the uppermost one.
TEST(SmartGrid, TakesTapsForWhatWasPressed) {
    TextList bag;
    const auto show = [&](const Texts& data) {
        bag.fill(data);
        bag.engine.frames(1);
    };
    // Presses the second cell, changes the data under the finger and lets go. The exchange returns
    // the taps and empties the list for the next case.
    const auto tapDuring = [&](const Texts& before, const Texts& after) {
        show(before);
        Pointer::press(Rect::of(*bag.grid->Objs()[1]).center());
        show(after);
        Pointer::release();
        return std::exchange(bag.tapped, {});
    };
    EXPECT_EQ(tapDuring({"Ann", "Bob"}, {"Ann", "Bob", "Eve"}), Texts{"Bob"});
    EXPECT_EQ(tapDuring({"Ann", "Bob"}, {"Eve", "Ann", "Bob"}), Texts());
    EXPECT_EQ(tapDuring({"Ann", "Bob"}, {"Ann"}), Texts());
    // Here the pressed 11 has moved on to the third cell, whereas in the next case neither old
    // text is found in the new data. Changed digits alone therefore do not decide whether a tap
    // counts.
    EXPECT_EQ(tapDuring({"10", "11"}, {"9", "10", "11"}), Texts());
    EXPECT_EQ(tapDuring({"3:05", "2:10"}, {"3:04", "2:09"}), Texts{"2:09"}) << "the time goes on";
}

// Runs the work within a later frame instead of between two. The function is taken by value so
// that it lives in the coroutine; a reference to the caller's temporary would be dead by the time
// it is called.
static Routine doInFrame(std::function<void()> work) {
    co_await nextFrame();
    work();
}

// It may also come while the finger is on its way.
TEST(SmartGrid, TakesNoTapForWhatHasJustComeThereByItself) {
    TextList bag;
    const auto tapAfter = [&](const Texts& before, const Texts& after, float seconds) {
        bag.fill(before);
        // Lets the first filling grow old, so that only the second can count as a recent change.
        bag.engine.wait(2);
        bag.grid->start(doInFrame([&] { bag.fill(after); }));
        bag.engine.wait(seconds);
        Input::touch(5, Rect::of(*bag.grid->Objs()[1]).center());
        bag.engine.frames(1);
        Input::lift(5);
        bag.engine.frames(1);
        return std::exchange(bag.tapped, {});
    };
    // A tap 0.1 seconds after Ann has moved under the finger is dropped, and after 0.5 seconds it
    // counts for her. Where just the number in a row changes, even the early tap counts.
    EXPECT_EQ(tapAfter({"Ann", "Bob"}, {"Eve", "Ann", "Bob"}, 0.1f), Texts());
    EXPECT_EQ(tapAfter({"Ann", "Bob"}, {"Eve", "Ann", "Bob"}, 0.5f), Texts{"Ann"});
    EXPECT_EQ(tapAfter({"Wolves: 1", "Owls: 1"}, {"Wolves: 1", "Owls: 2"}, 0.1f), Texts{"Owls: 2"});
}

// As in a bag, where each new find moves the others.
TEST(SmartGrid, TakesNoTapForAPictureThatHasJustComeThereByItself) {
    Bag bag("", "    cell: Image\n");
    Texture sword, ring;
    std::vector<Texture*> tapped;
    const auto fill = [&](const std::vector<Texture*>& data) {
        bag.grid->SetData<Image>(data, [&](Texture* const texture, Image& cell) {
            cell.picture = texture;
            // The texture is copied because the parameter is gone when the tap comes, while the
            // list is still the one of the test.
            SmartGridItem::Set(*cell.object(), 0, [&, texture](int32_t) { tapped.push_back(texture); });
        });
    };
    fill({&sword});
    for (const float seconds : {0.1f, 0.5f}) {
        bag.engine.wait(2);
        bag.grid->start(doInFrame([&] { fill({&ring, &sword}); }));
        bag.engine.wait(seconds);
        tap(bag.grid->Objs()[0]->get<Image>());
        // The 0.3 only tells the two rounds apart: nothing may be tapped after 0.1 seconds, and
        // the ring must be after 0.5.
        EXPECT_EQ(std::exchange(tapped, {}).empty(), seconds < 0.3f);
        // Back to the sword alone, so that the ring moves it again in the next round.
        fill({&sword});
    }
}

// The window and its data may go while the grid is still there.
class Stock : public Component, public SmartGrid::IDataProvider {
public:
    int32_t count() const override { return 3; }
    void Set(int32_t idx, SceneObject& obj, bool) override {
        obj.get<NumberCell>()->number = idx;
        // Goes in the middle of the filling, with one of three cells still to come, so the grid
        // has to notice between two calls. It must stay the last statement, since it ends the
        // object it runs in.
        if (idx == 1) object()->destroyNow();
    }
};

TEST(SmartGrid, OutlivesItsData) {
    Bag bag;
    bag.grid->SetData(SceneObject::create("stock")->add<Stock>(), true);
    EXPECT_FALSE(bag.grid->HasData());
    bag.engine.frames(2);
    bag.grid->Refresh(true);
    EXPECT_EQ(bag.seen(), std::vector<int32_t>());
}

TEST(SmartGrid, HoldsRowsWithGridsOfTheirOwn) {
    TestEngine engine;
    Templates::addFile("Ui/SumWindow", R"(
SumWindow: SumWindow
  view: ScrollView, Image
    box width 400 height 200
    content grid
    grid: SmartGrid
      box left 0 right 0 top 0 height 0
      cellSize 400 60
      fixedColumns 1
      row: SumRow, Image
        sum:
          box left 0 width 50 top 0 height 60
        parts: SmartGrid
          box left 50 right 0 top 0 bottom 0
          cellSize 20 20
          spacing 0 0
          cell: NumberCell, Image
)");
    auto* window = Templates::make("Ui/SumWindow", engine.canvas())->get<SumWindow>();
    engine.frames(1);
    const auto rowOf = [&](int32_t idx) {
        window->grid->setPos(idx);
        engine.frames(1);
        return window->grid->getFirst()->get<SumRow>();
    };
    // 20 makes a row with 21 parts, and going back to 2 needs only three. Cells left over from a
    // longer row must be switched off, or the count below would be too high.
    for (const int32_t idx : {0, 3, 20, 2}) {
        const SumRow* row = rowOf(idx);
        EXPECT_EQ(row->sum->text, toText(idx * (idx + 1) / 2));
        int32_t shown = 0;
        for (SceneObject* each : row->parts->Objs()) {
            if (!each->active()) continue;
            EXPECT_EQ(each->get<NumberCell>()->number, shown);
            const Vector2 corner = Rect::of(*each).min() - Rect::of(*row->object()).min();
            // The parts are 400 - 50 = 350 wide, which holds 17 cells of 20. Number 17 thus starts
            // the second line, at 50 and 20 from the lower left corner of the row.
            EXPECT_EQ(corner, Vector2(50 + shown % 17 * 20, 40 - shown / 17 * 20)) << idx;
            ++shown;
        }
        EXPECT_EQ(shown, idx + 1);
    }
}

TEST(SmartGrid, ShowsWidgetsAsTheirOwnFileHasThem) {
    TestEngine engine;
    Templates::addFile("Ui/Widgets/NumberCell",
                       "cell: NumberCell, Image, LayoutElement\n  preferredWidth 90\n  preferredHeight 60\n");
    auto* window = Templates::make<BagWindow>("Ui/Windows/BagWindow", engine.canvas());
    window->grid->SetData<NumberCell>(numbers(20));
    engine.frames(3);
    const auto cells = window->grid->Objs();
    // The size comes from the preferred size in the widget's file, as this test gives the grid
    // none.
    EXPECT_EQ(Rect::of(*cells[1]).size(), Vector2(90, 60));
    EXPECT_EQ(Rect::of(*cells[1]).min().y, Rect::of(*cells[0]).min().y) << "several stand in a line";
}

TEST(SmartGrid, WorksWithoutATemplate) {
    TestEngine engine;
    auto* window = Templates::make<BagWindow>("Ui/Windows/BagWindow", engine.canvas());
    window->grid->SetData2<Label>(
        numbers(100), [](const int32_t& data, Label& label, bool) { label.setText(toText(data)); });
    engine.frames(2);
    const auto cells = window->grid->Objs();
    ASSERT_GT(cells.size(), 3U);
    // 100 labels must not mean 100 cells; the grid fills only about what it shows.
    EXPECT_LT(cells.size(), 40U);
    EXPECT_EQ(cells[2]->get<Label>()->text, "2");
    EXPECT_TRUE(window->grid->scroll->view().contains(Rect::of(*cells[2]).center()));
    EXPECT_EQ(Rect::of(*cells[2]).size().x, window->grid->getSize().x - 16) << "but for its edges";
}

static FriendWindow* makeWindow(TestEngine& engine, const std::string& type) {
    Templates::addFile(
        "Ui/Windows/" + type,
        "window: " + type +
            "\n  view: ScrollView, Image\n    box width 400 height 500\n"
            "    style well\n    grid: SmartGrid\n      box left 0 right 0 top 0 height 0\n      "
            "cellSize 300 60\n");
    // The caller's type may be derived from FriendWindow, so one template text serves both
    // windows.
    return Templates::make<FriendWindow>("Ui/Windows/" + type, engine.canvas());
}

TEST(SmartGrid, ShowsWhatItIsAboutBelowFewRows) {
    TestEngine engine;
    // Set before the window is made, so that its pictures can be found.
    Folders::program = sampleDataDir().parent_path(); // its pictures
    auto* window = makeWindow(engine, "FriendWindow");
    SceneObject& view = *window->grid->object()->parent();
    const auto lowestOf = [&](int32_t rows) {
        window->grid->SetData<NumberCell>(numbers(rows));
        engine.frames(2);
        return Rect::of(*window->grid->Objs()[rows - 1]).min().y;
    };
    const float below = lowestOf(2);
    SceneObject* emblem = view.child("emblem");
    ASSERT_TRUE(emblem && emblem->active());
    EXPECT_LE(Rect::of(*emblem).max().y, below) << "on no row";
    // Nine rows of 60 need at least 540, more than the 500 of the view. The emblem is kept and
    // only switched off, so the pointer from above is still good.
    lowestOf(9);
    EXPECT_FALSE(emblem->active()) << "no room is left";
}

TEST(SmartGrid, HasNoPalePatchBelowRowsWithoutAPicture) {
    TestEngine engine;
    Folders::program = sampleDataDir().parent_path(); // its pictures
    auto* window = makeWindow(engine, "PlainWindow");
    window->grid->SetData<NumberCell>(numbers(1));
    engine.frames(2);
    // One row leaves plenty of room, so lack of space cannot be the reason that there is no
    // emblem.
    EXPECT_FALSE(window->grid->object()->parent()->child("emblem"));
}

} // namespace
} // namespace game
