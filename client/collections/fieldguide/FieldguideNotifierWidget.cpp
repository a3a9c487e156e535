/*
 * Decides whether the field guide has a reward to take, for the notifier as a whole and for the
 * badge on each tab. Both ask hasTakable, the notifier for the two types together and the badge
 * for its own.
 */
#include "client/collections/fieldguide/FieldguideNotifierWidget.h"

#include <algorithm>

#include "client/collections/fieldguide/FieldGuideListWidget.h"
#include "client/net/session/Session.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"
#include "state/collections/GuideProgress.h"

namespace game {

AUTHORED(FieldguideNotifierWidget, NotifierWidget, fieldguideType)

// Whether a reward waits in the window, for one entry or for enough of them.
static bool hasTakable(const TeamInfo& mine, FieldGuideType type) {
    const auto* const guide = Data::FieldGuideTable();
    if (!guide) return false;
    // Accepts null, since a week may have no special reward.
    const auto isTakable = [&](const FieldGuideData* entry) {
        return entry && GuideProgress::isTakable(mine, *entry);
    };
    // The special reward is looked at first; the offered entries are gathered just when it can't
    // be taken.
    return isTakable(guide->getSpecialReward(type, mine.getFieldGuideWeeks())) ||
           std::ranges::any_of(FieldGuideListWidget::offered(mine, type), isTakable);
}

static const Notifier FieldguideNotifier(NotifyType::Fieldguide, [](const TeamInfo& mine) {
    return hasTakable(mine, FieldGuideType::Hunt) || hasTakable(mine, FieldGuideType::Acquisition);
});

int32_t FieldguideNotifierWidget::Check() {
    // Without a character the badge stays at 0; otherwise the answer becomes 0 or 1.
    const TeamInfo* const mine = Session::getTeamInfo();
    return mine && hasTakable(*mine, fieldguideType);
}

} // namespace game
