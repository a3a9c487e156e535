/*
 * Hands the message types of the login headers to the serializer binder, with each request in the
 * same bind call as its Result. The types are template arguments only, so no message is created
 * here.
 */
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/Ping.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/ServerInfo.h"
#include "messages/login/Teams.h"
#include "messages/login/TimeSync.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindLoginMessages(SerializerBinder& binder) {
    binder.bind<Auth, Auth::Result>();
    binder.bind<SelectGameServer, SelectGameServer::Result>();
    binder.bind<CancelSelectGameServer, CancelSelectGameServer::Result>();
    binder.bind<GetGameServer, GetGameServer::Result>();
    // InAppList is bound beside the Result because it is a message of its own that can arrive
    // before the reply.
    binder.bind<AuthToGameServer, AuthToGameServer::InAppList, AuthToGameServer::Result>();
    binder.bind<TimeSync, TimeSync::Result, TimeSync::TestTickNotify, TimeSync::TestTickNotifyToServer>();
    // AppPauseState has no Result to bind, and ServerInfo answers no request.
    binder.bind<Ping, Ping::Result, AppPauseState, ServerInfo>();
    binder.bind<GetTeamList, GetTeamList::Result, CreateTeam, CreateTeam::Result, DeleteTeam,
                DeleteTeam::Result>();
    binder.bind<SelectTeam, SelectTeam::ResultTeamInfo, SelectTeam::Result>();
    binder.bind<GoToLogin, GoToLogin::Result, GoToSelectChr, GoToSelectChr::Result>();
}

} // namespace game
