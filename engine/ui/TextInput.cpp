#include "engine/ui/TextInput.h"

#include <algorithm>

#include "core/text/Utf16.h"
#include "engine/look/PartName.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/RectMask.h"

namespace game {

AUTHORED(TextInput, Control, kind, limit, multiLine, optional(label), optional(placeholder), kept_)
AUTHORED_RECORD(TextInput::Kept, text)

// --- The text ---

static bool isSecondHalf(char16_t unit) {
    return unit >= 0xDC00 && unit < 0xE000;
}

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
        const std::size_t end = limit - isSecondHalf(result[limit]);
        result.resize(end);
    }
    return result;
}

void TextInput::setLoudly(const std::string& newText) {
    const std::string before = text();
    setQuietly(newText);
    if (text() != before) changed(std::string(text()));
}

void TextInput::setQuietly(const std::string& newText) {
    const std::u16string units = allowed(toUtf16(newText));
    kept_.text = toUtf8(units);
    caret_ = std::min(caret_, static_cast<int32_t>(units.size()));
    if (label) label->tags = false; // the player may write what he likes
    if (label) label->wraps = multiLine;
    if (label) label->setText(kind == Kind::Password ? std::string(units.size(), '*') : text());
    if (placeholder) placeholder->object()->setActive(units.empty());
}

// A line that is too long moves along under the caret, and back when the edit ends.
void TextInput::showCaret() {
    if (!label || multiLine) return;
    constexpr float caretWidth = 2;
    Rect& line = Rect::of(*label->object());
    const float room = line.size().x - caretWidth;
    float move = 0;
    if (editing_ && label->preferredWidth() > room) {
        float caret = label->cornerOf(0).x - line.low().x;
        for (const char16_t unit : toUtf16(label->text).substr(0, caret_)) {
            caret += Font::width(label->font, unit, label->letterSize());
        }
        move = std::clamp(moved_, caret - room, caret);
    }
    line.anchoredPosition.x += moved_ - move;
    moved_ = move;
}

void TextInput::setCaret(int32_t place) {
    const std::u16string units = toUtf16(text());
    caret_ = std::clamp(place, 0, static_cast<int32_t>(units.size()));
    if (caret_ < static_cast<int32_t>(units.size()) && isSecondHalf(units[caret_])) --caret_;
}

// --- The edit ---

TextInput* TextInput::focused() {
    const SceneObject* selected = Pointer::selected();
    auto* input = selected ? selected->get<TextInput>() : nullptr;
    return input && input->editing_ ? input : nullptr;
}

void TextInput::onSelect() {
    editing_ = true;
    before_ = text();
    setCaret(utf16Length(text()));
}

void TextInput::onDisable() {
    Control::onDisable();
    end(End::SwitchedOff);
}

void TextInput::end(End reason) {
    if (!std::exchange(editing_, false)) return;
    if (reason == End::Cancelled) setLoudly(before_);
    Pointer::deselect(*object());
    showCaret();
    editEnded(std::string(text()), reason);
}

void TextInput::insert(const std::string& typed) {
    const std::u16string units = toUtf16(text());
    const auto after = std::u16string_view(units).substr(caret_);
    std::u16string added;
    for (const char16_t unit : toUtf16(typed)) {
        if (fits(unit, caret_ + added.size(), after)) added += unit;
    }
    if (limit > 0) { // what stands there stays
        const std::size_t room = std::max<std::ptrdiff_t>(0, limit - std::ptrdiff_t(units.size()));
        if (added.size() > room) added.resize(room - (room > 0 && isSecondHalf(added[room])));
    }
    if (added.empty()) return;
    const auto end = caret_ + static_cast<int32_t>(added.size());
    const std::string whole = toUtf8(std::u16string(units).insert(caret_, added));
    caret_ = end;
    setLoudly(whole);
}

void TextInput::erase(int32_t from, int32_t to) {
    if (from >= to) return;
    const std::u16string units = toUtf16(text());
    caret_ = from;
    setLoudly(toUtf8(std::u16string(units).erase(from, to - from)));
}

int32_t TextInput::beside(int32_t direction) const {
    const std::u16string units = toUtf16(text());
    const auto size = static_cast<int32_t>(units.size());
    int32_t place = std::clamp(caret_ + direction, 0, size);
    if (place > 0 && place < size && isSecondHalf(units[place])) place += direction;
    return place;
}

// A held key acts again after a while.
bool TextInput::repeats(Key key) {
    constexpr float wait = 0.4f, step = 0.04f;
    if (Input::wentDown(key)) {
        heldFor_ = 0;
        return true;
    }
    if (!Input::isHeld(key)) return false;
    heldFor_ += FrameLoop::realDeltaTime();
    if (heldFor_ < wait) return false;
    heldFor_ -= step;
    return true;
}

void TextInput::onKeys() {
    if (!interactable) end(End::SwitchedOff);
    const auto goesOn = [this, self = Ref(this)] { return self && editing_; }; // a handler may end it
    if (goesOn() && !Input::text().empty()) insert(Input::text());
    if (goesOn() && repeats(Key::backspace)) erase(beside(-1), caret_);
    if (goesOn() && repeats(Key::remove)) erase(caret_, beside(1));
    if (goesOn() && repeats(Key::left)) setCaret(beside(-1));
    if (goesOn() && repeats(Key::right)) setCaret(beside(1));
    if (goesOn() && Input::wentDown(Key::home)) setCaret(0);
    if (goesOn() && Input::wentDown(Key::end)) setCaret(utf16Length(text()));
    if (goesOn() && Input::wentDown(Key::enter)) {
        if (multiLine) {
            insert("\n");
        } else {
            end(End::Enter);
        }
    }
    if (goesOn() && Input::wentDown(Key::escape)) end(End::Cancelled);
    if (goesOn()) showCaret();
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
    Label* name = makeLine("placeholder"); // its name, while it is empty
    name->setText(PartName::caption(object()->name));
    name->color.a = 0.4f;
}

} // namespace game
