// What opened boxes change in the character's bag.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "messages/inventory/OpenBox.h"

namespace game {
namespace {

using NetMsg::OpenBox;

// The reward comes first: whatever the bag lacks, the player has what was in them.
void opened(TeamInfo& mine, const OpenBox&, const OpenBox::Result& reply) {
    Session::instance()->applyReward(reply.reward.get(), {.showGetItem = false});
    for (const auto& box : *reply.openItemBoxList) {
        if (box) mine.inventory.takeMaterial(box->boxId, box->count);
    }
    Session::fireInventoryModified();
    ShortcutSlotDataMgr::refreshSlotUI();
}

const Replies boxes(opened);

} // namespace
} // namespace game
