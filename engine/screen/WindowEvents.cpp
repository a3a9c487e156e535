#include "engine/screen/WindowEvents.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cstring>
#include <optional>
#include <set>
#include <unordered_map>

#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/device/ScreenKeyboard.h"
#include "engine/ui/Presses.h"

namespace game {

static std::optional<Key> keyOf(SDL_Keycode code) {
    static const std::unordered_map<SDL_Keycode, Key> others{{SDLK_UP, Key::up},
                                                             {SDLK_DOWN, Key::down},
                                                             {SDLK_LEFT, Key::left},
                                                             {SDLK_RIGHT, Key::right},
                                                             {SDLK_HOME, Key::home},
                                                             {SDLK_END, Key::end},
                                                             {SDLK_PAGEUP, Key::pageUp},
                                                             {SDLK_PAGEDOWN, Key::pageDown},
                                                             {SDLK_ESCAPE, Key::escape},
                                                             {SDLK_AC_BACK, Key::escape},
                                                             {SDLK_RETURN, Key::enter},
                                                             {SDLK_KP_ENTER, Key::enter},
                                                             {SDLK_KP_0, Key::digit0},
                                                             {SDLK_SPACE, Key::space},
                                                             {SDLK_TAB, Key::tab},
                                                             {SDLK_BACKSPACE, Key::backspace},
                                                             {SDLK_DELETE, Key::remove},
                                                             {SDLK_LSHIFT, Key::leftShift},
                                                             {SDLK_RSHIFT, Key::rightShift},
                                                             {SDLK_LCTRL, Key::leftControl},
                                                             {SDLK_RCTRL, Key::rightControl},
                                                             {SDLK_LALT, Key::leftAlt},
                                                             {SDLK_RALT, Key::rightAlt},
                                                             {SDLK_BACKQUOTE, Key::backQuote},
                                                             {SDLK_LEFTBRACKET, Key::leftBracket},
                                                             {SDLK_RIGHTBRACKET, Key::rightBracket},
                                                             {SDLK_KP_PLUS, Key::keypadPlus},
                                                             {SDLK_KP_MINUS, Key::keypadMinus}};
    const auto after = [](Key first, int place) { return Key(static_cast<int>(first) + place); };
    if (code >= SDLK_a && code <= SDLK_z) return after(Key::a, code - SDLK_a);
    if (code >= SDLK_0 && code <= SDLK_9) return after(Key::digit0, code - SDLK_0);
    if (code >= SDLK_KP_1 && code <= SDLK_KP_9) return after(Key::digit1, code - SDLK_KP_1);
    const auto other = others.find(code);
    return other == others.end() ? std::nullopt : std::optional(other->second);
}

// Tells a key by what is written on it, else by its place: keyboards have other letters than Latin ones, and
// other signs where the digits are. So a key also comes up as the one that went down when the layout changes
// meanwhile.
static std::optional<Key> keyOf(const SDL_Keysym& key) {
    if (const auto written = keyOf(key.sym)) return written;
    const bool isLetter = key.sym > 0x7F && key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    if (isLetter) return keyOf(SDLK_a + (key.scancode - SDL_SCANCODE_A));
    if (key.scancode == SDL_SCANCODE_0) return Key::digit0;
    const bool isDigit = key.scancode >= SDL_SCANCODE_1 && key.scancode <= SDL_SCANCODE_9;
    return isDigit ? keyOf(SDLK_1 + (key.scancode - SDL_SCANCODE_1)) : std::nullopt;
}

static std::optional<Key> buttonOf(uint8_t button) {
    switch (button) {
        case SDL_BUTTON_LEFT:
            return Key::pointer;
        case SDL_BUTTON_RIGHT:
            return Key::rightButton;
        case SDL_BUTTON_MIDDLE:
            return Key::middleButton;
        default:
            return std::nullopt;
    }
}

static void turn(std::optional<Key> key, bool down) {
    if (!key) return;
    if (down) {
        Input::press(*key);
    } else {
        Input::release(*key);
    }
}

// --- What the player writes ---

// Whether a text that has already arrived has this sign in it.
static bool isInNextText(char sign) {
    std::array<SDL_Event, 64> texts;
    const int count = SDL_PeepEvents(texts.data(), texts.size(), SDL_PEEKEVENT, SDL_TEXTINPUT, SDL_TEXTINPUT);
    const auto has = [sign](const SDL_Event& each) { return std::strchr(each.text.text, sign) != nullptr; };
    return std::any_of(texts.begin(), texts.begin() + std::max(count, 0), has);
}

static bool isUpAtOnce(SDL_Keycode key) {
    SDL_Event next;
    return SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) == 1 &&
           next.type == SDL_KEYUP && next.key.keysym.sym == key;
}

