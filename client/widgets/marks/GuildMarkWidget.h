#pragma once

#include <cstdint>
#include <functional>

#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Graphic.h"

namespace game {

class SmartGrid;

// The emblem of a guild: one of those that come with the game, or a picture that the guild has sent. In a
// list it is one to choose.
class GuildMarkWidget : public WidgetBase {
public:
    static constexpr int32_t MaxMarkNum = 36; // that come with the game, from 1 on

    Ref<Image> sprite;
    Ref<SceneObject> selected; // may be absent

    void Set(uint64_t guildId, uint64_t mark);
    void SetTex(Texture* picture);          // one of this device
    uint64_t mark() const { return mark_; } // the last one that was set
    void setAlpha(float alpha);

    // Lists those of the game.
    static void showAll(SmartGrid& grid, uint64_t guildId, uint64_t selected,
                        std::function<void(uint64_t mark)> onChosen);
    COMPONENT

private:
    uint64_t mark_ = 0;
};

} // namespace game
