/*
 * Gives 1 for content that is not locked and either has a ticket type in its unlock row or is open
 * at the present time of day, and 0 otherwise.
 */
#include "client/news/badges/ContentNotifierWidget.h"

#include "client/net/stores/ContentsUnlockStore.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ContentNotifierWidget, NotifierWidget)

int32_t ContentNotifierWidget::Check() {
    const auto* const unlocks = ContentsUnlockStore::Instance.get();
    // Without the store the content counts as locked.
    if (!unlocks || unlocks->getState(content, true) == ContentLockState::Lock) return 0;
    const ContentsUnlockData* const row = unlocks->getUnlockData(content);
    if (row && row->ticketType != TicketType::None) return 1;
    const auto* const fields = Data::FieldInfoTable();
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    // Reached only when the row is missing or names no ticket type.
    return fields && fields->IsAvailableTimeOfTimedContents(content, seconds, day);
}

} // namespace game
