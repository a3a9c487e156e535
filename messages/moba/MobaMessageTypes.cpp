/*
 * Registers the team battle's notices with the serializer binder; there are no requests among
 * them.
 */
#include "messages/moba/MobaEvents.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindMobaMessages(SerializerBinder& binder) {
    binder.bind<MobaKillNotify, MobaTowerDestroyNotify, MobaBuffNotify, MobaGameStateChangedNotify>();
    binder.bind<MobaResultNotify>();
}

} // namespace game
