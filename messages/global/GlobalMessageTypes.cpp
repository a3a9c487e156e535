#include "messages/global/AuthToGlobalServer.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindGlobalMessages(SerializerBinder& binder) {
    binder.bind<AuthToGlobalServer, AuthToGlobalServer::Result>();
}

} // namespace game
