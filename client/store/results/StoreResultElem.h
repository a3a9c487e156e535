#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "data/items/GradeType.h"
#include "data/rewards/PointElem.h"
#include "data/rewards/RewardItem.h"

namespace game {

class ItemSchema;
class MaterialSchema;
class PetSchema;
class RewardInfo;
class SystemMsgConfig;
class VehicleSchema;

// One thing that a purchase or a draw has given: one of these is there.
struct StoreResultElem {
    std::shared_ptr<VehicleSchema> vehicle;
    std::shared_ptr<PetSchema> pet;
    std::shared_ptr<ItemSchema> item;
    std::shared_ptr<MaterialSchema> material;
    std::shared_ptr<PointElem> point;

    // All of a reward but experience and scrolls.
    static std::vector<StoreResultElem> of(const RewardInfo& reward);

    RewardItem::Type Type() const; // None for materials and points
    uint64_t Id() const;           // 0 for these
    GradeType Grade() const;       // None for these
    // Whether it is so good that all players hear of it.
    bool NeedSystemMsg(const SystemMsgConfig& config) const;
};

} // namespace game
