#pragma once

#include "client/app/modules/ModuleBase.h"
#include "client/news/events/EventDataInfoList.h"
#include "core/generic/Event.h"
#include "data/events/HotTimes.h"

namespace game {

namespace NetMsg {
class GlobalDropEventList;
}

// The events that raise something for all players. What is static answers at any time: without the module
// nothing is raised.
class GlobalDropManager : public ModuleBase<GlobalDropManager> {
public:
    static Event<> onChanged;

    static const HotTimes& hotTimes();
    bool anyHottime() const { return !hotTimeValues_.all().empty(); }
    bool HasActivated() const { return !events_.GetActivatedList().empty(); } // of any kind

    // --- What is added to a chance of success ---
    static float hotTimeItemCombineRate() { return hotTimes().of(HotTimeType::ItemCombine); }
    static float hotTimePetCombineRate() { return hotTimes().of(HotTimeType::PetCombine); }
    static float hotTimeVehicleCombineRate() { return hotTimes().of(HotTimeType::VehicleCombine); }
    static float GetHotTimeStrengthenRate(bool isCashAccessory) {
        return hotTimes().ofStrengthening(isCashAccessory);
    }

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void onFrame() override;

private:
    void onList(const NetMsg::GlobalDropEventList& news);
    void UpdateHotTimeValues();

    EventDataInfoList events_;
    HotTimes hotTimeValues_;
    uint32_t lastUpdateTime_ = 0; // USec
    int32_t lastHour_ = 0;        // of the game's day
};

} // namespace game
