/*
 * Turns an amount and its maximum into a share from 0 to 1, which moves the gauge and picks the
 * bar's colour. The text shows either both numbers or a percentage.
 */
#include "client/ui/display/Progress.h"

#include <algorithm>

#include "client/ui/helpers/GUIHelper.h"
#include "core/math/MathHelper.h"
#include "engine/templates/Authored.h"
#include "engine/ui/layout/Flow.h"

namespace game {

AUTHORED(Progress, Component, optional(labelText), optional(gauge), colorSettings)
AUTHORED_RECORD(Progress::ColorSetting, rate, color)

static float rateOf(int64_t cur, int64_t max) {
    // A max of 0 counts as full and avoids the division; more than max stays at 1.
    return max == 0 ? 1 : MathHelper::Clamp01(static_cast<float>(cur) / static_cast<float>(max));
}

void Progress::Set(int64_t cur, int64_t max) {
    SetLabel(cur, max);
    show(rateOf(cur, max));
}

void Progress::SetLabel(int64_t cur, int64_t max) {
    GUIHelper::setRate(labelText, cur, max, true);
}

void Progress::SetPercent(int64_t cur, int64_t max) {
    GUIHelper::setPercent(labelText, rateOf(cur, max), -1, true);
    show(rateOf(cur, max));
}

void Progress::show(float rate) {
    GUIHelper::setValue(gauge, rate);
    // The settings must be in rising order: with 0.3 and 1, a share of 0.2 takes the first and 0.5
    // the second. Above the last one the colour stays as it was.
    const auto band =
        std::ranges::find_if(colorSettings, [&](const auto& each) { return each.rate >= rate; });
    if (band == colorSettings.end() || !gauge || !gauge->fill) return;
    if (auto* bar = gauge->fill->object()->getInTree<Graphic>(true)) bar->color = band->color;
}

void Progress::bare() {
    // Adds parts only where there are none, so existing children are kept.
    if (!object()->children().empty()) return;
    Flow::addTo(*object());
    for (const char* part : {"gauge", "labelText"}) SceneObject::create(part, object());
}

} // namespace game
