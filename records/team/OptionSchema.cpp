/*
 * Syncs a character's settings under the names of their members: first the two potion rates, then
 * the eight switches for skills and for what others may do.
 */
#include "records/team/OptionSchema.h"

#include "sync/ISynchronizer.h"

namespace game {

void OptionSchema::doSync(ISynchronizer& s) {
    s.sync("useHpPotionRate", useHpPotionRate);
    s.sync("useMpPotionRate", useMpPotionRate);
    s.sync("autoSkill", autoSkill);
    s.sync("allowWhisper", allowWhisper);
    s.sync("allowFriend", allowFriend);
    s.sync("allowInvite", allowInvite);
    s.sync("allowAdopt", allowAdopt);
    s.sync("allowPropose", allowPropose);
    s.sync("allowProposePopup", allowProposePopup);
    s.sync("allowCheckStat", allowCheckStat);
}

} // namespace game
