#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/generic/Enum.h"
#include "data/events/EventDataInfo.h"

namespace game {

// What a hot time raises, the subType of its event. NoCashAcc is for all but accessories that cost money,
// CashAcc for those alone.
GAME_ENUM(HotTimeType, None, Exp, FieldDrop, ItemCombine, ItemStrengthen, PetCombine, VehicleCombine,
          CraftGrade, CraftTier, CraftSocket, FieldGold, PkFieldExp, PkFieldFieldDrop, PkFieldFieldGold,
          ItemStrengthenNoCashAcc, HarvestRateUp, HarvestTimeReduce, FishingTimeReduce, ItemStrengthenCashAcc)

// What the hot times of a moment raise in all: 0.2 stands for 20 % more. Kinds that nothing raises are not
// there.
class HotTimes {
public:
    HotTimes() = default;
    explicit HotTimes(const std::vector<std::shared_ptr<EventDataInfo>>& activeEvents) {
        for (const auto& event : activeEvents) {
            if (event->eventType != EventDataType::Hottime || event->rewards.empty()) continue;
            const auto& unit = event->rewards->front();
            if (unit && unit->rate > 0) rates_[static_cast<HotTimeType>(event->subType)] += unit->rate;
        }
    }

    const std::map<HotTimeType, float>& all() const { return rates_; }
    float of(HotTimeType type) const {
        const auto found = rates_.find(type);
        return found == rates_.end() ? 0 : found->second;
    }
    float ofStrengthening(bool isCashAccessory) const {
        using enum HotTimeType;
        return of(ItemStrengthen) + of(isCashAccessory ? ItemStrengthenCashAcc : ItemStrengthenNoCashAcc);
    }

private:
    std::map<HotTimeType, float> rates_;
};

} // namespace game
