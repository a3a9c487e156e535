#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"

namespace game {

struct ChatLog;

// A component that shows chat: see ChatClient::subscribe.
class IChatHandler {
public:
    virtual void OnChannelChanged(uint64_t /*channelId*/, const Text& /*fieldId*/) {} // of public lines
    virtual void OnChat(const std::shared_ptr<ChatLog>& log) = 0;                     // never null
    virtual void OnEmotion(uint64_t /*teamId*/, const Text& /*emotionId*/) {} // after the line that has it

protected:
    ~IChatHandler() = default;
};

} // namespace game
