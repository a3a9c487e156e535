/*
 * Turns typed characters, held keys and pointer presses into edits and caret moves of a text
 * field. onKeys runs its steps in a fixed order, each only while the field still exists and is
 * being edited. The steps share the caret and the anchor, whose lower and higher values are the
 * selection; they work out places in UTF-16 units and hand them to select, erase or insert. While
 * an input method has unfinished text, the steps that erase, move, use the clipboard or end the
 * edit are left out.
 */
#include <algorithm>

#include "core/text/Utf16.h"
#include "engine/device/Desktop.h"
#include "engine/device/ScreenKeyboard.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/HeldKeys.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TextPlaces.h"

// What the player does in a text field.
namespace game {

static bool isHeld(Key left, Key right) {
    return Input::isHeld(left) || Input::isHeld(right);
}
bool holdsShift() {
    return isHeld(Key::leftShift, Key::rightShift);
}
bool holdsControl() {
    return isHeld(Key::leftControl, Key::rightControl);
}

// True at the press, then after 0.4 s of holding, then about every 0.04 s. One step is taken off
// instead of starting from zero, which keeps the long wait out of the repeats: at 0.41 it fires
// and leaves 0.37, so 0.03 more bring the next one.
bool repeats(Key key, float& heldFor) {
    constexpr float wait = 0.4f, step = 0.04f;
    if (Input::wentDown(key)) {
        heldFor = 0;
        return true;
    }
    if (!Input::isHeld(key)) return false;
    heldFor += FrameLoop::realDeltaTime();
    if (heldFor < wait) return false;
    heldFor -= step;
    return true;
}

// --- Places ---

int32_t TextInput::beside(int32_t direction) const {
    const std::u16string units = toUtf16(text());
    const auto size = static_cast<int32_t>(units.size());
    int32_t place = std::clamp(caret_ + direction, 0, size);
    // A place never falls between the halves of a pair. With one letter and a pair after it, going
    // right from 1 gives 2, which is the second half, and so goes on to 3; going left from 3 ends
    // at 1.
    if (place > 0 && place < size && isSecondHalf(units[place])) place += direction;
    return place;
}

static bool isOfWord(char16_t unit) {
    // Everything above ASCII counts as part of a word, so accented letters and both halves of a
    // pair stay together. Spaces and ASCII punctuation, the underscore too, divide words.
    return unit > 0x7F || (unit >= '0' && unit <= '9') || (unit >= 'A' && unit <= 'Z') ||
           (unit >= 'a' && unit <= 'z');
}

TextInput::Range TextInput::wordAt(int32_t place) const {
    const std::u16string units = toUtf16(text());
    if (kind == Kind::Password) return {0, static_cast<int32_t>(units.size())}; // it gives none of them away
    // Searches both ways from the place, which must lie within the text. The reverse search begins
    // with the unit before the place: in "ab cd", place 4 gives 3 and 5. Between two units that
    // are of no word the range is empty.
    const auto isOther = [](char16_t unit) { return !isOfWord(unit); };
    const auto end = std::find_if(units.begin() + place, units.end(), isOther);
    const auto begin = std::find_if(units.rend() - place, units.rend(), isOther);
    return {static_cast<int32_t>(units.rend() - begin), static_cast<int32_t>(end - units.begin())};
}

// Passes what divides the words first, then goes to the far end of the word. In "ab, cd", left
// from 4 skips to 2 and gives 0; right from 2 skips to 4 and gives 6. In a password it goes to the
// start or the end of the whole text.
int32_t TextInput::wordBeside(int32_t direction) const {
    const std::u16string units = toUtf16(text());
    int32_t place = caret_;
    if (direction < 0) {
        while (place > 0 && !isOfWord(units[place - 1])) --place;
        return wordAt(place).first;
    }
    while (place < std::ssize(units) && !isOfWord(units[place])) ++place;
    return wordAt(place).second;
}

int32_t TextInput::lineBeside(int32_t direction) const {
    const TextPlaces places(*label);
    const auto [low, high] = places.at(caret_);
    // Aims at the middle of the line above or below, at the caret's x. Since y grows upwards,
    // going down takes one line height off. Beyond the first or last line, nearest stays in that
    // line.
    return places.nearest({low.x, (low.y + high.y) / 2 - static_cast<float>(direction) * (high.y - low.y)});
}

int32_t TextInput::placeAt(Vector2 screenPoint) const {
    if (!label) return caret_;
    const int32_t place = TextPlaces(*label).nearest(Rect::of(*label->object()).toLocal(screenPoint));
    // The label also shows the unfinished text at the caret, so places behind it are too high by
    // its length. With the caret at 3 and two unfinished units, 7 in the label is 5 in the text,
    // and 4 becomes 3.
    return place <= caret_ ? place : std::max(caret_, place - utf16Length(unfinished_));
}

// --- The pointer ---

void TextInput::onPointerDown(PointerEvent& event) {
    if (!editing_) return;
    constexpr double soon = 0.4; // a second press there selects the word
    const int32_t place = placeAt(event.position);
    // Keeps the time of this press and takes out that of the last one. As pressed_ starts at -1, a
    // first press at time 0 is already 1 s away and selects no word.
    const double before = std::exchange(pressed_, FrameLoop::realTime());
    if (place == caret_ && pressed_ - before < soon) {
        const auto [begin, end] = wordAt(place);
        select(begin, end);
    } else {
        select(holdsShift() ? anchor_ : place, place);
    }
}

void TextInput::onDrag(PointerEvent& event) {
    // The anchor stays where the press put it and only the caret follows the pointer.
    if (editing_) select(anchor_, placeAt(event.position));
}

// --- Keys ---

void TextInput::onKeys() {
    if (!interactable) end(End::SwitchedOff);
    using Steps = std::initializer_list<void (TextInput::*)()>;
    const auto take = [this, self = Ref(this)](Steps steps) { // each may end the edit and destroy the field
        for (const auto step : steps) {
            // The reference is asked first, because editing_ can't be read once the field is gone.
            if (self && editing_) (this->*step)();
        }
    };
    take({&TextInput::takeText, &TextInput::takeUnfinished});
    if (unfinished_.empty()) {
        // Ending stands last, so that characters which arrive together with the enter key are in
        // the text before the edit ends.
        take({&TextInput::eraseByKeys, &TextInput::moveByKeys, &TextInput::useClipboard,
              &TextInput::endByKeys});
    } else { // an input method has the keys: they close no window and answer no question
        for (const Key each : {Key::escape, Key::enter}) Input::use(each);
    }
    take({&TextInput::showCaret});
}

void TextInput::takeText() {
    const Ref self = this; // each change may end the edit and destroy the field
    for (int32_t left = ScreenKeyboard::takenBack(); left > 0 && self && editing_; --left) {
        // Read anew in each round, since erasing changes it. A selection goes as one character;
        // without one it is the character before the caret, and at place 0 the range is empty.
        const auto [from, to] = selection();
        erase({from < to ? from : beside(-1), to});
    }
    if (self && editing_ && !Input::text().empty()) insert(Input::text());
}

void TextInput::takeUnfinished() {
    const std::string& unfinished = Input::composition();
    if (unfinished == unfinished_ || kind == Kind::WholeNumber) return;
    unfinished_ = unfinished;
    const auto [from, to] = selection();
    // A selection gives way as soon as composing begins. Without one the text stays as it is and
    // only the label has to follow.
    from < to ? erase({from, to}) : show();
}

void TextInput::eraseByKeys() {
    const Range selected = selection();
    const bool back = repeats(Key::backspace);
    if (!back && !repeats(Key::remove)) return;
    if (selected.first < selected.second) return erase(selected);
    const int32_t direction = back ? -1 : 1;
    // Going back, the other place lies before the caret, so the two are put in order. minmax
    // returns references to values that end with this statement, which is enough because erase
    // takes its range by value.
    erase(std::minmax<int32_t>(caret_, holdsControl() ? wordBeside(direction) : beside(direction)));
}

// The ends of the line that the place is in.
static int32_t lineStart(const std::u16string& units, int32_t place) {
    // Looks from the unit before the place, so a break right at the place still closes this line:
    // in "ab\ncd", 2 gives 0 and 3 gives 3. Place 0 is apart because -1 would search from the end
    // of the text.
    const std::size_t lineBreak = place == 0 ? units.npos : units.rfind('\n', place - 1);
    return lineBreak == units.npos ? 0 : static_cast<int32_t>(lineBreak) + 1;
}
static int32_t lineEnd(const std::u16string& units, int32_t place) {
    // Without a further break, find gives the largest number there is, and min turns it into the
    // end of the text.
    return static_cast<int32_t>(std::min(units.find('\n', place), units.size()));
}

void TextInput::moveByKeys() {
    const auto move = [this](int32_t place) { select(holdsShift() ? anchor_ : place, place); };
    const auto [from, to] = selection();
    const bool leaves = from < to && !holdsShift(); // the selection, at one of its ends
    const auto next = [&, from = from, to = to](int32_t direction) {
        // A plain arrow key only drops the selection: with 1 to 3 selected, left goes to 1 and
        // right to 3, not one character further.
        if (leaves) return direction < 0 ? from : to;
        return holdsControl() ? wordBeside(direction) : beside(direction);
    };
    if (repeats(Key::left)) move(next(-1));
    if (repeats(Key::right)) move(next(1));
    const bool hasLines = label && multiLine;
    if (hasLines && repeats(Key::up)) move(lineBeside(-1));
    if (hasLines && repeats(Key::down)) move(lineBeside(1));
    const std::u16string units = toUtf16(text());
    const bool ofWholeText = holdsControl();
    // Only line breaks in the text count here, so a line that the label wraps is still one line.
    if (Input::wentDown(Key::home)) move(ofWholeText ? 0 : lineStart(units, caret_));
    if (Input::wentDown(Key::end))
        move(ofWholeText ? static_cast<int32_t>(units.size()) : lineEnd(units, caret_));
}

void TextInput::useClipboard() {
    if (!holdsControl()) return;
    if (Input::wentDown(Key::a)) selectAll();
    if (Input::wentDown(Key::v)) return insert(Clipboard::get().text());
    const bool cuts = Input::wentDown(Key::x);
    const Range selected = selection();
    if ((!cuts && !Input::wentDown(Key::c)) || selected.first == selected.second) return;
    // A hidden text can be neither copied nor cut, but pasting into it has been dealt with above.
    if (kind == Kind::Password) return;
    Clipboard::get().setText(selectedText());
    if (cuts) erase(selected);
}

void TextInput::endByKeys() {
    if (Input::wentDown(Key::tab)) return editNext(holdsShift() ? -1 : 1);
    if (Input::wentDown(Key::enter)) {
        Input::use(Key::enter); // it is no answer to a question that has come up
        return multiLine ? insert("\n") : end(End::Enter);
    }
    if (Input::wentDown(Key::escape)) {
        Input::use(Key::escape);
        end(End::Cancelled);
    }
}

// Goes on to the next field, or the one before, of those that a click would reach.
void TextInput::editNext(int32_t direction) {
    std::vector<TextInput*> all = Scenes::all<TextInput>();
    // The field itself has to pass this test too: if it is missing from the list, or alone in it,
    // the key does nothing.
    std::erase_if(
        all, [](const TextInput* each) { return !each->selectable() || !Pointer::reaches(*each->object()); });
    const auto self = std::ranges::find(all, this);
    if (self == all.end() || all.size() < 2) return;
    // Adding the size keeps the remainder from going negative: of three fields, one before the
    // first is (0 - 1 + 3) % 3 = 2, the last.
    const std::ptrdiff_t next = (self - all.begin() + direction + std::ssize(all)) % std::ssize(all);
    const Ref<TextInput> other = all[next];
    other->edit();
    if (other) other->selectAll();
}

bool TextInput::repeats(Key key) {
    return game::repeats(key, heldFor_);
}

} // namespace game
