#pragma once

#include <cstdint>

#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Graphic.h"

namespace game {

// The emblem of a guild: one of those that come with the game, or a picture that the guild has sent.
class GuildMarkWidget : public WidgetBase {
public:
    Ref<Image> sprite;

    void Set(uint64_t guildId, uint64_t mark);
    void setAlpha(float alpha);
    COMPONENT
};

} // namespace game
