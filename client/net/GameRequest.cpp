/*
 * Matches replies, refusals and time-outs to waiting requests. Each way of ending goes through
 * take(), which moves the first match out of the list, so a callback may send new requests or
 * clear the rest.
 */
#include "client/net/GameRequest.h"

#include <algorithm>

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/base/ServerError.h"

namespace game {

template <class Match>
bool PendingRequests::take(const Match& match, GameRequest& taken) {
    const auto found = std::ranges::find_if(requests_, match);
    if (found == requests_.end()) return false;
    taken = std::move(*found);
    requests_.erase(found);
    return true;
}

void PendingRequests::endTimedOut(double now) {
    GameRequest late;
    // Searches from the start each time, because the callback before may have changed the list.
    while (take([now](const GameRequest& each) { return each.isTimedOut(now); }, late)) {
        if (late.onErr) late.onErr({ReqError::Type::TimeOut});
    }
}

void PendingRequests::end(const NetMsg::ServerError& error) {
    GameRequest failed;
    const auto caused = [&](const GameRequest& each) { return each.netmsg->packetIdx == error.reqPacketIdx; };
    if (take(caused, failed) && failed.onErr) failed.onErr({ReqError::Type::ServerError, &error});
}

void PendingRequests::end(const NetMsgResult& reply) {
    const auto* response = dynamic_cast<const NetMsgResponse*>(&reply);
    if (!response) return;
    GameRequest answered;
    const auto asked = [&](const GameRequest& each) {
        // Number and class must both fit; a reply of another class leaves the request waiting.
        // resultType must not be null here.
        return *each.resultType == typeid(reply) && each.netmsg->packetIdx == response->reqPacketIdx;
    };
    if (take(asked, answered)) answered.callback(reply);
}

} // namespace game
