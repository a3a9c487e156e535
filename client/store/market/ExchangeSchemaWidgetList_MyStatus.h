#pragma once

#include "client/net/GameRequest.h"
#include "client/store/market/ExchangeSchemaWidgetList.h"
#include "messages/exchange/ExchangeOffers.h"

namespace game {

// What the player offers on the market. All of it comes at once.
class ExchangeSchemaWidgetList_MyStatus : public ExchangeSchemaWidgetList {
public:
    using OnWithdrawn = std::function<void(const NetMsg::Exchange_Withdraw::Result&)>;
    using OnCancelled = std::function<void(const NetMsg::Exchange_Cancel::Result&)>;

    // Collects what he has earned; takes goods back. Each handler may be absent.
    void DoWithdraw(uint64_t exchangeUid, OnWithdrawn done = {}, ErrorCallback failed = {});
    void DoCancel(uint64_t exchangeUid, OnCancelled done = {}, ErrorCallback failed = {});

    COMPONENT

protected:
    void DoGetDatas(int32_t page) override;

private:
    template <class Request, class Done>
    void settle(uint64_t id, Done done, ErrorCallback failed);
};

} // namespace game
