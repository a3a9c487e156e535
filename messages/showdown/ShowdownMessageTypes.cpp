/*
 * Registers the messages of both showdown variants, first the plain one and then the one with
 * bounties, by passing their types to the binder. A request stands in the same call as its Result,
 * which makes a forgotten reply easy to spot. The message names need no prefix because of the
 * using directive for NetMsg.
 */
#include "messages/showdown/ShowDownSingle.h"
#include "messages/showdown/ShowDownSingleBattle.h"
#include "messages/showdown/ShowDownSingleBounty.h"
#include "messages/showdown/ShowDownSingleQueue.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindShowdownMessages(SerializerBinder& binder) {
    binder.bind<ShowDownSingle_GetInfo, ShowDownSingle_GetInfo::Result, ShowDownSingleSeasonStateNotify>();
    // Mind the underscore: ShowDownSingleStateNotify tells of a season's phase, while
    // ShowDownSingle_StateNotify below tells of an event in the battle.
    binder.bind<ShowDownSingleStateNotify, ShowDownSingle_ClaimReward, ShowDownSingle_ClaimReward::Result>();
    binder.bind<GetShowDownSingleRanking, GetShowDownSingleRanking::Result>();
    binder.bind<ShowDownSingle_StateNotify, ShowDownSingle_StormDamage, ShowDownSingle_Result>();
    binder.bind<ShowDownSingle_Enqueue, ShowDownSingle_Enqueue::Result>();
    binder.bind<ShowDownSingle_Dequeue, ShowDownSingle_Dequeue::Result>();
    binder.bind<ShowDownSingle_TestBattle, ShowDownSingle_TestBattle::Result>();
    binder.bind<ShowDownSingleBounty_GetInfo, ShowDownSingleBounty_GetInfo::Result>();
    binder.bind<ShowDownSingleBountyStateNotify>();
    binder.bind<ShowDownSingleBounty_ClaimReward, ShowDownSingleBounty_ClaimReward::Result>();
    binder.bind<GetShowDownSingleBountyRanking, GetShowDownSingleBountyRanking::Result>();
    binder.bind<ShowDownSingleBounty_StateNotify, ShowDownSingleBounty_StormDamage>();
    // This is news from the battle, built on NetMsgResult, and not the reply to a request. Replies
    // are the nested classes called Result.
    binder.bind<ShowDownSingleBounty_Result>();
    binder.bind<ShowDownSingleBounty_Enqueue, ShowDownSingleBounty_Enqueue::Result>();
    binder.bind<ShowDownSingleBounty_Dequeue, ShowDownSingleBounty_Dequeue::Result>();
    binder.bind<ShowDownSingleBounty_TestBattle, ShowDownSingleBounty_TestBattle::Result>();
}

} // namespace game
