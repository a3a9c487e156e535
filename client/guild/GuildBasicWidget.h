#pragma once

#include <functional>

namespace game {

// The page that shows a guild. Its buttons for unions ask the server and leave here what to do once it has
// answered: a flag for the kind of the request, and one action for all of them.
class GuildBasicWidget {
public:
    inline static bool onUnionRequest = false;
    inline static bool onUnionRequestCancel = false;
    inline static bool onUnionDestroy = false;
    inline static std::function<void()> onClickAction; // may be none
};

} // namespace game
