/*
 * Keeps the count, the shine and the visibility of the timetable button up to date, once at
 * creation and again whenever the battle times change.
 */
#include "client/modes/timetable/BattleStatusBadge.h"

#include "client/news/BattleStatusTimes.h"
#include "client/ui/buttons/ContentLocks.h"
#include "core/text/NumberText.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BattleStatusBadge, Component, countBattleStatus, shinyBattleStatus)

// Listens also while the button is hidden.
void BattleStatusBadge::onCreate() {
    listen(BattleStatusTimes::changed, [this] { show(); });
    show();
}

void BattleStatusBadge::show() {
    const int32_t count = BattleStatusTimes::GetCount();
    // The lock hides the parent, and so the whole button with this badge.
    object()->parent()->setActive(!ContentLocks::get().isLock(ContentLockType::BattleStatusTime, false));
    countBattleStatus->setText(toText(count));
    shinyBattleStatus->setEnabled(count > 0);
}

} // namespace game
