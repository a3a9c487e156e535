/*
 * Shows one entry either as pictures of digits or as lines of text, with the sign of an attribute
 * if there is one. Entries are used again, so both ways hide everything first and then switch on
 * what they need. The content is set once; after that setAlpha and updateLocalPosition change only
 * how it fades and where root stands.
 */
#include "client/battle/huds/HUDTextEntry.h"

#include <algorithm>

#include "core/text/NumberText.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(HUDTextEntry, UIFollowTargetHandlerBase, several(4, texts), attr, several(7, numbers), numRoot, root)

constexpr float numWidth = 29; // from digit to digit

void HUDTextEntry::hideAll() {
    attr->object()->setActive(false);
    for (const auto& each : texts) each->object()->setActive(false);
    for (const auto& each : numbers) each->object()->setActive(false);
}

// The ones are in the last image at 0 and every higher digit is 29 further left, so the hundreds
// stand at -58. Both pos and digit must be in range.
void HUDTextEntry::setDigit(std::size_t pos, std::size_t digit, bool isCritical) {
    Image& image = *numbers[numbers.size() - 1 - pos];
    image.picture = (isCritical ? digitSpritesCritical : digitSprites)[digit].get();
    image.object()->setLocalPosition({-numWidth * static_cast<float>(pos), 0, 0});
    image.object()->setActive(true);
}

// Digits that have no room are lost, the highest first.
void HUDTextEntry::showDigits(int32_t val, bool isCritical) {
    // Below zero counts as 0, so there is at least one digit and no minus sign.
    const std::string digits = toText(std::max(val, 0));
    const std::size_t count = std::min(digits.size(), numbers.size());
    for (std::size_t i = 0; i < count; ++i) {
        setDigit(i, static_cast<std::size_t>(digits[digits.size() - 1 - i] - '0'), isCritical);
    }
    const Vector3 at = numRoot->localPosition();
    // Moves the row right by half its width beyond one digit, which centres it: three digits shift
    // by 29 and stand at 29, 0 and -29.
    numRoot->setLocalPosition({numWidth / 2 * static_cast<float>(count - 1), at.y, at.z});
}

void HUDTextEntry::setText(AttributeType attrType, int32_t val, const Color& color, bool isCritical) {
    // The first ordinary digit tells whether there are pictures at all.
    if (!digitSprites[0]) {
        setText(toText(std::max(val, 0)), color);
    } else {
        hideAll();
        showDigits(val, isCritical);
        setColor(color);
    }
    // Comes after both branches, as each of them hides the sign. An attribute without a picture
    // shows none.
    const auto sign = attrSprites.find(attrType);
    if (sign == attrSprites.end()) return;
    attr->picture = sign->second.get();
    attr->object()->setActive(true);
}

void HUDTextEntry::setTexts(const std::vector<Line>& lines) {
    hideAll();
    float y = 0;
    // Lines beyond the number of labels are dropped.
    for (std::size_t i = 0; i < std::min(lines.size(), texts.size()); ++i) {
        Label& label = *texts[i];
        label.setText(lines[i].first);
        label.color = lines[i].second;
        label.object()->setLocalPosition({0, y, 0});
        label.object()->setActive(true);
        y += Rect::of(*label.object()).size().y;
    }
    if (!lines.empty()) color_ = lines[0].second;
}

// Leaves out the sign, whose picture keeps its own colours; setAlpha does include it, so that it
// fades with the rest.
void HUDTextEntry::setColor(const Color& color) {
    color_ = color;
    for (const auto& each : numbers) each->color = color;
    for (const auto& each : texts) each->color = color;
}

// Does not touch color_, so color() still gives the colour as it was set.
void HUDTextEntry::setAlpha(float alpha) {
    attr->color.a = alpha;
    for (const auto& each : numbers) each->color.a = alpha;
    for (const auto& each : texts) each->color.a = alpha;
}

void HUDTextEntry::updateLocalPosition(float offsetY) {
    // With a start of 5, an offset of 40 at a rate of 0.2 and offsetY 0, y is 5 + 8 = 13. Only
    // root moves, so the place of the entry itself stays free for following.
    root->setLocalPosition(
        {xOffsetStart + xOffset * xOffsetRate, yOffsetStart + offsetY + yOffset * yOffsetRate, 0});
    root->setLocalScale(Vector3::one * scaleOffset);
}

} // namespace game
