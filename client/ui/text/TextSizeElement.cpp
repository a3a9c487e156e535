/*
 * Sizes its object from a label: the width is what the label has now, the height what its text
 * prefers.
 */
#include "client/ui/text/TextSizeElement.h"

#include <algorithm>

#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(TextSizeElement, Component, sizedText, baseHeight)

LayoutSize TextSizeElement::layoutWidth() {
    const float width = sizedText ? Rect::of(*sizedText->object()).size().x : 0;
    return {0, width, width};
}

LayoutSize TextSizeElement::layoutHeight() {
    // With the default baseHeight, a label that prefers 40 gives 40, and one of 15 gives 23.
    const float height = std::max(baseHeight, sizedText ? sizedText->preferredHeight() : 0);
    return {baseHeight, height, height};
}

} // namespace game
