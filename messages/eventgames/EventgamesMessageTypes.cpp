/*
 * Registers the messages of the event games with the serializer binder, so that one call covers
 * the board game, the card game, rock paper scissors and the dice contest. Requests are bound
 * together with their nested Result types.
 */
#include "messages/eventgames/BoardGame.h"
#include "messages/eventgames/DiceContest.h"
#include "messages/eventgames/RandomPick.h"
#include "messages/eventgames/RockPaperScissors.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindEventgamesMessages(SerializerBinder& binder) {
    binder.bind<EventGameZozeZizaraRollDice, EventGameZozeZizaraRollDice::Result>();
    binder.bind<EventGameZozeZizaraRewardReceived, EventGameZozeZizaraRewardReceived::Result>();
    binder.bind<EventGameTest, EventGameTest::Result>();
    binder.bind<RandomPickTicketInfo, RandomPickTicketInfo::Result>();
    binder.bind<RandomPickEnter, RandomPickEnter::Result, RandomPickPrepare, RandomPickPrepare::Result>();
    binder.bind<RandomPickPlay, RandomPickPlay::Result, RandomPickReward, RandomPickReward::Result>();
    binder.bind<Minigame_RSP, Minigame_RSP::Result, Minigame_RSP_GetReward, Minigame_RSP_GetReward::Result>();
    // The two notifies have no request; they are results that the server sends unasked.
    binder.bind<DiceStartNotify, DiceRollReq, DiceRollReq::Result, DiceResultNotify>();
}

} // namespace game
