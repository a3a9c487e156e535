#pragma once

#include <functional>
#include <string>

#include "engine/ui/Label.h"

namespace game {

// Writes a text into a label, one character after the other.
class TypingEffect : public Component {
public:
    using Callback = std::function<void()>;

    // Writes the text in so many seconds, from an empty label on, whatever it was writing. The callback,
    // which may be absent, comes after the last character.
    static void begin(Label& target, std::string text, float duration, Callback onFinish = {});
    COMPONENT

private:
    Routine type(std::string text, float duration, Callback onFinish);

    Ref<Label> labelText_;
};

} // namespace game
