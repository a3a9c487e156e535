/*
 * Picks one of the character's four counters, by the kind of support and by whether its source is
 * ItemBuy, and adds the support's value to it without an upper limit.
 */
#include "state/rewards/Expansion.h"

#include "data/rewards/SystemSupport.h"
#include "records/team/TeamTable.h"

namespace game {

void expand(TeamTable& team, const SystemSupport& support) {
    const bool isBought = support.srcTargetType == SystemSupport::SrcType::ItemBuy;
    if (support.curType == SystemSupport::SupportType::ExpandInventory) {
        (isBought ? team.maxInventory : team.purchaseInventory) += support.supportValueInt;
    } else if (support.curType == SystemSupport::SupportType::ExpandWarehouse) {
        (isBought ? team.maxWarehouse : team.purchaseWarehouse) += support.supportValueInt;
    }
}

} // namespace game
