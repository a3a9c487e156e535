// What the server's replies about mails change in the player's character.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "messages/inventory/OpenBox.h"

namespace game {
namespace {

using NetMsg::OpenSendMailBox;

void parcelSent(TeamInfo& mine, const OpenSendMailBox& asked, const OpenSendMailBox::Result&) {
    mine.inventory.takeMaterial(static_cast<int32_t>(asked.itemType), 1);
    Session::fireInventoryModified();
}

const Replies mails(parcelSent);

} // namespace
} // namespace game
