/*
 * Fills a list row with a room's member count and its leader's avatar, and hands the room to the
 * caller on a click.
 */
#include "client/modes/rooms/DungeonRoomListItem.h"

#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"

namespace game {

AUTHORED(DungeonRoomListItem, Component, avatar, memberCount)

void DungeonRoomListItem::Set(const NetMsg::DungeonRoomInfo& info,
                              const std::function<void(const NetMsg::DungeonRoomInfo&)>& callback) {
    GUIHelper::setInt(memberCount, info.memberCount);
    avatar->Set(info.masterId, {}, true);
    // Copies the room and the function, as both references may be gone when the click comes.
    onClick(this, [=] { callback(info); });
}

} // namespace game
