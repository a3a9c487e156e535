// What the server's replies change in the character's stones.
#include "client/net/Replies.h"
#include "client/net/session/BattlePowerUpHelper.h"
#include "client/net/session/Session.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/news/NotifierManager.h"
#include "data/collections/BrekStoneTable.h"
#include "data/framework/Data.h"
#include "messages/tickets/BrekStones.h"
#include "state/collections/Collecting.h"

namespace game {
namespace {

using namespace NetMsg;

void completed(TeamInfo& mine, const BrekStoneComplete& asked, const BrekStoneComplete::Result& reply) {
    // Built before the stones change and destroyed when the function ends, so it spans the whole
    // change. A change made above it would fall outside.
    const BattlePowerUpHelper powerUp;
    const BrekStoneData* const stone = Data::BrekStoneTable()->Get(asked.brekStoneId);
    // The level and the end time come from the reply, the guard from the request. An id that the
    // table does not know changes no stone, but the refreshes below still run.
    if (stone) Collecting::completeStone(mine, *stone, reply.abilityIdx, reply.endTime, asked.useGuard);
    NotifierManager::Notify(NotifyType::BrekStone);
    ShortcutSlotDataMgr::refreshSlotUI();
    Session::fireInventoryModified();
}

void allCompleted(TeamInfo& mine, const AllBrekStoneComplete&, const AllBrekStoneComplete::Result& reply) {
    const BattlePowerUpHelper powerUp;
    for (const auto& each : reply.datas) {
        if (!each) continue;
        // isRemove holds for the whole reply, so one reply either takes stones away or adds them.
        if (reply.isRemove) {
            mine.collection.RemoveCollected(each->brekStoneId);
        } else {
            mine.collection.AddCollected(each->brekStoneId, each->abilityIdx, each->endTime);
        }
    }
    ShortcutSlotDataMgr::refreshSlotUI();
    NotifierManager::Notify(NotifyType::BrekStone);
}

// The handlers are local to this source and are reached only through this object.
const Replies stones(completed, allCompleted);

} // namespace
} // namespace game
