#pragma once

#include "client/battle/view/WorldProxy.h"
#include "client/social/chat/IChatHandler.h"

namespace game {

// Those who speak say it over their heads, too, as long as they are in the same battle.
class ChatUIHandler : public Component, public IChatHandler {
public:
    void init(WorldProxy& worldProxy);

    void OnChat(const std::shared_ptr<ChatLog>& log) override;
    void OnEmotion(uint64_t teamId, const Text& emotionId) override;
    COMPONENT

private:
    Ref<WorldProxy> worldProxy_;
};

} // namespace game
