#include "messages/login/AuthToGameServer.h"
#include "messages/login/Ping.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindLoginMessages(SerializerBinder& binder) {
    binder.bind<AuthToGameServer, AuthToGameServer::Result>();
    binder.bind<Ping, Ping::Result>();
}

} // namespace game
