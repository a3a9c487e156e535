/*
 * Shows a web page that a separate program draws. Commands go to that program as lines through
 * tell; its answers are stored in told_ by callbacks, and onFrame takes them out and passes them
 * to hear, which calls the view. Pictures do not travel in the lines: they lie in a file in memory
 * that both sides open, and a line only says that one is ready and how large it is. The player's
 * pointer, wheel and keys become commands too, with places counted from the page's upper left
 * corner.
 */
#include "engine/screen/pages/PageSurface.h"

#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <mutex>
#include <utility>
#include <vector>

#include "core/log/Logger.h"
#include "core/text/HttpUtility.h"
#include "core/text/TextUtil.h"
#include "engine/device/Desktop.h"
#include "engine/device/Folders.h"
#include "engine/device/ScreenKeyboard.h"
#include "engine/device/WebView.h"
#include "engine/loop/Background.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/HeldKeys.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(PageSurface, TextInput)

struct PageSurface::Told {
    std::mutex lock;
    std::vector<std::string> lines;
    bool hasEnded = false;
};

// --- The program ---

std::filesystem::path PageSurface::program() {
    return std::filesystem::read_symlink("/proc/self/exe").replace_filename("WebPage");
}
std::filesystem::path PageSurface::folder() {
    return Folders::data / "webpages";
}

PageSurface* PageSurface::of(const WebView& view) {
    return view.object()->getInTree<PageSurface>(true);
}

// A view has one surface, and a second call returns it. If the program does not start, the new
// object is removed again and the result is null, so a later call can try anew.
PageSurface* PageSurface::on(WebView& view) {
    if (PageSurface* const surface = of(view)) return surface;
    auto* const image = SceneObject::create("page", view.object())->add<RawImage>();
    Rect::of(*image->object()).place("left 0 right 0 top 0 bottom 0");
    auto* const surface = image->object()->add<PageSurface>();
    surface->view_ = &view;
    try {
        surface->startProgram();
    } catch (const std::exception& e) {
        Logger::Error(std::string("Web pages: ") + e.what());
        image->object()->destroyNow();
        return nullptr;
    }
    image->texture = &surface->picture_;
    image->color.a = 0; // until there is a picture
    // Must come after startProgram: without a program tell drops the line, yet size_ would already
    // count it as sent.
    surface->fit();
    surface->edit();
    return surface;
}

void PageSurface::startProgram() {
    // The file has no name in any folder, and the descriptor is closed in programs started from
    // here. The other side therefore opens it by this process's number, as in /proc/1234/fd/17,
    // which works only while file_ stays open.
    file_ = FileDescriptor(memfd_create("page", MFD_CLOEXEC));
    const std::string file = "/proc/" + toText(getpid()) + "/fd/" + toText(file_.get());
    told_ = std::make_shared<Told>();
    // The callbacks hold told_ and not this, since the surface may be destroyed before the program
    // ends.
    program_ = ProcessHelper::runAsync(
        program(), file + " \"" + folder().string() + "\"",
        [told = told_](const std::string& line) {
            const std::lock_guard lock(told->lock);
            told->lines.push_back(line);
        },
        [told = told_] {
            const std::lock_guard lock(told->lock);
            told->hasEnded = true;
        });
}

// It ends with its input, after it has forgotten what it was told to.
void PageSurface::onDestroy() {
    if (!program_) return;
    // The program is let go in the background and not within the frame. From here on program_ is
    // empty, so tell does nothing.
    internal::runInBackground(
        [program = std::shared_ptr(std::move(program_))]() mutable { program.reset(); });
}

// Each command is one line. The text is encoded, because a line break or a blank in it would
// otherwise cut the command; the command itself goes out as it is and must contain no line break.
void PageSurface::tell(std::string_view command, std::string_view text) {
    if (!program_) return;
    std::string line(command);
    if (!text.empty()) line += ' ' + HttpUtility::UrlEncode(text);
    program_->write(line + '\n');
}

// --- In each frame ---

void PageSurface::onFrame() {
    std::vector<std::string> lines;
    bool hasEnded = false;
    {
        // Held only for the swap, so the callbacks need not wait while the lines are handled. The
        // end is read under the same lock, so lines that came before it are still heard first.
        const std::lock_guard lock(told_->lock);
        lines.swap(told_->lines);
        hasEnded = told_->hasEnded;
    }
    const Ref self = this; // each may close the page
    for (const std::string& line : lines) {
        if (self && view_) hear(line);
    }
    if (!self || !view_) return;
    // The program has ended while the view is still there: this surface goes and the view is
    // loaded again. The view is fetched before destroy, so no member is needed afterwards.
    if (hasEnded) {
        WebView& view = *view_;
        object()->destroy();
        return WebPages::get().WebPages::load(view);
    }
    fit();
    // The exchange stores the new place and returns the last one, so a move is sent only when the
    // pointer has changed its place.
    if (!std::exchange(pointer_, Input::pointer()).Equals(pointer_)) point("move", pointer_);
}

