#pragma once

#include <cstdint>

#include "client/ui/windows/Parts.h"

namespace game {

class FieldInfoData;
class GuildSchema;

// How much sky-light a guild has of what it needs.
class GuildRaidStoneItem : public Component {
public:
    static constexpr Color enoughColor{1, 0.6f, 0, 1}, notenoughColor{0.6f, 0, 0, 1};
    Ref<Image> icon;
    Ref<Label> num;
    Ref<Slider> slider;

    void Set(const GuildSchema& guild, int32_t required);
    COMPONENT
};

// The boss that a guild can call for its sky-light, or has called.
class GuildRaidStoneWidget : public Component {
public:
    Ref<SceneObject> summonned;
    Ref<Image> monster;
    Ref<GuildRaidStoneItem> item; // until it has

    void Set(const GuildSchema& guild, const FieldInfoData& fieldInfo, bool activated);
    COMPONENT
};

} // namespace game
