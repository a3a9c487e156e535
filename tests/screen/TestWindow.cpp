#include "tests/screen/TestWindow.h"

#include <cstdlib>
#include <filesystem>

#include "client/assets/text/LocalData.h"
#include "client/hud/popups/news/EnterFieldPopUp.h"
#include "client/hud/pushes/IngamePushItem.h"
#include "client/ui/toasts/FadingStrip.h"
#include "core/text/Format.h"
#include "core/tools/FileUtil.h"
#include "data/events/EventDataInfo.h"
#include "engine/device/Screen.h"
#include "engine/objects/Scenes.h"
#include "tests/screen/LookCheck.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestDisplay.h"

// Graphics drivers keep some memory to the end.
extern "C" const char* __asan_default_options() {
    return "detect_leaks=0";
}

namespace game {

// What would be heard goes into this file.
static const std::filesystem::path& soundFile() {
    static const TempFolder folder;
    static const std::filesystem::path file = folder.path / "heard.wav";
    return file;
}

TestWindow::TestWindow(TestEngine& engine) : engine(engine) {
    TestDisplay::use();
    const auto settings = soundFile().parent_path() / "settings";
    FileUtil::writeText(settings, "[general]\ndrivers = wave\nsample-type = int16\n[wave]\nfile = " +
                                      soundFile().string() + "\n");
    setenv("ALSOFT_CONF", settings.c_str(), 1);
    // OpenGL in software draws in this thread: a thread of its own would still use what tells the end of a
    // picture when that is already freed, which broke the heap once in some hundred runs.
    setenv("LP_NUM_THREADS", "0", 0);
    if (std::getenv("DISPLAY")) Window::open("test");
    EventDataInfo::LocalizedStringParser = [](const Text& text) {
        return Text(LocalData::ParseLocalizedString(text));
    };
}
TestWindow::~TestWindow() {
    EventDataInfo::LocalizedStringParser = nullptr;
    Window::close();
}

void TestWindow::show(int frames) {
    for (; frames > 0; --frames) FrameLoop::step(1 / 30.0f);
}

std::vector<uint8_t> TestWindow::listen() {
    for (int i = 0; i < 20; ++i) {
        show(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    Window::close();
    return FileUtil::readBytes(soundFile());
}

Picture TestWindow::take(const std::string& name) {
    const Picture picture = Window::picture();
    const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "pictures";
    std::filesystem::create_directories(folder);
    const std::vector<uint8_t> png = picture.toPng();
    FileUtil::writeText(folder / (name + ".png"), {reinterpret_cast<const char*>(png.data()), png.size()});
    return picture;
}

// News that come up over everything and go by themselves.
static bool isNewsShown() {
    return Scenes::find<FadingStrip>() || Scenes::find<IngamePushItem>() || Scenes::find<EnterFieldPopUp>();
}

// Looks for faults on a screen of that size. A picture is kept where something is wrong, or on request.
void TestWindow::check(const std::string& name, int32_t width, int32_t height, bool keeps) {
    const int32_t before[] = {Screen::width(), Screen::height()};
    if (width != before[0]) Screen::resize(width, height);
    engine.frames(2); // the first one places the layouts
    auto faults = findLookFaults();
    if (!faults.empty() && isNewsShown()) { // they may lie over what is looked at
        TestEngine::until([] { return !isNewsShown(); }, 10);
        faults = findLookFaults();
    }
    EXPECT_EQ(faults, std::vector<std::string>()) << name << " on " << width << " x " << height;
    if (keeps || (!faults.empty() && width != before[0])) take(format("{0}-{1}x{2}", name, width, height));
    if (width == before[0]) return;
    Screen::resize(before[0], before[1]);
    engine.frames(2);
}

Picture TestWindow::look(const std::string& name) {
    check(name, Screen::width(), Screen::height(), false);
    Picture picture = take(name);
    const Color first = picture.pixel(0, 0);
    bool plain = true;
    for (int32_t y = 0; y < picture.height(); ++y) {
        for (int32_t x = 0; x < picture.width(); ++x) plain = plain && picture.pixel(x, y) == first;
    }
    EXPECT_FALSE(plain) << name << " is empty";
    check(name, 2340, 1080, false);
    EXPECT_EQ(log.lines(), std::vector<std::string>());
    return picture;
}

Picture TestWindow::lookUprightToo(const std::string& name) {
    check(name, 720, 1280, true);
    return look(name);
}

} // namespace game
