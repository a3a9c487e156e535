/*
 * Reacts to the server's message that something has expired, which DoInit subscribes to. onExpired
 * first removes the thing by its id from the character's state and then fires the matching event,
 * so listeners find it already gone.
 */
#include "client/news/PeriodItemManager.h"

#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/ui/windows/WindowManager.h"
#include "state/TeamInfo.h"

namespace game {

constinit Event<> PeriodItemManager::processEndPeriod_Pet;
constinit Event<> PeriodItemManager::processEndPeriod_Vehicle;

Routine PeriodItemManager::DoInit(TaskToken) {
    if (GameClient* const client = GameClient::Instance) {
        client->SubscribePacket(this, &PeriodItemManager::onExpired, true);
    }
    co_return;
}

void PeriodItemManager::onExpired(const NetMsg::PeriodExpireInfoNotify& message) {
    TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    const uint64_t id = message.expiredId;
    switch (message.expireType) {
        case 0:
            // The warehouse is searched only when the inventory did not have the id, and the event
            // is fired only when one of them removed something.
            if (team->inventory.removeItem(id) || team->warehouse.removeItem(id))
                Session::fireInventoryModified();
            break;
        case 1:
            team->removePet(id);
            processEndPeriod_Pet();
            break;
        case 2:
            team->removeVehicle(id);
            processEndPeriod_Vehicle();
            break;
        default:
            break;
    }
    WindowManager::Invalidate(); // any may show it
}

} // namespace game
