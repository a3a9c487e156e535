#include "tests/screen/TestWindow.h"

#include <cstdlib>
#include <filesystem>

#include "core/tools/FileUtil.h"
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
    setenv("LP_NUM_THREADS", "1", 0); // OpenGL in software: its threads would only wait for each other
    if (std::getenv("DISPLAY")) Window::open("test");
}
TestWindow::~TestWindow() {
    Window::close();
}

std::vector<uint8_t> TestWindow::listen() {
    for (int i = 0; i < 20; ++i) {
        engine.frames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    Window::close();
    return FileUtil::readBytes(soundFile());
}

Picture TestWindow::look(const std::string& name) {
    engine.frames(2); // one places the layouts, the next one draws them
    Picture picture = Window::picture();
    const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "pictures";
    std::filesystem::create_directories(folder);
    const std::vector<uint8_t> png = picture.toPng();
    FileUtil::writeText(folder / (name + ".png"), {reinterpret_cast<const char*>(png.data()), png.size()});
    const Color first = picture.pixel(0, 0);
    bool plain = true;
    for (int32_t y = 0; y < picture.height(); ++y) {
        for (int32_t x = 0; x < picture.width(); ++x) plain = plain && picture.pixel(x, y) == first;
    }
    EXPECT_FALSE(plain) << name << " is empty";
    EXPECT_EQ(log.lines(), std::vector<std::string>());
    return picture;
}

} // namespace game
