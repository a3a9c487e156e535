#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/net/Network.h"
#include "client/store/traders/ShopDetailWidget.h"
#include "client/store/traders/ShopWindow.h"
#include "messages/eventshop/EventShop.h"

namespace game {

// One of the goods of a trader who is there for an event.
class EventShopDetailWindow : public ShopDetailWidget {
public:
    BuyItemResultType buyableCount(const StoreData& data, int32_t& available) const override;
    COMPONENT

protected:
    void OnBuy() override;
};

// Somebody who stands in a field for some time only. The server draws what he has, and how much of it; for
// crystals he shows other things. Who talks to him enters his shop there, and leaves it with this window.
class EventShopWindow : public ShopWindow, public Network::IReceiveFilter {
public:
    // --- From the template ---
    Ref<Label> tmp_timeLeft; // until he goes: hours, minutes, seconds
    Ref<Button> m_btnRefresh;
    Ref<PriceWidget> refreshPrice;

    int32_t GetBuyableCount(std::string_view storeId) const; // 0 for what he does not have
    void SetBuyableCount(std::string_view storeId, int32_t count);
    void OnRefresh();
    EventShopDefinition::ShopType ShopType() const;

    void Show(bool show) override; // enters first: it is open once the server has let him in
    bool Close() override;
    void DoInvalidate() override;
    void onCreate() override;
    void onFrame() override;
    void OnMsg(const NetMsgResult& message) override;
    COMPONENT

protected:
    bool FilterError(const LobbyNpc& seller) const override;

private:
    // Where the player is: at most one request says that he comes or goes.
    enum class Visit : uint8_t { Outside, Entering, Inside, Leaving };

    void enter();
    void left();
    void apply(const NetMsg::EventShop_GetStatus::Result& status);
    template <class Message>
    Message toShop() const {
        Message request;
        request.shopType = ShopType();
        request.shopID = getParam<std::string>();
        return request;
    }

    Visit visit_ = Visit::Outside;
    std::string shop_;       // which he has entered last
    int64_t end_ = 0;        // USec
    int64_t shownTime_ = -1; // seconds
    int32_t refreshCount_ = 0;
    std::vector<NetMsg::EventShop_GetStatus::Result::ShopItem> shopItems_;
};

// Tells the player that such a trader has come, or has gone.
class EventShopNews : public ModuleBase<EventShopNews>, public Network::IReceiveFilter {
public:
    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void OnMsg(const NetMsgResult& message) override;
};

} // namespace game
