/*
 * Looks up whether a reward type and grade have a rebuy price; without the table nothing has one.
 */
#include "records/team/pets/IRebuyable.h"

#include "data/framework/Data.h"
#include "data/store/RebuyTable.h"

namespace game {

bool IRebuyable::hasPrice(RewardItem::Type type, GradeType grade) {
    const RebuyTable* const prices = Data::GetTable<RebuyTable>();
    return prices && prices->Find(type, grade, 1);
}

} // namespace game