// Whether a key that goes down while the player writes does nothing but that. Keyboards on a screen press one
// for each sign of a text, however long, before they tell the text, and one for each sign that it replaces.
static bool onlyWrites(const SDL_Keysym& key) {
    if (!SDL_IsTextInputActive() || (key.mod & KMOD_CTRL)) return false;
    switch (key.sym) {
        case SDLK_RETURN:
            return isInNextText('\n');
        case SDLK_TAB:
            return isInNextText('\t');
        case SDLK_BACKSPACE:
            if (!isUpAtOnce(key.sym)) return false; // one that is held
            ScreenKeyboard::takeBack();
            return true;
        case SDLK_DELETE:
        case SDLK_BACKQUOTE: // it closes the console in whose line he writes
            return false;
        default:
            return key.sym >= SDLK_SPACE && !(key.sym & SDLK_SCANCODE_MASK);
    }
}

// Turns shares of the window, counted from its upper left corner, into a place on the screen.
static Vector2 toScreen(float x, float y) {
    return {x * static_cast<float>(Screen::width()), (1 - y) * static_cast<float>(Screen::height())};
}

// Points of the window are larger than pixels where the desktop enlarges everything.
static void movePointer(SDL_Window* window, int32_t x, int32_t y) {
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    // The middle of the pixel.
    Input::movePointer(toScreen((static_cast<float>(x) + 0.5f) / static_cast<float>(width),
                                (static_cast<float>(y) + 0.5f) / static_cast<float>(height)));
}

// Those that are down, but for whom the window has lost: they may still move, and lift.
static std::set<SDL_FingerID> fingers;

static void readFinger(uint32_t type, const SDL_TouchFingerEvent& finger) {
    if (type == SDL_FINGERDOWN) fingers.insert(finger.fingerId);
    if (!fingers.contains(finger.fingerId)) return;
    if (type != SDL_FINGERUP) return Input::touch(finger.fingerId, toScreen(finger.x, finger.y));
    fingers.erase(finger.fingerId);
    Input::lift(finger.fingerId);
}

static void readWindowEvent(SDL_Window* window, const SDL_WindowEvent& event) {
    int width = 0, height = 0;
    switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            SDL_GL_GetDrawableSize(window, &width, &height);
            return Screen::resize(width, height);
        case SDL_WINDOWEVENT_FOCUS_LOST:
            Presses::letGoAll(); // nobody has lifted a finger
            fingers.clear();
            return Input::releaseAll();
        default:
            return;
    }
}

static void readEvent(SDL_Window* window, const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            return Application::quit();
        case SDL_APP_LOWMEMORY:
            return Application::lowMemory();
        // Phones stop a program that nobody sees. In a minimised window it goes on, and heroes fight by
        // themselves.
        case SDL_APP_DIDENTERBACKGROUND:
            return Application::paused(true);
        case SDL_APP_DIDENTERFOREGROUND:
            return Application::paused(false);
        case SDL_WINDOWEVENT:
            return readWindowEvent(window, event.window);
        case SDL_KEYDOWN:
            if (event.key.repeat || onlyWrites(event.key.keysym)) return;
            return turn(keyOf(event.key.keysym), true);
        case SDL_KEYUP:
            return turn(keyOf(event.key.keysym), false);
        case SDL_TEXTINPUT:
            return Input::type(event.text.text);
        case SDL_TEXTEDITING:
            return Input::compose(event.edit.text);
        case SDL_TEXTEDITING_EXT: // a long one
            Input::compose(event.editExt.text);
            return SDL_free(event.editExt.text);
        case SDL_MOUSEMOTION:
            return movePointer(window, event.motion.x, event.motion.y);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            movePointer(window, event.button.x, event.button.y);
            return turn(buttonOf(event.button.button), event.type == SDL_MOUSEBUTTONDOWN);
        case SDL_MOUSEWHEEL:
            return Input::turnWheel(event.wheel.preciseY);
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            return readFinger(event.type, event.tfinger);
        default:
            return;
    }
}

void readWindowEvents(SDL_Window* window) {
    for (SDL_Event event; SDL_PollEvent(&event);) readEvent(window, event);
}

static BatteryStatus statusOf(SDL_PowerState state) {
    switch (state) {
        case SDL_POWERSTATE_ON_BATTERY:
            return BatteryStatus::Discharging;
        case SDL_POWERSTATE_CHARGING:
            return BatteryStatus::Charging;
        case SDL_POWERSTATE_CHARGED:
        case SDL_POWERSTATE_NO_BATTERY:
        case SDL_POWERSTATE_UNKNOWN:
            break;
    }
    return BatteryStatus::Full;
}

void tellBattery(SDL_PowerState state, int percent) {
    Device::batteryStatus = statusOf(state);
    Device::batteryLevel = percent < 0 ? 1 : static_cast<float>(percent) / 100;
}

} // namespace game
