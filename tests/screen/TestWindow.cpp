#include "tests/screen/TestWindow.h"

#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "core/tools/FileUtil.h"
#include "tests/support/TempFolder.h"

// Graphics drivers keep some memory to the end.
extern "C" const char* __asan_default_options() {
    return "detect_leaks=0";
}

namespace game {

namespace {

// Runs as long as the test program.
class Display {
public:
    Display() {
        int numbers[2];
        if (pipe(numbers) != 0) return;
        server_ = fork();
        if (server_ == 0) {
            const std::string end = std::to_string(numbers[1]);
            close(numbers[0]);
            prctl(PR_SET_PDEATHSIG, SIGTERM); // also when the test program breaks off
            execlp("Xvfb", "Xvfb", "-displayfd", end.c_str(), "-screen", "0", "1280x720x24", "-nolisten",
                   "tcp", nullptr);
            _exit(127);
        }
        close(numbers[1]);
        std::string number;
        for (char digit = 0; read(numbers[0], &digit, 1) == 1 && digit != '\n';) number += digit;
        close(numbers[0]);
        if (!number.empty()) setenv("DISPLAY", (":" + number).c_str(), 1);
    }
    ~Display() {
        if (server_ <= 0) return;
        kill(server_, SIGTERM);
        waitpid(server_, nullptr, 0);
    }

private:
    pid_t server_ = 0;
};

} // namespace

// What would be heard goes into this file.
static const std::filesystem::path& soundFile() {
    static const TempFolder folder;
    static const std::filesystem::path file = folder.path / "heard.wav";
    return file;
}

TestWindow::TestWindow(TestEngine& engine) : engine(engine) {
    static const Display display;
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
