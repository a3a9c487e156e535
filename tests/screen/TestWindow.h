#pragma once

#include "engine/screen/Window.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {

// A real window over a test's scene, on a display of its own that nobody sees. OpenGL works in software
// there.
class TestWindow {
public:
    TestEngine& engine;
    const LogCapture log{Logger::levelWarning};

    explicit TestWindow(TestEngine& engine);
    ~TestWindow();

    // None when this machine has no display: the test has nothing to look at.
    explicit operator bool() const { return Window::isOpen(); }

    // Frames with all that a display does: it draws them, plays sounds and brings what is typed.
    static void show(int frames);
    // What is seen now, also kept as a file in the folder "pictures" beside the test program. Fails when that
    // is nothing but one colour, when anything was logged, and for what findLookFaults finds here and on a
    // wide phone.
    Picture look(const std::string& name);
    // The same for what also fits a phone that is held upright: another picture shows it there.
    Picture lookUprightToo(const std::string& name);
    // A WAV file of what is heard within a moment. Then the window is closed.
    std::vector<uint8_t> listen();

private:
    Picture take(const std::string& name);
    void check(const std::string& name, int32_t width, int32_t height, bool keeps);
};

} // namespace game
