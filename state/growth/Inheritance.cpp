/*
 * Passes a strengthen level from one item to another in three stages: check, draw, settle. The
 * price and the draw read both data rows untested, so suits has to have passed before them. The
 * draw changes just the target's level, and settling does no drawing of its own: it stores the
 * target it is given, so that one must already carry its new level.
 */
#include "state/growth/Inheritance.h"

#include "data/framework/Data.h"
#include "data/growth/ItemInheritTable.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "state/TeamInfo.h"

namespace game {

bool Inheritance::suits(const ItemSchema& source, const ItemSchema& target) {
    const ItemData *const from = source.data(), *const to = target.data();
    // An equal level is refused too: a source at 7 can hand on to a target at 6, but not to one at
    // 7.
    if (!from || !to || target.Id == source.Id || target.strengthen >= source.strengthen) return false;
    if (target.broken() || target.unidentified() || to->isCostume() || to->slot != from->slot) return false;
    // The target's rank lies above the source's by at least 1 and at most the table's limit. With
    // a limit of 2, a source of rank 3 reaches ranks 4 and 5, but neither 3 nor 6.
    return to->rank > from->rank && to->rank <= from->rank + Data::ItemInheritTable()->GetMaxRankUp();
}

int32_t Inheritance::price(const ItemSchema& source, const ItemSchema& target) {
    const ItemData &from = *source.data(), &to = *target.data();
    return Data::ItemInheritTable()->GetPrice(from.rank, from.grade, to.rank, to.grade, source.strengthen);
}

bool Inheritance::isPossible(const TeamInfo& team, const ItemSchema& source, const ItemSchema& target,
                             ItemType ticket) {
    const auto isFree = [&](const ItemSchema& item) {
        return !team.inventory.isEquiped(item.Id) && !item.GetFlag(ItemFlag::Locked, false);
    };
    // Suits looks at the target's condition but not at the source's, which is therefore tested
    // here. It also has to come first because price, further down, needs both data rows.
    if (!suits(source, target) || source.broken() || source.unidentified() || source.noInherit())
        return false;
    return isFree(source) && isFree(target) && Data::ItemUpgradeTable()->IsInheritTicket(ticket) &&
           team.inventory.hasMaterial(static_cast<int32_t>(ticket), 1) &&
           team.hasPoint(RewardType::Topaz, price(source, target));
}

void Inheritance::draw(MersenneTwister& random, const ItemSchema& source, ItemSchema& target,
                       ItemType ticket) {
    const ItemData &from = *source.data(), &to = *target.data();
    target.strengthen = Data::ItemInheritTable()->Inherit(
        from.rank, from.grade, to.rank, to.grade, source.strengthen, target.strengthen, random, true, ticket);
}

void Inheritance::settle(TeamInfo& team, uint64_t source, const ItemSchema& now, ItemType ticket) {
    // With None no ticket is taken, and the rest is done all the same.
    if (ticket != ItemType::None) team.inventory.takeMaterial(static_cast<int32_t>(ticket), 1);
    team.inventory.removeItem(source);
    team.setItem(now);
}

} // namespace game
