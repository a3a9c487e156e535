/*
 * Registers the dungeon room and dungeon queue messages by handing their types to one
 * SerializerBinder, with replies and notifications listed beside the requests they belong to. The
 * function consists of bind calls and keeps no state, so a new message from these headers is
 * registered here once it is added to one of the lists.
 */
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomList.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindRoomsMessages(SerializerBinder& binder) {
    binder.bind<DungeonRoomGetList, DungeonRoomGetList::Result>();
    binder.bind<DungeonQueue_Enqueue, DungeonQueue_Enqueue::Result, DungeonRoomCreate, CreateTicketDungeon>();
    binder.bind<DungeonTicketUsedNotify, DungeonQueue_Dequeue, DungeonQueue_Dequeue::Result>();
    binder.bind<DungeonRoomEnterNotify, DungeonRoomLeaveNotify, DungeonRoomBan, DungeonRoomBan::Notify>();
    binder.bind<DungeonRoomInvite, DungeonRoomInvite::Result, DungeonRoomInvite::Notify>();
    binder.bind<DungeonRoomChat, DungeonRoomChat::Notify>();
    binder.bind<DungeonRoomChangeOption, DungeonRoomChangeOption::Notify>();
    // The start request declares no Result. Its three nested notifications tell how it went, so
    // they are registered together with it.
    binder.bind<DungeonRoomStart, DungeonRoomStart::FindingMatchNotify, DungeonRoomStart::WillBeStartedNotify,
                DungeonRoomStart::CanceledNotify>();
    binder.bind<DungeonRoomReady>();
}

} // namespace game
