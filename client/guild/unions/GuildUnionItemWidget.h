#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "client/ui/windows/Parts.h"

namespace game {

class GuildListItemWidget;
class GuildSchema;
class GuildUnionSchema;

// A request for a union with another guild, and what a leader of the player's guild can do about it.
class GuildUnionItemWidget : public Component {
public:
    Ref<GuildListItemWidget> guild; // the other one
    Ref<Button> btnComplete, btnReject, btnCancel, btnDestroy;

    void Set(const std::shared_ptr<GuildSchema>& info, int32_t memberNum,
             const std::shared_ptr<GuildUnionSchema>& unionOfBoth);
    void onCreate() override;
    COMPONENT

    // --- For the messages about unions: whether the player waits for an answer, and what follows it ---
    inline static bool onClickUnionDestroy = false;
    inline static bool onClickUnionReject = false;
    inline static bool onClickUnionCancel = false;
    inline static bool onClickUnionComplete = false;
    inline static std::function<void()> onClickAction; // may be none

private:
    std::shared_ptr<GuildSchema> info_;
    std::shared_ptr<GuildUnionSchema> union_;
};

} // namespace game
