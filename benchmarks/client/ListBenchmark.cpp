/*
 * Times two kinds of list inside a scrolled window: a grid of equal cells and a chat whose lines
 * differ in height. Each benchmark describes its window as template text, which Screen registers,
 * builds and gives one frame; the benchmark then finds the list in it, fills it and moves the
 * content. The destructor of Screen removes the text and the objects again, so that the next
 * benchmark can register its own under the same name.
 */
#include <benchmark/benchmark.h>

#include <numeric>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/lists/SmartGridEx.h"
#include "core/text/Format.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

// Lists while the player scrolls.
namespace game {
namespace {

// Lives as long as a benchmark.
class Screen {
public:
    explicit Screen(const std::string& text) : canvas_(SceneObject::create("canvas")) {
        canvas_->need<Canvas>();
        Templates::addFile("Ui/List", text);
        view = Templates::make("Ui/List", canvas_)->get<ScrollView>();
        FrameLoop::step(0.01f);
    }
    ~Screen() {
        Templates::removeAddedFiles();
        canvas_->destroyNow();
        FrameLoop::step(0.01f);
    }
    ScrollView* view;

private:
    SceneObject* canvas_;
};

std::vector<int32_t> numbers(int32_t count) {
    std::vector<int32_t> all(count);
    std::iota(all.begin(), all.end(), 0);
    return all;
}

// Scrolls by a line, forth and back, in a window of so many cells in a row and five lines.
void BM_ScrollGridByLine(benchmark::State& state) {
    // The width is the number of columns times the cell's 50, so an argument of 4 gives a window
    // of 200 that holds one row exactly.
    const Screen screen(
        format("view: ScrollView, Image\n  box width {0} height 200\n  content grid\n"
               "  grid: SmartGrid\n    box left 0 right 0 top 0 height 0\n"
               "    cellSize 50 50\n    spacing 0 0\n    fixedColumns {1}\n    cell: Label\n",
               state.range(0) * 50, state.range(0)));
    auto* grid = screen.view->object()->getInTree<SmartGrid>();
    grid->SetData2<Label>(numbers(10'000),
                          [](int32_t data, Label& label, bool) { label.setText(toText(data)); });
    FrameLoop::step(0.01f);
    float way = 50;
    for (auto _ : state) {
        screen.view->moveContent({0, way});
        grid->Refresh(false);
        // Turning back each time keeps the list near its start, however many rounds run.
        way = -way;
    }
    // Reports how many cell objects serve the 10,000 numbers.
    state.counters["cells"] = static_cast<double>(grid->Objs().size());
}
BENCHMARK(BM_ScrollGridByLine)->Arg(4)->Arg(20)->Unit(benchmark::kMicrosecond);

class ChatLine : public Component, public SmartGridEx::ILayoutItem {
public:
    Vector2 getLayoutSize(const std::any& data) override {
        // Heights are 20, 36 or 52: for the number 5, 5 % 3 = 2 and so 20 + 2 * 16 = 52.
        return {300, 20.0f + static_cast<float>(std::any_cast<int32_t>(data) % 3) * 16};
    }
    COMPONENT
};

// What a chat of 1,000 lines costs in each frame, at rest and while it moves.
void BM_CheckChat(benchmark::State& state) {
    const Screen screen(
        "view: ScrollView, Image\n  box width 300 height 400\n  content list\n"
        "  list: SmartGridEx\n    box left 0 right 0 top 0 height 0\n"
        "    fromBottom true\n    spacing 4\n    line: ChatLine, Label\n");
    auto* list = screen.view->object()->getInTree<SmartGridEx>();
    list->SetData<ChatLine>(numbers(1000), [](int32_t, ChatLine&) {});
    FrameLoop::step(0.01f);
    float way = static_cast<float>(state.range(0));
    for (auto _ : state) {
        // With 0 the content is not touched at all, so the check of a resting list is measured
        // alone.
        if (way != 0) screen.view->moveContent({0, way});
        list->onLateFrame();
        way = -way;
    }
}
BENCHMARK(BM_CheckChat)->Arg(0)->Arg(200)->Unit(benchmark::kMicrosecond);

} // namespace
AUTHORED(ChatLine, Component)
} // namespace game
