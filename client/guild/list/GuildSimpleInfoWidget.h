#pragma once

#include <cstdint>

#include "engine/objects/Component.h"
#include "engine/ui/Label.h"

namespace game {

class GuildMarkWidget;
class GuildSimpleInfo;

// A guild in a line, where it fights or bids. Each part may be absent.
class GuildSimpleInfoWidget : public Component {
public:
    Ref<Label> listPos, level, guildName, memberCount;
    Ref<GuildMarkWidget> mark;
    bool textsByFormat = false; // name and count fill the labels' own texts

    void Set(const GuildSimpleInfo& info, int32_t posNum = 0); // its place in a list, from 1; 0 for none
    COMPONENT
};

} // namespace game
