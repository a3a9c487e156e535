#pragma once

#include <functional>

#include "client/events/cards/EventGameHandlerRandomPick.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

// Before a game of cards: how long it goes on, and how often the player may still play.
class RandomPickStartWidget : public WidgetBase {
public:
    // --- From the template ---
    Ref<Label> eventTitle, eventMessage;
    Ref<Label> RemainPlayCountText, RemainTicketsText, eventStartTime_TMP, eventEndTime_TMP;
    Ref<ItemIconWidget> ticketItemIconWidget;
    Ref<Button> GoToPlayBtn;

    std::function<void()> openPlayWidget; // he has paid

    void SetData(std::shared_ptr<EventGameHandlerRandomPick> game);

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void UpdateTicketInfo();
    void OpenPlayWidget();

    std::shared_ptr<EventGameHandlerRandomPick> game_;
    int32_t chrPlayCount_ = 0, remainTickets_ = 0;
    int32_t day_ = 0;     // the game day to which they belong
    bool inited_ = false; // the server has told these two
};

} // namespace game
