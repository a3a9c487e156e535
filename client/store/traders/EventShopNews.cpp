/*
 * Listens to the server's messages from the start of the module and tells the player about event
 * shops that open or close.
 */
#include "client/net/GameClient.h"
#include "client/store/traders/EventShopWindow.h"
#include "client/ui/toasts/Toast.h"
#include "messages/eventshop/EventShopNotices.h"

namespace game {

Routine EventShopNews::DoInit(TaskToken) {
    if (GameClient::Instance) GameClient::Instance->addReceiveFilter(this);
    co_return;
}

void EventShopNews::OnMsg(const NetMsgResult& message) {
    const auto* const opened = dynamic_cast<const NetMsg::EventShop_Create*>(&message);
    // Only shops of this type are announced, whereas the notice below is shown for any shop that
    // goes.
    if (opened && opened->shopType == EventShopDefinition::ShopType::ManagerProduct)
        SplashMessage::ShowMsg(Toast::Key("eventshop.create"));
    if (dynamic_cast<const NetMsg::EventShop_Destroy*>(&message))
        Toast::ShowMsg(Toast::Key("eventshop.destroy"));
}

} // namespace game
