/*
 * Fits a label's own rectangle to its texts and reports their sizes to the layout groups around
 * it. SetDirty() adds up the preferred sizes of whatever texts() returns and passes each sum
 * through fit(): UILabel takes the wanted size as it is, UILabelWithBodys never goes below the
 * present one. The layout methods answer from the same texts, but only for the directions that are
 * switched on.
 */
#include "client/widgets/labels/UILabel.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "client/assets/text/LabelLocalFormat.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(UILabelBase, Component, optional(header), layout_width, layout_height, setWidth, setHeight)
AUTHORED(UILabel, UILabelBase, optional(text_))
AUTHORED(UILabelWithBodys, UILabelBase, bodys)

// --- Both ---

// Fits the size to the texts: first the width, because the height follows from that.
void UILabelBase::SetDirty() {
    if (!running()) return;
    const auto sum = [this](float (Label::*size)() const) {
        float all = 0;
        for (const Label* const each : texts()) all += (each->*size)();
        return all;
    };
    Rect& rect = Rect::of(*object());
    const Vector2 now = rect.size();
    if (setWidth) rect.setSize({fit(now.x, sum(&Label::preferredWidth)), now.y});
    // The width is read back from the rectangle, since now.x dates from before the step above.
    // now.y still holds, because that step passed it on unchanged.
    if (setHeight) rect.setSize({rect.size().x, fit(now.y, sum(&Label::preferredHeight))});
    object()->touch();
}

void UILabelBase::updateSetTextByCode() {
    // Only the first call walks the texts, so this can stand before each write at little cost.
    if (std::exchange(updateLabelLocalFormat_, true)) return;
    std::vector<Label*> all = texts();
    // The heading may be none, so the loop checks each pointer for null.
    all.push_back(header);
    for (const Label* const each : all) {
        auto* const localiser = each ? each->object()->get<LabelLocalFormat>() : nullptr;
        if (localiser) localiser->textSetByCode = true;
    }
}

// --- One text ---

Label* UILabel::text() const {
    // What the search finds is kept. While it finds none, each call searches again.
    if (!text_) text_ = object()->getInTree<Label>(true);
    return text_;
}
std::vector<Label*> UILabel::texts() const {
    return text() ? std::vector{text()} : std::vector<Label*>();
}
LayoutSize UILabel::layoutWidth() {
    return layout_width && text() ? text()->layoutWidth() : LayoutSize();
}
LayoutSize UILabel::layoutHeight() {
    return layout_height && text() ? text()->layoutHeight() : LayoutSize();
}
int32_t UILabel::layoutPriority() const {
    return text() ? text()->layoutPriority() : 1;
}

// --- Several ---

std::vector<Label*> UILabelWithBodys::texts() const {
    std::vector<Label*> all;
    for (const auto& each : bodys) {
        if (each) all.push_back(each);
    }
    return all;
}

// Adds up the sizes of all texts. The smallest minimum counts for all.
static LayoutSize together(const std::vector<Label*>& texts, LayoutSize (ILayoutElement::*size)()) {
    // Starts at the largest float so that the first text's minimum replaces it. Texts with minimum
    // 5 and 8 and preferred 20 and 30 give minimum 5 and preferred 50.
    LayoutSize all{std::numeric_limits<float>::max(), 0, 0};
    for (Label* const each : texts) {
        const LayoutSize one = (each->*size)();
        all.minimum = std::min(all.minimum, one.minimum);
        all.preferred += one.preferred;
        all.flexible += one.flexible;
    }
    return all;
}
LayoutSize UILabelWithBodys::layoutWidth() {
    return layout_width ? together(texts(), &ILayoutElement::layoutWidth) : LayoutSize();
}
LayoutSize UILabelWithBodys::layoutHeight() {
    return layout_height ? together(texts(), &ILayoutElement::layoutHeight) : LayoutSize();
}
int32_t UILabelWithBodys::layoutPriority() const {
    // Starts at 1, so texts with a lower priority do not pull the result below that.
    int32_t priority = 1;
    for (const Label* const each : texts()) priority = std::max(priority, each->layoutPriority());
    return priority;
}

} // namespace game
