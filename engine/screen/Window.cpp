#include "engine/screen/Window.h"

#include <SDL.h>

#include <cstdlib>
#include <memory>
#include <string_view>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "engine/device/Desktop.h"
#include "engine/device/Device.h"
#include "engine/device/FramePicture.h"
#include "engine/device/Screen.h"
#include "engine/loop/FrameLoop.h"
#include "engine/screen/Painter.h"
#include "engine/screen/WindowEvents.h"
#include "engine/screen/WindowSize.h"
#include "engine/screen/pages/WindowPages.h"
#include "engine/screen/sound/Loudspeaker.h"
#include "engine/screen/video/WindowVideos.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/TextInput.h"

namespace game {

namespace {

constexpr int32_t unseenFrameRate = 30; // the game goes on while its window is minimised

// What was copied in any program.
class DesktopClipboard : public Clipboard {
public:
    std::string text() override {
        const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
        return text ? text.get() : "";
    }
    void setText(const std::string& text) override { SDL_SetClipboardText(text.c_str()); }
};

[[noreturn]] void fail(const char* what) {
    throw InvalidOperationException(std::string(what) + ": " + SDL_GetError());
}

std::string textOf(GLenum what) {
    const GLubyte* text = glGetString(what);
    return text ? reinterpret_cast<const char*>(text) : "";
}

class OpenWindow {
public:
    explicit OpenWindow(const std::string& title);
    ~OpenWindow() { WindowSize::keep(window_.get()); }

    void frame();
    Painter& painter() { return *painter_; }
    FrameReader& reader() { return *reader_; }

private:
    // Each ends what it has begun, the last one first.
    struct Video {
        Video();
        ~Video() { SDL_QuitSubSystem(SDL_INIT_VIDEO); }
    } video_;
    std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> window_{nullptr, SDL_DestroyWindow};
    std::unique_ptr<void, void (*)(SDL_GLContext)> context_{nullptr, SDL_GL_DeleteContext};
    std::unique_ptr<Painter> painter_;
    std::unique_ptr<FrameReader> reader_;
    std::unique_ptr<Loudspeaker> loudspeaker_; // none on a silent machine
    DesktopClipboard clipboard_;
    WindowPages pages_;
    WindowVideos videos_;

    bool isSeen() const;
    void playSounds();
    void listenForText();
    void readBattery();
    void rest(int32_t frameRate);

    Ref<const TextInput> written_;
    uint64_t lastFrame_ = 0;   // in milliseconds
    uint64_t nextDevice_ = 0;  // when to look for another one; 0 as long as none was lost
    uint64_t nextBattery_ = 0; // when to look at it again
};

OpenWindow::Video::Video() {
    SDL_SetMainReady();
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // a finger is no mouse
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1"); // the back key is the game's, and does not end it
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("No display");
    // Without one SDL draws for nobody, which is good only for those who ask for it.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if ((driver != "offscreen" && driver != "dummy") || std::getenv("SDL_VIDEODRIVER")) return;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw InvalidOperationException("There is no display for a window");
}

OpenWindow::OpenWindow(const std::string& title) {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8); // for shadows
    const WindowSize size = WindowSize::first();
    const uint32_t state = size.maximized ? SDL_WINDOW_MAXIMIZED : 0;
    window_.reset(SDL_CreateWindow(
        title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.width, size.height,
        SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | state));
    if (!window_) fail("No window");
    context_.reset(SDL_GL_CreateContext(window_.get()));
    if (!context_) fail("No OpenGL 3.3");
    SDL_GL_SetSwapInterval(1);
    Device::graphics = {"OpenGL " + textOf(GL_VERSION), textOf(GL_RENDERER), textOf(GL_VENDOR)};
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window_.get(), &width, &height);
    Screen::resize(width, height);
    painter_ = std::make_unique<Painter>();
    reader_ = std::make_unique<FrameReader>();
    try {
        loudspeaker_ = std::make_unique<Loudspeaker>();
    } catch (const std::exception& e) {
        Logger::Info(std::string("No sound: ") + e.what());
    }
}

