#pragma once

#include "data/rewards/PointElem.h"

namespace game {

// A price in points of one kind.
class PriceInfo : public PointElem {
public:
    using PointElem::PointElem;
};

} // namespace game
