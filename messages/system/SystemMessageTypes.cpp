#include "messages/system/SystemMsgNotify.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindSystemMessages(SerializerBinder& binder) {
    binder.bind<SystemMsgNotify>();
}

} // namespace game
