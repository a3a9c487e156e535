/*
 * Times a frame while many windows are open, once with nothing changed and once with a new text in
 * a single label, so that the difference shows what one change costs. Windows builds the
 * surroundings: a session with an empty team, a window manager, and panels that are first added to
 * its root and then opened.
 */
#include <benchmark/benchmark.h>

#include "client/net/session/Session.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/WindowManager.h"
#include "core/text/Format.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"

// 100 open windows of 33 parts each, over one another.
namespace game {
namespace {

class Panel : public WidgetWindow {
public:
    std::vector<Ref<Button>> buttons;
    std::vector<Ref<Label>> labels;
    Ref<SmartGrid> grid;
    Ref<ScrollView> scroll;
    Ref<Slider> gauge;

    void onCreate() override {
        for (const auto& button : buttons) GUIHelper::AddButtonHandler(button, [this] { Close(); });
    }
    // Otherwise opening a panel would close those before it, and the hundred wouldn't be open
    // together.
    bool closeOthers() const override { return false; }
    COMPONENT
};
// 10 buttons, 20 labels, the grid, the scroll view and the gauge make the 33 parts.
AUTHORED(Panel, WidgetWindow, several(10, buttons), several(20, labels), grid, scroll, gauge)

class Windows {
public:
    Windows() {
        Scenes::clear();
        Session::init().teamInfo = std::make_shared<TeamInfo>();
        WidgetWindow* root = Templates::make<WindowManager>("Ui/WindowManager", nullptr)->root;
        for (int i = 0; i < 100; ++i) {
            all.push_back(Templates::make<Panel>("Ui/Windows/Panel", root->object()));
            root->addChildWindow(all.back());
            root->openChildWindow(all.back());
        }
        // Untimed, so that the work of the first frames after opening isn't measured.
        for (int i = 0; i < 3; ++i) FrameLoop::step(0.01f);
    }
    ~Windows() {
        CloseBtn::Clear();
        Session::release();
        Scenes::clear();
        // Lets one frame pass without the windows before the next benchmark builds its own.
        FrameLoop::step(0.01f);
    }

    // Bare pointers to panels that belong to the scene; they must not be used after
    // Scenes::clear().
    std::vector<Panel*> all;
};

void BM_FrameOfUnchangedWindows(benchmark::State& state) {
    const Windows windows;
    for (auto _ : state) FrameLoop::step(0.01f);
}
BENCHMARK(BM_FrameOfUnchangedWindows)->Unit(benchmark::kMicrosecond);

// A clock in one of them.
void BM_FrameOfOneChangedLabel(benchmark::State& state) {
    const Windows windows;
    int second = 0;
    for (auto _ : state) {
        // The number grows each time, so the label gets a text that differs from the last in every
        // frame.
        windows.all[50]->labels[10]->setText(toText(++second));
        FrameLoop::step(0.01f);
    }
}
BENCHMARK(BM_FrameOfOneChangedLabel)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
