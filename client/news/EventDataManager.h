#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "messages/events/EventDataList.h"

namespace game {

class StoreData;

// The events that run on the server, without those that are its own business.
class EventDataManager : public ModuleBase<EventDataManager> {
public:
    using Events = std::vector<std::shared_ptr<EventDataInfo>>;

    // Null for none, also while the list is on its way.
    const EventDataInfo* getEventData(uint64_t eventId) const;
    // The first one of that kind and number.
    const EventDataInfo* getEventDataInfo(EventDataType type, int32_t checkValue) const;
    // Whether the event that a store's entry opens runs, and the player has not joined it yet.
    bool isAbleContentOpen(const StoreData& storeData) const;

    // Asks for the list, and how far the player is in each. It also does so by itself, once a character has
    // come into the game.
    void reqEventDataList();
    void resetFirstLoad() { requested_ = false; } // another character plays

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void OnBattleStageInit(const FieldData& fieldData) override;

private:
    void onEvents(const NetMsg::GetEventDataList::Result_EventData& part);

    Events events_;
    Events coming_; // of a list whose end has not come yet
    bool requested_ = false;
};

} // namespace game
