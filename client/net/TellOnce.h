#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "client/net/NetMsgExtension.h"
#include "engine/loop/FrameLoop.h"
#include "sync/SynchronizerMem.h"

namespace game {

// Sends what a button asks for where no reply comes, but news to all whom it concerns. Until they are there
// the button stays, and who taps twice would read a refusal of what has been done. So the same within a
// second counts once.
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