void OpenWindow::frame() {
    if (!Window::isWatched) return;
    playSounds();
    if (isSeen()) {
        reader_->fetch();
        painter_->draw(0, Screen::width(), Screen::height(), reader_.get());
        SDL_GL_SwapWindow(window_.get());
        rest(Screen::frameRate);
    } else {
        rest(unseenFrameRate);
    }
    if (Screen::staysOn == bool(SDL_IsScreenSaverEnabled())) {
        Screen::staysOn ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    }
    listenForText();
    readBattery();
    readWindowEvents(window_.get()); // as late as can be: the next frame begins with them
}

bool OpenWindow::isSeen() const {
    return !(SDL_GetWindowFlags(window_.get()) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
}

// A device may be lost and come back, as when the system starts its sound anew.
void OpenWindow::playSounds() {
    constexpr uint64_t pause = 2000;
    if (loudspeaker_ && !loudspeaker_->hasDevice()) {
        loudspeaker_.reset();
        nextDevice_ = SDL_GetTicks64();
    }
    if (!loudspeaker_ && nextDevice_ > 0 && SDL_GetTicks64() >= nextDevice_) {
        nextDevice_ = SDL_GetTicks64() + pause;
        try {
            loudspeaker_ = std::make_unique<Loudspeaker>();
        } catch (const InvalidOperationException&) { // not yet
        }
    }
    if (loudspeaker_) loudspeaker_->play();
}

// Players see it by the minute, and some systems take a while to tell it.
void OpenWindow::readBattery() {
    constexpr uint64_t pause = 60'000;
    if (SDL_GetTicks64() < nextBattery_) return;
    nextBattery_ = SDL_GetTicks64() + pause;
    int percent = -1;
    const SDL_PowerState state = SDL_GetPowerInfo(nullptr, &percent);
    tellBattery(state, percent);
}

// The display gives the pace, unless fewer frames are wanted.
void OpenWindow::rest(int32_t frameRate) {
    if (frameRate > 0) {
        const uint64_t next = lastFrame_ + 1000 / static_cast<uint64_t>(frameRate);
        const uint64_t now = SDL_GetTicks64();
        if (now < next) SDL_Delay(static_cast<uint32_t>(next - now));
    }
    lastFrame_ = SDL_GetTicks64();
}

// Takes text only while the player writes: a phone shows its keyboard then, and others the list of their
// signs, beside the text.
void OpenWindow::listenForText() {
    const TextInput* input = TextInput::focused();
    // What an input method has not finished belongs to the field before.
    const bool isOther = std::exchange(written_, input) != input;
    if ((isOther || !input) && SDL_IsTextInputActive()) SDL_StopTextInput();
    if (!input) return;
    // Whoever puts a keyboard on the screen away wants to see what is below it.
    if (!isOther && !SDL_IsTextInputActive()) return Pointer::select(nullptr);
    const Rect& field = Rect::of(*input->object());
    const Vector2 low = field.min(), high = field.max();
    int width = 0, height = 0; // in points: each may be several pixels wide
    SDL_GetWindowSize(window_.get(), &width, &height);
    const float across = static_cast<float>(width) / static_cast<float>(Screen::width());
    const float down = static_cast<float>(height) / static_cast<float>(Screen::height());
    const float top = static_cast<float>(Screen::height()) - high.y;
    const SDL_Rect place{static_cast<int>(low.x * across), static_cast<int>(top * down),
                         static_cast<int>((high.x - low.x) * across),
                         static_cast<int>((high.y - low.y) * down)};
    SDL_SetTextInputRect(&place);
    if (!SDL_IsTextInputActive()) SDL_StartTextInput();
}

std::unique_ptr<OpenWindow> window;
int drawing = 0;

} // namespace

void Window::open(const std::string& title) {
    if (window) return;
    window = std::make_unique<OpenWindow>(title);
    drawing = FrameLoop::drawing.add([] { window->frame(); });
    Camera::photographer = [](Camera& camera, int32_t width, int32_t height) {
        return window->painter().photograph(camera, width, height);
    };
    Screen::photographer = &Window::picture;
    FramePicture::taker = [](bool withInterface, Answer<Picture> answer) {
        window->reader().want(withInterface, std::move(answer));
    };
}

void Window::close() {
    if (!window) return;
    FrameLoop::drawing.remove(drawing);
    Camera::photographer = nullptr;
    Screen::photographer = nullptr;
    FramePicture::taker = nullptr;
    window.reset();
}

bool Window::isOpen() {
    return window != nullptr;
}

Picture Window::picture() {
    return window ? window->painter().picture(Screen::width(), Screen::height()) : Picture();
}

} // namespace game
