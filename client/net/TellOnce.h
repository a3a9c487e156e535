#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "client/net/NetMsgExtension.h"
#include "engine/loop/FrameLoop.h"
#include "sync/SynchronizerMem.h"

namespace game {

// Sends a request that has no reply of its own: the server tells the result to all whom it concerns. Until
// that arrives the button is still there, and a second tap would bring a refusal of what is done already. So
// the same request is sent only once within a second.
template <class Message>
void tellOnce(const Message& request) {
    static std::vector<uint8_t> last;
    static Ref<GameClient> line;
    static double time = 0;
    std::vector<uint8_t> now = SynchronizerMem::Save(request);
    const bool isRecent = line && line == GameClient::Instance && FrameLoop::time() < time + 1;
    if (isRecent && now == last) return;
    last = std::move(now);
    line = GameClient::Instance;
    time = FrameLoop::time();
    NetMsgExtension::Request(request);
}

} // namespace game
