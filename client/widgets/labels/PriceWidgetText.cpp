/*
 * Places an icon label and a number label side by side within the width of the object. Positions
 * are those of the labels' centres, measured from the middle of the object. The number's width
 * comes from its current text.
 */
#include "client/widgets/labels/PriceWidgetText.h"

#include "client/ui/helpers/EngineHelper.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(PriceWidgetText, Component, icontext, tmp_num, space, align)

void PriceWidgetText::Layout() {
    Rect &icon = Rect::of(*icontext->object()), &number = Rect::of(*tmp_num->object());
    const float iconWidth = icon.size().x, numberWidth = tmp_num->preferredWidth();
    const float gap = static_cast<float>(space), edge = Rect::of(*object()).size().x / 2;
    switch (align) {
        // With a width of 200, an icon of 20, a number of 50 and a space of 5, Left puts the
        // centres at -90 and -50, Right at 35 and 75.
        case Align::Left:
            icon.anchoredPosition.x = iconWidth / 2 - edge;
            number.anchoredPosition.x = iconWidth + gap + numberWidth / 2 - edge;
            break;
        case Align::Center:
            EngineHelper::layoutAandB(icon, number, iconWidth, numberWidth, gap);
            break;
        case Align::Right:
            icon.anchoredPosition.x = edge - numberWidth - gap - iconWidth / 2;
            number.anchoredPosition.x = edge - numberWidth / 2;
            break;
    }
}

} // namespace game
