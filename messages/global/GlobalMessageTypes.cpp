/*
 * Registers the messages around the global server with the binder: signing in, the global field,
 * the tower battle and the traffic between servers. Messages of the client and those between
 * servers share this one function. Where a request has a Result, both are named, as they are
 * separate types.
 */
#include "messages/global/AuthToGlobalServer.h"
#include "messages/global/GlobalField.h"
#include "messages/global/GlobalMoba.h"
#include "messages/global/ServerMessages.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindGlobalMessages(SerializerBinder& binder) {
    binder.bind<AuthToGlobalServer, AuthToGlobalServer::Result>();
    binder.bind<GlobalField_EnterWaitingLine, GlobalField_EnterWaitingLine::Result>();
    binder.bind<GlobalField_LeaveWaitingLine, GlobalField_Enter, GlobalField_Enter::Result>();
    binder.bind<GlobalField_GetState, GlobalField_GetState::Result, GlobalField_BossKilledNotify>();
    binder.bind<GlobalMobaTowerDestroyNotify, GlobalMobaKillNotify, GlobalMobaMainSyncNotify>();
    binder.bind<GlobalMobaResultNotify, GlobalMobaChangedNotify>();
    binder.bind<S2S_Serverinfo, D2G_GameServerInfo, S2S_GlobalChat>();
    // These are types of their own and not other names for the GlobalField_ messages above, so
    // they need their own entries although their fields look alike.
    binder.bind<G2D_EnterWaitingLine, G2D_EnterWaitingLine::Result, G2D_LeaveWaitingLine>();
    binder.bind<G2D_GlobalDungeonEnter, D2G_GlobalMoba_Enter, D2G_GlobalDungeonLeave>();
    binder.bind<D2G_GlobalDungeonTicketNotify, D2G_GetUserInfo, D2G_GetUserInfo::Result, D2G_SaveUserXXX>();
    binder.bind<G2D_DetachUserRequest, D2G_DetachUserNotify, G2D_AvatarInfos>();
    binder.bind<G2D_CreateGlobalDungeon, D2G_GlobalDungeonStateNotify, G2D_CreateGlobalBattleDungeon>();
    binder.bind<D2G_StartGlobalBattleDungeon, D2G_EndGlobalBattleDungeon>();
    binder.bind<D2G_BountyResult, D2G_GlobalFieldBossKilledNotify>();
}

} // namespace game
