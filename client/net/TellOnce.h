#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "client/net/LostLine.h"
#include "client/net/NetMsgExtension.h"
#include "messages/login/Ping.h"
#include "sync/SynchronizerMem.h"

namespace game {

// Sends a request that has no reply of its own: the server tells the result to all whom it concerns. Until
// that arrives the button is still there, and a second tap would bring a refusal of what is done already. So
// the same request is not sent again before the server has answered a ping that follows it: its news are here
// then, however slow the line is.
template <class Message>
void tellOnce(const Message& request) {
    static std::vector<uint8_t> last;
    static std::weak_ptr<void> underWay; // alive until the answer: the ping's callbacks hold it
    std::vector<uint8_t> now = SynchronizerMem::Save(request);
    if (!underWay.expired() && now == last) return;
    last = std::move(now);
    NetMsgExtension::Request(request);
    const auto token = std::make_shared<bool>();
    underWay = token;
    NetMsgExtension::Request(
        NetMsg::Ping(), [token](const NetMsg::Ping::Result&) {}, [token](const ReqError&) {}, answerTimeout);
}

} // namespace game
