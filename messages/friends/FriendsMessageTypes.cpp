/*
 * Makes the messages about friends, friend parties and online friends known to the serializer
 * binder. Only whole messages are listed; FriendPartyMember, SocialMember and the like are reached
 * through the doSync of the message that holds them. A new message in this group needs its type
 * added here too.
 */
#include "messages/friends/FriendParty.h"
#include "messages/friends/Friends.h"
#include "messages/friends/SocialMembers.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindFriendsMessages(SerializerBinder& binder) {
    binder.bind<FriendListAddRequest, FriendListRemoveRequest, FriendListAddNotify, FriendListRemoveNotify>();
    binder.bind<FriendListChangeType, FriendListChangeType::Result, BlockUserAdd, BlockUserAdd::Result>();
    binder.bind<BlockUserRemove, BlockUserRemove::Result>();
    binder.bind<FriendPartyEnterNotify, FriendPartyLeaveNotify, FriendPartyMemberStateNotify>();
    binder.bind<SocialMemberEnterNotify, SocialMemberLeaveNotify, SocialMemberBattleStateNotify>();
    binder.bind<SocialMembers, SocialMembers::Result>();
}

} // namespace game
