#pragma once

#include "client/app/modules/ModuleBase.h"
#include "core/generic/Event.h"
#include "messages/inventory/TempInventory.h"

namespace game {

// Takes away what was the character's only for a time, once the server says that it is over.
class PeriodItemManager : public ModuleBase<PeriodItemManager> {
public:
    // A pet or vehicle that was lent for a time is gone. Things of the bag tell it by
    // Session::onModifiedInventory.
    static Event<> processEndPeriod_Pet, processEndPeriod_Vehicle;

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}

private:
    void onExpired(const NetMsg::PeriodExpireInfoNotify& message);
};

} // namespace game
