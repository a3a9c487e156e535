#pragma once

#include <memory>

#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/windows/Parts.h"

namespace game {

class ExchangeMyStatusWindow;
class ExchangeSearchWindow;
class IBelongItem;
class LabelLocalFormat;

// The market, on which players sell to each other for crystals: what others offer, and the player's own
// offers.
class ExchangeWindow : public WidgetWindow {
public:
    Ref<TabMenu> Tab_Search, Tab_MyStatus;
    Ref<TabMenu> Tab_History; // leads to no page yet; may be absent
    Ref<ExchangeSearchWindow> search;
    Ref<ExchangeMyStatusWindow> myStatus;
    Ref<SceneObject> subscriptionPanel; // where the market is for subscribers only
    Ref<LabelLocalFormat> subscriptionRemainTime;

    // Whether the player may buy and sell there now, and until when, in USec; 0 for ever.
    static bool IsSubscribing(uint32_t& endTime);
    static bool GoToStoreToSubscribe(); // offers it; always true
    static ButtonHandler::Checker needSubscription();

    static bool isClosed(); // by the operators, which a toast tells
    // What a thing is, over all that the window shows.
    static void tell(const std::shared_ptr<IBelongItem>& thing);

    void OnTabChanged();
    void processViewTutorial();

    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    COMPONENT

private:
    void showSubscription();

    TabMenuGroup tabs_;
};

} // namespace game
