#pragma once

#include <functional>

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "messages/rooms/DungeonRoomList.h"

namespace game {

// A room in a list of those that anybody may join.
class DungeonRoomListItem : public Component {
public:
    Ref<Image> portrait; // of who leads it
    Ref<Label> tmp_name, memberCount;

    // A click hands over the room.
    void Set(const NetMsg::DungeonRoomInfo& info,
             const std::function<void(const NetMsg::DungeonRoomInfo&)>& callback);
    COMPONENT

private:
    uint64_t masterId_ = 0;
};

} // namespace game
