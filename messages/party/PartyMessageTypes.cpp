/*
 * Hands the party's message classes to a SerializerBinder, as template arguments in six calls. A
 * nested Result or Notify is a type of its own, so it is listed beside its outer class.
 */
#include "messages/party/Party.h"
#include "messages/party/PartyChat.h"
#include "messages/party/PartyInvitations.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindPartyMessages(SerializerBinder& binder) {
    binder.bind<PartyStateNotify, PartyCreate, PartyJoin, PartyJoin::Result, PartyLeave, PartyBan>();
    binder.bind<PartySetMaster, PartyMemberStateNotify, PartyMemberLeaveNotify>();
    binder.bind<PartyFollow, PartyFollow::Result, ActivateTrigger, ActivateTrigger::Notify>();
    binder.bind<PartyInvite, PartyInvite::Notify, PartyInviteCancel, PartyInviteCancel::Notify>();
    binder.bind<PartyInviteRejectUser, PartyInviteRejectUser::Notify>();
    binder.bind<PartyChat, PartyChat::Result>();
}

} // namespace game
