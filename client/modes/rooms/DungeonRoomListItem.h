#pragma once

#include <functional>

#include "engine/ui/Label.h"
#include "messages/rooms/DungeonRoomList.h"

namespace game {

class AvatarWidget;

// A room in a list of those that anybody may join.
class DungeonRoomListItem : public Component {
public:
    Ref<AvatarWidget> avatar; // who leads it
    Ref<Label> memberCount;

    // A click hands over the room.
    void Set(const NetMsg::DungeonRoomInfo& info,
             const std::function<void(const NetMsg::DungeonRoomInfo&)>& callback);
    COMPONENT
};

} // namespace game
