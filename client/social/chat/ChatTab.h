#pragma once

#include <cstdint>
#include <functional>

#include "client/social/chat/ChatType.h"
#include "client/ui/tabs/TabMenu.h"
#include "core/containers/Maybe.h"

namespace game {

// Chooses a channel of chat, or a part of the log.
class ChatTab : public TabMenu {
public:
    Ref<SceneObject> mark; // somebody has said something there

    // The field gives the public channel its name.
    void Set(ChatType chatType, bool selected, std::function<void(ChatType)> onSelected,
             const Text& enteredFieldId = {});
    COMPONENT
};

// Chooses another player with whom there are whispers.
class WhisperTab : public TabMenu {
public:
    Ref<SceneObject> mark;

    void Set(uint64_t partner, bool selected, std::function<void(uint64_t)> onSelected);
    uint64_t teamId() const { return teamId_; }
    COMPONENT

private:
    uint64_t teamId_ = 0;
};

} // namespace game
