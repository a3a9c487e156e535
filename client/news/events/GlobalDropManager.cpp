/*
 * Keeps the list of server-wide events and derives from its active ones the hot time values that
 * the static getters read. The values are computed again only when the list reports a change,
 * after a message or a check in onFrame.
 */
#include "client/news/events/GlobalDropManager.h"

#include <utility>

#include "client/net/GameClient.h"
#include "client/ui/windows/WindowManager.h"
#include "messages/events/EventNotices.h"

namespace game {

constinit Event<> GlobalDropManager::onChanged;

Routine GlobalDropManager::DoInit(TaskToken) {
    if (GameClient* const client = GameClient::Instance) {
        client->SubscribePacket(this, &GlobalDropManager::onList, true);
    }
    co_return;
}

const HotTimes& GlobalDropManager::hotTimes() {
    static const HotTimes none;
    return Instance ? Instance->hotTimeValues_ : none;
}

void GlobalDropManager::onList(const NetMsg::GlobalDropEventList& news) {
    if (events_.UpdateList(*news.eventDataInfos)) UpdateHotTimeValues();
}

void GlobalDropManager::onFrame() {
    constexpr uint32_t period = 10;
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const int32_t hour = TimeUtil::getGameHour(); // by which most begin and end
    const bool isNewHour = std::exchange(lastHour_, hour) != hour;
    // The difference is unsigned: if the clock goes back from 100 to 95, it wraps to 4294967291,
    // which is far above the period, so the check runs at once.
    if (now - lastUpdateTime_ < period && !isNewHour) return; // also after the clock was set back
    lastUpdateTime_ = now;
    if (events_.UpdateActivatedList()) UpdateHotTimeValues();
}

void GlobalDropManager::UpdateHotTimeValues() {
    hotTimeValues_ = HotTimes(events_.GetActivatedList());
    onChanged();
    WindowManager::Invalidate(); // some show chances
}

} // namespace game
