#pragma once

#include <concepts>

#include "client/events/buttons/MainUIEventButtonGrid.h"
#include "state/events/EventDataHandlerBase.h"

namespace game {

// The handler of an event that has a button beside the battle while it runs. The derived class says what a
// tap opens:
//
//     class BattlePassEventHandler : public WithEventButton<BattlePassEventHandlerBase> {
//     public:
//         void OpenUI() override { WindowManager::open<EventBattlePassWindow>(true, GetEventId()); }
//     };
//     const EventGameManager::Handles<BattlePassEventHandler> pass(EventDataType::BattlePass); // .cpp
//
// templates/Ui/Hud/MainUIEventButtonGrid.txt has a button for each kind.
template <std::derived_from<EventDataHandlerBase> Base>
class WithEventButton : public Base, public MainUIEventButton::IOnClick {
public:
    uint64_t GetEventId() const override { return this->info->eventId; }
    EventDataType GetEventType() const override { return this->info->eventType; }
    uint32_t GetSubType() const override { return this->info->subType; }
    std::string GetTitle() const override { return this->info->GetTitle(); }
    std::string GetButtonImgUrl() const override { return this->info->GetBgUrl(); }

protected:
    void OnEventActivated() override { ShowEventButton(true); }
    void OnEventDeactivated() override { ShowEventButton(false); }
    void OnEventInfoChanged() override { MainUIEventButtonGrid::Renew(); }

private:
    void ShowEventButton(bool show) {
        show ? MainUIEventButtonGrid::Add(this) : MainUIEventButtonGrid::Remove(this);
    }
};

} // namespace game
