#pragma once

#include <functional>

namespace game {

// A row of the guild's list of unions and requests. Its buttons work like those of GuildBasicWidget.
class GuildUnionItemWidget {
public:
    inline static bool onClickUnionDestroy = false;
    inline static bool onClickUnionReject = false;
    inline static bool onClickUnionCancel = false;
    inline static bool onClickUnionComplete = false;
    inline static std::function<void()> onClickAction; // may be none
};

} // namespace game
