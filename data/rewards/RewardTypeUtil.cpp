/*
 * Translates between two enums for points through one table that is searched from either side. A
 * type without a pair becomes None.
 */
#include "data/rewards/RewardTypeUtil.h"

#include <algorithm>

namespace game {

namespace {

struct Pair {
    RewardType point;
    RewardItem::Type entry;
};

// The enums number and order the same points differently, Exp being first in one and next to last
// in the other, so a cast or fixed offset cannot replace the table. Each value stands once in its
// column, which makes a conversion there and back return the start. Cash, Material and Level have
// no partner.
constexpr Pair pairs[] = {{RewardType::Exp, RewardItem::Type::Exp},
                          {RewardType::Gold, RewardItem::Type::Gold},
                          {RewardType::Crystal, RewardItem::Type::Crystal},
                          {RewardType::Mileage, RewardItem::Type::Mileage},
                          {RewardType::Topaz, RewardItem::Type::Topaz},
                          {RewardType::WarpPoint, RewardItem::Type::WarpPoint},
                          {RewardType::ArenaPoint, RewardItem::Type::ArenaPoint},
                          {RewardType::SkyLight, RewardItem::Type::SkyLight}};

} // namespace

RewardItem::Type RewardTypeUtil::Convert(RewardType type) {
    const auto found = std::ranges::find(pairs, type, &Pair::point);
    return found == std::end(pairs) ? RewardItem::Type::None : found->entry;
}

RewardType RewardTypeUtil::Convert(RewardItem::Type type) {
    const auto found = std::ranges::find(pairs, type, &Pair::entry);
    return found == std::end(pairs) ? RewardType::None : found->point;
}

} // namespace game
