/*
 * Shows each kill as a line of its own that closes by itself. The lines come from a pool made on
 * the first kill.
 */
#include "client/modes/competitions/KillNotices.h"

#include "client/widgets/avatars/AvatarWidget.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(ShowDownSingleKillPopUp, PopUpBase, storm, killer, target)
AUTHORED(KillNotices, Component, duration)

void ShowDownSingleKillPopUp::Set(uint64_t killerUid, uint64_t targetUid) {
    storm->setActive(killerUid == 0);
    killer->object()->setActive(killerUid != 0);
    // For the storm this still passes 0, to an avatar that is already hidden.
    killer->SetFighter(killerUid);
    target->SetFighter(targetUid);
}

void KillNotices::Show(uint64_t killerUid, uint64_t targetUid) {
    if (!notices_)
        notices_.emplace(*Templates::make<ShowDownSingleKillPopUp>("Ui/Widgets/KillNotice", object()));
    notices_->Create([=, this](ShowDownSingleKillPopUp& notice) {
        // Repeated for each notice, so the newest one ends up last.
        notice.object()->toLast();
        notice.Set(killerUid, targetUid);
        notice.Close(duration);
    });
}

} // namespace game
