/*
 * Types a text with a routine that shows a prefix longer by one UTF-8 character after each wait. A
 * label keeps a single effect, whose old routine begin stops before it starts the next.
 */
#include "client/ui/text/TypingEffect.h"

#include <algorithm>

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TypingEffect, Component)

void TypingEffect::begin(Label& target, std::string text, float duration, Callback onFinish) {
    SceneObject& object = *target.object();
    auto* effect = object.get<TypingEffect>();
    if (!effect) effect = object.add<TypingEffect>();
    effect->labelText_ = &target;
    effect->setEnabled(true);
    effect->stopRoutines();
    effect->start(effect->type(std::move(text), duration, std::move(onFinish)));
}

static bool beginsCharacter(char byte) {
    return (static_cast<unsigned char>(byte) & 0xC0) != 0x80;
}

Routine TypingEffect::type(std::string text, float duration, Callback onFinish) {
    labelText_->setText("");
    const auto characters = std::ranges::count_if(text, beginsCharacter);
    // Six characters in 3 seconds wait 0.5 each; the 1 avoids a division by zero for an empty
    // text.
    const double interval = duration / static_cast<double>(std::max<int64_t>(characters, 1));
    for (std::size_t end = 1; end <= text.size(); ++end) {
        if (end < text.size() && !beginsCharacter(text[end])) continue;
        labelText_->setText(text.substr(0, end));
        co_await seconds(interval);
    }
    // Comes before the callback, which may call begin again and so enable the effect anew.
    setEnabled(false);
    if (onFinish) onFinish();
}

} // namespace game
