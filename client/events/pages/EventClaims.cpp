/*
 * Sends one reward request per event at a time; the static map tells whether an earlier one is
 * still under way.
 */
#include "client/events/pages/EventClaims.h"

#include <limits>
#include <map>

#include "client/ui/windows/Window.h"
#include "messages/events/EventRewards.h"

namespace game {

void takeEventReward(uint64_t eventId, int32_t dayOrStep) {
    static std::map<uint64_t, std::weak_ptr<void>> underWay; // as long as the callbacks are there
    using Number = decltype(NetMsg::EventDataRewardRequest::day);
    // Too large a number would change in the cast below. The -1 that stands for nothing due ends
    // here too.
    if (dayOrStep < 0 || dayOrStep > std::numeric_limits<Number>::max()) return;
    if (!underWay[eventId].expired()) return;
    // After the return only the callbacks hold the token, so the entry also expires if both are
    // dropped without being called.
    const auto token = std::make_shared<bool>();
    underWay[eventId] = token;
    NetMsg::EventDataRewardRequest request;
    request.eventId = eventId;
    request.day = static_cast<Number>(dayOrStep);
    const auto answered = [token, eventId](const NetMsg::EventDataRewardRequest::Result&) {
        underWay.erase(eventId);
        WindowManager::Invalidate();
        Toast::ShowMsg(Toast::Key("eventdata", "rewardsuccess"));
    };
    const auto failed = [token, eventId](const ReqError&) { underWay.erase(eventId); };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<NetMsg::EventDataRewardRequest>(answered),
                             failed, answerTimeout);
}

} // namespace game
