/*
 * Writes each gain of experience or points into its own line and starts that line's display anew.
 */
#include "client/hud/ExpGainWidget.h"

#include "client/assets/text/WithComma.h"
#include "client/inventory/rewards/RewardEntries.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ExpGainWidget, Component, optional(expLabel), optional(point))

// Shows the line from the beginning again, for its full time.
static void show(Component& line) {
    // Off and on again, since activating a line that is still active would change nothing.
    line.object()->setActive(false);
    line.object()->setActive(true);
}

void ExpGainWidget::AddExp(int64_t exp, float expRate) {
    if (!expLabel) return;
    const std::string rate =
        expRate == 1 ? "" : " <color=#ff0000>(" + GUIHelper::buildPercent(expRate, 0, true) + ")";
    expLabel->setText(WithComma::ConvertWithPrefix("EXP +", exp, rate));
    show(*expLabel);
}

void ExpGainWidget::AddPoint(RewardType type, int64_t pt) {
    // Zero and negative amounts show nothing, so an earlier line simply runs out.
    if (pt <= 0 || !point) return;
    point->Set(type, pt);
    show(*point);
}

} // namespace game
