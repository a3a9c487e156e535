/*
 * Hands the message types of match rooms to the SerializerBinder in a single function. The bind
 * calls are grouped by exchange, so a request stands with its Result or notification, and the
 * types that pass between game servers come last.
 */
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/competition/CompetitionServerMessages.h"
#include "messages/competition/NetClientInfo.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg::Competition;

void bindCompetitionMessages(SerializerBinder& binder) {
    // Bound although other messages carry it, because it is a NetMsgBase itself. UserInfo and
    // GuildData, which are plain sync objects, are not listed.
    binder.bind<NetClientInfo>();
    binder.bind<CompetitionGetRoomList, CompetitionGetRoomList::Result>();
    binder.bind<CompetitionCreate, CompetitionCreate::Result, CompetitionRoomInfoNotify>();
    binder.bind<CompetitionJoin, CompetitionJoin::Result, CompetitionInvite, CompetitionInvite::Notify>();
    binder.bind<CompetitionChangeUserInfo, CompetitionUserInfo::Notify>();
    binder.bind<CompetitionLeave, CompetitionLeave::Notify, CompetitionStart, CompetitionStart::Notify>();
    binder.bind<G2G_CompetitionCreate, G2G_CompetitionUserInfo, DG2G_CompetitionLeave>();
}

} // namespace game
