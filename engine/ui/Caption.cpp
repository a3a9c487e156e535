/*
 * Works out text, style and position of an element's caption from its kind and its rectangle,
 * without drawing anything.
 */
#include "engine/ui/Caption.h"

#include <limits>

#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"

namespace game {

RichText Caption::measure(const std::string& text, const Style& style) {
    // Endless room, so the width of the element never breaks the caption into lines.
    constexpr float endless = std::numeric_limits<float>::infinity();
    return Label::read(text,
                       {.size = style && style->size > 0 ? style->size : Label::usualSize, .room = endless});
}

Caption Caption::of(const Graphic& graphic) {
    const auto* label = dynamic_cast<const Label*>(&graphic);
    const auto* image = dynamic_cast<const Image*>(&graphic);
    const bool isList = graphic.object()->get<ScrollView>();
    if (graphic.caption.empty() || (label && label->text.empty())) return {};
    Caption caption;
    caption.style = image && !isList ? image->style : "quiet";
    caption.text = measure(graphic.caption, caption.style);
    const Rect& rect = Rect::of(*graphic.object());
    const Vector2 low = rect.low(), high = rect.high(),
                  free = rect.size() - Vector2(caption.text.width, caption.text.height);
    // Centres the text in height: in an element 40 high, a text of 16 leaves 24 free and starts 12
    // below the upper edge.
    caption.corner = {low.x, high.y - free.y / 2};
    if (isList) {
        // The corner is the text's upper one, so its own height is added to leave 2 between it and
        // the list.
        caption.corner.y = high.y + caption.text.height + 2;
    } else if (!label) {
        if (free.y < -4) return {}; // a thin bar
        caption.corner.x += free.x / 2;
    }
    return caption;
}

} // namespace game
