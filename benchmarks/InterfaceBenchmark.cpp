/*
 * Times two scrolling lists, a grid that moves by a line in every round and a chat in which
 * nothing changes. Lists owns the canvas and the template for one benchmark: make() builds the
 * list from a text, and the component classes give its cells their parts. Once the data is set,
 * one untimed frame passes before the rounds begin.
 */
#include <benchmark/benchmark.h>

#include <numeric>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/lists/SmartGridEx.h"
#include "core/text/Format.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

// Lists that a player scrolls. What they cost comes on top of a frame's other work.
namespace game {

// Nearly as much as an item in the bag: a picture, a frame and the number of pieces.
class BenchmarkItem : public Component {
public:
    Ref<Image> icon, frame;
    Ref<Label> amount;
    COMPONENT
};
AUTHORED(BenchmarkItem, Component, icon, frame, amount)

class BenchmarkLine : public Component, public SmartGridEx::ILayoutItem {
public:
    Ref<Label> text;
    // Gives lines three heights in turn, 20, 43 and 66, so that the list cannot count on equal
    // ones: number 4 has 4 % 3 = 1 and is 43 high. The data must hold an int32_t, or the cast
    // throws.
    Vector2 getLayoutSize(const std::any& data) override {
        return {300, 20.0f + static_cast<float>(std::any_cast<int32_t>(data) % 3) * 23};
    }
    COMPONENT
};
AUTHORED(BenchmarkLine, Component, text)

namespace {

class Lists {
public:
    Lists() { canvas->need<Canvas>(); }
    ~Lists() {
        canvas->destroyNow();
        Templates::removeAddedFiles();
        FrameLoop::step(0.01f);
    }
    // The text must contain a List, which is looked for in the whole tree because the topmost
    // object is the view around it. The name of the file is fixed, so one Lists serves for one
    // list.
    template <class List>
    List& make(const std::string& text) {
        Templates::addFile("Ui/List", text);
        return *Templates::make("Ui/List", canvas)->getInTree<List>();
    }
    static std::vector<int32_t> numbers(int32_t count) {
        std::vector<int32_t> all(count);
        std::iota(all.begin(), all.end(), 0);
        return all;
    }

    SceneObject* canvas = SceneObject::create("canvas");
};

// A line further in every round, with 20 cells in sight and on their way.
void BM_ScrollGridByALine(benchmark::State& state) {
    Lists lists;
    auto& grid = lists.make<SmartGrid>(R"(
view: ScrollView, Image
  box width 200 height 160
  content grid
  grid: SmartGrid
    box left 0 right 0 top 0 height 0
    cellSize 40 40
    spacing 10 10
    fixedColumns 4
    cell: BenchmarkItem, Image
      icon:
        box left 2 right 2 top 2 bottom 2
      frame:
        box left 0 right 0 top 0 bottom 0
      amount:
        box right 2 width 30 bottom 2 height 12
)");
    grid.SetData2<BenchmarkItem>(Lists::numbers(4'000), [](const int32_t& data, BenchmarkItem& item, bool) {
        item.frame->color = Color(1, 1, static_cast<float>(data % 2));
        item.amount->setText(toText(data));
    });
    FrameLoop::step(0.01f);
    // One line is a cell of 40 and a space of 10. The view of 160 touches four lines when it
    // stands at the top, and one line more makes the 5 * 4 = 20 cells that are checked below.
    float way = 50;
    for (auto _ : state) {
        const float before = grid.GetScrollPos().y;
        grid.Scroll()->moveContent({0, way});
        // At either end the position stays as it was, and the next round goes the other way. With
        // 4,000 / 4 = 1,000 lines such a round without movement is rare.
        if (grid.GetScrollPos().y == before) way = -way;
        grid.Refresh(false);
    }
    if (grid.Objs().size() != 20) state.SkipWithError("not 20 cells");
}
BENCHMARK(BM_ScrollGridByALine)->Unit(benchmark::kMicrosecond);

// What a chat with 1,000 lines costs in each frame in which nothing happens.
void BM_CheckChat(benchmark::State& state) {
    Lists lists;
    auto& chat = lists.make<SmartGridEx>(R"(
view: ScrollView, Image
  box width 300 height 400
  content list
  list: SmartGridEx
    box left 0 right 0 top 0 height 0
    spacing 5
    fromBottom true
    line: BenchmarkLine
      text:
        box left 0 right 0 top 0 bottom 0
)");
    chat.SetData<BenchmarkLine>(
        Lists::numbers(1'000),
        [](const int32_t& data, BenchmarkLine& line) { line.text->setText(toText(data)); }, [](int32_t) {},
        100);
    FrameLoop::step(0.01f);
    // Called directly, so that the rest of a frame's work is not measured.
    for (auto _ : state) chat.onLateFrame();
}
BENCHMARK(BM_CheckChat)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
