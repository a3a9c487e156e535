#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "engine/objects/Ref.h"

namespace game {

class GuildUnionSchema;

// The guild's window as the server's messages know it, while there is one.
class IGuildWindow {
public:
    inline static Ref<IGuildWindow> instance;

    virtual void Refresh() = 0; // what the player is in the guild has changed

    // --- Its page of unions ---

    virtual void clearUnions() = 0;      // the player's guild has none any more
    virtual void invalidateUnions() = 0; // to be drawn anew
    // Tells that a guild has ended a union, then calls back.
    virtual void PopupUnionDestroy(uint64_t guildId, const std::shared_ptr<GuildUnionSchema>& ended,
                                   std::function<void()> onDone) = 0;

    // --- Its page of castle battles ---

    virtual void OnCastleBattle_StartNotify() = 0; // the battle for which the player waits begins soon
    virtual void OnCastleBattle_Enter() = 0;       // the player has a place in the queue

protected:
    ~IGuildWindow() = default;
};

} // namespace game
