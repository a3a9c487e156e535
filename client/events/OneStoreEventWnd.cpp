/*
 * Requests a code from the server and shows the window only when the answer has come, with the
 * code as its text and the button leading to the page from GameParameters.
 */
#include "client/events/OneStoreEventWnd.h"

#include "client/ui/windows/Window.h"
#include "data/parameters/GameParameters.h"
#include "engine/device/Desktop.h"
#include "messages/events/EventRewards.h"

namespace game {

using NetMsg::ApplyOneStoreEvent;

AUTHORED(OneStoreEventWnd, Component, pin, Btn_Apply)

void OneStoreEventWnd::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Apply, [this] { Browser::get().open(url_); });
}

void OneStoreEventWnd::Show() {
    // Stays disabled until the answer has set url_, which is what the button opens.
    GUIHelper::SetInteractable(Btn_Apply, false);
    const auto answered = [self = Ref(this)](const ApplyOneStoreEvent::Result& result) {
        // The window may be gone by the time the answer comes.
        if (!self) return;
        self->object()->setActive(true);
        self->pin->setText(result.pin.get());
        self->url_ = Data::LoadedTable<GameParameters>().OneStoreEventUrl;
        GUIHelper::SetInteractable(self->Btn_Apply, true);
    };
    NetMsgExtension::RequestWithLock(ApplyOneStoreEvent(), answered);
}

} // namespace game
