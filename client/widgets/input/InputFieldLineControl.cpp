/*
 * Keeps a multi-line field within LineLimit in two stages: a break too many is removed as it is
 * typed, and the rest is cut when the edit ends. Other fields get no listeners.
 */
#include "client/widgets/input/InputFieldLineControl.h"

#include <algorithm>

#include "core/text/Utf16.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(InputFieldLineControl, Component, LineLimit)

void InputFieldLineControl::onCreate() {
    field = object()->get<TextInput>();
    if (!field || !field->multiLine) return;
    listen(field->changed, [this](const std::string& text) { onChanged(text); });
    listen(field->editEnded, [this](const std::string& text, TextInput::End) { onEndEdit(text); });
}

// The break that was just typed stands before the caret. More than one too many were pasted.
void InputFieldLineControl::onChanged(const std::string& text) {
    // A limit of 3 allows two breaks, so exactly three means one too many. After the removal the
    // count no longer matches, so a repeated change event stops here.
    if (std::ranges::count(text, '\n') != std::max(LineLimit, 1)) return;
    // The caret counts UTF-16 units, not the bytes of the UTF-8 text.
    std::u16string units = toUtf16(text);
    const int32_t caret = field->caret();
    if (caret < 1 || units[static_cast<std::size_t>(caret - 1)] != u'\n') return;
    units.erase(static_cast<std::size_t>(caret - 1), 1);
    field->setText(toUtf8(units));
    field->setCaret(caret - 1);
}
void InputFieldLineControl::onEndEdit(const std::string& text) {
    std::size_t end = text.find('\n');
    // Moves on to break number LineLimit: with 3, "a\nb\nc\nd" is cut to "a\nb\nc".
    for (int32_t line = 1; line < LineLimit && end != std::string::npos; ++line)
        end = text.find('\n', end + 1);
    if (end != std::string::npos) field->setText(text.substr(0, end));
}

} // namespace game
