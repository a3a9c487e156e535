/*
 * Registers the error message that can answer any failed request.
 */
#include "messages/base/ServerError.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

void bindBaseMessages(SerializerBinder& binder) {
    binder.bind<NetMsg::ServerError>();
}

} // namespace game
