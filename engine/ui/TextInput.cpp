/*
 * A field that a player writes in. The text is kept in UTF-8, but caret, selection and limit count
 * UTF-16 units, so the methods convert to and fro. insert() and erase() set the caret and pass the
 * new text through setLoudly() to setQuietly(), which filters, limits the selection and shows it.
 * What is still being composed is shown at the caret but belongs to the text only once it is
 * inserted. An edit begins in onSelect() and finishes in end().
 */
#include "engine/ui/TextInput.h"

#include <algorithm>

#include "core/text/Utf16.h"
#include "engine/look/PartName.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/TextPlaces.h"

namespace game {

AUTHORED(TextInput, Control, kind, limit, multiLine, optional(label), optional(placeholder), kept_)
AUTHORED_RECORD(TextInput::Kept, text)

// --- The text ---

bool TextInput::fits(char16_t unit, std::size_t at, std::u16string_view text) const {
    if (unit == '\n') return multiLine;
    if (unit < ' ' || unit == 0x7F) return false;
    if (kind != Kind::WholeNumber) return true;
    return (unit >= '0' && unit <= '9' && !(at == 0 && text.starts_with(u'-'))) || (unit == '-' && at == 0);
}

// What the field takes of a text: no half characters, no more than the limit.
std::u16string TextInput::allowed(std::u16string_view text) const {
    std::u16string result;
    for (const char16_t unit : text) {
        if (fits(unit, result.size(), {})) result += unit;
    }
    if (limit > 0 && result.size() > static_cast<std::size_t>(limit)) {
        // If the first unit beyond the limit is a second half, its first half goes too: with a
        // limit of 5 and a pair at 4 and 5, four units are left.
        const std::size_t end = limit - isSecondHalf(result[limit]);
        result.resize(end);
    }
    return result;
}

void TextInput::setLoudly(const std::string& newText) {
    const std::string before = text();
    setQuietly(newText);
    // Compares what was really taken, so a text that the filter turns back into the old one sends
    // no event.
    if (text() != before) changed(std::string(text()));
}

void TextInput::setQuietly(const std::string& newText) {
    const std::u16string units = allowed(toUtf16(newText));
    kept_.text = toUtf8(units);
    // Must come before show(), which inserts at the caret: a caret beyond the end of a shorter
    // text would make the string throw.
    select(anchor_, caret_);
    show();
}

void TextInput::show() {
    if (placeholder) placeholder->object()->setActive(text().empty() && unfinished_.empty());
    if (!label) return;
    label->tags = false; // the player may write what he likes
    label->wraps = multiLine;
    std::u16string shown = toUtf16(text()).insert(caret_, toUtf16(unfinished_));
    // One star for each unit, not for each character, so that places in the text are places in the
    // label too.
    if (kind == Kind::Password) shown.assign(shown.size(), u'*');
    label->setText(toUtf8(shown));
}

// A line that is too long moves along under the caret, and back when the edit ends.
void TextInput::showCaret() {
    if (!label || multiLine) return;
    constexpr float caretWidth = 2;
    Rect& line = Rect::of(*label->object());
    const float room = line.size().x - caretWidth;
    float move = 0;
    if (editing_ && label->preferredWidth() > room) {
        const float caret = TextPlaces(*label).at(marks().caret).low.x - line.low().x;
        // The smallest move that keeps the caret in sight. With room for 100, a caret at 130 moves
        // the line by 30; back at 50 it stays at 30, and at 10 it becomes 10.
        move = std::clamp(moved_, caret - room, caret);
    }
    // Only the difference is added, so the place the line had by itself comes back when the move
    // returns to 0.
    line.anchoredPosition.x += moved_ - move;
    moved_ = move;
}

// --- What is selected ---

void TextInput::select(int32_t from, int32_t to) {
    const std::u16string units = toUtf16(text());
    const auto whole = [&](int32_t place) { // no half characters
        place = std::clamp(place, 0, static_cast<int32_t>(units.size()));
        return place - (place < std::ssize(units) && isSecondHalf(units[place]));
    };
    anchor_ = whole(from);
    caret_ = whole(to);
    if (!unfinished_.empty()) show(); // it moves along
}

void TextInput::selectAll() {
    select(0, utf16Length(text()));
}

std::string TextInput::selectedText() const {
    const auto [from, to] = selection();
    return toUtf8(toUtf16(text()).substr(from, to - from));
}

// Places in the text as it is shown, with the unfinished part in it: the caret stands behind that
// part.
TextInput::Marks TextInput::marks() const {
    const auto added = static_cast<int32_t>(utf16Length(unfinished_));
    return {selection(), {caret_, caret_ + added}, caret_ + added};
}

// --- The edit ---

TextInput* TextInput::focused() {
    const SceneObject* selected = Pointer::selected();
    auto* input = selected ? selected->get<TextInput>() : nullptr;
    return input && input->editing_ ? input : nullptr;
}

void TextInput::onSelect() {
    editing_ = true;
    // end() goes back to this when the edit is cancelled.
    before_ = text();
    setCaret(utf16Length(text()));
}

void TextInput::onDisable() {
    Control::onDisable();
    end(End::SwitchedOff);
}

void TextInput::end(End reason) {
    // Cleared first, so that a second call, such as from onDisable() after an edit is over, does
    // nothing.
    if (!std::exchange(editing_, false)) return;
    // Taken out before insert(), whose show() would otherwise display it a second time beside the
    // inserted text.
    const std::string unfinished = std::exchange(unfinished_, {});
    Input::endComposition();
    if (reason == End::Cancelled) {
        setLoudly(before_);
    } else if (!unfinished.empty()) { // nobody thinks that it is missing yet
        insert(unfinished);
    }
    show();
    Pointer::deselect(*object());
    showCaret();
    editEnded(std::string(text()), reason);
}

// Writes in place of what is selected.
void TextInput::insert(const std::string& typed) {
    const std::u16string units = toUtf16(text());
    const auto [from, to] = selection();
    const std::u16string before = units.substr(0, from), after = units.substr(to);
    std::u16string added;
    for (char16_t unit : toUtf16(typed)) {
        if (unit == '\n' && !multiLine) unit = ' '; // a pasted text has lines
        if (fits(unit, from + added.size(), after)) added += unit;
    }
    if (limit > 0) { // what stands there stays
        // The new text is cut, not the end of the old one. With a limit of 10, and 4 units before
        // and 3 after, a paste of 5 keeps its first 3.
        const std::size_t room = std::max<std::ptrdiff_t>(0, limit - std::ssize(before) - std::ssize(after));
        if (added.size() > room) added.resize(room - (room > 0 && isSecondHalf(added[room])));
    }
    // If nothing of it is accepted, what is selected is not erased either.
    if (added.empty()) return;
    // Set before the text, so that setQuietly() shows the caret in its new place and listeners
    // find it there.
    caret_ = anchor_ = from + static_cast<int32_t>(added.size());
    setLoudly(toUtf8(before + added + after));
}

// Expects a range in order and within the text. The caret ends up where the range began.
void TextInput::erase(Range range) {
    const auto [from, to] = range;
    if (from == to) return;
    caret_ = anchor_ = from;
    setLoudly(toUtf8(toUtf16(text()).erase(from, to - from)));
}

void TextInput::bare() {
    if (!makeField("field", {200, 38})) return;
    SceneObject& view = makePart("view"); // a long text ends at its edges
    Rect::of(view).place("left 12 right 12 top 4 bottom 4");
    view.add<RectMask>();
    const auto makeLine = [&](const char* name) {
        SceneObject* line = SceneObject::create(name, &view);
        Rect::of(*line).place("left 0 right 0 top 0 bottom 0");
        auto* text = line->add<Label>();
        text->catchesPointer = false;
        text->style = "text";
        text->alignment = {0, multiLine ? 1.0f : 0.5f};
        return text;
    };
    makeLine("label");
    // It lies in the same place as the label, which works because show() switches it off as soon
    // as something is written.
    Label* name = makeLine("placeholder"); // its name, while it is empty
    name->setText(PartName::caption(object()->name));
    name->color.a = 0.4f;
}

} // namespace game
