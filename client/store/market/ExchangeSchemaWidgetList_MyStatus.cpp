/*
 * Lists the player's own offers and settles them one at a time, by collecting the earnings or
 * taking the goods back. Both actions run through settle, which sends the offer's id. On success
 * the row is removed locally; on failure the list is loaded again from its first page. Either way
 * the caller's handler runs last, if there is one.
 */
#include "client/store/market/ExchangeSchemaWidgetList_MyStatus.h"

#include "client/ui/windows/Window.h"
#include "core/text/TextUtil.h"
#include "messages/base/ServerError.h"

namespace game {

using namespace NetMsg;

AUTHORED(ExchangeSchemaWidgetList_MyStatus, ExchangeSchemaWidgetList)

void ExchangeSchemaWidgetList_MyStatus::DoGetDatas(int32_t) {
    // The page number goes unused, and false tells receive that no further page follows.
    fetch(
        this, Exchange_MyStatus(),
        [this](const Exchange_MyStatus::Result& reply) { receive(reply.exchanges, false); },
        [this](const ReqError&) { fail(); });
}

// Whether the server has given a reason for which there is a text.
static bool isTold(const ReqError& error) {
    return error.serverError && LocalStringMgr::hasString("errormsgs", toLower(error.serverError->msg.get()));
}

// One of the two handlers is always called, since several may be collected one after the other.
template <class Request, class Done>
void ExchangeSchemaWidgetList_MyStatus::settle(uint64_t id, Done done, ErrorCallback failed) {
    constexpr int32_t patience = 15'000; // milliseconds
    Request request;
    request.exchangeUid = id;
    // The answer may arrive after this list is gone, so self is checked, while the windows and the
    // caller's handler are served regardless.
    const auto answered = [self = Ref(this), id, done](const typename Request::Result& reply) {
        if (self) self->removeSchema(id);
        WindowManager::Invalidate();
        if (done) done(reply);
    };
    constexpr bool isCollected = std::same_as<Request, Exchange_Withdraw>;
    const auto refused = [self = Ref(this), failed](const ReqError& error) {
        // A failed collection always shows this toast; a failed cancellation does so only where
        // isTold finds no text.
        if (isCollected || !isTold(error)) Toast::ShowMsg(Toast::Key("exchange.listrefresh"));
        if (self) self->GetFirstPage(); // something has changed there
        if (failed) failed(error);
    };
    NetMsgExtension::RequestWithLock(request, answered, refused, patience);
}

void ExchangeSchemaWidgetList_MyStatus::DoWithdraw(uint64_t exchangeUid, OnWithdrawn done,
                                                   ErrorCallback failed) {
    settle<Exchange_Withdraw>(exchangeUid, std::move(done), std::move(failed));
}
void ExchangeSchemaWidgetList_MyStatus::DoCancel(uint64_t exchangeUid, OnCancelled done,
                                                 ErrorCallback failed) {
    settle<Exchange_Cancel>(exchangeUid, std::move(done), std::move(failed));
}

} // namespace game
