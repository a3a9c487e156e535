/*
 * Shows one destroyed thing and, on confirmation, asks the server to give it back. Set stores the
 * event and the element and triggers the drawing; OnConfirm sends the request and tells the owner
 * through onBringBack.
 */
#include "client/events/bringback/BringBackConfirmWindow.h"

#include "client/assets/text/WithComma.h"
#include "client/events/bringback/BringBackEventHandler.h"
#include "client/inventory/details/ItemAbilityWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(BringBackConfirmWindow, WidgetWindow, icon, label, destroyedTime, itemAbility, remainCount,
         Btn_Confirm)

void BringBackConfirmWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Confirm, [this] { OnConfirm(); });
}

void BringBackConfirmWindow::Set(std::weak_ptr<BringBackEventHandler> eventHandler, BringBackElem elem) {
    eventHandler_ = std::move(eventHandler);
    elem_ = std::move(elem);
    Invalidate();
}

void BringBackConfirmWindow::DoInvalidate() {
    const auto event = eventHandler_.lock();
    // Nothing is drawn before Set has been called or once the event handler is gone.
    if (!event || elem_.GetUid() == 0) return;
    elem_.Set(*icon, label, destroyedTime, itemAbility);
    remainCount->setText(WithComma::Rate(event->used(), event->GetMaxCount(), true));
    offer(Btn_Confirm, true, need(event->hasMore(), "bringback.noticket"));
    WidgetWindow::DoInvalidate();
}

void BringBackConfirmWindow::OnConfirm() {
    NetMsg::BringBack_Execute request;
    request.listKey = elem_.listKey;
    request.uid = elem_.GetUid();
    // The uid is kept from the time of the request, since Set may put another element here before
    // the answer comes.
    const auto done = [this, uid = elem_.GetUid()] {
        if (elem_.GetUid() != uid) return; // he looks at another one by now
        if (object()->active()) Modal::instance()->Close();
        if (onBringBack) onBringBack();
    };
    ask(
        this, request, [done](const NetMsg::BringBack_Execute::Result&) { done(); },
        [done](const ReqError& error) { // without an answer only the list tells whether he has it
            // A timeout counts as done, so that the owner loads the list again. Other errors leave
            // the window open.
            if (error.errType == ReqError::Type::TimeOut) done();
        });
}

} // namespace game
