/*
 * Registers the castle messages with the binder it is given. The binder gets just the classes
 * named here: a nested Result is not implied by its request and stands as an argument of its own.
 */
#include "messages/castle/CastleBattle.h"
#include "messages/castle/CastleBids.h"
#include "messages/castle/CastleStateNotify.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindCastleMessages(SerializerBinder& binder) {
    binder.bind<CastleStateNotify>();
    binder.bind<CastleBattleBid_Request, CastleBattleBid_Request::Result, CastleState_Subscribe>();
    binder.bind<GuildCastleBidFailed>();
    binder.bind<CastleBattle_Enter, CastleBattle_Enter::Result, CastleBattle_StateNotify>();
    binder.bind<CastleBattle_Result, CastleBattle_StartingNotify>();
    binder.bind<CastleBattle_leave, CastleBattle_leave::Result>();
}

} // namespace game