// The page is as wide as its place in the interface, however many pixels that has.
void PageSurface::fit() {
    const Rect& rect = Rect::of(*object());
    const Vector2 pixels = rect.max() - rect.min();
    const auto side = [](float length) {
        return std::clamp(static_cast<int32_t>(std::round(length)), 1, Picture::maxSide);
    };
    // The third number is the scale: 1600 pixels across 800 units of the interface give 2. The
    // width is taken as at least 1, so nothing is divided by zero.
    const std::string size =
        format("size {0} {1} {2}", side(pixels.x), side(pixels.y), pixels.x / std::max(rect.size().x, 1.0f));
    if (std::exchange(size_, size) != size) tell(size);
}

// The first word says what happened and the last is its text or number. Only with three or more
// words is the second a number: "picture 800 600" gives 800 and 600, while in a line of two words
// the second is already the text.
void PageSurface::hear(std::string_view line) {
    const std::vector<std::string_view> words = split(line, ' ');
    const std::string address(words.back());
    int32_t first = 0, second = 0;
    if (words.size() > 2) tryParse(words[1], first);
    if (words[0] == "picture" && tryParse(words.back(), second)) {
        takePicture(first, second);
    } else if (words[0] == "started") {
        view_->pageStarted(address);
    } else if (words[0] == "finished") {
        view_->pageFinished(first, address);
    } else if (words[0] == "failed") {
        view_->pageFailed(first, address);
    } else if (words[0] == "message") {
        view_->messageReceived(address);
    } else if (words[0] == "outside") {
        Browser::get().open(address);
    } else if (words[0] == "closing") {
        view_->closing();
    }
}

// Reads the whole picture from the start of the file. If fewer bytes come, the last picture stays
// and nothing is answered. "seen" is sent only after the bytes have been copied out of the shared
// file.
void PageSurface::takePicture(int32_t width, int32_t height) {
    Picture picture(width, height);
    const auto size = static_cast<ssize_t>(picture.bytes().size());
    if (pread(file_.get(), picture.bytes().data(), picture.bytes().size(), 0) != size) return;
    picture_.setPicture(std::move(picture));
    object()->get<RawImage>()->color.a = 1;
    tell("seen");
}

// --- What the player does ---

void PageSurface::point(std::string_view command, Vector2 screenPoint, std::string_view more) {
    // The interface counts y upwards, the page downwards from its top. With the left side at 100
    // and the top at 700, the point (130, 650) becomes 30 and 50.
    const Rect& rect = Rect::of(*object());
    const Vector2 low = rect.min(), high = rect.max();
    tell(format("{0} {1} {2} {3}", command, screenPoint.x - low.x, high.y - screenPoint.y, more));
}

// A finger moves the page along, or taps.
void PageSurface::onPointerDown(PointerEvent& event) {
    // The move goes first, so that the page has the pointer in place before anything is pressed.
    // For a finger the press waits until it is lifted, as it may still become a drag.
    point("move", event.position);
    if (event.finger == 0) point("press", event.position);
}
void PageSurface::onPointerUp(PointerEvent& event) {
    // A drag has moved the page already and must not click as well. A tap sends press and release
    // together.
    if (event.finger != 0 && event.dragging) return;
    if (event.finger != 0) point("press", event.position);
    point("release", event.position);
}
void PageSurface::onDrag(PointerEvent& event) {
    if (event.finger == 0) return;
    // A notch is the page's height to the power of two thirds: 100 pixels for a height of 1000.
    // Dragging up by 50 then sends half a notch downwards.
    const float notch = std::pow((Rect::of(*object()).max() - Rect::of(*object()).min()).y, 2 / 3.0f);
    onWheel(event, -event.delta.y / notch);
}
void PageSurface::onWheel(PointerEvent& event, float notches) {
    point("wheel", event.position, toText(-notches));
}

void PageSurface::onKeys() {
    // These are the names that X gives its keys, so page up is Prior and page down is Next.
    static constexpr std::pair<Key, const char*> names[] = {{Key::backspace, "BackSpace"},
                                                            {Key::remove, "Delete"},
                                                            {Key::enter, "Return"},
                                                            {Key::tab, "Tab"},
                                                            {Key::left, "Left"},
                                                            {Key::right, "Right"},
                                                            {Key::up, "Up"},
                                                            {Key::down, "Down"},
                                                            {Key::home, "Home"},
                                                            {Key::end, "End"},
                                                            {Key::pageUp, "Prior"},
                                                            {Key::pageDown, "Next"},
                                                            {Key::a, "a"},
                                                            {Key::c, "c"},
                                                            {Key::v, "v"},
                                                            {Key::x, "x"}};
    // Characters that the screen keyboard took back are deleted before the new text is typed, or
    // the deletion would hit the new text.
    for (int32_t left = ScreenKeyboard::takenBack(); left > 0; --left) tell("key BackSpace");
    if (!Input::text().empty()) tell("type", Input::text());
    for (const auto& [key, name] : names) {
        // Without control a letter arrives through Input::text above, and sending its key too
        // would type it twice. With control it goes out as, for example, "key c control".
        if (key <= Key::z && !holdsControl()) continue; // a letter, which is typed
        if (!game::repeats(key, heldFor_)) continue;
        tell(format("key {0}{1}{2}", name, holdsControl() ? " control" : "", holdsShift() ? " shift" : ""));
    }
}

} // namespace game
