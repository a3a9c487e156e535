/*
 * Registers the arena's messages with the given binder: the queue, the battle report, the reward,
 * the ranks and the history.
 */
#include "messages/arena/Arena.h"
#include "messages/arena/ArenaInfo.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindArenaMessages(SerializerBinder& binder) {
    binder.bind<Arena_GetInfo, Arena_GetInfo::Result, ArenaQueue_Enqueue, ArenaQueue_Enqueue::Result>();
    // The result of Arena_EndBattle is no NetMsgResponse, so it carries no reqPacketIdx.
    binder.bind<ArenaQueue_Dequeue, ArenaQueue_Dequeue::Result, Arena_EndBattle, Arena_EndBattle::Result>();
    binder.bind<ArenaInfo_ClaimReward, ArenaInfo_ClaimReward::Result>();
    binder.bind<ArenaInfo_GetTopRanks, ArenaInfo_GetTopRanks::Result>();
    binder.bind<ArenaInfo_History, ArenaInfo_History::Result>();
}

} // namespace game
